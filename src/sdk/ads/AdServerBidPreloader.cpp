/*
 * Keeps the bidders by ad id on one shared object, which is created on first use and never
 * deleted. Requests, show notices and token answers have empty bodies, so registering a bidder
 * stores it and starts nothing.
 */
#include "sdk/ads/AdServerBidPreloader.h"

namespace ad {

AdServerBidPreloader* AdServerBidPreloader::getInstance() {
    static auto* const only = new AdServerBidPreloader;
    return only;
}

AdServerBidPreloader::AdServerBidPreloader() : _requestIdx(0) {}

void AdServerBidPreloader::startRequest() {}

void AdServerBidPreloader::addAdServerBidder(AdServerBidder* bidder) {
    // The bidder's adapter must already be set, because its ad id is the key.
    _serverBidders.insert(bidder->_adapter->_adId, bidder);
}

void AdServerBidPreloader::notifyAdShow(AdShowType /*type*/) {}
void AdServerBidPreloader::notifyAdShowFailed(AdShowType /*type*/) {}
void AdServerBidPreloader::nativeOnGotQueryInfo(const std::string& /*adId*/, const std::string& /*info*/) {}
void AdServerBidPreloader::nativeOnGotQueryInfoFailed(const std::string& /*adId*/) {}

}  // namespace ad
