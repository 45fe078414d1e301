#include "sdk/ads/units/AdAdapterKestro.h"

#include "sdk/ads/units/HouseAds.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/AdGlobalData.h"

namespace ad {

namespace {

constexpr char noAd[] = "Kestro No Fill";

}  // namespace

bool AdAdapterKestro::isHasAd() const {
    return AdGlobalData::getInstance()->_isKestroAdActivate && HouseAds::current().hasInterstitial(_adId);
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

// Opens a house ad. While the house ad is open, `_adOnScreen` ensures that no other ad is shown to a player
// who leaves the game and comes back.
void AdAdapterKestro::show(AdIntersitialShowListener* listener) {
    if (listener) _interstitialListener = listener;
    const auto fail = [this](const char* reason) {
        if (_interstitialListener) _interstitialListener->onIntersitialAdShowFailed(reason);
    };
    if (!AdGlobalData::getInstance()->_isKestroAdActivate) return fail("Kestro was set not to show");
    _isReady = false;
    if (!HouseAds::current().openInterstitial(_adId, this)) return fail(noAd);
    AdConditionGameResume::shared()->_adOnScreen = true;
}

}  // namespace ad
