/*
 * Takes one ad unit from request to close. Requests go to the network through `AdPlatformUtils`
 * under `_adId`; the answers come back through the `sdkCallback` methods, which set `_state`, log
 * the step, and tell listeners and registered callbacks. `init` has to come first, because it
 * creates `_showEvent`, which the reports of a show use without a check. A request starts the
 * 45-second check and an answer stops it, so the outcome comes either from the network or from the
 * timer. How long a loaded ad stays usable is counted from `_loadedTime`.
 */
#include "sdk/ads/units/AdAdapter.h"

#include <algorithm>

#include "engine/scene/scheduler.h"
#include "jni/Natives.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/ads/units/AdAdapterBanner.h"
#include "sdk/ads/units/AdAdapterKestro.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/ads/units/GBidRequestIdentifierGenerator.h"
#include "sdk/ads/units/HouseAds.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace ad {

namespace {

constexpr float requestTimeout = 45;  // seconds until a request without an answer fails
constexpr float requestDelay = 10;    // seconds until a request without an answer counts as delayed
constexpr int lifetime = 1200;        // seconds after which a loaded ad expires

// Calls all callbacks. Callbacks that are added or removed meanwhile only matter for the next call.
void run(const AdAdapter::Callbacks& callbacks) {
    // A callback may unregister itself, and erasing the current entry of the map would invalidate
    // the iterator of this loop. The copy keeps the loop independent of the member.
    const AdAdapter::Callbacks current = callbacks;
    for (const auto& [key, callback] : current) callback();
}

AdAdapter* newAdapter(AdType type) {
    if (isAdTypeBannerAd(type)) return new AdAdapterBanner;
    return type == AdType_Native_Kestro ? new AdAdapterKestro : new AdAdapter;
}

}  // namespace

AdAdapter* AdAdapter::create(AdType type, const std::string& adId, const std::string& adKey,
                             const std::string& platform) {
    AdAdapter* const unit = newAdapter(type);
    // The caller does not own the unit. Whoever wants to keep it must hold a reference, as the map
    // of `AdAdapterFactory` does.
    unit->autorelease();
    unit->init(type, adId, adKey, platform);
    return unit;
}

void AdAdapter::init(AdType type, const std::string& adId, const std::string& adKey,
                     const std::string& platform) {
    _adType = type;
    _adId = adId;
    _adKey = adKey;
    _platform = platform;
    _state = AdAdapterState::Inited;
    // House ads are registered with `HouseAds` instead of the platform. The two calls take id and
    // key in opposite order, and as both are strings, the compiler would not notice a swap.
    if (type == AdType_Native_Kestro) {
        HouseAds::current().addAdInit(_adId, _adKey);
    } else {
        AdPlatformUtils::init(_adKey, _adId, type);
    }
    _showEvent = std::make_unique<AdAdapterOnAdShowEvent>(_adId, type);
}

std::string AdAdapter::getStateString() const {
    // The names must stand in the order of `AdAdapterState`, since the state's number is the
    // index: `Showing` is 6 and picks the seventh name. A new state needs its name at the same
    // position, or later states get wrong names and the last one reads past the end.
    constexpr const char* names[] = {"Initing",       "Inited",     "Loading", "LoadingDelayed",
                                     "LoadSuccessed", "LoadFailed", "Showing", "Expired",
                                     "Closed",        "Paused",     "Hide",    "Unavailable"};
    return names[static_cast<size_t>(_state)];
}

void AdAdapter::releaseRes() {
    _state = AdAdapterState::Inited;
}

bool AdAdapter::isCanLoad() {
    return isEcmpAndCountryReady();
}

bool AdAdapter::isReady() {
    // `isExpired` must come first: it can change `_state` from `LoadSuccessed` to `Expired`, and
    // the second test has to see that.
    return !isExpired() && _state == AdAdapterState::LoadSuccessed;
}

// Not a plain query: an ad that has become too old is expired here, which changes `_state` and
// calls the listener. No timer in this class does it, so an old ad keeps its state until somebody
// asks.
bool AdAdapter::isExpired() {
    // 0 means that nothing has loaded yet, so there is no age to check. An ad loaded at second
    // 1000 is still good at 2199 and expires at 2200.
    if (_loadedTime != 0 && timeFrom(_loadedTime) >= lifetime) expire();
    return _state == AdAdapterState::Expired;
}

void AdAdapter::expire() {
    // The state changes before the listener is called, so a listener that looks at the unit
    // already finds it expired.
    _state = AdAdapterState::Expired;
    if (_preloadListener) _preloadListener->onExpired(this);
}

bool AdAdapter::isEcmpAndCountryReady() const {
    // Smaato banners and those Pangle units that do not bid wait for a price; other units may load
    // at once.
    const bool asksForPrice =
        _adType == AdType_Banner_Smaato || (isAdTypePangleAd(_adType) && !isAdBidder(_adType));
    if (!asksForPrice) return true;
    AdWorthUtils& worth = *AdWorthUtils::getInstance();
    return !worth.knownCountry().empty() && worth.getEcpmForAdKey(_adKey) > 0;
}

