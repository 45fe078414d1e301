/*
 * Fills the tables of functions through which other modules price, load and count ads.
 * connectWorth() takes the tables from their `connected()` calls and stores functions in them:
 * member functions wrapped by `toService` where a call can be passed on as it is, lambdas and the
 * local helpers where arguments must be adapted or a class chosen. The lambdas look up their
 * singletons when they are called, not while connecting. A slot must be filled before anyone calls
 * it.
 */
#include "Classes_Ad/connectWorth.h"

#include "AdSource/AttributionServices.h"
#include "Classes_Ad/AdAdapterKestro.h"
#include "Classes_Ad/AdPoolPreloader.h"
#include "Classes_Ad/AdPreloader.h"
#include "Classes_Ad/AdTimeCountUtils.h"
#include "Classes_Ad/AdWorthStatistic.h"
#include "Classes_Ad/AdWorthUtils.h"
#include "Classes_Ad/PreloadStrategyDynamic.h"
#include "engine/services/Log.h"
#include "sdk/ads/AdServices.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/bridge/ServicesAbove.h"
#include "sdk/core/ToService.h"
#include "sdk/tracking/TrackingServices.h"

namespace ad {

namespace {

using Text = const std::string&;

// The name must match exactly, including its case. Any other name gives null, which
// createPoolLoader tests before it uses the strategy.
PreloadStrategy* createStrategy(const AdPool& pool, Text name) {
    if (name == "Static") return new PreloadStrategyStatic(pool._adKeys);
    if (name == "Dynamic") return new PreloadStrategyDynamic(pool._showType, pool._poolName, pool._adKeys);
    if (name == "Binary") return new PreloadStrategyBinary(pool._adKeys);
    return nullptr;
}

AdPoolLoader* createPoolLoader(const AdPool& pool, Text strategyName, Text timing) {
    PreloadStrategy* const strategy = createStrategy(pool, strategyName);
    if (!strategy) {
        engine::log("无法识别的预加载策略:%s", strategyName.c_str());
        return nullptr;
    }
    // Gives up the reference made by `new`, as is done for the loader below. A caller that wants
    // to keep the loader must retain it.
    strategy->autorelease();
    auto* const loader = new AdPoolPreloader(pool._showType, pool._poolName, strategy, timing);
    loader->autorelease();
    return loader;
}

// Of all types and all networks when these are not given.
TrackingServices::AdSum getAdSum(AdShowType type, Text platform) {
    const AdWorthStatistic& statistic = *AdWorthStatistic::getInstance();
    const bool allTypes = type == AdShowType::UNKNOWN;
    // The case without any limit has to come first: the next line tests the type alone and would
    // look for a network with an empty name.
    if (allTypes && platform.empty()) return {statistic.adShow_All(), statistic.adWorth_All()};
    if (allTypes) return {statistic.adShow(platform), statistic.adWorth(platform)};
    if (platform.empty()) return {statistic.adShow(type), statistic.adWorth(type)};
    return {statistic.adShow(type, platform), statistic.adWorth(type, platform)};
}

}  // namespace

void connectWorth() {
    AdServices& ads = AdServices::connected();
    // Assigns the whole table at once, so a slot of `worth` that is not named here falls back to
    // its default. The tables below are filled slot by slot and keep their other entries.
    ads.worth = {
        .getEcpmForAdKey = toService(&AdWorthUtils::getEcpmForAdKey),
        .getBidderDefaultEcpm = toService(&AdWorthUtils::getBidderDefaultEcpm),
        .getAmazonPrice = toService(&AdWorthUtils::getAmazonPrice),
        .getFacebookBoundPrice = toService(&AdWorthUtils::getFacebookBoundPrice),
        .getCountry = toService(&AdWorthUtils::getCountry),
        .refreshOnAdStrategyChanged = toService(&AdWorthUtils::refreshOnAdStrategyChanged),
        .addAdId =
            [](const AdIdInfo& unit) { AdWorthStatistic::getInstance()->insertValueToMap(unit.adKey, unit); },
        .hasDisplayPlacement =
            [](Text adId, AdType type, Text typeName, float price) {
                AdWorthUtils& worth = *AdWorthUtils::getInstance();
                // A price of zero or less counts as not given and leads to the variant without a
                // price.
                if (price > 0) return worth.hasDisplayPlacementWithPrice(adId, type, typeName, price);
                worth.hasDisplayPlacement(adId, type, typeName);
            }};
    ads.loading.createPoolLoader = createPoolLoader;
    ads.loading.createLoader = [](AdShowType type, AdAuction* auction, const AdPools& pools,
                                  const AdBidders& bidders) -> AdLoader* {
        AdPreloader* const loader = AdPreloader::create(type, AdUtils::shared()->getAdPreloaderType());
        // No preloader for this type means a null loader, so callers must test the result.
        return loader ? loader->init(auction, pools, bidders) : nullptr;
    };
    // Each call makes a new adapter, which the caller has to manage: unlike the pool loader, it is
    // not autoreleased here.
    ads.house.createAdapter = []() -> AdAdapter* { return new AdAdapterKestro; };

    ServicesAbove& services = ServicesAbove::connected();
    services.getAdRequestIndex = [](int type) -> std::optional<std::string> {
        const AdPreloader* const loader = AdPreloader::shared(static_cast<AdShowType>(type));
        // An empty optional means that this type has no preloader, which differs from a preloader
        // whose index is an empty text.
        return loader ? std::optional(loader->getOtherIdx()) : std::nullopt;
    };
    services.getAdPriority = toService(&AdWorthStatistic::getPriority);
    services.getPlayerCountry = toService(&AdWorthUtils::knownCountry);

    // Must be a reference: with a plain `auto`, the functions would go into a copy of the table.
    auto& tracking = TrackingServices::connected().worth;
    tracking.getAdIdInfo = toService(&AdWorthStatistic::getAdIdInfo);
    tracking.getAdSum = getAdSum;
    tracking.adShow_Max = toService(&AdWorthStatistic::adShow_Max);
    tracking.statisticMap = toService(&AdWorthStatistic::statisticMap);
    tracking.setLevelStartTime = toService(&AdTimeCountUtils::setLevelStartTime);
    tracking.countLevelStartTime = toService(&AdTimeCountUtils::countLevelStartTime);

    AttributionServices::connected().refreshOnCountryChanged = [](Text /*country*/) {
        AdWorthUtils::getInstance()->refreshOnCountryChanged();
    };
}

}  // namespace ad
