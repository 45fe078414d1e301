/*
 * Answers requests for ads at once through the caller's callback, so that a game waiting for the
 * end of an ad can go on.
 */
#include "sdk/ads/pages/AdUtilsDisabledProxy.h"

namespace ad {

void AdUtilsInterstitialDisabledProxy::show(const std::string& /*page*/, const ShowCallback& callback) {
    callback({false, InterstitialShowResult::SwitchedOff, "AdUtilsDisabledProxy"});
}

// `onReward` is not called, so the player gets no reward.
void AdUtilsVideoDisabledProxy::showVideo(const std::string& /*page*/, const Callback& /*onReward*/,
                                          const Callback& onClose) {
    onClose();
}

AdUtilsDisabledProxy::AdUtilsDisabledProxy(AdUtils* realUtils)
    : AdUtils(new AdUtilsVideoDisabledProxy, new AdUtilsInterstitialDisabledProxy,
              new AdUtilsBannerDisabledProxy),
      _realUtils(realUtils) {}

}  // namespace ad
