#pragma once
// A unit whose network names a price first. It takes part in an auction with it and loads its ad if it wins.

#include <cassert>
#include <string>

#include "sdk/ads/units/AdAdapter.h"

namespace ad {

enum class AdBidderState {
    INIT = 1,
    REQUETING_PRICE,
    PRICE_READY,  // the only state in which the auction takes it
    AUCTION_WIN,
    AUCTION_LOSS,
    PRELOADING_AD,
    AD_READY,
    PRELOAD_ERROR,
    REQUEST_PRICE_ERROR,
    HANG_UP,  // out of time, but a late answer still counts
};

// On the main thread. `AdBidderFactory` makes the bidders and keeps them to the end of the program. Prices
// are money for 1000 shows. Listeners are not owned.
class AdBidder : public engine::Ref,
                 public AdPreloadListener,
                 public AdIntersitialShowListener,
                 public AdVideoShowListener,
                 public AdBannerShowListener {
public:
    using Callback = engine::Handler<void()>;

    explicit AdBidder(AdAdapter* adapter) : _adapter(adapter) { assert(adapter); }

    // Asks for a price, if it can. The callback runs when there is one, when there will be none, or after 40
    // seconds.
    virtual void requestPrice(const Callback& callback);
    virtual bool isCanRequestPrice() const;
    virtual bool isPricedByServer() const { return false; }  // it is never asked itself
    void nativeCallbackOnPriceReady(float price);
    void nativeCallbackOnPriceError(const std::string& message);
    void nativeCallbackOnGotEncryptCPM(const std::string& slot);  // the name of a price
    int getRequestPriceTime() const;                              // seconds since the last request

    // The auction's verdict. The winner hears the second price, a loser the price that won.
    virtual void auctionWin(float price);
    virtual void auctionLoss(float price);
    virtual void notifyWin();
    virtual void notifyLoss();
    virtual void notifyShow() {}
    // The listener hears when loading has ended, one way or the other.
    virtual void preloadAd(AdPreloadListener* listener);
    virtual float getConvertedPrice() const { return _realPrice; }  // what it bids

    void showAd(AdIntersitialShowListener* listener);
    void showVideo(AdVideoShowListener* listener);
    void showBanner(AdBannerShowListener* listener);
    bool isCanShow() const;

    void setStatisticPrice(float price);
    std::string getStateString() const;
    std::string getPlatform() const;
    AdShowType getAdShowType() const;
    void updateAdFlowState(AdFlowLogState state) const;

    // What the adapter reports.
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

    float _realPrice = 0;       // 0 when the last answer was not taken
    float _lastPrice = 0;       // as answered; 0 after an error and once the ad has been shown
    float _noticePrice = 0;     // the auction's
    float _statisticPrice = 0;  // for statistics
    std::string _encryptCPM;    // the latest name of a price, as the network gave it
    bool _isShowOnlyInLevel = false;
    AdBidderState _state = AdBidderState::INIT;
    AdAdapter* const _adapter;  // not owned, never null

protected:
    // Tells the network that it has won. The loading itself is the caller's.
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
