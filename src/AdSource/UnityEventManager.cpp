/*
 * Keeps records of sessions and ad earnings for players whose best source is "unityads", together
 * with the campaign's ids and a running sum of earnings. The constructor loads everything from the
 * store, and each change is written back at once, so the members and the store stay equal. Records
 * are added by the `setNew...` methods and stay until the matching `delete...` method removes them
 * or the text of earnings grows too long.
 */
#include "AdSource/UnityEventManager.h"

#include <algorithm>

#include "AdSource/AdSourceUtils.h"
#include "json11/json11.hpp"
#include "json11/parseOrNull.h"
#include "sdk/ads/shows/Worth.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace {

// Values from earlier runs are stored under these keys, so renaming one would lose them.
constexpr char oldTimeKey[] = "UnityEventsSaveKey_AdRevenueOldTime";
constexpr char ecpmKey[] = "UnityEventsSaveKey_AdRevenueEcmpCount";
constexpr char campaignKey[] = "UnityEventsSaveKey_CampaignId";
constexpr char gamerKey[] = "UnityEventsSaveKey_GameRid";
constexpr char gameKey[] = "UnityEventsSaveKey_GameId";
constexpr char revenueKey[] = "UnityEventsSaveKey_AdRevenueTsLog";
constexpr char sessionKey[] = "UnityEventsSaveKey_SessionTsLog";

// Reading and saving share this limit: a text of 2999 characters is still read, a longer one is
// ignored as a whole.
constexpr size_t longestRevenueText = 2999;

// Asks for the best source at the moment of each call, so the answer can change during a run when
// a better source arrives.
bool isPlayerFromUnity() {
    return adsource::AdSourceUtils::getInstance()->getCurrentChannel() == "unityads";
}

}  // namespace

UnityEventManager* UnityEventManager::GetUnityEventManager() {
    static auto* const only = new UnityEventManager;
    return only;
}

UnityEventManager::UnityEventManager()
    : adRevenueOldTime(store().getInt(oldTimeKey)),
      adRevenueEcpmCount(ad::possibleWorth(store().getFloat(ecpmKey))),
      campaignId(store().getText(campaignKey)),
      gameRid(store().getText(gamerKey)),
      gameId(store().getText(gameKey)) {
    readUnityEventRecordSession();
    readUnityEventRecordAdRevenue();
}

void UnityEventManager::SaveActData(const std::string& campaign, const std::string& gamer,
                                    const std::string& game) {
    // Each line sets the member and stores the same value in one step.
    store().setText(campaignKey, campaignId = campaign);
    store().setText(gamerKey, gameRid = gamer);
    store().setText(gameKey, gameId = game);
}

void UnityEventManager::UnityPurchaseEventCountEcpm(float price) {
    store().setFloat(ecpmKey, adRevenueEcpmCount += price);
}

void UnityEventManager::startAdRevenuePeriod(int now) {
    // The start time and the sum belong together: a new period always begins with a sum of 0.
    store().setInt(oldTimeKey, adRevenueOldTime = now);
    store().setFloat(ecpmKey, adRevenueEcpmCount = 0);
}

void UnityEventManager::setNewEventRecordSession(const std::string& ts) {
    if (ts.empty() || !isPlayerFromUnity()) return;
    sessionRecords.push_back(ts);
    saveUnityEventRecordSession();
}

void UnityEventManager::setNewEventRecordAdRevenue(int64_t ts, float value) {
    if (ts < 1 || !isPlayerFromUnity()) return;
    // A second value for the same time replaces the first; they are not added up.
    adRevenueRecords[ts] = value;
    saveUnityEventRecordAdRevenue();
}

void UnityEventManager::deleteRecordAboutSession(const std::string& ts) {
    const auto found = std::find(sessionRecords.begin(), sessionRecords.end(), ts);
    // Removes one entry only, so a time that was recorded twice stays in the list once. The
    // channel is not checked, so old records can be removed even after the best source has
    // changed.
    if (found != sessionRecords.end()) sessionRecords.erase(found);
    saveUnityEventRecordSession();
}

void UnityEventManager::deleteRecordAboutAdRevenue(int64_t ts) {
    adRevenueRecords.erase(ts);
    saveUnityEventRecordAdRevenue();
}

void UnityEventManager::readUnityEventRecordSession() {
    string2Vector(sessionRecords, store().getText(sessionKey), '*');
}

void UnityEventManager::saveUnityEventRecordSession() const {
    std::string text;
    // Each entry is followed by "*", which is also the separator when reading: "a" and "b" are
    // stored as "a*b*".
    for (const std::string& ts : sessionRecords) text += ts + "*";
    store().setText(sessionKey, text);
}

void UnityEventManager::readUnityEventRecordAdRevenue() {
    const std::string text = store().getText(revenueKey);
    if (text.size() > longestRevenueText) return;
    const Json records = json11::parseOrNull(text);
    for (const Json& record : records.array_items()) {
        // Each record is a pair of time and value, such as [1700000000,0.25]. Shorter entries are
        // skipped, and a text that is not a list gives no records.
        if (record.array_items().size() < 2) continue;
        adRevenueRecords[record[0].int_value()] = static_cast<float>(record[1].number_value());
    }
}

// Stores the records of earnings as a text. Removes the oldest records while the text is too long to be read
// again.
void UnityEventManager::saveUnityEventRecordAdRevenue() {
    Json::array records;
    for (const auto& [ts, value] : adRevenueRecords) {
        records.push_back(Json::array{static_cast<int>(ts), static_cast<double>(value)});
    }
    std::string text = Json(records).dump();
    while (text.size() > longestRevenueText) {
        // Both collections were filled in the same order, so removing the first entry of each
        // keeps them equal.
        adRevenueRecords.erase(adRevenueRecords.begin());
        records.erase(records.begin());
        text = Json(records).dump();
    }
    store().setText(revenueKey, text);
}
