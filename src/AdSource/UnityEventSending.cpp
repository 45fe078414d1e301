// The part of `UnityEventManager` that sends reports to Unity's ad network.

#include <algorithm>
#include <functional>

#include "AdSource/AskService.h"
#include "AdSource/IDFATool.h"
#include "AdSource/UnityEventManager.h"
#include "engine/scene/scheduler.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TextFunctions.h"
#include "storage/UrlEncodeHelper.h"

namespace {

constexpr int shortestPeriod = 300;  // a record of earnings covers at least this many seconds
constexpr float checkInterval = 3;   // seconds between two checks for something to send
constexpr int longestPause = 100;    // after a failure, at most this many checks pass until the next try

// Fills in the values that all events have. Returns false without an advertising id, because nothing can be
// reported then.
bool fillIn(SessionEvent_st& event, int64_t ts) {
    event.ifa = IDFATool::getInstance()->getIDFAForUnity();
    event.store_id = platform().getPackageName();
    event.ts = ts;
    event.install_ts = store().getInt("UnityEventsSaveKey_InstallTime");
    return !event.ifa.empty();
}

template <class Value>
void removeFirst(std::vector<Value>& values, const Value& value) {
    const auto found = std::find(values.begin(), values.end(), value);
    if (found != values.end()) values.erase(found);
}

// Sends a request. The status code is -1 when no answer came.
void send(const std::string& url, const std::function<void(int statusCode)>& answered) {
    askService(engine::HttpRequest::Method::Get, Servers::current().unityConversions, url,
               [answered](int statusCode, const std::string&) { answered(statusCode); });
}

}  // namespace

std::string UnityEventManager::startOfUrl(const SessionEvent_st& event) const {
    const auto encoded = UrlEncodeHelper::url_encode;
    const char* const idName = event.platform == "android" ? "aid=" : "ifa=";
    return "/v1/events?" + (event.ifa.empty() ? "" : idName + encoded(event.ifa) + "&") +
           "tracking_enabled=" + to_string_unityonly(event.tracking_enabled) +
           "&campaign_id=" + encoded(campaignId) + "&game_id=" + encoded(gameId) +
           "&platform=" + event.platform + "&store_id=" + encoded(event.store_id);
}

std::string UnityEventManager::endOfUrl(const SessionEvent_st& event) const {
    return "&ts=" + to_string_unityonly(event.ts) + "&install_ts=" + to_string_unityonly(event.install_ts) +
           "&was_conversion_attributed=" + to_string_unityonly(event.was_conversion_attributed) +
           "&gamer_id=" + UrlEncodeHelper::url_encode(gameRid);
}

std::string UnityEventManager::FormatSessionUrl(const SessionEvent_st& event) const {
    return startOfUrl(event) + "&event=session" + endOfUrl(event);
}

std::string UnityEventManager::FormatAdRevenueUrl(const PurchaseEvent_st& event) const {
    return startOfUrl(event) + "&event=ad_revenue&value=" + to_string_unityonly(event.value) +
           "&currency=" + event.currency + endOfUrl(event);
}

// Reports the session if the advertising id and the network's ids are known. If the player came from Unity,
// the session is also stored, so that a failed report can be repeated.
void UnityEventManager::SendSessionEventByAuto() {
    SessionEvent_st event;
    if (!fillIn(event, getTime())) return;
    setNewEventRecordSession(to_string_unityonly(event.ts));
    SendSessionEvent(event);
}

void UnityEventManager::scanUnityEventLogSend() {
    for (const std::string& ts : sessionRecords) {
        if (std::count(sessionSending.begin(), sessionSending.end(), ts) > 0) continue;
        SessionEvent_st event;
        if (fillIn(event, string2Int(ts))) SendSessionEvent(event);
    }
}

void UnityEventManager::SendSessionEvent(const SessionEvent_st& event) {
    if (!hasActData()) return;
    const std::string ts = to_string_unityonly(event.ts);
    sessionSending.push_back(ts);
    send(FormatSessionUrl(event), [this, ts](int statusCode) {
        if (statusCode == httpOk) deleteRecordAboutSession(ts);
        removeFirst(sessionSending, ts);
    });
}

void UnityEventManager::scanUnityEventRevenue() {
    const auto check = [this](float) {
        closeAdRevenuePeriod();
        sendNextAdRevenue();
    };
    engine::scheduler().schedule(check, this, checkInterval, false,
                                 "UnityEventManager_ScheduleCountTimeForAdRevenueEvent");
}

void UnityEventManager::closeAdRevenuePeriod() {
    if (timeFrom(adRevenueOldTime) < shortestPeriod || adRevenueEcpmCount <= 0) return;
    const float earned = adRevenueEcpmCount / 1000;
    startAdRevenuePeriod(getTime());
    setNewEventRecordAdRevenue(getTime(), earned);
}

// Sends one record at a time, the oldest first. A refused record waits until the later ones have had their
// turn. Each failure in a row makes the pause before the next try longer.
void UnityEventManager::sendNextAdRevenue() {
    adRevenuePause = std::max(0, adRevenuePause - 1);
    if (adRevenuePause > 0 || !adRevenueSending.empty() || adRevenueRecords.empty()) return;
    auto next = adRevenueRecords.upper_bound(adRevenueAnswered);
    if (next == adRevenueRecords.end()) next = adRevenueRecords.begin();
    PurchaseEvent_st event;
    event.value = next->second;
    if (fillIn(event, next->first)) SendAdRevenueEvent(event);
}

void UnityEventManager::SendAdRevenueEvent(const PurchaseEvent_st& event) {
    if (!hasActData()) return;
    adRevenueSending.push_back(event.ts);
    send(FormatAdRevenueUrl(event), [this, ts = event.ts](int statusCode) {
        const bool isConfirmed = statusCode == httpOk;
        if (isConfirmed) deleteRecordAboutAdRevenue(ts);
        if (statusCode > 0) adRevenueAnswered = ts;
        adRevenuePause = isConfirmed ? 0 : nextAdRevenuePause;
        nextAdRevenuePause = isConfirmed ? 1 : std::min(2 * nextAdRevenuePause, longestPause);
        removeFirst(adRevenueSending, ts);
    });
}
