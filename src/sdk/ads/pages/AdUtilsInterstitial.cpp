/*
 * Takes a request for an interstitial through checks, display and end, and answers it through one
 * callback. `show` either refuses directly, or stores the callback, marks an ad as showing and
 * asks the dearest ready unit or bidder to open. The listener methods then take over: a shown ad
 * is counted, and failure or closing clears the mark and hands the result to the callback. While
 * the mark is set, further requests are refused.
 */
#include "sdk/ads/pages/AdUtilsInterstitial.h"

#include <utility>

#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/pages/ZubMusic.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"

using zubAnalytics::ZubGoogleAnalytics;

namespace ad {

using event::AdWorthEventDataUtils;
using event::AdWorthEventUtils;

namespace {

// Tells whether interstitials of this type come from the network "admob". Clicks on such interstitials are
// also counted separately.
bool isAdmob(AdType type) {
    return type == AdType_Interstitial_Admob || type == AdType_Interstitial_Admob_bidding_bind ||
           type == AdType_AppOpenAds_Admob;
}

}  // namespace

std::vector<std::string> AdUtilsInterstitial::getPageNames() const {
    std::vector<std::string> names;
    for (const auto& [name, page] : _pages) names.push_back(name);
    return names;
}

// `show` tests both flags, so they must change together.
void AdUtilsInterstitial::setShowing(bool showing) {
    AdFullScreenUtils::setShowing(showing);
    AdUtils::shared()->setAdShowing(showing);
}

void AdUtilsInterstitial::show(const std::string& page, const ShowCallback& callback) {
    using Result = InterstitialShowResult;
    const auto refuse = [&](Result::Code code, const char* reason) { callback({false, code, reason}); };
    if (!AdUtils::shared()->isInitialized()) return refuse(Result::NotInitialized, "AdUtils not initialized");
    AdRule::getInstance()->updateGroup();
    if (_isAdPageDisabled(page)) return refuse(Result::PageDisabled, "AdPage is disabled");
    // A video that was asked for may still open, even if the player no longer wants its reward.
    const bool isVideoComing = AdUtils::shared()->getVideoUtils()->isShowing();
    if (_isShowing || isVideoComing || AdUtils::shared()->getAdShowing())
        return refuse(Result::Refused, "AdPage is disabled");
    if (!tool().isMemorySafe()) return refuse(Result::LowMemory, "Memory not safe");
    AdPage* const found = _pages.at(page);
    if (!found) return refuse(Result::NoPage, "AdPage not found");
    // Unlike the other refusals in this method, this one is also reported as a failure.
    if (!found->isCheckChainOK()) {
        refuse(Result::Refused, "AdPage is disabled");
        return reportFailure("show_condition_check_fail");
    }
    if (AdRule::getInstance()->adShowTypeStopShow(_showType))
        return refuse(Result::Refused, "AdPage is disabled");

    // Stored after the checks have passed, so a refused request leaves the callback of the ad on
    // screen untouched. It must be set before `_showInterstitial`, which leads to its call at once
    // when no ad is ready.
    _showCallback = callback;
    setShowing(true);
    setCurrentPage(*found);
    gtuser2::GTUser::getInstance()->shouldDisplayPlacement(page);
    ZubGoogleAnalytics::getInstance()->onAdShouldShow(ZubGoogleAnalytics::ANA_AD_TYPE::Interstitial, page, 0);
    AdWorthEventDataUtils::getInstance()->interShouldShow();
    AdWorthEventUtils::getInstance()->sendWithInterAdShouldShow();
    _showInterstitial(found->getMaxPriceBiddable());
}

void AdUtilsInterstitial::_showInterstitial(const AdBiddable& biddable) {
    _askedUnit = biddable._adapter;
    if (!biddable._adapter) {
        // Tells a missing connection from a lack of ads: offline, the report gets "no_network" and
        // the caller "No network".
        const bool online = platform().isNetworkAvailable();
        reportFailure(online ? "no_loaded" : "no_network");
        onIntersitialAdShowFailed(online ? "No loaded" : "No network");
        return preloadAllAd();
    }
    if (biddable._isBidder) {
        biddable._bidder->showAd(this);
    } else {
        // The banner must go before this kind of ad opens; other units leave it alone here.
        if (biddable._adapter->_adType == AdType_AppOpenAds_Admob) {
            AdUtils::shared()->getBannerAdUtils()->_setHide();
        }
        biddable._adapter->show(this);
    }
    AdWorthEventUtils::getInstance()->sendWithInterAdShow();
}

void AdUtilsInterstitial::onIntersitialAdShown(AdAdapter* unit) {
    noteShown(*unit);
    if (unit->_adType != AdType_Native_Kestro) AdWorthEventDataUtils::getInstance()->interShow();
    // Written again on closing, so the value that remains is the end of the ad, not its start.
    AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
}

void AdUtilsInterstitial::onIntersitialAdShowFailed(std::string message) {
    setShowing(false);
    AdServerBidPreloader::getInstance()->notifyAdShowFailed(_showType);
    // The member is emptied before the call, so the callback runs once and may itself call `show`,
    // whose new callback is then kept. The mark is cleared earlier for the same reason: otherwise
    // that new request would be refused.
    std::exchange(_showCallback, nullptr)({false, InterstitialShowResult::NotShown, std::move(message)});
}

void AdUtilsInterstitial::onIntersitialAdClosed(AdAdapter* unit) {
    setShowing(false);
    std::exchange(_showCallback, nullptr)({true, InterstitialShowResult::Closed, ""});
    // Without a unit, nothing new is loaded and no network's count rises.
    if (unit) preloadAllAd();
    AdConditionGameResume::shared()->_adOnScreen = false;
    // `noteValidClick` stands first, so that it runs even without a unit.
    if (noteValidClick() && unit) {
        if (isAdmob(unit->_adType)) kept().addTotalInterstitialAdValidClickNum_admob();
        if (unit->_adType == AdType_Interstitial_Facebook_Bid) {
            kept().addTotalInterstitialAdValidClickNum_facebook();
        }
    }
    tellGame(&KestroDelegate::kestroInterstitialAdClose);
    AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
    kestro::ZubMusic::getInstance()->onAdShowClosed();
}

// A click on an app-open ad of admob raises the total and the admob count; one on
// `AdType_Interstitial_Facebook_Bid` raises the total and the facebook count.
void AdUtilsInterstitial::onIntersitialAdClicked(AdAdapter* unit) {
    noteClicked();
    kept().addTotalInterstitialAdClickNum();
    if (isAdmob(unit->_adType)) kept().addTotalInterstitialAdClickNum_admob();
    if (unit->_adType == AdType_Interstitial_Facebook_Bid) kept().addTotalInterstitialAdClickNum_facebook();
}

}  // namespace ad
