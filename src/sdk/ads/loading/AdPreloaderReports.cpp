// The part of `AdPreloader` that reports to analytics.

#include "engine/services/Log.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/loading/AdPreloader.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/AdSettings.h"

using zubAnalytics::ZubGoogleAnalytics;

namespace ad {

namespace {

// Limits for the reports: `longestText` decides when `addLoadedAds` begins another property,
// `mostFlowTexts` is handed to the flow log, and `mostUnits` caps the units listed by
// `_sendCurrentPoolInfo`.
constexpr size_t longestText = 100;
constexpr size_t mostFlowTexts = 15;
constexpr size_t mostUnits = 10;

ZubGoogleAnalytics& analytics() {
    return *ZubGoogleAnalytics::getInstance();
}

// Lists the ads in the event's properties. Begins another property whenever one is full.
void addLoadedAds(const std::vector<std::string>& ads, ZubGoogleAnalytics::Properties& properties) {
    char number = '0';
    std::string text;
    const auto add = [&] {
        // The number goes up only when a text is stored, so the names have no gaps. Skipping an
        // empty text means that no ads give no property.
        if (!text.empty()) properties[std::string("loaded_ad_") + number++] = text;
        text.clear();
    };
    for (const std::string& ad : ads) {
        // Looks ahead before adding: after an ad of 60 characters the text holds 61 with its
        // comma, so an ad of 50 would make 111 and goes to `loaded_ad_1` instead.
        if (text.size() + ad.size() > longestText) add();
        text += ad + ",";
    }
    // The loop stores a text only when the next ad does not fit, so the last one is still waiting
    // here.
    add();
}

}  // namespace

void AdPreloader::_sendRequestStart() const {
    ZubGoogleAnalytics::Properties properties = {{"other_idx", getOtherIdx()},
                                                 {"ad_format", getAdshowTypeString(_showType)}};
    addLoadedAds(_auction->getCurrentLoadedAdInfo(), properties);
    analytics()._onZubANACustomEvent("Ad_Request_Start", properties);
}

void AdPreloader::sendPoolReports() const {
    _sendRequestEnd();
    _sendRequestTime(AdFlowLogHandle::share(_showType)->getPoolRequestTimeInfo(), _poolPreloadStartTime);
    _sendCurrentPoolInfo();
}

void AdPreloader::sendBidReport() const {
    // Without bidders there are no price requests to time. Otherwise this sends the same
    // "RequestTime" event as the pools do, but with the times and the start of the price requests.
    if (_bidders.empty()) return;
    _sendRequestTime(AdFlowLogHandle::share(_showType)->getRequestPriceRequestTimeInfo(),
                     _bidRequestStartTime);
}

void AdPreloader::_sendRequestEnd() const {
    // Works on a copy of the log's texts. The keys set below replace entries of the same name.
    ZubGoogleAnalytics::Texts texts = AdFlowLogHandle::share(_showType)->getAdRequestInfos();
    texts["pos"] = getAdshowTypeString(_showType);
    // This is the stored count of passes alone, while "other_idx" in the other events combines
    // three numbers.
    texts["req_idx"] = std::to_string(_preloadIdx);
    texts["model_ver"] = std::to_string(pricing().getModelCurVersion());
    texts["admob_type"] = AdSettings::_mediation;
    analytics().onAdRequestEnd(texts);
}

// Takes `times` by value, because it adds the keys that pool and bid reports share.
void AdPreloader::_sendRequestTime(ZubGoogleAnalytics::Texts times, int start) const {
    times["time_req_start"] = std::to_string(start);
    times["adShowType"] = getAdshowTypeString(_showType);
    times["other_idx"] = getOtherIdx();
    analytics()._onZubANACustomEvent("RequestTime", times);
}

void AdPreloader::_sendCurrentPoolInfo() const {
    std::vector<AdBiddable> units = AdAuction::poolsToBiddables(_pools, true);
    AdAuction::sortPrice(units);
    ZubGoogleAnalytics::Texts texts = {{"pos", getAdshowTypeString(_showType)}};
    // Units are numbered after sorting, so the number in the key tells the unit's rank. Of twelve
    // units, the first ten are sent, as `ad_info_0` to `ad_info_9`.
    for (size_t i = 0; i < units.size() && i < mostUnits; ++i) {
        const AdAdapter& unit = *units[i]._adapter;
        texts["ad_info_" + std::to_string(i)] =
            engine::format("%d;%s;%0.2f", unit._adType, unit._adId.c_str(), units[i].getStatisticPrice());
    }
    analytics()._onZubANACustomEvent("CurrentAdPoolInfo", texts);
}

void AdPreloader::sendFlow(const char* event) const {
    ZubGoogleAnalytics::Properties properties = {{"other_idx", getOtherIdx()},
                                                 {"ad_format", getAdshowTypeString(_showType)}};
    AdFlowLogHandle::share(_showType)->getAdFlowInfo(properties, mostFlowTexts, false);
    analytics()._onZubANACustomEvent(event, properties);
}

}  // namespace ad
