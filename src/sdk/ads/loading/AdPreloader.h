#pragma once

#include <map>
#include <string>

#include "sdk/ads/units/AdAuction.h"
#include "sdk/ads/units/AdBidders.h"
#include "sdk/ads/units/AdPool.h"
#include "sdk/ads/units/AdPoolLoader.h"

namespace ad {

// Loads the ads of one show type: asks the units of its pools for ads and its bidders for prices, and then
// holds the auction. Main thread only. The object lives until the program ends.
//
// In each pass, pools load ads while bidders name prices. If a bidder of "admob" is asked, that network's
// pool waits, and only loads if there was no bid. Bidders whose price the bidding server names are not asked.
class AdPreloader : public engine::Ref {
public:
    // Makes the preloader of a show type, which replaces an earlier one. `kind` chooses its class: 0
    // `AdPreloaderTemp`, 2 `AdPreloaderAdmob`, any other number `AdPreloader`.
    static AdPreloader* create(AdShowType showType, int kind);
    // Returns the preloader that was last made for the show type, or null.
    static AdPreloader* shared(AdShowType showType);
    ~AdPreloader() override;

    AdPreloader* init(AdAuction* auction, const AdPools& pools, const AdBidders& bidders);

    void firstPreloadAllPool();  // waits five seconds, then begins the first pass
    void preloadAllAd();
    void sendBeforeLevelEndAdRequest() const { sendFlow("BeforeLevelEndAdRequest"); }
    void sendOnPauseEvent() const { sendFlow("OnPause"); }

    // Tells whether the pool is not loading ads at present. Also true for an unknown pool.
    bool isPoolPreloadFinished(const std::string& name) const;

    // Returns three numbers as a text, such as "12_3_7": passes since the installation, passes in this run,
    // and the player's sessions.
    std::string getOtherIdx() const;
    // Returns the numbers of passes and sessions for a show type. If the show type has no preloader, only the
    // sessions are told, as in "__7".
    static std::string getOtherIdx(AdShowType showType);

    // Returns the highest price that a loaded unit or a bidder offers at present, and the network that offers
    // it. The price is 0 if there is no offer.
    AdMaxPriceRecord getNowMaxPriceAd() const { return _auction->getCurrentMaxLoadedAdPrice(); }
    // Returns the highest price that the network offers at present, or 0 if it offers none.
    float getNowMaxPriceAdWithPlatform(const std::string& platform) const {
        return _auction->getCurrentMaxReadyPriceWithPlatform(platform);
    }

protected:
    virtual void _preloadAll();
    virtual void _cbPoolPreloadFinished(const std::string& name);
    virtual void _cbBidderRequestFinished(AdBidder* bidder);
    virtual void _prepareAuction();

    void _updatePreloadIdx();
    // Lets the pools load ads; with `exceptAdmob`, leaves out the pool of "admob". Returns whether at least
    // one of these pools is loading.
    bool preloadPools(bool exceptAdmob);
    void _requestPriceAll();
    void doAuction() const;  // holds the auction, and reports how long the bidders took

    bool _isHasAdmobBid() const;  // whether a bidder of "admob" is asked for prices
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
    int _processPreloadIdx = 0;     // passes in this run
    int _poolPreloadStartTime = 0;  // start of the last pass, in seconds since 1970
    int _bidRequestStartTime = 0;   // start of the last price requests, in seconds since 1970
};

// Like AdPreloader, but asks the bidders for prices only after the pools have loaded.
class AdPreloaderTemp : public AdPreloader {
protected:
    void _preloadAll() override;
    void _cbPoolPreloadFinished(const std::string& name) override;
    void _prepareAuction() override;
};

// Like AdPreloader, but loads all pools and asks all bidders at the same time. The auction waits for "admob"
// only or, if that network has no units, for all pools and bidders.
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
