#pragma once
// The way to everything about ads.

#include <string>

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "json11/json11.hpp"
#include "sdk/ads/pages/AdUtilsBanner.h"
#include "sdk/ads/pages/AdUtilsInterstitial.h"
#include "sdk/ads/pages/AdUtilsVideo.h"
#include "sdk/core/AdGlobalData.h"

namespace ad {

// On the main thread. Ask `shared` anew each time: while ads are switched off it gives a stand-in that shows
// nothing.
class AdUtils : public engine::Ref {
public:
    using CustomOnResume = engine::Handler<void(std::string& page)>;

    static AdUtils* shared();

    AdUtilsVideo* getVideoUtils() const { return _videoUtils; }
    AdUtilsInterstitial* getInterstitialUtils() const { return _interstitialUtils; }
    AdUtilsBanner* getBannerAdUtils() const { return _bannerUtils; }

    // Prices are money for 1000 shows; -1 when there is no answer.
    virtual float getAvgPriceOfAdShow(AdShowType type, int count) const;
    virtual float getCurrentMaxReadyPrice(AdShowType type, const std::string& page) const;

    // The unit in the pools whose price is the next below a bidder's; else the bidder itself.
    std::string getAdKeyPriceLessThanBidder(const std::string& adKey) const;

    // Ads start when the app wants them, consent is dealt with, and they are switched on.
    void init();
    static void rememberUnits();  // whose shows reports add up, also before ads start
    virtual void passGDPRCheck();
    virtual void enableAdSystem(bool save);   // `save`: also for the next runs
    virtual void disableAdSystem(bool save);  // what runs goes on, but shows nothing any more
    bool isInitialized() const { return _isInitialized; }

    virtual void remoteConfigUpdateCompleted();
    void reloadModel();

    virtual void onPause();
    virtual void onResume();

    virtual void preloadAllAdWithPageCheckFalse();
    virtual void setMuteAd(bool mute);

    // What is on screen.
    void setAdShowing(bool showing) { AdGlobalData::getInstance()->_isInterstitialShowing = showing; }
    bool getAdShowing() const { return AdGlobalData::getInstance()->_isInterstitialShowing; }
    void setAdShowingVideo(bool showing) { AdGlobalData::getInstance()->_isVideoShowing = showing; }
    bool getAdShowingVideo() const { return AdGlobalData::getInstance()->_isVideoShowing; }
    void setAppOpenAdsShowing(bool showing) { _isAppOpenAdsShowing = showing; }
    bool isAppOpenAdsShowing() const { return _isAppOpenAdsShowing; }

    // The interstitial for players who come back, or what takes its place.
    void setOnResumePage(const std::string& page) { _onResumePage = page; }
    void setCustomOnResume(CustomOnResume callback) { _customOnResume = std::move(callback); }

    // House ads, and whether they may stand in on the networks' pages.
    void setKestroAdActivate(bool active) { AdGlobalData::getInstance()->_isKestroAdActivate = active; }
    bool isKestroAdActivate() const { return AdGlobalData::getInstance()->_isKestroAdActivate; }
    void setInterstitialAdActivate(bool active) { _isInterstitialAdActivate = active; }
    bool isInterstitialAdActivate() const { return _isInterstitialAdActivate; }

    // The ad configuration's settings.
    int getShowGap() const { return _showGap; }                // seconds between interstitials
    int getRequestTimeOut() const { return _requestTimeOut; }  // seconds
    // 0: pools first, then bidders. 1: both at once. 2: both, and the auction waits for one network only.
    int getAdPreloaderType() const { return _adPreloaderType; }

protected:
    // The three live as long as the program.
    AdUtils(AdUtilsVideo* video, AdUtilsInterstitial* interstitial, AdUtilsBanner* banner);

private:
    void _delayInit(float seconds);
    void initAdUitls();
    bool readConfig(const json11::Json& config);
    static void _initPlatformAppId(const json11::Json& networks);
    bool _readGlobalConfig(const json11::Json& settings);
    void onEnterForeground();
    void showResumeAd();
    const AdShowUtils* utilsOfBidder(AdType type) const;

    std::string _onResumePage = "Before";
    AdUtilsVideo* const _videoUtils;
    AdUtilsInterstitial* const _interstitialUtils;
    AdUtilsBanner* const _bannerUtils;
    bool _isAdSystemEnabled;
    int _showGap = 5;
    int _bannerRefreshTime = 50;
    int _requestTimeOut = 45;
    int _adPreloaderType = 1;
    CustomOnResume _customOnResume;
    bool _isAppOpenAdsShowing = false;
    bool _isInterstitialAdActivate = true;
    bool _isInitStarted = false;
    bool _isInitialized = false;
    bool _isGDPRPassed = false;
};

}  // namespace ad
