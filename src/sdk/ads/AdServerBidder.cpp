/*
 * Gives a bidder's steps bodies without effect: asking for a token returns without running the
 * callback, wins, losses and missing fill leave no trace, and a response result is answered with
 * false.
 */
#include "sdk/ads/AdServerBidder.h"

namespace ad {

void AdServerBidder::auctionWin(float /*price*/) {}
void AdServerBidder::preloadAd(AdPreloadListener* /*listener*/) {}
void AdServerBidder::generateBidToken(RequestTiming /*timing*/, const TokenCallback& /*callback*/) {}
void AdServerBidder::gotServerBidToken(const std::string& /*token*/) {}
void AdServerBidder::getServerBidTokenFailed() {}

bool AdServerBidder::onGotResponseResult(const Point& /*result*/) {
    return false;
}

void AdServerBidder::_handleServerAuctionLoss(float /*price*/) {}
void AdServerBidder::_handleServerNoFill() {}

}  // namespace ad
