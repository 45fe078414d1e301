/*
 * Turns configured prices into the choice of which ads may load and what they must earn.
 * `AdBiddingPool` sorts the ads of each type by price, and each `AdBiddingPoolLevel` calculates a
 * lowest price and may pick its ad from the pool by it. `AdBiddingPoolAction` owns the levels and
 * indexes them by ad id; `isBanAdId` and `getBoundPrice` read that index, so their answers stay
 * the same until `update` runs again.
 */
#include "sdk/ads/rules/AdBiddingPool.h"

#include <algorithm>

#include "sdk/ads/rules/RuleNames.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/bridge/QXASSERT.h"

using json11::Json;

namespace ad {

namespace {
constexpr char wrongSetting[] = "【ADRule】配置文件bidding_pool字段错误";
}

AdBiddingPool::AdBiddingPool(const Json::array& types) {
    for (const Json& config : types) {
        QXASSERT(config["adType"].is_string(), "【ADRule】配置文件bidding_pool字段错误, adType字段错误");
        QXASSERT(config["pool"].is_object(), "【ADRule】配置文件bidding_pool字段错误, pool字段错误");
        const auto type = findAdType(config["adType"].string_value());
        if (!type) continue;
        for (const auto& [adId, price] : config["pool"].object_items()) {
            QXASSERT(price.is_number(), wrongSetting);
            // The price is the key, so of two ads of one type with the same price only the one
            // read last remains.
            pools[*type][static_cast<float>(price.number_value())] = adId;
        }
    }
}

std::string AdBiddingPool::getAdId(AdType type, float price) const {
    const auto pool = pools.find(type);
    QXASSERT(pool != pools.end(), "【ADRule】配置文件bidding_pool字段需要有对应的广告类型");
    if (pool == pools.end()) return {};
    // `upper_bound` finds the first ad dearer than `price`, and the one before it is the answer.
    // With ads at 1, 2.5 and 5, a price of 3 gives the ad at 2.5, and so does exactly 2.5, while
    // 0.5 gives none.
    const auto dearer = pool->second.upper_bound(price);
    QXASSERT(dearer != pool->second.begin(), wrongSetting);
    return dearer == pool->second.begin() ? std::string() : std::prev(dearer)->second;
}

std::string AdBiddingPool::getAdIdByLevel(AdType type, size_t position) const {
    const auto pool = pools.find(type);
    if (pool == pools.end() || position >= pool->second.size()) return {};
    return std::next(pool->second.begin(), static_cast<std::ptrdiff_t>(position))->second;
}

AdBiddingPoolLevel::AdBiddingPoolLevel(AdType type, const Json& config, const AdBiddingPool* pool)
    : type(type), level(config["level"].int_value()), pool(pool) {
    const Json& bound = config["bound"];
    method = generateBoundPriceMethod(bound["type"].string_value(), bound);
    // `update` uses `method` without a test, so an unknown bound type must still leave an object
    // here.
    if (!method) method = std::make_shared<FIXBoundPrice>();

    const std::string& kind = config["adid_type"].string_value();
    isChosenByPool = kind == "biddingpool";
    if (kind == "fixed") adId = config["adid"].string_value();
    QXASSERT(
        config["level"].is_number() && (isChosenByPool || (kind == "fixed" && config["adid"].is_string())),
        wrongSetting);
}

void AdBiddingPoolLevel::update() {
    // The price comes first, because the pool chooses the ad by it.
    price = method->getBoundPrice();
    if (isChosenByPool) adId = pool->getAdId(type, price);
}

AdBiddingPoolAction::AdBiddingPoolAction(const Json& config, const AdBiddingPool* pool) {
    _initBiddingPool(config, pool);
    // Runs only after all levels are in place: `levelsByAdId` points into the vectors, and adding
    // a level could move the others in memory.
    update();
}

void AdBiddingPoolAction::_initBiddingPool(const Json& config, const AdBiddingPool* pool) {
    for (const auto& [name, list] : config.object_items()) {
        QXASSERT(list.is_array(), wrongSetting);
        const auto type = findAdType(name);
        QXASSERT(type.has_value(), "【ADRule】配置文件bidding_pool没有对应的广告类型");
        if (!type) continue;
        for (const Json& level : list.array_items()) levels[*type].emplace_back(*type, level, pool);
    }
    // Positions count from 0, so level 3 refers to the third cheapest ad of this type and level 2
    // to the second. With ads at 1, 2 and 5, these are the ads at 5 and 2.
    referenceOfLevel3 = pool->getAdIdByLevel(AdType_Interstitial_Facebook_Bid, 2);
    referenceOfLevel2 = pool->getAdIdByLevel(AdType_Interstitial_Facebook_Bid, 1);
}

void AdBiddingPoolAction::update() {
    // New prices can change the chosen ads, so entries under earlier ids must go.
    levelsByAdId.clear();
    for (auto& [type, list] : levels) {
        for (AdBiddingPoolLevel& level : list) {
            level.update();
            levelsByAdId[type][level.adId] = &level;
        }
    }
}

bool AdBiddingPoolAction::isBanAdId(AdType type, const std::string& adId) const {
    // An empty list in the rules creates no entry in `levels`, so its type is not limited either.
    if (!levels.contains(type)) return false;
    const auto allowed = levelsByAdId.find(type);
    return allowed == levelsByAdId.end() || !allowed->second.contains(adId);
}

float AdBiddingPoolAction::getBoundPrice(AdType type, const std::string& adId) const {
    const auto byAdId = levelsByAdId.find(type);
    if (byAdId == levelsByAdId.end()) return 0;
    const auto found = byAdId->second.find(adId);
    if (found == byAdId->second.end()) return 0;

    const AdBiddingPoolLevel& level = *found->second;
    const AdWorthUtils& worth = *AdWorthUtils::getInstance();
    // The higher price counts: a calculated price of 4 and a configured price of 6 for the
    // reference ad give 6.
    if (level.level == 3) return std::max(level.price, worth.getBidderDefaultEcpm(referenceOfLevel3));
    if (level.level == 2) return std::max(level.price, worth.getBidderDefaultEcpm(referenceOfLevel2));
    return level.price;
}

}  // namespace ad
