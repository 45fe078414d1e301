/*
 * Puts the first banner on screen once an ad is ready and then swaps it on a timer. Both the
 * auction's ready signal and the timer lead to `_showBanner`, which sets the interval and
 * remembers the unit on screen. Two flags, one set by the game and one by full-screen ads, must
 * both be true for a banner to be seen, and they are recorded even before the ads start. Without
 * the page that `init` reads, no banner can be shown.
 */
#include "sdk/ads/pages/AdUtilsBanner.h"

#include "engine/scene/scheduler.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/ads/worth/AdTimeCountUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"

using zubAnalytics::ZubGoogleAnalytics;

namespace ad {

namespace {

constexpr char pageName[] = "banner";
constexpr char refreshKey[] = "adutils_banner_auto_check_refresh";
constexpr float firstRefreshTime = 50;  // seconds between two tries to show the first banner

}  // namespace

void AdUtilsBanner::init(const json11::Json& section, int refreshTime) {
    _refreshTime = refreshTime;
    AdPages pages;
    readSection(section, pages);
    _page = pages.at(pageName);
    QXASSERT(_page && pages.size() == 1, "Banner的page应该只有一个，且名字为banner");
    // Calls `shared` anew each time: while ads are switched off, `shared` returns an object that shows
    // nothing.
    _auction->onReadyToShow = [] { AdUtils::shared()->getBannerAdUtils()->onBannerAdReadyToShow(); };
    // Also starts the timer at once, so that `refresh` runs even if the auction gives no signal.
    onBannerAdReadyToShow();
}

void AdUtilsBanner::visibleShow() {
    // The wish is recorded even before the ads start; the first show then obeys it.
    _isVisible = true;
    if (AdUtils::shared()->isInitialized() && _isShowAllowed) showAgain();
}

void AdUtilsBanner::visibleHide() {
    _isVisible = false;
    if (AdUtils::shared()->isInitialized() && _currentAdapter) _currentAdapter->visibleHide();
}

void AdUtilsBanner::_setShow() {
    _isShowAllowed = true;
    if (_isVisible) showAgain();
}

void AdUtilsBanner::_setHide() {
    _isShowAllowed = false;
    if (_currentAdapter) _currentAdapter->visibleHide();
}

void AdUtilsBanner::onLevelStartCheckIsShowOnlyInLevelReady() {
    if (!AdUtils::shared()->isInitialized() || (_page && isBannerVisible())) return;
    if (!_page || !_page->isCheckChainOK()) reportFailure("show_condition_check_fail");
}

// Changes the bidders that exist now; the reader uses the stored flag for bidders it makes later.
// With `refresh` true, `_isShowOnlyInLevel` becomes false.
void AdUtilsBanner::setRefreshFacebook(bool refresh) {
    _isRefreshFacebook = refresh;
    const auto facebook = _bidders.find("facebook");
    if (!_page || facebook == _bidders.end()) return;
    for (AdBidder* bidder : facebook->second) bidder->_isShowOnlyInLevel = !refresh;
}

float AdUtilsBanner::getMaxReadyPrice(const std::string& /*page*/) const {
    return _page ? _page->getMaxPriceBiddable().getRealPrice() : 0;
}

void AdUtilsBanner::onBannerAdReadyToShow() {
    if (_isFirstShowPending && isBannerVisible()) showFirst();
    // Has no effect when a timer already runs. With a `_refreshTime` of 30, a successful
    // `showFirst` has normally set 30 seconds already, and the 50 given here are ignored.
    setScheduleAutoRefresh(firstRefreshTime);
}

// Shows the hidden banner again. When there was no banner yet, shows the first one if it has loaded
// meanwhile.
void AdUtilsBanner::showAgain() {
    if (_currentAdapter) return _currentAdapter->visibleShow();
    if (_page && _page->isReady()) showFirst();
}

void AdUtilsBanner::showFirst() {
    if (!_page || !_page->isCheckChainOK()) return reportFailure("show_condition_check_fail");
    // Sent before the search for an ad, so that tries which find none count too.
    _sendOnAdShouldShow();
    const AdBiddable best = _page->getMaxPriceBiddable();
    if (!best._adapter) return reportFailure("no_loaded");
    _showBanner(best);
    tellGame(&KestroDelegate::bannerFirstShowCallback);
}

void AdUtilsBanner::_showBanner(const AdBiddable& biddable) {
    if (platform().isNetworkAvailable()) {
        ZubGoogleAnalytics::getInstance()->onInternetOKShouldShowAd("banner");
    }
    _isFirstShowPending = false;
    if (biddable._isBidder) {
        biddable._bidder->showBanner(this);
    } else {
        biddable._adapter->showBanner(this);
    }
    resetScheduleAutoRefresh(static_cast<float>(_refreshTime));
    // Bidders carry an adapter too, so hiding and showing again works the same way for both kinds.
    _currentAdapter = biddable._adapter;
}

void AdUtilsBanner::setScheduleAutoRefresh(float seconds) {
    if (engine::scheduler().isScheduled(refreshKey, this)) return;
    engine::scheduler().schedule([this](float) { refresh(); }, this, seconds, false, refreshKey);
}

// Replaces the timer only when the interval differs, because a new timer starts counting from
// zero. With a `_refreshTime` of 30, the first banner turns -1 into 30 and replaces the timer;
// later banners find 30 and let it run on. While the scheduler has paused this object nothing is
// stored, so a later banner tries again.
void AdUtilsBanner::resetScheduleAutoRefresh(float seconds) {
    if (engine::scheduler().isTargetPaused(this)) return;
    if (static_cast<float>(_scheduledRefreshTime) != seconds) {
        engine::scheduler().unschedule(refreshKey, this);
        setScheduleAutoRefresh(seconds);
    }
    _scheduledRefreshTime = static_cast<int>(seconds);
}

void AdUtilsBanner::refresh() {
    AdRule::getInstance()->updateGroup();
    if (!_page) return;
    // The conditions are tested before visibility, so a hidden banner whose conditions fail is
    // reported as a failed condition.
    if (!_page->isCheckChainOK()) return reportFailure("show_condition_check_fail");
    if (!isBannerVisible()) return reportFailure("banner_set_hide");
    _sendOnAdShouldShow();
    _refreshBanner(_page->getMaxPriceBiddable());
}

// Shows this ad in place of the old banner. If `biddable` holds no ad, the old banner stays.
void AdUtilsBanner::_refreshBanner(const AdBiddable& biddable) {
    if (!biddable._adapter) {
        reportFailure("no_loaded");
        AdServerBidPreloader::getInstance()->notifyAdShowFailed(_showType);
        // Loads anew, so that a later run of the timer may find an ad.
        return preloadAllAd();
    }
    // A unit that shows again is the one already on screen, so it is not hidden.
    if (_currentAdapter && _currentAdapter != biddable._adapter) _currentAdapter->visibleHide();
    _showBanner(biddable);
}

void AdUtilsBanner::_sendOnAdShouldShow() const {
    ZubGoogleAnalytics::getInstance()->onAdShouldShow(ZubGoogleAnalytics::ANA_AD_TYPE::Banner, pageName, 0);
}

void AdUtilsBanner::onBannerAdShown(AdAdapter* unit) {
    if (unit) {
        AdTimeCountUtils::getInstance()->setFacebookShowTime(isAdTypeFacebookAd(unit->_adType));
        preloadAllAd();
    }
    AdServerBidPreloader::getInstance()->notifyAdShow(_showType);
}

}  // namespace ad
