#pragma once
// One unit of an ad network: loads an ad, shows it, and passes on what the network reports.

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
    Unavailable,  // its pool has written off what it had loaded
};

// On the main thread. `AdAdapterFactory` makes the units and keeps them to the end of the program. Listeners
// are not owned and stay set until others replace them.
class AdAdapter : public engine::Ref {
public:
    using Callback = engine::Handler<void()>;
    using Callbacks = std::map<std::string, Callback>;  // by the callers' own names

    static AdAdapter* create(AdType type, const std::string& adId, const std::string& adKey,
                             const std::string& platform);
    void init(AdType type, const std::string& adId, const std::string& adKey, const std::string& platform);

    virtual std::string getStateString() const;
    virtual void releaseRes();

    // Loading. It fails when there is no answer for 45 seconds.
    virtual bool isCanLoad();
    virtual bool isReady();
    virtual bool isExpired();  // 20 minutes after it was loaded
    void expire();             // before that
    virtual void preload() { preload(nullptr); }
    virtual void preload(AdPreloadListener* listener);  // null: the one before
    virtual void preload(AdPreloadListener* listener, const std::string& identifier);

    // Banners. The other units do nothing.
    virtual void showBanner(AdBannerShowListener* /*listener*/) {}
    virtual void visibleShow() {}
    virtual void visibleHide() {}
    virtual void pauseBanner() {}
    virtual void resumeBanner() {}

    // The rest. Null: the listener before.
    virtual void show() { show(nullptr); }
    virtual void show(AdIntersitialShowListener* listener);
    virtual void showVideo(const Callback& onReward, const Callback& onClosed);
    virtual void showVideo(AdVideoShowListener* listener);

    virtual void nativeAdShow();
    virtual void nativeAdClicked();
    virtual void nativeAdClosed();
    virtual void nativeAdChoiceClicked();
    virtual void nativeAdRequestTimeout();

    // Reports of the network.
    virtual void sdkCallbackOnAdStartLoading();
    virtual void sdkCallbackOnAdLoaded();
    virtual void sdkCallbackOnAdLoadError(bool flag, std::string message);
    virtual void sdkCallbackOnSdkAdContinue();  // it goes on by itself, and answers later or never
    virtual void sdkCallbackOnAdShow();
    virtual void sdkCallbackOnAdmobPaidEvent(float value);
    virtual void sdkCallbackOnAdClicked();
    virtual void sdkCallbackOnAdClosed();
    virtual void sdkCallbackOnAdVideoAdRewardGot();
    virtual void sdkCallbackChangeLoadedState2Failed();

    // Some networks only load when the player's country and the price there are known.
    bool isEcmpAndCountryReady() const;

    int getRequestTime() const;  // seconds since the last request

    void scheduleRequestTimeoutChecker();
    void unscheduleRequestTimeoutChecker();
    void scheduleRequestDelayChecker();
    void unscheduleRequestDelayChecker();

    // The first callback of a key stays.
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

    std::string _adId;   // the network's name for it
    std::string _adKey;  // the name that prices and statistics go by, which is the same
    AdType _adType = AdType_Unknown;
    std::string _platform;  // the network's name in the configuration
    int _loadedTime = 0;    // seconds since 1970; 0 before the first load
    int _requestTime = 0;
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
