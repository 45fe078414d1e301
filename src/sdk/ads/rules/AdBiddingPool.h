#pragma once
// Ads of one type that differ in price alone, and how a set of rules picks some of them.

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "sdk/ads/rules/BoundPriceMethods.h"

namespace ad {

// Ad ids by type and price.
class AdBiddingPool {
public:
    AdBiddingPool() = default;
    explicit AdBiddingPool(const json11::Json::array& types);

    // Empty when there is none.
    std::string getAdId(AdType type, float price) const;             // the dearest that costs no more
    std::string getAdIdByLevel(AdType type, size_t position) const;  // the cheapest is at 0

private:
    std::map<AdType, std::map<float, std::string>> pools;
};

// One ad that may be loaded.
class AdBiddingPoolLevel {
public:
    AdBiddingPoolLevel(AdType type, const json11::Json& config, const AdBiddingPool* pool);

    void update();  // its price, and the ad that goes with it

    AdType type;
    int level;
    std::shared_ptr<AdBoundPriceMethod> method;
    float price = 0;
    const AdBiddingPool* pool;
    bool isChosenByPool;
    std::string adId;
};

// Of the types that it names, only the ads of its levels are loaded.
class AdBiddingPoolAction {
public:
    AdBiddingPoolAction(const json11::Json& config, const AdBiddingPool* pool);  // the pool outlives it
    AdBiddingPoolAction(const AdBiddingPoolAction&) = delete;

    void update();

    bool isBanAdId(AdType type, const std::string& adId) const;
    float getBoundPrice(AdType type, const std::string& adId) const;  // 0 for an ad that has no level

private:
    void _initBiddingPool(const json11::Json& config, const AdBiddingPool* pool);

    std::map<AdType, std::vector<AdBiddingPoolLevel>> levels;
    std::map<AdType, std::map<std::string, const AdBiddingPoolLevel*>> levelsByAdId;

    // Bids for these also set the lowest prices of levels 3 and 2.
    std::string referenceOfLevel3;
    std::string referenceOfLevel2;
};

}  // namespace ad
