#pragma once
// Tells all who count ads, or report them, of each that was shown.

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// On the main thread. Prices are money for 1000 shows.
class AdShowRecording {
public:
    // Without a price it is what a bidder has bid, or that of the tables.
    static void hasDisplayPlacement(const std::string& adKey, AdType type, const std::string& typeName);
    static void hasDisplayPlacementWithPrice(const std::string& adKey, AdType type,
                                             const std::string& typeName, float price);

    static std::string getAdShowTimingString(const std::string& adKey);  // the page that shows it
};

}  // namespace ad
