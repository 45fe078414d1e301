#pragma once
// Ties a bid of Google's to the ad request that follows it: both carry one identifier.

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// On the main thread.
class GBidRequestIdentifierGenerator {
public:
    static std::string generateIdentifier(AdShowType type);  // for a bid; the next request gets it too
    static std::string getPoolIDentifier(AdShowType type);   // each is given once; empty without a bid
};

}  // namespace ad
