#include "sdk/analytics/AdFlowLogHandle.h"

#include <sstream>
#include <utility>

#include "_Lib/ValueOf.h"
#include "engine/services/Log.h"
#include "sdk/ads/shows/AdWorthStatistic.h"

namespace ad {

namespace {

constexpr size_t mostEntries = 121;
constexpr size_t longestText = 99;
constexpr size_t longTimes = 1000;  // bytes; once a list of loading times is longer, it takes no new entries

int priorityOf(const std::string& adId) {
    return AdWorthStatistic::getInstance()->getPriority(adId);
}

// Writes numbers as in "[3,5,7]".
template <class Number>
std::string vector2String(const std::vector<Number>& numbers) {
    std::ostringstream text;
    const char* separator = "";
    text << "[";
    for (const Number& number : numbers) {
        text << separator << number;
        separator = ",";
    }
    text << "]";
    return text.str();
}

void addTime(std::string& times, const std::string& adId, int seconds, bool succeeded) {
    if (times.size() > longTimes) return;
    times += engine::format("%d:%d_%d;", priorityOf(adId), seconds, succeeded ? 1 : 0);
}

AdFlowLogHandle::Texts takeTimes(AdFlowLogHandle::Texts& times, const char* type) {
    times["type"] = type;
    return std::exchange(times, {});
}

}  // namespace

std::string RequestInfo::formatInfo2String() const {
    return engine::format("%0.4f;%s;%s;%s;%d;%d", startPrice, vector2String(floorIndices).c_str(),
                          vector2String(requestedIndices).c_str(), loadResults.c_str(), lastMaxFilledIdx,
                          algoRunType);
}

AdFlowLogHandle* AdFlowLogHandle::share(AdShowType type) {
    static auto* const logs = new AdFlowLogHandle[3];
    switch (type) {
        case AdShowType::BANNER:
            return &logs[0];
        case AdShowType::INTERSTITIAL:
            return &logs[1];
        default:
            return &logs[2];
    }
}

bool AdFlowLogHandle::hasRoom() const {
    return _isLog && flowInfos.size() < mostEntries;
}

void AdFlowLogHandle::addAdStateInfo(const std::string& adId, AdType type, AdFlowLogState state) {
    if (!hasRoom()) return;
    flowInfos.push_back(
        engine::format("%d_%d_%d", static_cast<int>(state), static_cast<int>(type), priorityOf(adId)));
}

void AdFlowLogHandle::addAuctionResult(const std::vector<Bid>& bids) {
    for (const Bid& bid : bids) addBid("A", bid);
}

void AdFlowLogHandle::addServerBidLossAuctionResult(const Bid& bid) {
    addBid("SA", bid);
}

void AdFlowLogHandle::addBid(const char* prefix, const Bid& bid) {
    if (!hasRoom()) return;
    flowInfos.push_back(engine::format("%s_%d_%d_%0.3f", prefix, static_cast<int>(bid.type),
                                       priorityOf(bid.adId), bid.price));
}

std::vector<std::string> AdFlowLogHandle::getAdFlowInfo(bool clear) {
    std::vector<std::string> texts;
    for (const std::string& entry : flowInfos) {
        if (!texts.empty() && texts.back().size() + entry.size() < longestText) {
            texts.back() += "*" + entry;
        } else if (texts.size() < mostTexts) {
            texts.push_back(entry);
        } else {
            break;
        }
    }
    if (clear) clearInfo();
    return texts;
}

void AdFlowLogHandle::getAdFlowInfo(json11::Json::object& properties, size_t maximum, bool clear) {
    const std::vector<std::string> texts = getAdFlowInfo(clear);
    for (size_t i = 0; i < texts.size() && i < maximum; ++i) {
        properties["flow_" + std::to_string(i)] = texts[i];
    }
}

void AdFlowLogHandle::addAdPoolRequestStrategy(const std::string& pool, RequestInfo info) {
    if (_isRequest) requestInfos[pool] = std::move(info);
}

RequestInfo AdFlowLogHandle::getAdPlatformRequestInfo(const std::string& pool) const {
    return valueOf(requestInfos, pool);
}

AdFlowLogHandle::Texts AdFlowLogHandle::getAdRequestInfos() const {
    Texts texts;
    int number = 0;
    for (const auto& [pool, info] : requestInfos) {
        const std::string end = std::to_string(++number);
        texts["info_channel_" + end] = pool + ";" + info.formatInfo2String();
        texts["info_feature_" + end] = pool + ";" + vector2String(info.features);
    }
    return texts;
}

void AdFlowLogHandle::addPoolRequestTime(const std::string& network, const std::string& adId, int seconds,
                                         bool succeeded) {
    addTime(poolRequestTimes[network], adId, seconds, succeeded);
}

void AdFlowLogHandle::addRequestPriceRequestTime(const std::string& network, const std::string& adId,
                                                 int seconds, bool succeeded) {
    addTime(priceRequestTimes[network], adId, seconds, succeeded);
}

AdFlowLogHandle::Texts AdFlowLogHandle::getPoolRequestTimeInfo() {
    return takeTimes(poolRequestTimes, "pool");
}

AdFlowLogHandle::Texts AdFlowLogHandle::getRequestPriceRequestTimeInfo() {
    return takeTimes(priceRequestTimes, "bid_request");
}

}  // namespace ad