void AdAdapter::startRequest(AdPreloadListener* listener) {
    if (listener) _preloadListener = listener;
    _requestTime = getTime();
    scheduleRequestTimeoutChecker();
}

// Asks the network for an ad. On one of Google's two platforms, the request also carries the identifier of
// Google's last bid, unless an earlier request has carried it. `AdSettings::_useSpecialBind` chooses this
// platform.
void AdAdapter::preload(AdPreloadListener* listener) {
    startRequest(listener);
    std::string identifier;
    if (_platform == (AdSettings::_useSpecialBind ? "admob_bidding_bind" : "admob")) {
        identifier = GBidRequestIdentifierGenerator::getPoolIDentifier(getAdShowTypeByAdType(_adType));
    }
    if (identifier.empty()) {
        AdPlatformUtils::preload(_adId);
    } else {
        AdPlatformUtils::preload(_adId, identifier);
    }
}

// The identifier comes from the caller, so this path does not ask `GBidRequestIdentifierGenerator`
// and leaves Google's last bid for another request.
void AdAdapter::preload(AdPreloadListener* listener, const std::string& identifier) {
    startRequest(listener);
    AdPlatformUtils::preload(_adId, identifier);
}

void AdAdapter::show(AdIntersitialShowListener* listener) {
    if (listener) _interstitialListener = listener;
    AdPlatformUtils::show(_adId);
}

void AdAdapter::showVideo(const Callback& onReward, const Callback& onClosed) {
    // Both callbacks are replaced, even by empty ones. The overload with a listener leaves them in
    // place.
    _videoRewardCallback = onReward;
    _videoClosedCallback = onClosed;
    AdPlatformUtils::showVideo(_adId);
}

void AdAdapter::showVideo(AdVideoShowListener* listener) {
    if (listener) _videoListener = listener;
    AdPlatformUtils::showVideo(_adId);
}

void AdAdapter::nativeAdShow() {
    AdPlatformUtils::nativeAdShow(_adId);
}

void AdAdapter::nativeAdClicked() {
    AdPlatformUtils::nativeAdClicked(_adId);
}

void AdAdapter::nativeAdClosed() {
    AdPlatformUtils::nativeAdClosed(_adId);
}

void AdAdapter::nativeAdChoiceClicked() {
    AdPlatformUtils::nativeAdChoiceClicked(_adId);
}

void AdAdapter::nativeAdRequestTimeout() {
    _state = AdAdapterState::LoadFailed;
}

void AdAdapter::sdkCallbackOnAdStartLoading() {
    _state = AdAdapterState::Loading;
    logFlow(AdFlowLogState::LoadStarted);
    run(_onAdStartLoadCallbacks);
}

void AdAdapter::sdkCallbackOnAdLoaded() {
    _state = AdAdapterState::LoadSuccessed;
    logFlow(AdFlowLogState::Loaded);
    // The report may be handled some time after it was made, so its age is subtracted. Handled at
    // second 5000 with an age of 30, the ad counts as loaded at 4970 and expires at 6170. This
    // must precede the listener: if it asked `isReady` while the time of an earlier ad was still
    // set, the new ad could expire at once.
    _loadedTime = getTime() - engine::getCallAge();
    if (_preloadListener) _preloadListener->onLoadSuccess(this);
    // Without this, the timeout check would later turn the loaded ad into a failed one.
    unscheduleRequestCheckers();
    run(_onAdLoadedCallbacks);
}

void AdAdapter::sdkCallbackOnAdLoadError(bool /*flag*/, std::string /*message*/) {
    _state = AdAdapterState::LoadFailed;
    logFlow(AdFlowLogState::LoadFailed);
    if (_preloadListener) _preloadListener->onLoadFail(this);
    unscheduleRequestCheckers();
    run(_onAdLoadFailedCallbacks);
}

void AdAdapter::sdkCallbackOnSdkAdContinue() {
    // The timeout check keeps running, because the network may still answer. `_state` stays as it
    // is for the same reason.
    unscheduleRequestDelayChecker();
    run(_onAdLoadFailedCallbacks);
}

void AdAdapter::sdkCallbackOnAdShow() {
    _state = AdAdapterState::Showing;
    logFlow(AdFlowLogState::Shown);
    _onAdShowCallback();
    // Records the show, either now or up to 3 seconds later if a report of the price is expected.
    _showEvent->sdkCallbackOnAdShow();
    if (_interstitialListener) _interstitialListener->onIntersitialAdShown(this);
    if (_videoListener) _videoListener->onVideoAdShown(this);
    event::AdWorthEventUtils::getInstance()->sendEventsInTimePoint(event::AWESendingTime::adShow);
}

void AdAdapter::sdkCallbackOnAdmobPaidEvent(float value) {
    _showEvent->sdkCallbackOnAdmobPaidEvent(value);
}

