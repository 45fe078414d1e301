#pragma once

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// What the ad configuration says of one unit.
struct AdIdInfo {
    std::string adKey;
    AdShowType showType = AdShowType::UNKNOWN;
    AdType adType = AdType_Unknown;
    std::string platform;
    int priority = -1;  // the unit's position in its pool, from 0; for a bidder, the number configured for it
};

}  // namespace ad
