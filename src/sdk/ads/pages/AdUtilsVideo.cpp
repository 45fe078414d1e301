/*
 * Runs one rewarded video at a time, from the game's request to its end. `showVideo` keeps the
 * callbacks, checks the page and passes the page's biddable to `_showVideo`, which hands this
 * object as listener to a bidder or an adapter. Their reports come back through the `onVideoAd...`
 * methods, which clear the showing flag and run the callbacks. A request that fails after the
 * callbacks are stored also ends through the close callback.
 */
#include "sdk/ads/pages/AdUtilsVideo.h"

#include <utility>

#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/pages/ZubMusic.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"

using zubAnalytics::ZubGoogleAnalytics;

namespace ad {

void AdUtilsVideo::setShowing(bool showing) {
    AdFullScreenUtils::setShowing(showing);
    AdUtils::shared()->setAdShowingVideo(showing);
}

bool AdUtilsVideo::hasVideo(const std::string& page) {
    if (!AdUtils::shared()->isInitialized()) return false;
    const AdPage* const found = _pages.at(page);
    QXASSERT(found != nullptr, "没有配置好的page");
    if (!found) return false;
    if (found->isReady()) return true;
    if (!_isShowing) {
        preloadAllAd();
        AdServerBidPreloader::getInstance()->notifyAdShowFailed(_showType);
    }
    return false;
}

void AdUtilsVideo::showVideo(const std::string& page, const Callback& onReward, const Callback& onClose) {
    if (!AdUtils::shared()->isInitialized()) return onClose();
    if (_isShowing) return;
    _wasSeen = false;
    // Stored before the page is checked, because a failed check ends the request through
    // `_closeCallback`.
    _rewardCallback = onReward;
    _closeCallback = onClose;
    AdPage* const found = _pages.at(page);
    QXASSERT(found != nullptr, "没有配置好的page");
    if (!found || !found->isCheckChainOK()) {
        onVideoAdRewardCanceled(nullptr);
        return reportFailure("show_condition_check_fail");
    }
    setShowing(true);
    setCurrentPage(*found);
    gtuser2::GTUser::getInstance()->shouldDisplayPlacement(page);
    ZubGoogleAnalytics::getInstance()->onAdShouldShow(ZubGoogleAnalytics::ANA_AD_TYPE::Video, page, 0);
    _showVideo(found->getMaxPriceBiddable());
}

void AdUtilsVideo::_showVideo(const AdBiddable& biddable) {
    _askedUnit = biddable._adapter;
    if (biddable._isBidder) return biddable._bidder->showVideo(this);
    if (biddable._adapter) return biddable._adapter->showVideo(this);
    reportFailure(platform().isNetworkAvailable() ? "no_loaded" : "no_network");
    AdServerBidPreloader::getInstance()->notifyAdShowFailed(_showType);
    onVideoAdClosed(nullptr);
    // A close with a null unit skips the preload in `onVideoAdClosed`, so it is started here.
    preloadAllAd();
}

void AdUtilsVideo::cancelVideoCallback() {
    _rewardCallback = nullptr;
    _closeCallback = nullptr;
}

void AdUtilsVideo::onVideoAdShown(AdAdapter* unit) {
    _wasSeen = true;
    noteShown(*unit);
}

void AdUtilsVideo::onVideoAdRewardGot(AdAdapter* unit) {
    // The flag is cleared and the callback taken out of its member before it runs, so that it may
    // call `showVideo` again. With the flag still set, that call would return at once.
    setShowing(false);
    std::exchange(_rewardCallback, nullptr)();
    noteValidClick();
    tellGame(&KestroDelegate::kestroInterstitialAdClose);
    if (unit) preloadAllAd();
}

void AdUtilsVideo::onVideoAdRewardCanceled(AdAdapter* /*unit*/) {
    setShowing(false);
    std::exchange(_closeCallback, nullptr)();
}

// Ends the request, unless the game has asked for the next video as soon as this one had earned its reward.
void AdUtilsVideo::onVideoAdClosed(AdAdapter* unit) {
    // A null unit means that nothing could be shown. If the reward callback has already started a
    // video from another unit, `_askedUnit` names that one, and the old video's close leaves the
    // new request's callback and flag alone.
    if (!unit || unit == _askedUnit) onVideoAdRewardCanceled(unit);
    AdConditionGameResume::shared()->_adOnScreen = false;
    noteValidClick();
    tellGame(&KestroDelegate::kestroInterstitialAdClose);
    kestro::ZubMusic::getInstance()->onAdShowClosed();
    if (unit) preloadAllAd();
}

void AdUtilsVideo::onAdLost() {
    // Reset before the close callback runs, so that `wasSeen` already answers false there.
    _wasSeen = false;
    onVideoAdRewardCanceled(nullptr);
}

// Counts the click. Leaves the game's music off, because the video goes on behind the page that the click
// opens.
void AdUtilsVideo::onVideoAdClicked(AdAdapter* /*unit*/) {
    noteClicked();
}

}  // namespace ad
