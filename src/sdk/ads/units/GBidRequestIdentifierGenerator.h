#pragma once

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// Makes the identifiers that tie a bid from Google to the ad request after it: both carry the same one. Main
// thread only.
class GBidRequestIdentifierGenerator {
public:
    // Makes the identifier of a new bid and keeps it for the next ad request.
    static std::string generateIdentifier(AdShowType type);
    // Returns the identifier of the last bid, and forgets this identifier. Returns an empty text when there
    // is none.
    static std::string getPoolIDentifier(AdShowType type);
};

}  // namespace ad
