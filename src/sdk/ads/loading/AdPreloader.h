#pragma once
// Loads the ads of one show type: has its pools ask their units and its bidders name prices, and then holds
// the auction.

#include <map>
#include <string>

#include "sdk/ads/units/AdAuction.h"
#include "sdk/ads/units/AdBidders.h"
#include "sdk/ads/units/AdPool.h"
#include "sdk/ads/units/AdPoolLoader.h"

namespace ad {

// On the main thread. It lives to the end of the program. Pools and bidders work at the same time. Should a
// bidder of "admob" be asked for a price, that network's pool loads only when there was no bid. Those from
// the factory are not asked: the bidding server prices them.
class AdPreloader : public engine::Ref {
public:
    // One for each show type; null before it was created. For the kinds see `AdUtils::getAdPreloaderType`.
    static AdPreloader* create(AdShowType showType, int kind);
    static AdPreloader* shared(AdShowType showType);
    ~AdPreloader() override;

    AdPreloader* init(AdAuction* auction, const AdPools& pools, const AdBidders& bidders);

    void firstPreloadAllPool();  // soon
    void preloadAllAd();
    void sendBeforeLevelEndAdRequest() const { sendFlow("BeforeLevelEndAdRequest"); }
    void sendOnPauseEvent() const { sendFlow("OnPause"); }

    bool isPoolPreloadFinished(const std::string& name) const;  // true also when there is no such pool

    // Passes since the installation and in this run, and the player's visits. Without a preloader only these.
    std::string getOtherIdx() const;
    static std::string getOtherIdx(AdShowType showType);

    // Of what is loaded, as last answered; 0 for nothing.
    AdMaxPriceRecord getNowMaxPriceAd() const { return _auction->getCurrentMaxLoadedAdPrice(); }
    float getNowMaxPriceAdWithPlatform(const std::string& platform) const {
        return _auction->getCurrentMaxReadyPriceWithPlatform(platform);
    }

protected:
    virtual void _preloadAll();
    virtual void _cbPoolPreloadFinished(const std::string& name);
    virtual void _cbBidderRequestFinished(AdBidder* bidder);
    virtual void _prepareAuction();

    void _updatePreloadIdx();
    bool preloadPools(bool exceptAdmob);  // true when one of them is loading
    void _requestPriceAll();
    void doAuction() const;  // and reports how long the bidders took

    bool _isHasAdmobBid() const;  // one that will answer
    bool _isAllPoolPreloadFinish() const;
    bool _isMapBiddersHaveOneInState(AdBidderState state) const;
    bool isRequestingPrice() const { return _isMapBiddersHaveOneInState(AdBidderState::REQUETING_PRICE); }

    void sendPoolReports() const;
    void sendBidReport() const;

    AdPools _pools;
    AdBidders _bidders;
    engine::RefPtr<AdAuction> _auction;

private:
    void _preloadPool(AdPool& pool);

    void _sendRequestStart() const;
    void _sendRequestEnd() const;
    void _sendRequestTime(std::map<std::string, std::string> times, int start) const;
    void _sendCurrentPoolInfo() const;
    void sendFlow(const char* event) const;

    AdShowType _showType = AdShowType::UNKNOWN;
    int _preloadIdx = 0;            // passes since the installation; stored
    int _processPreloadIdx = 0;     // in this run
    int _poolPreloadStartTime = 0;  // of the last pass, in seconds since 1970
    int _bidRequestStartTime = 0;
};

// Bidders wait for the pools.
class AdPreloaderTemp : public AdPreloader {
protected:
    void _preloadAll() override;
    void _cbPoolPreloadFinished(const std::string& name) override;
    void _prepareAuction() override;
};

// All at the same time; the auction only waits for the network that has both.
class AdPreloaderAdmob : public AdPreloader {
protected:
    void _preloadAll() override;
    void _cbPoolPreloadFinished(const std::string& name) override;
    void _cbBidderRequestFinished(AdBidder* bidder) override;
    void _prepareAuction() override;

private:
    bool _isHasAdmobAds() const { return _pools.contains("admob") || _bidders.contains("admob"); }
    bool _isBidRequestPriceCompleted(const std::string& platform) const;
};

}  // namespace ad
