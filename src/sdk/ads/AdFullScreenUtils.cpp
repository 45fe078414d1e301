/*
 * Does the bookkeeping when a full-screen ad is shown or clicked, and looks up the best price
 * ready for a page. A stopwatch links the steps: `noteShown` resets it, `noteClicked` starts it,
 * and `noteValidClick` counts the click if enough time has passed. The three belong in that order
 * for one ad.
 */
#include "sdk/ads/AdFullScreenUtils.h"

#include "sdk/ads/AdServerBidPreloader.h"
#include "sdk/ads/AdServices.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/ZubMusic.h"

namespace ad {

namespace {

constexpr char clickTime[] = "StatisticsAdClickedTimeSec";  // a stopwatch
constexpr int validClick = 5;                               // seconds

}  // namespace

float AdFullScreenUtils::getMaxReadyPrice(const std::string& page) const {
    const AdPage* const found = _pages.at(page);
    QXASSERT(found != nullptr, "没有配置好的page");
    // A page that was not configured is worth 0 if the assertion lets the program go on.
    return found ? found->getMaxPriceBiddable().getRealPrice() : 0;
}

std::string AdFullScreenUtils::getCurrentShowingPageName() const {
    return _currentPage ? _currentPage->_pageName : "Unknown";
}

void AdFullScreenUtils::noteShown(const AdAdapter& unit) const {
    const auto& tracking = AdServices::connected().tracking;
    const std::string page = getCurrentShowingPageName();
    tracking.sendAdPositionShow(page);
    // A click on an earlier ad must not count for this one.
    KestroTool::getInstance()->resetStartTime(clickTime);
    KestroFile::getInstance()->addTotalAdShowNum();
    tracking.hasDisplayPlacement(page, unit._adType == AdType_Native_Kestro, unit._adKey);
    tellGame(&KestroDelegate::kestroInterstitialAdOpen);
    AdServerBidPreloader::getInstance()->notifyAdShow(_showType);
    kestro::ZubMusic::getInstance()->onAdShowStart();
}

void AdFullScreenUtils::noteClicked() const {
    KestroFile& file = *KestroFile::getInstance();
    const int level = KestroUserData::getInstance()->getCurLevel();
    AdServices::connected().tracking.sendAdVipUser();
    // Counted for the level the player is on at the click.
    file.setLevelAdClick(level, file.getLevelAdClick(level) + 1);
    KestroTool::getInstance()->setStartTime(clickTime);
    AdServices::connected().tracking.clickPlacement(getCurrentShowingPageName());
}

bool AdFullScreenUtils::noteValidClick() const {
    // 4 seconds are too few, 5 are enough. Nothing here resets the stopwatch, so a second call for
    // the same click would count it again.
    if (KestroTool::getInstance()->getIntervalTimeForStart(clickTime) < validClick) return false;
    KestroFile::getInstance()->addTotalInterstitialAdValidClickNum();
    return true;
}

}  // namespace ad
