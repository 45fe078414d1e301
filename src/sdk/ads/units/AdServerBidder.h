#pragma once

#include <string>

#include "json11/json11.hpp"
#include "sdk/ads/units/AdBidder.h"

namespace ad {

struct AdBiddable;

// The occasions on which tokens are collected.
enum class RequestTiming { AfterInterstitial = 3, AfterFailedInterstitial = 4, Start = 9, Periodic = 10 };

// Placeholders in the addresses through which a network is told that it has won or lost. Values replace them
// before the call.
inline const std::string NOTIFY_AUCTION_MIN_TO_WIN_STR = "${AUCTION_MIN_TO_WIN}";
inline const std::string NOTIFY_AUCTION_LOSS_STR = "${AUCTION_LOSS}";
inline const std::string NOTIFY_AUCTION_PRICE_STR = "${AUCTION_PRICE}";
inline const std::string NOTIFY_PHASE_STR = "${PHASE}";

// A bidder that gets its prices from the bidding server: the network's SDK gives a token, and for this token
// the server names a price. Main thread only.
class AdServerBidder : public AdBidder {
public:
    // What the bidding server is told of a unit, or what the server answers about the unit. Empty when the
    // unit has no token.
    using Point = json11::Json::object;
    using TokenCallback = engine::Handler<void(const std::string& network, Point& point)>;

    using AdBidder::AdBidder;

    void requestPrice(const Callback& /*callback*/) override {}
    bool isCanRequestPrice() const override { return false; }
    bool isPricedByServer() const override { return true; }
    void auctionWin(float price) override;
    void preloadAd(AdPreloadListener* listener) override;

    virtual void generateBidToken(RequestTiming timing, const TokenCallback& callback);
    virtual void gotServerBidToken(const std::string& token);
    void getServerBidTokenFailed();  // called when the network has no token, or none came within 30 seconds

    // Takes the server's answer for this unit. Returns true when the unit's bid has won at the server.
    bool onGotResponseResult(const Point& result);

    void _sendTestFirebaseEventAuctionLost(const AdBiddable& winner) const;

    bool _tokenPending = false;    // a token was asked for and has not come yet
    bool _tokenDelivered = false;  // the token for the next request has come

protected:
    virtual void _packagingPoint(const std::string& token) = 0;
    virtual void _handleServerAuctionWin(float price, const Point& result) = 0;
    virtual void _handleServerAuctionLoss(float price);
    virtual void _handleServerNoFill();

    bool _isCanGetToken() const;
    void startToken(RequestTiming timing, const TokenCallback& callback);
    void deliverPoint(Point point);
    void takePrice(float price);
    // Takes the ad from the server's answer, and the addresses to call when the bid has won or lost. What the
    // answer lacks becomes empty.
    void takeNotices(const Point& result);
    void _notifySendHttp(const std::string& url) const;  // calls the address; nobody waits for an answer
    void _sendTestFirebaseEventAuctionWin() const;

    RequestTiming _requestTiming = RequestTiming::Start;
    std::string _adm;  // the ad itself, as the bidding server sent it with the last bid that has won
    std::string _notifyWinUrl;
    std::string _notifyLossUrl;
    TokenCallback _tokenCallback;

private:
    void tokenTimeOutCheckCallback(float seconds);
    void endTokenRequest();
};

}  // namespace ad
