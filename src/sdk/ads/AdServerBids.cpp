/*
 * Gives the Google, Facebook and Amazon bids bodies without effect. Packing a token into a point
 * adds nothing, and a won auction changes no state. Facebook also has its own token step, which
 * returns without running the callback.
 */
#include "sdk/ads/AdServerBids.h"

namespace ad {

void AdServerBidGoogle::notifyWin() {}
void AdServerBidGoogle::notifyLoss() {}
void AdServerBidGoogle::_packagingPoint(const std::string& /*token*/) {}
void AdServerBidGoogle::_handleServerAuctionWin(float /*price*/, const Point& /*result*/) {}

void AdServerBidFacebook::generateBidToken(RequestTiming /*timing*/, const TokenCallback& /*callback*/) {}
void AdServerBidFacebook::notifyWin() {}
void AdServerBidFacebook::notifyLoss() {}
void AdServerBidFacebook::_packagingPoint(const std::string& /*token*/) {}
void AdServerBidFacebook::_handleServerAuctionWin(float /*price*/, const Point& /*result*/) {}

void AdServerBidAmazon::_packagingPoint(const std::string& /*token*/) {}
void AdServerBidAmazon::_handleServerAuctionWin(float /*price*/, const Point& /*result*/) {}

}  // namespace ad
