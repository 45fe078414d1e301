#pragma once
// What the ad configuration says of one unit.

#include <string>

#include "engine/base/Ref.h"
#include "sdk/ads/AdType.h"

namespace ad {

// Of every unit, for prices and statistics.
struct AdIdInfo {
    std::string adKey;
    AdShowType showType = AdShowType::UNKNOWN;
    AdType adType = AdType_Unknown;
    std::string platform;
    int priority = -1;  // its place in its pool, or the number configured for a bidder
};

// Of a unit in a pool.
class AdPoolItem : public engine::Ref {
public:
    AdPoolItem(std::string key, std::string pool, int place)
        : adKey(std::move(key)), poolName(std::move(pool)), priority(place) {}

    const std::string adKey;
    const std::string poolName;
    const int priority;  // its place in the pool, from 0
};

}  // namespace ad
