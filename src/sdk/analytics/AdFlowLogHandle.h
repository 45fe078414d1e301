#pragma once
// Notes what happens to ad units, as short texts that analytics events carry.

#include <map>
#include <string>
#include <vector>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// What happened to an ad unit. Reports contain these numbers.
enum class AdFlowLogState : int32_t {
    // The price is too low, or a request that had timed out is given up.
    PriceTooLow = 0,
    PriceRequested = 1,
    PriceReady = 2,
    PriceError = 3,
    LoadStarted = 4,
    Loaded = 5,
    LoadFailed = 6,
    PriceTimeout = 7,
    LatePrice = 8,
    LoadTimeout = 9,
    LateLoad = 10,
    Paused = 11,
    Shown = 12,
    Closed = 14,
    Unavailable = 15,
};

// Tells how a pool last asked its ad units for ads, and which units had one.
struct RequestInfo {
    float startPrice = 0;
    int lastMaxFilledIdx = 0;
    int algoRunType = 0;
    std::string loadResults;  // "1" for each unit that had an ad, "0" for each that had none
    std::vector<int> floorIndices;
    std::vector<int> requestedIndices;
    std::vector<float> features;

    std::string formatInfo2String() const;
};

// The notes about one kind of ads: banners, interstitials or videos. Main thread only.
class AdFlowLogHandle {
public:
    using Texts = std::map<std::string, std::string>;

    static constexpr size_t mostTexts = 6;

    // An ad unit that took part in an auction.
    struct Bid {
        AdType type;
        std::string adId;
        float price;
    };

    // Returns the notes about ads of this type. For an unknown type, returns the notes about videos.
    static AdFlowLogHandle* share(AdShowType type);

    // Decides whether the states and auctions of ad units are noted. At the start they are not.
    static void setFlowLogMode(bool on) { _isLog = on; }
    // Decides whether the requests of pools are noted. At the start they are not.
    static void setAdRequestLogMode(bool on) { _isRequest = on; }

    // ---- The flow: a list of the states and auctions of ad units. It takes at most 121 entries.

    void addAdStateInfo(const std::string& adId, AdType type, AdFlowLogState state);
    void addAuctionResult(const std::vector<Bid>& bids);
    void addServerBidLossAuctionResult(const Bid& bid);
    void clearInfo() { flowInfos.clear(); }

    // Returns the flow in at most `mostTexts` texts of up to 99 bytes. Entries for which there is no room are
    // left out. With `clear`, all entries are removed, also those left out.
    std::vector<std::string> getAdFlowInfo(bool clear);
    // Adds at most `maximum` texts of the flow to `properties`, as "flow_0", "flow_1" and so on. With
    // `clear`, the flow is empty afterwards.
    void getAdFlowInfo(json11::Json::object& properties, size_t maximum, bool clear);

    // ---- How the pools asked for ads. Only the latest record of each pool is kept.

    void addAdPoolRequestStrategy(const std::string& pool, RequestInfo info);
    RequestInfo getAdPlatformRequestInfo(const std::string& pool) const;
    Texts getAdRequestInfos() const;

    // ---- How long networks took to load ads and to name prices. Noted even while the other notes are off.

    void addPoolRequestTime(const std::string& network, const std::string& adId, int seconds, bool succeeded);
    void addRequestPriceRequestTime(const std::string& network, const std::string& adId, int seconds,
                                    bool succeeded);
    // Returns the loading times noted since the last call.
    Texts getPoolRequestTimeInfo();
    // Returns how long networks took to name prices, as noted since the last call.
    Texts getRequestPriceRequestTimeInfo();

private:
    AdFlowLogHandle() = default;

    bool hasRoom() const;
    void addBid(const char* prefix, const Bid& bid);

    inline static bool _isLog = false;
    inline static bool _isRequest = false;

    std::vector<std::string> flowInfos;
    std::map<std::string, RequestInfo> requestInfos;
    Texts poolRequestTimes;
    Texts priceRequestTimes;
};

}  // namespace ad
