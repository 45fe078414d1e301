#pragma once

#include <string>

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "json11/json11.hpp"
#include "sdk/ads/pages/AdUtilsBanner.h"
#include "sdk/ads/pages/AdUtilsInterstitial.h"
#include "sdk/ads/pages/AdUtilsVideo.h"
#include "sdk/core/AdGlobalData.h"

namespace ad {

// Starts the ads, and leads to the objects that load and show them. Main thread only. Call `shared` anew each
// time: while ads are switched off, it returns an object that shows nothing.
class AdUtils : public engine::Ref {
public:
    using CustomOnResume = engine::Handler<void(std::string& page)>;

    static AdUtils* shared();

    AdUtilsVideo* getVideoUtils() const { return _videoUtils; }
    AdUtilsInterstitial* getInterstitialUtils() const { return _interstitialUtils; }
    AdUtilsBanner* getBannerAdUtils() const { return _bannerUtils; }

    // ---- Prices for 1000 shows. While ads are switched off they are -1.

    // Returns the average price of the latest `count` shows.
    virtual float getAvgPriceOfAdShow(AdShowType type, int count) const;
    // Returns the price of the ad that the page would show now; 0 when none is ready.
    virtual float getCurrentMaxReadyPrice(AdShowType type, const std::string& page) const;

    // Returns the key of the dearest unit in the pools that is cheaper than this bidder of Facebook. Returns
    // `adKey` itself if there is no such unit, or if `adKey` is no bidder of Facebook.
    std::string getAdKeyPriceLessThanBidder(const std::string& adKey) const;

    // Starts the ads, if the app uses them and the player's consent is settled.
    void init();
    // Lists the configured units in `AdWorthStatistic`. Reports then count their shows even before ads start.
    static void rememberUnits();
    virtual void passGDPRCheck();  // lets the ads start; called when the player's consent is settled
    // Switches ads on, with `save` also for the next runs.
    virtual void enableAdSystem(bool save);
    // Switches ads off, with `save` also for the next runs. An ad that is on screen stays, but new requests
    // show nothing.
    virtual void disableAdSystem(bool save);
    bool isInitialized() const { return _isInitialized; }

    virtual void remoteConfigUpdateCompleted();
    void reloadModel();

    virtual void onPause();
    virtual void onResume();

    virtual void preloadAllAdWithPageCheckFalse();
    virtual void setMuteAd(bool mute);

    // ---- What is on screen.

    void setAdShowing(bool showing) { AdGlobalData::getInstance()->_isInterstitialShowing = showing; }
    bool getAdShowing() const { return AdGlobalData::getInstance()->_isInterstitialShowing; }
    void setAdShowingVideo(bool showing) { AdGlobalData::getInstance()->_isVideoShowing = showing; }
    bool getAdShowingVideo() const { return AdGlobalData::getInstance()->_isVideoShowing; }
    void setAppOpenAdsShowing(bool showing) { _isAppOpenAdsShowing = showing; }
    bool isAppOpenAdsShowing() const { return _isAppOpenAdsShowing; }

    // Sets the page whose interstitial players see when they come back to the game.
    void setOnResumePage(const std::string& page) { _onResumePage = page; }
    // Sets a function that is called instead of showing an interstitial when players come back to the game.
    void setCustomOnResume(CustomOnResume callback) { _customOnResume = std::move(callback); }

    // ---- House ads.

    void setKestroAdActivate(bool active) { AdGlobalData::getInstance()->_isKestroAdActivate = active; }
    bool isKestroAdActivate() const { return AdGlobalData::getInstance()->_isKestroAdActivate; }
    // Sets whether house ads may be shown on the pages of interstitials. Call it before the ads start.
    void setInterstitialAdActivate(bool active) { _isInterstitialAdActivate = active; }
    bool isInterstitialAdActivate() const { return _isInterstitialAdActivate; }

    // ---- Settings of the ad configuration.

    // Returns how many seconds must pass between two interstitials. Pages may set another time.
    int getShowGap() const { return _showGap; }
    // Returns the configured time limit for requests, in seconds. Ads ignore it: their own limit is fixed.
    int getRequestTimeOut() const { return _requestTimeOut; }
    // Returns how ads are loaded. 0: pools first, then bidders. 1: both at once. 2: both at once, but the
    // auction only waits for the network "admob".
    int getAdPreloaderType() const { return _adPreloaderType; }

protected:
    // The three objects must live as long as the program.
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
