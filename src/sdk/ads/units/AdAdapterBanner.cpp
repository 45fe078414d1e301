/*
 * Runs a banner unit, where being loaded and being visible are separate matters. `_state` follows
 * what is on the screen, while `_isLoaded` remembers an unshown ad; loading sets it, and showing,
 * failure, expiry or `releaseRes` clears it. That is why `isReady` relies on the flag and not on
 * `LoadSuccessed`.
 */
#include "sdk/ads/units/AdAdapterBanner.h"

#include "sdk/ads/units/AdPlatformUtils.h"

namespace ad {

void AdAdapterBanner::releaseRes() {
    AdAdapter::releaseRes();
    _isLoaded = false;
}

bool AdAdapterBanner::isExpired() {
    const bool expired = AdAdapter::isExpired();
    if (expired) _isLoaded = false;
    return expired;
}

bool AdAdapterBanner::isReady() {
    // Called for its side effect: it clears `_isLoaded` if the ad is too old.
    isExpired();
    return _state != AdAdapterState::Unavailable && isEcmpAndCountryReady() && _isLoaded;
}

void AdAdapterBanner::preload() {
    _state = AdAdapterState::Loading;
    AdPlatformUtils::preload(_adId);
}

void AdAdapterBanner::showBanner(AdBannerShowListener* listener) {
    _state = AdAdapterState::Showing;
    // Null also replaces the earlier listener, unlike in the base class's show functions.
    _bannerListener = listener;
    AdPlatformUtils::showBanner(_adId);
}

void AdAdapterBanner::visibleShow() {
    _state = AdAdapterState::Showing;
    AdPlatformUtils::visibleShowBanner(_adId);
}

void AdAdapterBanner::visibleHide() {
    _state = AdAdapterState::Hide;
    AdPlatformUtils::visibleHideBanner(_adId);
}

void AdAdapterBanner::pauseBanner() {
    _state = AdAdapterState::Paused;
    logFlow(AdFlowLogState::Paused);
    AdPlatformUtils::visibleHideBanner(_adId);
}

void AdAdapterBanner::resumeBanner() {
    _state = AdAdapterState::Showing;
    logFlow(AdFlowLogState::Shown);
    AdPlatformUtils::visibleShowBanner(_adId);
}

void AdAdapterBanner::sdkCallbackOnAdLoaded() {
    // Set before the base class tells its listeners, since they may ask `isReady`.
    _isLoaded = true;
    AdAdapter::sdkCallbackOnAdLoaded();
}

void AdAdapterBanner::sdkCallbackOnAdLoadError(bool flag, std::string message) {
    _isLoaded = false;
    AdAdapter::sdkCallbackOnAdLoadError(flag, std::move(message));
}

void AdAdapterBanner::sdkCallbackOnAdShow() {
    _isLoaded = false;
    AdAdapter::sdkCallbackOnAdShow();
    if (_bannerListener) _bannerListener->onBannerAdShown(this);
}

void AdAdapterBanner::sdkCallbackChangeLoadedState2Failed() {
    _isLoaded = false;
    AdAdapter::sdkCallbackChangeLoadedState2Failed();
}

}  // namespace ad
