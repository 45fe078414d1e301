// The part of ZubGoogleAnalytics that reports ads and what they have earned.

#include "_Lib/TextCuts.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/analytics/AdFacts.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Thousandths.h"

using json11::Json;

namespace zubAnalytics {

namespace {

constexpr auto richEventType = static_cast<ANA_LOG_EVENT_TYPE>(140);
constexpr size_t longestSource = 98;

void addFlow(ad::AdShowType type, Json::object& properties, bool clear) {
    ad::AdFlowLogHandle::share(type)->getAdFlowInfo(properties, ad::AdFlowLogHandle::mostTexts, clear);
}

}  // namespace

void ZubGoogleAnalytics::onAdShouldShow(ANA_AD_TYPE type, const std::string& timing, int level) {
    Properties properties = {{"ad_type", static_cast<int>(type)}, {"timing", timing}, {"level", level}};
    addOtherEventInfoAndSend(ANA_kAdShouldShow, properties);
}

void ZubGoogleAnalytics::onInternetOKShouldShowAd(const std::string& adId) {
    Properties properties = {{"ad_id", adId}};
    addOtherEventInfoAndSend(ANA_kAdShouldShowNetOk, properties);
}

void ZubGoogleAnalytics::onAdShow(const std::string& adId, float adPrice, ad::AdType type,
                                  const std::string& platform, const std::string& timing,
                                  const std::string& encryptedPrice) {
    Properties properties = {
        {"ad_id", adId},
        {"ecpm", thousandths(adPrice)},
        {"ad_type", static_cast<int>(type)},
        {"ad_platform", platform},
        {"timing", timing},
        {"fb_encrypted_cpm", encryptedPrice},
        {"ad_show_days", std::to_string(KestroAdStatistics::getInstance()->queryAdShowDays())},
    };
    ++adLogIndex;
    addFlow(ad::getAdShowTypeByAdType(type), properties, true);
    addOtherEventInfoAndSend(ANA_kAdShow, properties);
}

void ZubGoogleAnalytics::onAdShowFailed(ad::AdShowType type, const std::string& reason) {
    Properties properties = {
        {"ad_show_type", ad::getAdshowTypeString(type)},
        {"fail_type", reason},
        {"session_changed", AdFacts::current().isNewSession()},
        {"other_idx", AdFacts::current().getOtherIdx(type)},
    };
    addFlow(type, properties, false);
    _onZubANACustomEvent("AdShowFail", std::move(properties));
}

void ZubGoogleAnalytics::onAdClicked(const std::string& adId) {
    Properties properties = {{"ad_id", adId}};
    addOtherEventInfoAndSend(ANA_kAdClick, properties);
}

void ZubGoogleAnalytics::onBannerShowOrRefresh(const std::string& adId, float adPrice, int showingTime,
                                               int oldTime, int nowTime) {
    Properties properties = {{"ad_id", adId},
                             {"ecpm", adPrice},
                             {"showing_time", showingTime},
                             {"showing_oldtime", oldTime},
                             {"showing_nowtime", nowTime}};
    addOtherEventInfoAndSend(ANA_kOnBannerShowOrRefresh, properties);
}

void ZubGoogleAnalytics::onFacebookBannerBid(int oldTime, int lastLevelTime) {
    Properties properties = {{"old_time", oldTime}, {"last_lvl_time", lastLevelTime}};
    addOtherEventInfoAndSend(ANA_kOnFacebookBannerBid, properties);
}

void ZubGoogleAnalytics::onAdRequestEnd(const Texts& texts) {
    Properties properties(texts.begin(), texts.end());
    properties["country"] = AdFacts::current().knownCountry();
    addOtherEventInfoAndSend(ANA_kZubAdRequestEnd, properties);
}

void ZubGoogleAnalytics::onGoogbigRequest(Properties& properties) {
    addOtherEventInfoAndSend(ANA_kGBidZubServerRequest, properties);
}

void ZubGoogleAnalytics::onGoogbigResponse(Properties& properties) {
    addOtherEventInfoAndSend(ANA_kGBidZubServerResponse, properties);
}

void ZubGoogleAnalytics::onAdSourceGot(const std::string& api, const std::string& channel,
                                       const std::string& subChannelFrom,
                                       const std::string& subChannelCreative, const std::string& country,
                                       float worth, const std::string& campaignId,
                                       const std::string& deepLink) {
    Properties properties = {
        {"api", api},
        {"channel", channel},
        {"sub_channel_from", TextCuts::shorten(subChannelFrom, longestSource)},
        {"sub_channel_creative", subChannelCreative},
        {"country", country},
        {"price", thousandths(worth)},
        {"campaign_Id", campaignId},
        {"fb_deeplink", deepLink},
    };
    addOtherEventInfoAndSend(ANA_kAdSourceGot, properties);
}

void ZubGoogleAnalytics::onZubAnalyticsEventNoParam(const std::string& name) {
    Properties properties = {{"event_type_int", static_cast<int>(ANA_kAdWorthEvent)}};
    if (name == _getEventNameWithEventType(ANA_kZubGeneralEvent_5Mins_Ad_Shows)) {
        for (const auto& [key, text] : AdFacts::current().getAdShowInfoInMins()) properties[key] = text;
    }
    addOtherEventInfoAndSend(name, ANA_kAdWorthEvent, properties, false);
}

void ZubGoogleAnalytics::onZubAnalyticsEventPurchase(const std::string& name, float value) {
    Properties properties = {{"zub_ad_purchase", value}, {"currency", "USD"}, {"value", value}};
    addOtherEventInfoAndSend(name, ANA_kAdWorthEvent, properties, false);
}

void ZubGoogleAnalytics::sendRFcEvent(const std::string& name, Properties properties) {
    addOtherEventInfoAndSend(name, richEventType, properties, false);
}

void ZubGoogleAnalytics::_sendTestLoginDayWeightWorthEvent() {
    onZubAnalyticsEventPurchase(_getEventNameWithEventType(ANA_AdWorth001_kLoginDays_230601), 0.01f);
}

}  // namespace zubAnalytics
