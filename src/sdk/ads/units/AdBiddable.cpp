/*
 * Answers the same questions for both kinds of AdBiddable: a bidder replies from its own state and
 * prices, another unit from its readiness and the price tables. A missing unit is never ready and
 * costs 0.
 */
#include "sdk/ads/units/AdBiddable.h"

#include "sdk/ads/worth/AdWorthUtils.h"

namespace ad {

namespace {

float priceOf(const AdAdapter* unit) {
    return unit ? AdWorthUtils::getInstance()->getEcpmForAdKey(unit->_adId) : 0;
}

}  // namespace

// A bidder competes with a price alone, before it has an ad; once it has won, its state has moved
// on and this is false.
bool AdBiddable::isCanAuction() const {
    return _isBidder ? _bidder->_state == AdBidderState::PRICE_READY : _adapter && _adapter->isReady();
}

bool AdBiddable::isCanShow() const {
    return _isBidder ? _bidder->isCanShow() : _adapter && _adapter->isReady();
}

float AdBiddable::getAuctionPrice() const {
    return _isBidder ? _bidder->getConvertedPrice() : priceOf(_adapter);
}

float AdBiddable::getRealPrice() const {
    return _isBidder ? _bidder->_realPrice : priceOf(_adapter);
}

float AdBiddable::getStatisticPrice() const {
    return _isBidder ? _bidder->_statisticPrice : priceOf(_adapter);
}

float AdBiddable::getLastPrice() const {
    return _isBidder ? _bidder->_lastPrice : priceOf(_adapter);
}

}  // namespace ad
