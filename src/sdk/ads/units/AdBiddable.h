#pragma once

#include "sdk/ads/units/AdBidder.h"

namespace ad {

// Anything that can be shown for a price: a bidder, or a unit with a price in the tables. Does not own them.
// If `_adapter` is null, there is nothing to show.
struct AdBiddable {
    AdBiddable() = default;
    explicit AdBiddable(AdBidder* bidder) : _adapter(bidder->_adapter), _isBidder(true), _bidder(bidder) {}
    explicit AdBiddable(AdAdapter* adapter) : _adapter(adapter) {}

    bool isCanAuction() const;
    bool isCanShow() const;

    // ---- Prices. For a unit that does not bid, all four functions return its present price from the tables.

    float getAuctionPrice() const;    // a bidder's price as auctions compare it
    float getRealPrice() const;       // a bidder's price; 0 when its last answer was not accepted
    float getStatisticPrice() const;  // a bidder's price as reports tell it; bids of Facebook are rounded
    float getLastPrice() const;       // the price that a bidder has named last, even when it was not accepted

    AdAdapter* _adapter = nullptr;
    bool _isBidder = false;
    AdBidder* _bidder = nullptr;
};

}  // namespace ad
