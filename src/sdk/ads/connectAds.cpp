/*
 * Fills the handler tables through which the rest of the SDK reaches ads. `connectAds` sets
 * `ServicesAbove` first, then the tracking tables, then the attribution hook, and installs the
 * reports last. The lambdas look up their shared objects when they are called, not while
 * connecting. For videos, two callbacks share a flag so that a reward and a skip are told apart.
 */
#include "sdk/ads/connectAds.h"

#include <memory>

#include "AdSource/AttributionServices.h"
#include "Classes_Ad/AdPreloader.h"
#include "Classes_Ad/AdWorthRequestController.h"
#include "Classes_Ad/floors/StrategyConfigUtils.h"
#include "Classes_Ad/worth/AdTimeCountUtils.h"
#include "Classes_Ad/worth/AdWorthStatistic.h"
#include "Classes_Ad/worth/AdWorthUtils.h"
#include "sdk/ads/AdConfig.h"
#include "sdk/ads/AdReports.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/units/AdConditionGameResume.h"
#include "sdk/bridge/ServicesAbove.h"
#include "sdk/core/ToService.h"
#include "sdk/tracking/TrackingServices.h"

namespace ad {

namespace {

using Callback = engine::Handler<void()>;
using Text = const std::string&;
using event::AdWorthEventDataUtils;

// Of all types and all networks when these are not given.
TrackingServices::AdSum getAdSum(AdShowType type, Text platform) {
    const AdWorthStatistic& statistic = *AdWorthStatistic::getInstance();
    const bool allTypes = type == AdShowType::UNKNOWN;
    // The case with neither given must come first: the next line tests the type alone and would
    // look up an empty network name. Each result holds the number of shows first and their worth
    // second.
    if (allTypes && platform.empty()) return {statistic.adShow_All(), statistic.adWorth_All()};
    if (allTypes) return {statistic.adShow(platform), statistic.adWorth(platform)};
    if (platform.empty()) return {statistic.adShow(type), statistic.adWorth(type)};
    return {statistic.adShow(type, platform), statistic.adWorth(type, platform)};
}

void connectTracking() {
    TrackingServices& tracking = TrackingServices::connected();
    // Assigning the whole group resets any handler of it that is not named here, so one set
    // earlier by other code would be lost.
    tracking.worth = {.getAdIdInfo = toService(&AdWorthStatistic::getAdIdInfo),
                      .getAdSum = getAdSum,
                      .adShow_Max = toService(&AdWorthStatistic::adShow_Max),
                      .statisticMap = toService(&AdWorthStatistic::statisticMap),
                      .setLevelStartTime = toService(&AdTimeCountUtils::setLevelStartTime),
                      .countLevelStartTime = toService(&AdTimeCountUtils::countLevelStartTime),
                      .requestPrices = toService(&AdWorthRequestController::onLevelStart)};
    tracking.rules = {
        .updatetLastStartLevelTimeStampSeconds =
            toService(&AdWorthEventDataUtils::updatetLastStartLevelTimeStampSeconds),
        .getSumOfTheDailyValue = toService(&AdWorthEventDataUtils::getSumOfTheDailyValue),
        .updatePurchaseIncreaseValue = toService(&AdWorthEventDataUtils::updatePurchaseIncreaseValue)};
}

}  // namespace

void connectAds() {
    ServicesAbove& services = ServicesAbove::connected();
    services.isAdShowing = [] {
        return AdUtils::shared()->getAdShowing() || AdUtils::shared()->getAdShowingVideo();
    };
    services.pauseResumeAd = [] { AdConditionGameResume::shared()->pauseBySDK(); };
    services.setMuteAd = [](bool mute) { AdUtils::shared()->setMuteAd(mute); };

    services.getAdConfigFileName = AdConfig::getAdConfigFileName;
    services.checkAdConfigPackageName = AdConfig::checkAdConfigPackageName;
    // These lambdas read the configuration at each call, so a strategy chosen after connecting is
    // seen. Storing the value here would freeze it.
    services.getAdMediation = [] { return AdConfig::_mediation; };
    services.getAdStrategy = [] { return AdConfig::_nowAdStrategyStr; };
    services.isSpecialBindUsed = [] { return AdConfig::_useSpecialBind; };
    services.getAdSessionNumber = [] { return StrategyConfigUtils::getInstance()->_sessionNum.load(); };
    services.isNewAdSession = [] { return StrategyConfigUtils::getInstance()->_isNewSession; };
    services.getAdRequestIndex = [](int type) -> std::optional<std::string> {
        // The number must be a value of `AdShowType`, since the cast checks nothing. A type
        // without a preloader gives nothing, which callers can tell apart from an index that is
        // empty.
        const AdPreloader* const loader = AdPreloader::shared(static_cast<AdShowType>(type));
        return loader ? std::optional(loader->getOtherIdx()) : std::nullopt;
    };
    services.getAdPriority = toService(&AdWorthStatistic::getPriority);
    services.getPlayerCountry = toService(&AdWorthUtils::knownCountry);
    services.getAdShowsOfLastMinutes = toService(&AdWorthEventDataUtils::getAdShowInfoInMins);

    services.showInterstitial = [](Text page, const engine::Handler<void(bool)>& ended) {
        // `ended` is captured by copy because the interstitial can end after this function has
        // returned, when the reference may be dead. Only the success flag is passed on; the code
        // and message are dropped.
        AdUtils::shared()->getInterstitialUtils()->show(
            page, [ended](const InterstitialShowResult& result) { ended(result.success); });
    };
    services.hasVideo = [](Text page) { return AdUtils::shared()->getVideoUtils()->hasVideo(page); };
    // A video also closes after it has earned its reward.
    services.showVideo = [](Text page, const Callback& rewarded, const Callback& skipped) {
        // The flag lives on the heap because both callbacks are copied and must see the same
        // value; a captured plain bool would give each its own. Each request makes a new flag, so
        // an earlier reward does not count for a later video.
        const auto isRewarded = std::make_shared<bool>(false);
        const auto reward = [isRewarded, rewarded] {
            *isRewarded = true;
            // The flag is set before this call, so a close that happens inside it already counts
            // as rewarded.
            rewarded();
        };
        // Reward then close runs `rewarded` alone; close without a reward runs `skipped`. This
        // relies on the reward coming first: a close before it would run both.
        const auto close = [isRewarded, skipped] {
            if (!*isRewarded) skipped();
        };
        AdUtils::shared()->getVideoUtils()->showVideo(page, reward, close);
    };

    connectTracking();
    // The country is not passed on; the refresh is called without it.
    AttributionServices::connected().refreshOnCountryChanged = [](Text /*country*/) {
        AdWorthUtils::getInstance()->refreshOnCountryChanged();
    };
    installAdReports();
}

}  // namespace ad