void AdAdapter::sdkCallbackOnAdClicked() {
    _onAdClickedCallback();
    zubAnalytics::ZubGoogleAnalytics::getInstance()->onAdClicked(_adKey);
    KestroAdStatistics::getInstance()->sendAdVipUser();
    if (isAdTypeBannerAd(_adType)) kept().addTotalBannerAdClickNum();
    if (_interstitialListener) _interstitialListener->onIntersitialAdClicked(this);
    if (_videoListener) _videoListener->onVideoAdClicked(this);
}

void AdAdapter::sdkCallbackOnAdClosed() {
    _state = AdAdapterState::Closed;
    logFlow(AdFlowLogState::Closed);
    _onAdClosedCallback();
    _videoClosedCallback();
    if (_interstitialListener) _interstitialListener->onIntersitialAdClosed(this);
    if (_videoListener) _videoListener->onVideoAdClosed(this);
}

void AdAdapter::sdkCallbackOnAdVideoAdRewardGot() {
    // A reward ends the ad as well, so the state, the log and `_onAdClosedCallback` are handled as
    // for closing. `_videoClosedCallback` and `onVideoAdClosed` are left to
    // `sdkCallbackOnAdClosed`.
    _state = AdAdapterState::Closed;
    logFlow(AdFlowLogState::Closed);
    _onAdClosedCallback();
    _videoRewardCallback();
    if (_videoListener) _videoListener->onVideoAdRewardGot(this);
}

// Unlike `sdkCallbackOnAdLoadError`, this tells neither the listener nor the callbacks, and leaves
// the timers alone.
void AdAdapter::sdkCallbackChangeLoadedState2Failed() {
    _state = AdAdapterState::LoadFailed;
    logFlow(AdFlowLogState::LoadFailed);
}

int AdAdapter::getRequestTime() const {
    // Requested at second 1000 and answered by a report handled at 1012 with an age of 2, the
    // result is 10. A report that is older than the request would give a negative time, which
    // becomes 0.
    return std::max(0, getTime() - engine::getCallAge() - _requestTime);
}

// Lets the request fail if there is no answer within 45 seconds from now. If this function is called again
// before that, the 45 seconds begin anew.
void AdAdapter::scheduleRequestTimeoutChecker() {
    engine::scheduler().scheduleOnce(&AdAdapter::requestTimeOutCheckCallback, this, requestTimeout);
}

void AdAdapter::unscheduleRequestTimeoutChecker() {
    engine::scheduler().unschedule(&AdAdapter::requestTimeOutCheckCallback, this);
}

// `startRequest` does not start this check; callers that want to hear of a delay start it
// themselves.
void AdAdapter::scheduleRequestDelayChecker() {
    engine::scheduler().scheduleOnce(&AdAdapter::requestDelayCheckCallback, this, requestDelay);
}

void AdAdapter::unscheduleRequestDelayChecker() {
    engine::scheduler().unschedule(&AdAdapter::requestDelayCheckCallback, this);
}

void AdAdapter::unscheduleRequestCheckers() {
    unscheduleRequestDelayChecker();
    unscheduleRequestTimeoutChecker();
}

void AdAdapter::requestTimeOutCheckCallback(float /*seconds*/) {
    _state = AdAdapterState::LoadFailed;
    // This virtual call lets a subclass react to the timeout. The request is not cancelled at the
    // network, so a late `sdkCallbackOnAdLoaded` can still make the unit ready.
    nativeAdRequestTimeout();
    run(_onRequestTimeoutCallbacks);
    if (_preloadListener) _preloadListener->onLoadTimeout(this);
}

void AdAdapter::requestDelayCheckCallback(float /*seconds*/) {
    // The request stays open: the timeout check goes on, and a later answer replaces this state.
    _state = AdAdapterState::LoadingDelayed;
    run(_onRequestDelayedCallbacks);
    if (_preloadListener) _preloadListener->onLoadDelay(this);
}

void AdAdapter::logFlow(AdFlowLogState state) const {
    AdFlowLogHandle::share(getAdShowTypeByAdType(_adType))->addAdStateInfo(_adKey, _adType, state);
}

void AdAdapter::registOnAdStartLoad(const std::string& key, Callback callback) {
    // `emplace` keeps an existing entry, so a callback has to be unregistered before another can
    // take its key.
    _onAdStartLoadCallbacks.emplace(key, std::move(callback));
}

void AdAdapter::registOnAdLoaded(const std::string& key, Callback callback) {
    _onAdLoadedCallbacks.emplace(key, std::move(callback));
}

void AdAdapter::registOnAdLoadFailed(const std::string& key, Callback callback) {
    _onAdLoadFailedCallbacks.emplace(key, std::move(callback));
}

void AdAdapter::registOnRequestTimeout(const std::string& key, Callback callback) {
    _onRequestTimeoutCallbacks.emplace(key, std::move(callback));
}

void AdAdapter::registOnRequestDelayed(const std::string& key, Callback callback) {
    _onRequestDelayedCallbacks.emplace(key, std::move(callback));
}

}  // namespace ad
