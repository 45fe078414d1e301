#pragma once
// Ads of one type that differ only in price. A set of rules can let some of them load and ban the others.

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "sdk/ads/rules/BoundPriceMethods.h"

namespace ad {

// The ads of each type, ordered by price.
class AdBiddingPool {
public:
    AdBiddingPool() = default;
    explicit AdBiddingPool(const json11::Json::array& types);

    // Returns the id of the dearest ad that costs at most `price`, or an empty text if all are dearer.
    std::string getAdId(AdType type, float price) const;
    // Returns the id of the ad at a position in the order of prices, or an empty text. The cheapest ad is at
    // 0.
    std::string getAdIdByLevel(AdType type, size_t position) const;

private:
    std::map<AdType, std::map<float, std::string>> pools;
};

// An ad that the rules allow to load, and the lowest price that is accepted for this ad.
class AdBiddingPoolLevel {
public:
    AdBiddingPoolLevel(AdType type, const json11::Json& config, const AdBiddingPool* pool);

    // Calculates the lowest price anew. If the rules do not name the ad, chooses the ad by this price.
    void update();

    AdType type;
    int level;
    std::shared_ptr<AdBoundPriceMethod> method;
    float price = 0;
    const AdBiddingPool* pool;
    bool isChosenByPool;
    std::string adId;
};

// Lets only some ads load. For each type of ads, the rules list levels, and each level names one ad that may
// load. Types without levels are not limited.
class AdBiddingPoolAction {
public:
    // Keeps the pointer `pool`: the pool must live longer than this object.
    AdBiddingPoolAction(const json11::Json& config, const AdBiddingPool* pool);
    AdBiddingPoolAction(const AdBiddingPoolAction&) = delete;

    void update();

    bool isBanAdId(AdType type, const std::string& adId) const;
    // Returns the lowest price that is accepted for an ad, or 0 if the ad has no level.
    float getBoundPrice(AdType type, const std::string& adId) const;

private:
    void _initBiddingPool(const json11::Json& config, const AdBiddingPool* pool);

    std::map<AdType, std::vector<AdBiddingPoolLevel>> levels;
    std::map<AdType, std::map<std::string, const AdBiddingPoolLevel*>> levelsByAdId;

    // The id of a bidder's ad. Ads of level 3 must earn at least the price that is configured for this ad.
    std::string referenceOfLevel3;
    // The id of a bidder's ad. Ads of level 2 must earn at least the price that is configured for this ad.
    std::string referenceOfLevel2;
};

}  // namespace ad
