/*
 * Answers interstitial calls without showing anything. `show` returns without running its
 * callback, and disabling a page records nothing. The queries give fixed answers: no page names, a
 * ready price of 0 and an unknown current page. The unit's events change no state.
 */
#include "sdk/ads/AdUtilsInterstitial.h"

namespace ad {

void AdUtilsInterstitial::init(const json11::Json& /*section*/) {}

void AdUtilsInterstitial::show(const std::string& /*page*/, const ShowCallback& /*callback*/) {}

void AdUtilsInterstitial::disableAdPage(const std::string& /*page*/) {}

std::vector<std::string> AdUtilsInterstitial::getPageNames() const {
    return {};
}

float AdUtilsInterstitial::getMaxReadyPrice(const std::string& /*page*/) const {
    return 0;
}

std::string AdUtilsInterstitial::getCurrentShowingPageName() const {
    return "Unknown";
}

void AdUtilsInterstitial::onIntersitialAdShown(AdAdapter* /*unit*/) {}
void AdUtilsInterstitial::onIntersitialAdShowFailed(std::string /*message*/) {}
void AdUtilsInterstitial::onIntersitialAdClosed(AdAdapter* /*unit*/) {}
void AdUtilsInterstitial::onIntersitialAdClicked(AdAdapter* /*unit*/) {}

}  // namespace ad
