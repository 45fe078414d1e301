/*
 * Lets bidders compete with units that are already loaded, by price. `doAuction` collects the
 * candidates, sorts them and has `judge` pick a winner; `tell` informs the bidders and starts the
 * winner's loading, and `report` logs the prices. `_isAuctioning` blocks further auctions until
 * `onAdBidderPreloadFinish`, which the winner's loading leads to, or which is called directly if
 * nobody wins.
 */
#include "sdk/ads/units/AdAuction.h"

#include <algorithm>
#include <cmath>

#include "engine/services/Log.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/units/AdAdapterFactory.h"
#include "sdk/bridge/QXASSERT.h"

namespace ad {

namespace {

AdAuction* auctions[3];  // the auction of each show type; not owned

AdAuction** slotOf(AdShowType type) {
    const auto index = static_cast<size_t>(type);
    QXASSERT(index < std::size(auctions), "错误, 广告类型未定义");
    return index < std::size(auctions) ? &auctions[index] : nullptr;
}

}  // namespace

AdAuction* AdAuction::create(AdShowType type) {
    AdAuction** const slot = slotOf(type);
    if (!slot) return nullptr;
    *slot = new AdAuction(type);
    (*slot)->autorelease();
    return *slot;
}

AdAuction* AdAuction::shared(AdShowType type) {
    AdAuction** const slot = slotOf(type);
    return slot ? *slot : nullptr;
}

AdAuction::~AdAuction() {
    AdAuction** const slot = slotOf(_showType);
    // A newer auction may have taken the slot of this show type, and it must stay there.
    if (*slot == this) *slot = nullptr;
}

AdAuction* AdAuction::init(const AdPools& pools, const AdBidders& bidders) {
    _pools = pools;
    for (const auto& [platform, list] : bidders) {
        for (AdBidder* bidder : list) _biddables[bidder->_adapter->_adKey] = AdBiddable(bidder);
    }
    return this;
}

void AdAuction::updateNewBiddables() {
    // Repeated before each auction, because a pool may name units that had no adapter until now.
    // `emplace` leaves existing entries alone, so a bidder stored under the same key is not
    // replaced.
    for (const AdBiddable& unit : poolsToBiddables(_pools, false)) {
        _biddables.emplace(unit._adapter->_adId, unit);
    }
}

std::vector<AdBiddable> AdAuction::getBeReadyBiddableVector() const {
    std::vector<AdBiddable> ready;
    for (const auto& [key, biddable] : _biddables) {
        if (biddable.isCanAuction()) ready.push_back(biddable);
    }
    return ready;
}

void AdAuction::doAuction() {
    if (_isAuctioning) return;
    // Stays set after this function returns if there is a winner, as its ad is still loading.
    _isAuctioning = true;
    updateNewBiddables();
    std::vector<AdBiddable> biddables = getBeReadyBiddableVector();
    sortPrice(biddables);
    _doAuction(biddables);
}

// Holds the auction. `biddables` must be sorted, the highest price first. If no bidder wins, the auction ends
// at once. Otherwise it ends when the winner has loaded its ad or failed.
void AdAuction::_doAuction(const std::vector<AdBiddable>& biddables) {
    const Verdict verdict = judge(biddables);
    tell(biddables, verdict);
    report(biddables);
    if (!verdict.winner) onAdBidderPreloadFinish();
}

// Finds the winner: the bidder with the highest price. There is no winner if a loaded unit has a higher
// price, or if the ad rules demand more than the bidder's price.
AdAuction::Verdict AdAuction::judge(const std::vector<AdBiddable>& biddables) {
    const auto first = std::find_if(biddables.begin(), biddables.end(),
                                    [](const AdBiddable& biddable) { return biddable.isCanAuction(); });
    // The list is sorted, so a loaded unit in front means that no bidder offers more.
    if (first == biddables.end() || !first->_isBidder) return {};
    const AdAdapter& unit = *first->_adapter;
    const float lowest =
        AdRule::getInstance()->getBoundPrice(getAdShowTypeByAdType(unit._adType), unit._adType, unit._adKey);
    if (lowest > first->getRealPrice()) return {.price = lowest};
    const auto second = std::next(first);
    // With prices 12 and 9 and a bound of 10, the bidder at 12 wins, is told 9 as the second
    // price, and the losing bidders are told 12. With a bound of 13 nobody wins, and the bidders
    // are told 13. Without a second candidate the second price is 0.
    return {first->_bidder, first->getRealPrice(), second == biddables.end() ? 0 : second->getRealPrice()};
}

void AdAuction::tell(const std::vector<AdBiddable>& biddables, const Verdict& verdict) {
    if (verdict.winner) {
        verdict.winner->auctionWin(verdict.secondPrice);
        verdict.winner->preloadAd(this);
    }
    for (const AdBiddable& biddable : biddables) {
        if (!biddable._isBidder || !biddable.isCanAuction()) continue;
        biddable._bidder->auctionLoss(verdict.price);
        biddable._bidder->_state = AdBidderState::INIT;
    }
}

void AdAuction::report(const std::vector<AdBiddable>& biddables) const {
    std::vector<AdFlowLogHandle::Bid> bids;
    for (const AdBiddable& biddable : biddables) {
        bids.push_back({biddable._adapter->_adType, biddable._adapter->_adId, biddable.getStatisticPrice()});
    }
    AdFlowLogHandle::share(_showType)->addAuctionResult(bids);
}

void AdAuction::onAdBidderPreloadFinish() {
    // Cleared first, so that code reached from `onReadyToShow` can start the next auction.
    _isAuctioning = false;
    onReadyToShow();
}

void AdAuction::onAdPoolPreloadFinish() {
    onReadyToShow();
}

void AdAuction::sortPrice(std::vector<AdBiddable>& biddables) {
    // Stable, so candidates with equal prices stay in the key order of `_biddables`, and the
    // result does not vary between runs.
    std::stable_sort(biddables.begin(), biddables.end(), [](const AdBiddable& a, const AdBiddable& b) {
        return a.getAuctionPrice() > b.getAuctionPrice();
    });
}

std::vector<AdBiddable> AdAuction::poolsToBiddables(const AdPools& pools, bool onlyReady) {
    std::vector<AdBiddable> units;
    for (const auto& [name, pool] : pools) {
        for (const std::string& key : pool->_adKeys) {
            AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(key);
            // Keys without an adapter are skipped. Asking `isReady` can expire an old ad and
            // notify its listener.
            if (unit && (!onlyReady || unit->isReady())) units.emplace_back(unit);
        }
    }
    return units;
}

// Returns the price floor nearest to `price`. With floors 10 and 20, a price of 13 gives 10 and 18
// gives 20; at 15 the one listed first wins. `priceFloorVector` must not be empty, since the
// result of the search is dereferenced.
float AdAuction::getStatisticPrice(float price) {
    return *std::min_element(priceFloorVector.begin(), priceFloorVector.end(),
                             [price](float a, float b) { return std::abs(a - price) < std::abs(b - price); });
}

AdMaxPriceRecord AdAuction::getCurrentMaxLoadedAdPrice() const {
    AdMaxPriceRecord best;
    for (const auto& [key, biddable] : _biddables) {
        // Written as a negated comparison, so a price that is not a number is skipped too. Of
        // equal prices, the first in key order stays.
        if (!biddable.isCanAuction() || !(biddable.getLastPrice() > best.price)) continue;
        best = {biddable.getLastPrice(), biddable._adapter->_platform};
    }
    return best;
}

// Besides the candidates for an auction, this counts bidders whose ad is loading or ready. Returns
// 0 if the platform has none of these.
float AdAuction::getCurrentMaxReadyPriceWithPlatform(const std::string& platform) const {
    const auto isLoaded = [](const AdBiddable& biddable) {
        return biddable.isCanAuction() ||
               (biddable._isBidder && (biddable._bidder->_state == AdBidderState::PRELOADING_AD ||
                                       biddable._bidder->_state == AdBidderState::AD_READY));
    };
    float best = 0;
    for (const auto& [key, biddable] : _biddables) {
        if (biddable._adapter->_platform != platform || !isLoaded(biddable)) continue;
        best = std::max(best, biddable.getLastPrice());
    }
    return best;
}

std::vector<std::string> AdAuction::getCurrentLoadedAdInfo() const {
    std::vector<std::string> infos;
    for (const auto& [key, biddable] : _biddables) {
        if (!biddable.isCanShow()) continue;
        // An ad type numbered 5 with priority 2 becomes "5_2". The priority is looked up by the
        // key in `_biddables`.
        infos.push_back(engine::format("%d_%d", biddable._adapter->_adType,
                                       AdWorthStatistic::getInstance()->getPriority(key)));
    }
    return infos;
}

}  // namespace ad
