#pragma once
// Notes what happens to ad units between two events for analytics, as short texts that the events carry.

#include <map>
#include <string>
#include <vector>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// What happens to a unit. The numbers stand in reports; some stand for two things that cannot be confused.
enum class AdFlowLogState : int32_t {
    PriceTooLow = 0,  // also: no answer came, however late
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

// How the units of a pool were asked for ads, once through.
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

// On the main thread.
class AdFlowLogHandle {
public:
    using Texts = std::map<std::string, std::string>;

    static constexpr size_t mostTexts = 6;

    // A unit that took part in an auction.
    struct Bid {
        AdType type;
        std::string adId;
        float price;
    };

    // One log for each show type. What is unknown counts as video.
    static AdFlowLogHandle* share(AdShowType type);

    // Both off at the start. Request times are noted always.
    static void setFlowLogMode(bool on) { _isLog = on; }
    static void setAdRequestLogMode(bool on) { _isRequest = on; }

    // The flow. Of more than 121 entries the last are lost.
    void addAdStateInfo(const std::string& adId, AdType type, AdFlowLogState state);
    void addAuctionResult(const std::vector<Bid>& bids);
    void addServerBidLossAuctionResult(const Bid& bid);
    void clearInfo() { flowInfos.clear(); }

    // The flow in at most `mostTexts` texts of at most 99 bytes. What does not fit is left out, and cleared
    // all the same.
    std::vector<std::string> getAdFlowInfo(bool clear);
    void getAdFlowInfo(json11::Json::object& properties, size_t maximum, bool clear);  // "flow_0" and so on

    // How the pools asked for ads. A pool's later record replaces the earlier one.
    void addAdPoolRequestStrategy(const std::string& pool, RequestInfo info);
    RequestInfo getAdPlatformRequestInfo(const std::string& pool) const;
    Texts getAdRequestInfos() const;

    // How long networks took to load ads and to name prices. The getters take all that was noted.
    void addPoolRequestTime(const std::string& network, const std::string& adId, int seconds, bool succeeded);
    void addRequestPriceRequestTime(const std::string& network, const std::string& adId, int seconds,
                                    bool succeeded);
    Texts getPoolRequestTimeInfo();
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
