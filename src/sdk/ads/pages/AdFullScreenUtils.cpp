#include "sdk/ads/pages/AdFullScreenUtils.h"

#include "engine/scene/scheduler.h"
#include "jni/Natives.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/pages/ZubMusic.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"

using gtuser2::GTUser;

namespace ad {

namespace {

// Name of the stopwatch that starts when an ad is clicked.
constexpr char clickTime[] = "StatisticsAdClickedTimeSec";
constexpr char lostKey[] = "adutils_lost_ad";

constexpr int validClick = 5;  // a click on an ad counts if the ad ends at least this many seconds later
constexpr float longestSilence = 60;  // seconds until an ad that does not end counts as lost

}  // namespace

float AdFullScreenUtils::getMaxReadyPrice(const std::string& page) const {
    const AdPage* const found = _pages.at(page);
    QXASSERT(found != nullptr, "没有配置好的page");
    return found ? found->getMaxPriceBiddable().getRealPrice() : 0;
}

std::string AdFullScreenUtils::getCurrentShowingPageName() const {
    const auto& pages = AdGlobalData::getInstance()->_shownPages;
    const auto page = pages.find(_showType);
    return page == pages.end() ? "Unknown" : page->second;
}

void AdFullScreenUtils::setCurrentPage(const AdPage& page) const {
    AdGlobalData::getInstance()->_shownPages[_showType] = page._pageName;
}

void AdFullScreenUtils::setShowing(bool showing) {
    _isShowing = showing;
    if (!showing) return engine::scheduler().unschedule(lostKey, this);
    // Forgets the click on the previous ad: that click must not count for this ad.
    tool().resetStartTime(clickTime);
    const auto freeScreen = [this](float) {
        // An ad that is still ready now was not shown by its network. The network would not show it next time
        // either, so the ad expires.
        if (_askedUnit->isReady()) _askedUnit->expire();
        AdConditionGameResume::shared()->_adOnScreen = false;
        AdUtils::shared()->getBannerAdUtils()->_setShow();
        tellGame(&KestroDelegate::kestroInterstitialAdClose);
        kestro::ZubMusic::getInstance()->onAdShowClosed();
        onAdLost();
        preloadAllAd();
    };
    engine::scheduler().scheduleOnce(freeScreen, this, longestSilence, lostKey);
}

void AdFullScreenUtils::noteShown(const AdAdapter& unit) {
    const bool isHouseAd = unit._adType == AdType_Native_Kestro;
    if (isHouseAd) engine::scheduler().unschedule(lostKey, this);
    const std::string page = getCurrentShowingPageName();
    KestroAdStatistics::getInstance()->sendAdPositionShow(page);
    tool().resetStartTime(clickTime);
    kept().addTotalAdShowNum();
    GTUser::getInstance()->hasDisplayPlacement(page, isHouseAd, unit._adKey);
    tellGame(&KestroDelegate::kestroInterstitialAdOpen);
    AdServerBidPreloader::getInstance()->notifyAdShow(_showType);
    kestro::ZubMusic::getInstance()->onAdShowStart();
}

void AdFullScreenUtils::noteClicked() const {
    const int level = KestroUserData::getInstance()->getCurLevel();
    kept().setLevelAdClick(level, kept().getLevelAdClick(level) + 1);
    tool().setStartTime(clickTime, engine::getCallAge());
    GTUser::getInstance()->clickPlacement(getCurrentShowingPageName());
}

// Counts the last click if it was long enough ago. When a video has earned its reward, this function is
// called twice, at the reward and at the close. Both calls count, as readers of the reports expect.
bool AdFullScreenUtils::noteValidClick() const {
    const int sinceClick = tool().getIntervalTimeForStart(clickTime) - engine::getCallAge();
    if (sinceClick < validClick) return false;
    kept().addTotalInterstitialAdValidClickNum();
    return true;
}

}  // namespace ad
