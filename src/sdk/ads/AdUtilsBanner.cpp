/*
 * Accepts the banner calls without keeping any state: showing, hiding and refreshing change
 * nothing, the unit's events are ignored, and the ready price is 0 for whatever page is asked
 * about.
 */
#include "sdk/ads/AdUtilsBanner.h"

namespace ad {

void AdUtilsBanner::init(const json11::Json& /*section*/, int /*refreshTime*/) {}

void AdUtilsBanner::visibleShow() {}
void AdUtilsBanner::visibleHide() {}
void AdUtilsBanner::_setShow() {}
void AdUtilsBanner::_setHide() {}
void AdUtilsBanner::onLevelStartCheckIsShowOnlyInLevelReady() {}
void AdUtilsBanner::setRefreshFacebook(bool /*refresh*/) {}

float AdUtilsBanner::getMaxReadyPrice(const std::string& /*page*/) const {
    return 0;
}

void AdUtilsBanner::onBannerAdReadyToShow() {}
void AdUtilsBanner::onBannerAdShown(AdAdapter* /*unit*/) {}

}  // namespace ad
