#pragma once

#include <string>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdBidder.h"

namespace ad {

class AdServerBidder;

// Makes the bidders and keeps them until the program ends. Main thread only.
class AdBidderFactory {
public:
    static AdBidderFactory* getInstance();

    AdBidder* getBidder(const std::string& adId) const;  // the bidder with this id, or null
    AdBidder* getOrCreateAdapter(AdShowType showType, const std::string& platform, const std::string& adId);

    // Returns the ad type of a network's bidders for this show type.
    static AdType adTypeForPlatform(AdShowType showType, const std::string& platform);

    // Makes a bidder if the bidding server names the network's prices. Returns null for other networks.
    static AdServerBidder* getOrCreateServerBid(const std::string& platform, AdAdapter* adapter);

private:
    engine::RefMap<std::string, AdBidder*> _bidders;
};

}  // namespace ad
