#pragma once
// Anything that can be shown for a price: a bidder, or a unit with a price in the tables.

#include "sdk/ads/units/AdBidder.h"

namespace ad {

// A small value that owns nothing. Without an adapter it stands for nothing to show.
struct AdBiddable {
    AdBiddable() = default;
    explicit AdBiddable(AdBidder* bidder) : _adapter(bidder->_adapter), _isBidder(true), _bidder(bidder) {}
    explicit AdBiddable(AdAdapter* adapter) : _adapter(adapter) {}

    bool isCanAuction() const;
    bool isCanShow() const;

    // A unit has one price, that of the tables at this moment.
    float getAuctionPrice() const;  // what it bids
    float getRealPrice() const;
    float getStatisticPrice() const;
    float getLastPrice() const;

    AdAdapter* _adapter = nullptr;
    bool _isBidder = false;
    AdBidder* _bidder = nullptr;
};

}  // namespace ad
