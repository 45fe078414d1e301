/*
 * Lets the loaded units and the bidders of one show type compete by price. `doAuction` adds new
 * units, copies and sorts the candidates that are ready, and `_doAuction` tells the bidders how
 * they fared. `_isAuctioning` keeps a second auction out until `onAdBidderPreloadFinish` clears
 * it, at once or after the winning bidder's load.
 */
#include "sdk/ads/AdAuction.h"

#include <algorithm>
#include <cmath>

#include "engine/services/Log.h"
#include "sdk/ads/AdAdapterFactory.h"
#include "sdk/ads/AdServices.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/bridge/ServicesAbove.h"

namespace ad {

namespace {

AdAuction* auctions[3];  // by show type; not owned

// A negative type becomes a huge index through the cast, so one comparison catches both ends.
// Callers get null if the assertion lets the program go on.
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
    // The caller must retain the auction to keep it, since the slot holds no reference.
    return *slot;
}

AdAuction* AdAuction::shared(AdShowType type) {
    AdAuction** const slot = slotOf(type);
    return slot ? *slot : nullptr;
}

AdAuction::~AdAuction() {
    AdAuction** const slot = slotOf(_showType);
    // A newer auction of this type may have taken the slot already, and its entry must survive.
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
    for (const AdBiddable& unit : poolsToBiddables(_pools, false)) {
        // `emplace` leaves known units as they are and adds only those made since the last
        // auction. Readiness is not asked here, because `getBeReadyBiddableVector` does that.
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
    _isAuctioning = true;
    updateNewBiddables();
    std::vector<AdBiddable> biddables = getBeReadyBiddableVector();
    sortPrice(biddables);
    _doAuction(biddables);
}

// The dearest decides: a bidder wins if it reaches the lowest price that the ad rules allow, and ends the
// auction when it has loaded; a unit that is loaded wins at once. Bidders below it lose.
void AdAuction::_doAuction(const std::vector<AdBiddable>& biddables) {
    float winningPrice = 0;
    bool decided = false;
    // Without candidates nobody would report back, and `_isAuctioning` would block each later
    // auction.
    bool finished = biddables.empty();
    const auto lose = [](AdBidder* bidder, float price) {
        bidder->auctionLoss(price);
        bidder->_state = AdBidderState::INIT;
    };
    for (size_t i = 0; i < biddables.size(); ++i) {
        const AdBiddable& biddable = biddables[i];
        if (!biddable.isCanAuction()) continue;
        if (!biddable._isBidder) {
            if (!decided) finished = true;
            decided = true;
            continue;
        }
        if (decided) {
            lose(biddable._bidder, winningPrice);
            continue;
        }
        decided = true;
        const AdAdapter& unit = *biddable._adapter;
        const float lowest = AdServices::connected().rules.getBoundPrice(getAdShowTypeByAdType(unit._adType),
                                                                         unit._adType, unit._adKey);
        // With a lowest price of 5, a bid of 4 loses, and it and the bidders after it are told 5.
        // A bid of exactly 5 wins.
        if (lowest > biddable.getRealPrice()) {
            winningPrice = lowest;
            finished = true;
            lose(biddable._bidder, lowest);
        } else {
            winningPrice = biddable.getRealPrice();
            // The winner also learns the next price in the list, whether of a unit or a bidder, or
            // 0 if it was the last. With bids of 6 and 4.5 it is told 4.5.
            biddable._bidder->auctionWin(i + 1 < biddables.size() ? biddables[i + 1].getRealPrice() : 0);
            // `finished` stays false here. The auction remains open until the bidder has loaded
            // and reports to the object passed.
            biddable._bidder->preloadAd(this);
        }
    }

    std::vector<AdFlowLogHandle::Bid> bids;
    for (const AdBiddable& biddable : biddables) {
        bids.push_back({biddable._adapter->_adType, biddable._adapter->_adId, biddable.getStatisticPrice()});
    }
    AdFlowLogHandle::share(_showType)->addAuctionResult(bids);
    // Last, so that the result is logged before the banner may act on it.
    if (finished) onAdBidderPreloadFinish();
}

void AdAuction::onAdBidderPreloadFinish() {
    _isAuctioning = false;
    tellBanner();
}

void AdAuction::onAdPoolPreloadFinish() {
    tellBanner();
}

void AdAuction::tellBanner() const {
    if (_showType == AdShowType::BANNER) AdUtils::shared()->getBannerAdUtils()->onBannerAdReadyToShow();
}

void AdAuction::sortPrice(std::vector<AdBiddable>& biddables) {
    // Equal prices keep the order they had in `_biddables`.
    std::stable_sort(biddables.begin(), biddables.end(), [](const AdBiddable& a, const AdBiddable& b) {
        return a.getAuctionPrice() > b.getAuctionPrice();
    });
}

std::vector<AdBiddable> AdAuction::poolsToBiddables(const AdPools& pools, bool onlyReady) {
    std::vector<AdBiddable> units;
    for (const auto& [name, pool] : pools) {
        for (const std::string& key : pool->_adKeys) {
            AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(key);
            // A key whose unit was never made is passed over.
            if (unit && (!onlyReady || unit->isReady())) units.emplace_back(unit);
        }
    }
    return units;
}

float AdAuction::getStatisticPrice(float price) {
    // Takes the nearest configured step: with steps 1 and 2, a price of 1.4 counts as 1. In a tie
    // the step listed first wins. The list must not be empty.
    return *std::min_element(priceFloorVector.begin(), priceFloorVector.end(),
                             [price](float a, float b) { return std::abs(a - price) < std::abs(b - price); });
}

AdMaxPriceRecord AdAuction::getCurrentMaxLoadedAdPrice() const {
    AdMaxPriceRecord best;
    for (const auto& [key, biddable] : _biddables) {
        // Equal prices keep the first one found. With nothing ready, the default record is
        // returned.
        if (!biddable.isCanAuction() || !(biddable.getLastPrice() > best.price)) continue;
        best = {biddable.getLastPrice(), biddable._adapter->_platform};
    }
    return best;
}

float AdAuction::getCurrentMaxReadyPriceWithPlatform(const std::string& platform) const {
    // Also counts a bidder whose ad is loading or loaded, even if it can no longer take part in an
    // auction.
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
        // Type and priority, so type 2 with priority 7 gives "2_7".
        infos.push_back(engine::format("%d_%d", biddable._adapter->_adType,
                                       ServicesAbove::connected().getAdPriority(key)));
    }
    return infos;
}

}  // namespace ad
