/*
 * Answers video calls without playing anything. `hasVideo` is false for whatever page is asked
 * about, and `showVideo` returns without running or keeping either callback, so there is nothing
 * to cancel. The unit's events change no state, and the ready price stays 0.
 */
#include "sdk/ads/AdUtilsVideo.h"

namespace ad {

void AdUtilsVideo::init(const json11::Json& /*section*/) {}

bool AdUtilsVideo::hasVideo(const std::string& /*page*/) {
    return false;
}

void AdUtilsVideo::showVideo(const std::string& /*page*/, const Callback& /*onReward*/,
                             const Callback& /*onClose*/) {}

void AdUtilsVideo::cancelVideoCallback() {}

float AdUtilsVideo::getMaxReadyPrice(const std::string& /*page*/) const {
    return 0;
}

std::string AdUtilsVideo::getCurrentShowingPageName() const {
    return "Unknown";
}

void AdUtilsVideo::onVideoAdShown(AdAdapter* /*unit*/) {}
void AdUtilsVideo::onVideoAdRewardGot(AdAdapter* /*unit*/) {}
void AdUtilsVideo::onVideoAdRewardCanceled(AdAdapter* /*unit*/) {}
void AdUtilsVideo::onVideoAdClosed(AdAdapter* /*unit*/) {}
void AdUtilsVideo::onVideoAdClicked(AdAdapter* /*unit*/) {}

}  // namespace ad
