// The part of ZubGoogleAnalytics that reports levels, house ads and purchases, and events that the caller
// names.

#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace zubAnalytics {

namespace {

using Properties = ZubGoogleAnalytics::Properties;

Properties houseAd(const std::string& type, const std::string& adId) {
    return {{"type", string2Int(type)}, {"ad_id", adId}};
}

void addItems(Properties& properties, const ZubGoogleAnalytics::Items& items) {
    if (items.empty()) return;
    Json::object counts;
    for (const auto& [item, count] : items) counts[std::to_string(item)] = count;
    properties["items"] = Json(counts).dump();
}

Properties prefixed(const std::string& event, const Properties& properties) {
    const std::string prefix = "zubctm_";
    Properties all = {
        {prefix + "firstver", std::to_string(KestroUserData::getInstance()->getFirstAppVersion())},
        {prefix + "event_name", "ANA_kce_" + event},
    };
    for (const auto& [name, value] : properties) all[prefix + name] = value;
    return all;
}

}  // namespace

void ZubGoogleAnalytics::onLevelStart(int level) {
    Properties properties = {{"level_id", level}};
    addOtherEventInfoAndSend(ANA_kLevelStart, properties);
}

void ZubGoogleAnalytics::onLevelEnd(int level, ANA_LEVEL_END_TYPE end, int seconds, int moves,
                                    const Properties& more) {
    Properties properties = {
        {"level_id", level}, {"end_type", static_cast<int>(end)}, {"level_time", seconds}};
    if (end == ANA_LEVEL_END_TYPE::Won) properties["moves"] = moves;
    for (const auto& [name, value] : more) {
        QXASSERT(!properties.contains(name), "错误： 存在重复的key");
        properties[name] = value;
    }
    addOtherEventInfoAndSend(ANA_kLevelEnd, properties);
}

void ZubGoogleAnalytics::onGetInternalAdConfig(const std::string& type, const std::string& adId) {
    Properties properties = houseAd(type, adId);
    addOtherEventInfoAndSend(ANA_kInternalAdConfig, properties);
}

void ZubGoogleAnalytics::onDownloadInternalAd(const std::string& type, const std::string& adId) {
    Properties properties = houseAd(type, adId);
    addOtherEventInfoAndSend(ANA_kInternalAdDownload, properties);
}

void ZubGoogleAnalytics::onMapInternalAdShow(const std::string& adId) {
    Properties properties = {{"ad_id", adId}};
    addOtherEventInfoAndSend(ANA_kMapIconShow, properties);
}

void ZubGoogleAnalytics::onLevelOverInternalAdTableShow(const std::string& adId) {
    Properties properties = {{"ad_id", adId}};
    addOtherEventInfoAndSend(ANA_kLevelOverIconTableShow, properties);
}

void ZubGoogleAnalytics::onInternalAdInterstitialShow(const std::string& type, const std::string& adId,
                                                      int result) {
    Properties properties = houseAd(type, adId);
    properties["result"] = result;
    addOtherEventInfoAndSend(ANA_kInternalAdInterstitialShow, properties);
}

void ZubGoogleAnalytics::getReward(int timing, int level, const Items& items) {
    Properties properties = {{"timing", timing}, {"level_id", level}};
    addItems(properties, items);
    addOtherEventInfoAndSend(ANA_GetRvReward, properties);
}

void ZubGoogleAnalytics::initPurchase(int item, int timing, int level) {
    Properties properties = {{"sku", item}, {"timing", timing}, {"level_id", level}};
    addOtherEventInfoAndSend(ANA_InitPurchase, properties);
}

void ZubGoogleAnalytics::inAppPurchased(int item, int level, int timing, const Items& items) {
    Properties properties = {{"sku", item}, {"level_id", level}, {"timing", timing}};
    addItems(properties, items);
    addOtherEventInfoAndSend(ANA_InAppPurchase, properties);
}

void ZubGoogleAnalytics::consume(int item, int count, int level, const Items& items) {
    Properties properties = {{"sku", item}, {"count", count}, {"level_id", level}};
    addItems(properties, items);
    addOtherEventInfoAndSend(ANA_Consume, properties);
}

void ZubGoogleAnalytics::PaymentAction(int shopId, int timing, int action, int error) {
    Properties properties = {{"shop_id", shopId}, {"timing", timing}, {"action", action}, {"error", error}};
    addOtherEventInfoAndSend(ANA_PaymentAction, properties);
}

void ZubGoogleAnalytics::onZubANACustomEvent(const std::string& name, const Texts& properties) {
    onZubANACustomEvent(name, Properties(properties.begin(), properties.end()));
}

void ZubGoogleAnalytics::onZubANACustomEvent(const std::string& name, Properties properties) {
    properties = prefixed(name, properties);
    addOtherEventInfoAndSend(name, ANA_kCustomEvent, properties, false);
}

void ZubGoogleAnalytics::_onZubANACustomEvent(const std::string& name, const Texts& properties) {
    _onZubANACustomEvent(name, Properties(properties.begin(), properties.end()));
}

void ZubGoogleAnalytics::_onZubANACustomEvent(const std::string& name, Properties properties) {
    properties = prefixed(name, properties);
    addOtherEventInfoAndSend(name, ANA_kCustomEvent, properties, true);
}

}  // namespace zubAnalytics
