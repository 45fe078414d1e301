#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "sdk/ads/units/AdListeners.h"
#include "sdk/ads/units/AdShowRecording.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/core/AdType.h"

namespace ad {

enum class AdAdapterState {
    Initing,
    Inited,
    Loading,
    LoadingDelayed,
    LoadSuccessed,
    LoadFailed,
    Showing,
    Expired,
    Closed,
    Paused,
    Hide,
    Unavailable,  // the loaded ad must not be shown any more
};

// One unit of an ad network: loads an ad, shows it, and passes on what the network reports.
// `AdAdapterFactory` makes the adapters and keeps them until the program ends. An adapter does not own its
// listeners; each listener stays until another one replaces it. Main thread only.
class AdAdapter : public engine::Ref {
public:
    using Callback = engine::Handler<void()>;
    // Callbacks by the keys with which they were registered.
    using Callbacks = std::map<std::string, Callback>;

    static AdAdapter* create(AdType type, const std::string& adId, const std::string& adKey,
                             const std::string& platform);
    void init(AdType type, const std::string& adId, const std::string& adKey, const std::string& platform);

    virtual std::string getStateString() const;
    virtual void releaseRes();

    // ---- Loading.

    virtual bool isCanLoad();
    virtual bool isReady();
    // Tells whether the loaded ad has expired. Ads expire after 20 minutes, or when `expire` is called.
    virtual bool isExpired();
    void expire();  // marks the loaded ad as expired, however old it is, and tells the listener
    virtual void preload() { preload(nullptr); }
    // Asks the network for an ad. Loading fails when there is no answer within 45 seconds. If `listener` is
    // null, the earlier listener stays.
    virtual void preload(AdPreloadListener* listener);
    // Asks for the ad of a bid. `identifier` names the bid, or is the ad itself as the bidding server sent
    // it.
    virtual void preload(AdPreloadListener* listener, const std::string& identifier);

    // ---- Functions for banners. Units of other show types ignore these calls.

    virtual void showBanner(AdBannerShowListener* /*listener*/) {}
    virtual void visibleShow() {}
    virtual void visibleHide() {}
    virtual void pauseBanner() {}
    virtual void resumeBanner() {}

    // ---- Interstitials and videos. If a function gets no listener, the earlier one stays.

    virtual void show() { show(nullptr); }
    virtual void show(AdIntersitialShowListener* listener);
    virtual void showVideo(const Callback& onReward, const Callback& onClosed);
    virtual void showVideo(AdVideoShowListener* listener);

    virtual void nativeAdShow();
    virtual void nativeAdClicked();
    virtual void nativeAdClosed();
    virtual void nativeAdChoiceClicked();
    virtual void nativeAdRequestTimeout();

    // ---- Called when the network reports what has happened to the ad.

    virtual void sdkCallbackOnAdStartLoading();
    virtual void sdkCallbackOnAdLoaded();
    virtual void sdkCallbackOnAdLoadError(bool flag, std::string message);
    // Called when the network is still loading the ad, and may answer later.
    virtual void sdkCallbackOnSdkAdContinue();
    virtual void sdkCallbackOnAdShow();
    virtual void sdkCallbackOnAdmobPaidEvent(float value);
    virtual void sdkCallbackOnAdClicked();
    virtual void sdkCallbackOnAdClosed();
    virtual void sdkCallbackOnAdVideoAdRewardGot();
    virtual void sdkCallbackChangeLoadedState2Failed();

    // Returns false while the player's country or the unit's price there is unknown, but only if the network
    // needs them to load ads.
    bool isEcmpAndCountryReady() const;

    int getRequestTime() const;  // seconds from the last request until the network answered, or until now

    void scheduleRequestTimeoutChecker();
    void unscheduleRequestTimeoutChecker();
    void scheduleRequestDelayChecker();
    void unscheduleRequestDelayChecker();

    // ---- Callbacks. A second callback with the same key is ignored. A callback without a key replaces the
    // earlier one.

    void registOnAdStartLoad(const std::string& key, Callback callback);
    void registOnAdLoaded(const std::string& key, Callback callback);
    void registOnAdLoadFailed(const std::string& key, Callback callback);
    void registOnRequestTimeout(const std::string& key, Callback callback);
    void registOnRequestDelayed(const std::string& key, Callback callback);
    void unregistOnAdStartLoad(const std::string& key) { _onAdStartLoadCallbacks.erase(key); }
    void unregistOnAdLoaded(const std::string& key) { _onAdLoadedCallbacks.erase(key); }
    void unregistOnAdLoadFailed(const std::string& key) { _onAdLoadFailedCallbacks.erase(key); }
    void unregistOnRequestTimeout(const std::string& key) { _onRequestTimeoutCallbacks.erase(key); }
    void unregistOnRequestDelayed(const std::string& key) { _onRequestDelayedCallbacks.erase(key); }
    void registOnAdShow(Callback callback) { _onAdShowCallback = std::move(callback); }
    void registOnAdClosed(Callback callback) { _onAdClosedCallback = std::move(callback); }
    void registOnAdClicked(Callback callback) { _onAdClickedCallback = std::move(callback); }

    std::string _adId;   // the network's name for this unit
    std::string _adKey;  // the unit's name in prices and statistics; the same as `_adId`
    AdType _adType = AdType_Unknown;
    std::string _platform;  // the network's name in the configuration
    int _loadedTime = 0;    // when the last ad was loaded, in seconds since 1970; 0 before the first
    int _requestTime = 0;   // when an ad was last asked for, in seconds since 1970
    AdAdapterState _state = AdAdapterState::Initing;

protected:
    void requestTimeOutCheckCallback(float seconds);
    void requestDelayCheckCallback(float seconds);
    void unscheduleRequestCheckers();
    void startRequest(AdPreloadListener* listener);
    void logFlow(AdFlowLogState state) const;

    AdPreloadListener* _preloadListener = nullptr;
    AdIntersitialShowListener* _interstitialListener = nullptr;
    AdVideoShowListener* _videoListener = nullptr;

private:
    Callback _videoClosedCallback;
    Callback _videoRewardCallback;
    Callback _onAdShowCallback;
    Callback _onAdClosedCallback;
    Callback _onAdClickedCallback;
    Callbacks _onAdStartLoadCallbacks;
    Callbacks _onAdLoadedCallbacks;
    Callbacks _onAdLoadFailedCallbacks;
    Callbacks _onRequestTimeoutCallbacks;
    Callbacks _onRequestDelayedCallbacks;
    std::unique_ptr<AdAdapterOnAdShowEvent> _showEvent;
};

}  // namespace ad
