/*
 * Decides whether a place may show an ad and which candidate wins, from the bidders and pools
 * handed to `init`. `isReady` asks the check chain first and then the winner, while
 * `getMaxPriceBiddable` ignores the chain, so a page can have a price although it may not show
 * yet.
 */
#include "sdk/ads/pages/AdPage.h"

#include <vector>

#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdAuction.h"

namespace ad {

AdPage* AdPage::init(const std::string& name, AdCheckChain* chain, const AdPools& pools,
                     const engine::RefVector<AdBidder*>& bidders) {
    _pageName = name;
    _checkChain = chain;
    _pools = pools;
    _bidders = bidders;
    return this;
}

bool AdPage::isCheckChainOK() const {
    // A page without a chain counts as forbidden, not as unrestricted.
    return _checkChain && _checkChain->check();
}

bool AdPage::isReady() const {
    if (!isCheckChainOK()) return false;
    const AdBiddable best = getMaxPriceBiddable();
    return best._adapter && best._adapter->isReady();
}

AdBiddable AdPage::getMaxPriceBiddable() const {
    std::vector<AdBiddable> ready;
    for (AdBidder* bidder : _bidders) {
        if (bidder->_state == AdBidderState::AD_READY && bidder->_adapter->isReady()) {
            ready.emplace_back(bidder);
        }
    }
    // Pools get a turn only when no bidder is loaded: a bidder at 1 beats a pool unit at 5.
    if (ready.empty()) ready = AdAuction::poolsToBiddables(_pools, true);
    if (ready.empty()) return {};
    AdAuction::sortPrice(ready);
    const AdBiddable best = ready.front();
    if (best._isBidder) return best;
    const AdAdapter& unit = *best._adapter;
    const float lowest =
        AdRule::getInstance()->getBoundPrice(getAdShowTypeByAdType(unit._adType), unit._adType, unit._adKey);
    // If the dearest unit misses its bound, no other unit is tried.
    return best.getRealPrice() >= lowest ? best : AdBiddable();
}

bool AdPage::isReadyToShowOnlyPlayWithinLevelAd() const {
    const AdBiddable best = getMaxPriceBiddable();
    return best._isBidder && best._bidder->_isShowOnlyInLevel;
}

}  // namespace ad
