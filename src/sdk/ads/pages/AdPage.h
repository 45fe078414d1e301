#pragma once
// A place in the game that shows ads: what may be shown there, and when.

#include <string>

#include "sdk/ads/pages/AdCheckChain.h"
#include "sdk/ads/units/AdBiddable.h"
#include "sdk/ads/units/AdPool.h"

namespace ad {

class AdPage : public engine::Ref {
public:
    AdPage* init(const std::string& name, AdCheckChain* chain, const AdPools& pools,
                 const engine::RefVector<AdBidder*>& bidders);

    bool isCheckChainOK() const;
    bool isReady() const;

    // Returns the bidder with the highest price among those with a loaded ad. If no bidder has an ad, returns
    // the loaded unit with the highest price. Returns nothing if no unit has an ad either, or if the ad rules
    // demand a higher price than the unit's.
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
