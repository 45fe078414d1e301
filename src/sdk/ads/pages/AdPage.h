#pragma once

#include <string>

#include "sdk/ads/pages/AdCheckChain.h"
#include "sdk/ads/units/AdBiddable.h"
#include "sdk/ads/units/AdPool.h"

namespace ad {

// A place in the game that shows ads: what may be shown there, and when.
class AdPage : public engine::Ref {
public:
    AdPage* init(const std::string& name, AdCheckChain* chain, const AdPools& pools,
                 const engine::RefVector<AdBidder*>& bidders);

    bool isCheckChainOK() const;
    bool isReady() const;

    // Returns the dearest of the bidders that have a loaded ad. If there is no such bidder, returns the
    // dearest loaded unit, provided that its price is as high as the ad rules demand. Otherwise the result is
    // empty.
    AdBiddable getMaxPriceBiddable() const;

    bool isReadyToShowOnlyPlayWithinLevelAd() const;

    std::string _pageName;

private:
    engine::RefPtr<AdCheckChain> _checkChain;
    AdPools _pools;
    engine::RefVector<AdBidder*> _bidders;
};

using AdPages = engine::RefMap<std::string, AdPage*>;  // pages by their names

}  // namespace ad
