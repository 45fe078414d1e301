#pragma once
// One class of bidders for each network that the bidding server knows.

#include "sdk/ads/units/AdServerBidder.h"

namespace ad {

class AdServerBidGoogle : public AdServerBidder {
public:
    using AdServerBidder::AdServerBidder;
    void notifyWin() override;
    void notifyLoss() override;

protected:
    void _packagingPoint(const std::string& token) override;
    void _handleServerAuctionWin(float price, const Point& result) override;

private:
    std::string _makeAdmobNotifyWinUrl(float price);
    std::string _makeAdmobNotifyLostUrl(float price);
};

// A bidder of Facebook. All units of Facebook share one token.
class AdServerBidFacebook : public AdServerBidder {
public:
    using AdServerBidder::AdServerBidder;
    void generateBidToken(RequestTiming timing, const TokenCallback& callback) override;
    float getConvertedPrice() const override { return _realPrice * _priceRatio; }
    void notifyWin() override;
    void notifyLoss() override;

protected:
    void _packagingPoint(const std::string& token) override;
    void _handleServerAuctionWin(float price, const Point& result) override;

private:
    std::string _makeFacebookNotifyWinUrl();
    std::string _makeFacebookNotifyLostUrl(float price);

    float _priceRatio = 1;
};

// A bidder of Amazon. The app's Java side tells this network whether its bid has won.
class AdServerBidAmazon : public AdServerBidder {
public:
    using AdServerBidder::AdServerBidder;

protected:
    void _packagingPoint(const std::string& token) override;
    void _handleServerAuctionWin(float price, const Point& result) override;
};

}  // namespace ad
