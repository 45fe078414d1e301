#pragma once
// Makes the bidders and finds them again.

#include <string>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdBidder.h"

namespace ad {

class AdServerBidder;

// On the main thread. What is made stays to the end of the program.
class AdBidderFactory {
public:
    static AdBidderFactory* getInstance();

    AdBidder* getBidder(const std::string& adId) const;  // null when there is none
    AdBidder* getOrCreateAdapter(AdShowType showType, const std::string& platform, const std::string& adId);

    // Of a network that bids.
    static AdType adTypeForPlatform(AdShowType showType, const std::string& platform);

    // New, for networks whose prices come from the bidding server. Null for the others.
    static AdServerBidder* getOrCreateServerBid(const std::string& platform, AdAdapter* adapter);

private:
    engine::RefMap<std::string, AdBidder*> _bidders;
};

}  // namespace ad
