/*
 * Carries one unit through a round of server bidding: ask for a token, pass on the unit's data,
 * take the server's answer. Each round ends with one call of the callback, with data if a token
 * came and with an empty point if not, so that the joint request need not wait longer than 30
 * seconds for a unit. Subclasses pack the data and handle a win. A price moves the bidder to
 * `PRICE_READY`, which blocks new tokens; a loss at the server or no fill leaves the state as it
 * is.
 */
#include "sdk/ads/units/AdServerBidder.h"

#include <utility>

#include "engine/net/HttpClient.h"
#include "engine/scene/scheduler.h"
#include "sdk/ads/units/AdBiddable.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"

namespace ad {

namespace {

constexpr float longestAnswer = 30;  // seconds within which the network must give a token or load an ad

}  // namespace

// Keeps the price for the notice that `notifyWin()` may send later. The analytics event reports
// `_statisticPrice` instead.
void AdServerBidder::auctionWin(float price) {
    _noticePrice = price;
    _sendTestFirebaseEventAuctionWin();
}

void AdServerBidder::preloadAd(AdPreloadListener* listener) {
    startPreload(listener, longestAnswer);
    // `_adm` comes from the last winning answer and is empty if that answer had no ad or
    // `takeNotices()` has not run.
    _adapter->preload(this, _adm);
}

// Tells whether a new token may be asked for. Returns false while the bidder still has a token, a price or an
// ad to use, or waits for one of these.
bool AdServerBidder::_isCanGetToken() const {
    switch (_state) {
        case AdBidderState::PRICE_READY:
        case AdBidderState::AUCTION_WIN:
        case AdBidderState::PRELOADING_AD:
        case AdBidderState::AD_READY:
        case AdBidderState::HANG_UP:
            return false;
        default:
            // In the other states, such as `AUCTION_LOSS`, only the current round counts.
            // `_tokenDelivered` stays set until the preloader has closed the round, so a unit does
            // not enter it twice.
            return !_tokenPending && !_tokenDelivered;
    }
}

void AdServerBidder::generateBidToken(RequestTiming timing, const TokenCallback& callback) {
    if (!_isCanGetToken()) return;
    // Must come before the call to the network: a token that arrives while `_tokenPending` is
    // false is ignored.
    startToken(timing, callback);
    AdPlatformUtils::notifyAddRequestTiming(_adapter->_adId, getAdShowType());
}

void AdServerBidder::startToken(RequestTiming timing, const TokenCallback& callback) {
    _tokenPending = true;
    _tokenCallback = callback;
    _requestTiming = timing;
    engine::scheduler().scheduleOnce(&AdServerBidder::tokenTimeOutCheckCallback, this, longestAnswer);
}

// Runs before the point is delivered, because the preloader sends the request only when it finds
// no bidder pending, this one included.
void AdServerBidder::endTokenRequest() {
    _tokenPending = false;
    engine::scheduler().unschedule(&AdServerBidder::tokenTimeOutCheckCallback, this);
}

// Takes the token that the network has made for this bidder. Ignores a token that comes too late, because the
// request to the bidding server has been sent without it.
void AdServerBidder::gotServerBidToken(const std::string& token) {
    if (!_tokenPending) return;
    endTokenRequest();
    // Must be set before the point is packed. Delivering the point can send the request and reset
    // this flag for all bidders; set afterwards, it would stay true and block the next token.
    _tokenDelivered = true;
    _packagingPoint(token);
}

void AdServerBidder::tokenTimeOutCheckCallback(float /*seconds*/) {
    getServerBidTokenFailed();
}

void AdServerBidder::getServerBidTokenFailed() {
    endTokenRequest();
    _tokenDelivered = false;
    // The empty point adds nothing to the request, but lets the round end without this unit.
    deliverPoint({});
}

void AdServerBidder::deliverPoint(Point point) {
    // The member is emptied before the call, so a callback runs once for each `startToken()`, and
    // one that is stored during the call is not overwritten.
    std::exchange(_tokenCallback, nullptr)(getPlatform(), point);
}

// An answer without `status` counts as a win, and a missing `bid_price` as 0. So {"bid_price":
// 1.5} is a win at 1.5. An unknown status changes nothing and returns false.
bool AdServerBidder::onGotResponseResult(const Point& result) {
    const json11::Json answer(result);
    const std::string status = result.count("status") > 0 ? answer["status"].string_value() : "win";
    const auto price = static_cast<float>(answer["bid_price"].number_value());
    if (status == "lose") _handleServerAuctionLoss(price);
    if (status == "no_fill") _handleServerNoFill();
    if (status != "win") return false;
    _handleServerAuctionWin(price, result);
    return true;
}

void AdServerBidder::takePrice(float price) {
    _realPrice = price;
    _lastPrice = price;
    setStatisticPrice(price);
    // From here on `notifyWin()` and `notifyLoss()` take effect, and no new token is asked for.
    _state = AdBidderState::PRICE_READY;
    updateAdFlowState(AdFlowLogState::PriceReady);
}

// Replaces the addresses of the previous bid, whose placeholders may already have been filled in.
void AdServerBidder::takeNotices(const Point& result) {
    const json11::Json answer(result);
    _adm = answer["bid_adm"].string_value();
    _notifyWinUrl = answer["bid_nurl"].string_value();
    _notifyLossUrl = answer["bid_lurl"].string_value();
}

// Only logs the price. `_state` is not touched, so the unit can ask for a token again in the next
// round.
void AdServerBidder::_handleServerAuctionLoss(float price) {
    setStatisticPrice(price);
    updateAdFlowState(AdFlowLogState::PriceRequested);
    updateAdFlowState(AdFlowLogState::PriceReady);
    AdFlowLogHandle::share(getAdShowType())
        ->addServerBidLossAuctionResult({_adapter->_adType, _adapter->_adId, price});
}

void AdServerBidder::_handleServerNoFill() {
    updateAdFlowState(AdFlowLogState::PriceRequested);
}

void AdServerBidder::_notifySendHttp(const std::string& url) const {
    if (!url.empty()) engine::HttpClient::getInstance()->send({.url = url});
}

void AdServerBidder::_sendTestFirebaseEventAuctionWin() const {
    zubAnalytics::ZubGoogleAnalytics::Properties properties = {
        {"ad_id", _adapter->_adId}, {"ad_type", _adapter->_adType}, {"price", _statisticPrice}};
    zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent("ABBiddingSuccess",
                                                                          std::move(properties));
}

void AdServerBidder::_sendTestFirebaseEventAuctionLost(const AdBiddable& winner) const {
    zubAnalytics::ZubGoogleAnalytics::Properties properties = {{"ad_id", _adapter->_adId},
                                                               {"ad_type", _adapter->_adType},
                                                               {"price", _statisticPrice},
                                                               {"winner_ad_id", winner._adapter->_adId},
                                                               {"winner_ad_type", winner._adapter->_adType},
                                                               {"winner_price", winner.getStatisticPrice()}};
    zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent("ABBiddingFailure",
                                                                          std::move(properties));
}

}  // namespace ad
