/*
 * Offers house ads through the same interface as other ad units. Nothing is fetched here:
 * `preload` answers its listener at once with what `isHasAd` finds, and `show` asks the connected
 * house service to open the ad. Both depend on the switch in `AdUtils`.
 */
#include "Classes_Ad/AdAdapterKestro.h"

#include "sdk/ads/AdConditionGameResume.h"
#include "sdk/ads/AdServices.h"
#include "sdk/ads/AdUtils.h"

namespace ad {

namespace {

constexpr char noAd[] = "Kestro No Fill";

}  // namespace

bool AdAdapterKestro::isHasAd() const {
    return AdUtils::shared()->isKestroAdActivate() && AdServices::connected().house.hasInterstitial(_adId);
}

void AdAdapterKestro::preload(AdPreloadListener* listener) {
    startRequest(listener);
    _isReady = isHasAd();
    if (_isReady) {
        sdkCallbackOnAdLoaded();
    } else {
        sdkCallbackOnAdLoadError(false, noAd);
    }
}

// The game is not paused by a house ad, but no other ad may cover it.
void AdAdapterKestro::show(AdIntersitialShowListener* listener) {
    // A call without a listener keeps the one from an earlier call.
    if (listener) _interstitialListener = listener;
    const auto fail = [this](const char* reason) {
        if (_interstitialListener) _interstitialListener->onIntersitialAdShowFailed(reason);
    };
    if (!AdUtils::shared()->isKestroAdActivate()) return fail("Kestro was set not to show");
    // Cleared before the ad opens, so it stays false even if opening fails, until the next
    // `preload`.
    _isReady = false;
    if (!AdServices::connected().house.openInterstitial(_adId, this)) return fail(noAd);
    AdConditionGameResume::shared()->_adOnScreen = true;
}

}  // namespace ad
