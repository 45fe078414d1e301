#pragma once

#include <cassert>
#include <string>

#include "sdk/ads/units/AdAdapter.h"

namespace ad {

enum class AdBidderState {
    INIT = 1,
    REQUETING_PRICE,
    PRICE_READY,  // the bidder can take part in an auction
    AUCTION_WIN,
    AUCTION_LOSS,
    PRELOADING_AD,
    AD_READY,
    PRELOAD_ERROR,
    REQUEST_PRICE_ERROR,
    HANG_UP,  // the network has not answered in time; a late answer still counts
};

// A unit whose network first names a price. With this price the unit takes part in an auction, and loads its
// ad if it wins. `AdBidderFactory` makes the bidders and keeps them until the program ends. Prices are money
// for 1000 shows. A bidder does not own its listeners. Main thread only.
class AdBidder : public engine::Ref,
                 public AdPreloadListener,
                 public AdIntersitialShowListener,
                 public AdVideoShowListener,
                 public AdBannerShowListener {
public:
    using Callback = engine::Handler<void()>;

    explicit AdBidder(AdAdapter* adapter) : _adapter(adapter) { assert(adapter); }

    // Asks the network for a price. The callback runs when the network has answered, after 40 seconds at the
    // latest. Does nothing if `isCanRequestPrice` is false.
    virtual void requestPrice(const Callback& callback);
    virtual bool isCanRequestPrice() const;
    // Tells whether the bidding server names the price. If it does, `requestPrice` does nothing.
    virtual bool isPricedByServer() const { return false; }
    void nativeCallbackOnPriceReady(float price);
    void nativeCallbackOnPriceError(const std::string& message);
    // Takes an answer that names no price, but a slot in the network's table of prices.
    void nativeCallbackOnGotEncryptCPM(const std::string& slot);
    // Returns the seconds from the last request for a price until the answer, or until now.
    int getRequestPriceTime() const;

    virtual void auctionWin(float price);   // called when the bid has won; `price`: the second highest price
    virtual void auctionLoss(float price);  // called when the bid has lost; `price`: the price to beat, or 0
    virtual void notifyWin();
    virtual void notifyLoss();
    virtual void notifyShow() {}
    // Loads the ad of the bid that has won. The listener is told when the ad has loaded or failed.
    virtual void preloadAd(AdPreloadListener* listener);
    // The price by which auctions compare this bidder with others.
    virtual float getConvertedPrice() const { return _realPrice; }

    void showAd(AdIntersitialShowListener* listener);
    void showVideo(AdVideoShowListener* listener);
    void showBanner(AdBannerShowListener* listener);
    bool isCanShow() const;

    void setStatisticPrice(float price);
    std::string getStateString() const;
    std::string getPlatform() const;
    AdShowType getAdShowType() const;
    void updateAdFlowState(AdFlowLogState state) const;

    // ---- Called when the adapter reports what has happened to the ad.

    void onLoadSuccess(AdAdapter* unit) override;
    void onLoadFail(AdAdapter* unit) override;
    void onExpired(AdAdapter* unit) override;
    void onBannerAdShown(AdAdapter* unit) override;
    void onBannerAdShowFailed(std::string message) override;
    void onBannerAdClicked(AdAdapter* unit) override;
    void onIntersitialAdShown(AdAdapter* unit) override;
    void onIntersitialAdShowFailed(std::string message) override;
    void onIntersitialAdClosed(AdAdapter* unit) override;
    void onIntersitialAdClicked(AdAdapter* unit) override;
    void onVideoAdShown(AdAdapter* unit) override;
    void onVideoAdRewardGot(AdAdapter* unit) override;
    void onVideoAdRewardCanceled(AdAdapter* unit) override;
    void onVideoAdClosed(AdAdapter* unit) override;
    void onVideoAdClicked(AdAdapter* unit) override;

    float _realPrice = 0;       // the network's price; 0 when its last answer was not accepted
    float _lastPrice = 0;       // the price named last; 0 after an error and once the ad was shown
    float _noticePrice = 0;     // the price that the network is told after the auction
    float _statisticPrice = 0;  // the price as reports tell it; bids of Facebook are rounded
    std::string _encryptCPM;    // the last price as the network has encrypted it; may be empty
    bool _isShowOnlyInLevel = false;
    AdBidderState _state = AdBidderState::INIT;
    AdAdapter* const _adapter;  // loads and shows the ads; not owned, never null

protected:
    // Tells the network that its bid has won, and gives it `timeout` seconds for the ad. Does not start the
    // loading; the caller must do that next.
    void startPreload(AdPreloadListener* listener, float timeout);

private:
    void queryPriceTimeOutCheckCallback(float seconds);
    void preloadTimeOutCheckCallback(float seconds);
    void afterHangUp120SCallback(float seconds);
    void takePrice(float realPrice, AdBidderState state, float answer);
    void endPriceRequest(AdBidderState state);
    void handleLoadCallBack(AdBidderState result);
    void hangUp(AdFlowLogState reason);
    void endHangUp(AdFlowLogState reason);
    void takeStatisticPrice(float price);
    void recordPriceRequest(bool answered) const;
    void _sendRequestTime(bool succeeded) const;
    void sendTestFirebaseEventPreload() const;

    int _requestPriceTime = 0;
    AdPreloadListener* _preloadListener = nullptr;
    AdBannerShowListener* _bannerListener = nullptr;
    AdIntersitialShowListener* _interstitialListener = nullptr;
    AdVideoShowListener* _videoListener = nullptr;
    Callback _requestPriceCallback;
};

}  // namespace ad
