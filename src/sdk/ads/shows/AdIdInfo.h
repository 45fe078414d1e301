#pragma once
// What the ad configuration says of one unit.

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

struct AdIdInfo {
    std::string adKey;
    AdShowType showType = AdShowType::UNKNOWN;
    AdType adType = AdType_Unknown;
    std::string platform;
    int priority = -1;  // the unit's place in its pool, or the number configured for a bidder
};

}  // namespace ad
