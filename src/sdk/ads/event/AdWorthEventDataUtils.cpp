/*
 * Keeps the amounts, moments and counts from which conditions and sent values are computed. The
 * single instance loads them from the store when it is built, and most changes are written back at
 * once; the list of recent shows is saved in `onPause`. Counters named by the configuration must
 * be loaded with `initAllWorthKey` or `initAllTimeKey` before use, since new worth goes only to
 * counters held in memory. Worth is held in thousandths of a dollar and converted where a method
 * deals in dollars.
 */
#include "sdk/ads/event/AdWorthEventDataUtils.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numeric>

#include "_Lib/StoredNumbers.h"
#include "_Lib/ValueOf.h"
#include "engine/services/Log.h"
#include "sdk/ads/event/CountryWorth.h"
#include "sdk/ads/event/ListTexts.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/Worth.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/PlayTime.h"
#include "sdk/core/TextFunctions.h"

namespace ad::event {

namespace {

constexpr int firstInterstitials = 20;  // number of interstitials that `pre20InterAvgEcpm` covers
// Number of interstitials after which the player's worth level is final.
constexpr int levelInterstitials = 19;
// One day more than the week: day 7 is still recorded, but `getSumOfTheDailyValue` leaves it out.
constexpr int daysOfList = 8;
constexpr int daysOfWeek = 7;

// Counters are stored under keys that begin like this. The rest of a key names the counter.
constexpr char unsendWorthKey[] = "adwdu_213_oldTotal";
constexpr char timeStampKey[] = "oldInGameTotalTimeName";
constexpr char totalWorthKey[] = "adwedu_total_send_worth_";
constexpr char sentLevelKey[] = "adwedu_sended_worth_level_";

constexpr char dailyWorthKey[] = "adwdu_daily_worth";
constexpr char adShowInfoKey[] = "adwedu_adshow_info_in_mins";
constexpr char averageKey[] = "adwedu_pre_20_inter_avg_ecpm";
constexpr char shouldShowKey[] = "adwedu_inter_ad_should_show_count";
constexpr char netShouldShowKey[] = "adwedu_inter_ad_net_should_show_count";
constexpr char showKey[] = "adwedu_inter_ad_show_count";
constexpr char level1Key[] = "ud_key_adShowInter_total5";
constexpr char level2Key[] = "ud_key_adShowInter_totalx3";
constexpr char level3Key[] = "ud_key_adShowInter_totalx8";
constexpr char purchaseKey[] = "AdWorthEventDataUtils_Purchase_increase_value";

// Returns the key under which a counter is stored: `base` for counter 0, `base` with a 2 behind it for
// counter 1, and so on.
std::string _getRenameIntKey(const std::string& base, int index) {
    return index == 0 ? base : base + std::to_string(index + 1);
}

int secondsSinceFirstLaunch() {
    return tool().getCurTimeSec() - kept().getFirstLaunchSec();
}

float storedWorth(const std::string& key) {
    return possibleWorth(store().getFloat(key));
}

std::string _appendAdShowInfo(const std::string& list, const std::string& item) {
    return list.empty() ? item : list + ";" + item;
}

}  // namespace

AdWorthEventDataUtils* AdWorthEventDataUtils::getInstance() {
    // Built at the first call, and the constructor runs `init`. Nothing that `init` calls may come
    // back here, because entering the initialisation of a static again is undefined behaviour.
    static AdWorthEventDataUtils only;
    return &only;
}

AdWorthEventDataUtils::AdWorthEventDataUtils() {
    init();
}

void AdWorthEventDataUtils::init() {
    todayLogin.onInit();
    updateCommonValue();
    firstDay20MinsRecorded = store().getInt("isHaveEventRecordForFirstDay20Mins");
    s2sDeviceToken = appConfig().getGoogleS2SDeviceToken();
    s2sLinkId = appConfig().getGoogleS2SLinkId();
    _initCountAdshowNumForEvent();
    purchaseIncreaseValue = storedWorth(purchaseKey);
    _copyWorthKeyToNewKeyWorkOnlyOnce(0, 6);
    // One amount per day, beginning with day 0 and separated by "*": "1200*350" stands for 1200 on
    // the first day and 350 on the second.
    string2Vector(dailyWorth, store().getText(dailyWorthKey), '*');
    std::ranges::transform(dailyWorth, dailyWorth.begin(), possibleWorth);
    readAdShowInfo();
    pre20InterAvgEcpm = storedWorth(averageKey);
    interNetShouldShowCount = storedCount(store().getInt(netShouldShowKey));
    interShouldShowCount = storedCount(store().getInt(shouldShowKey));
    interShowCount = storedCount(store().getInt(showKey));
}

void AdWorthEventDataUtils::_initCountAdshowNumForEvent() {
    adShowInterTotal5 = store().getInt(level1Key) > 0;
    adShowInterTotalx3 = store().getInt(level2Key) > 0;
    adShowInterTotalx8 = store().getInt(level3Key) > 0;
}

// Copies the worth of counter `from`, cut to a whole number, to counter `to`, which older versions of the
// game did not have. Does this only once, not in each run.
void AdWorthEventDataUtils::_copyWorthKeyToNewKeyWorkOnlyOnce(int from, int to) {
    const std::string doneKey = "isHaveCopyWorthKey" + std::to_string(from) + "To" + std::to_string(to);
    if (store().getInt(doneKey) == 1) return;
    const float worth = store().getFloat(_getRenameIntKey(unsendWorthKey, from), static_cast<float>(from));
    setUnsendWorth(to, std::trunc(worth));
    // The mark is set after the amount has been written, and one flush follows for both.
    store().setInt(doneKey, 1);
    store().flush();
}

// Takes a snapshot that the other code reads until the next call. `AWETimeUpdate` also stores
// `totalGameSec` from here as its moment. Hours are cut to whole ones, so 7199 seconds count as 1.
void AdWorthEventDataUtils::updateCommonValue() {
    const AdWorthStatistic& shows = *AdWorthStatistic::getInstance();
    totalGameSec = getPlayTime();
    hoursFromFirstLaunch = secondsSinceFirstLaunch() / 3600;
    interShowNum = shows.adShowExceptKestro(AdShowType::INTERSTITIAL);
    bannerShowNum = shows.adShow(AdShowType::BANNER);
    videoShowNum = shows.adShow(AdShowType::VIDEO);
}

void AdWorthEventDataUtils::onPause() {
    // Shows counted since the last pause exist in memory only, because `addAdShowInfoInMins` does
    // not write to the store.
    _saveAdShowInfoMap();
    todayLogin.onPause();
}

void AdWorthEventDataUtils::initAllTimeKey(const std::set<int>& keys) {
    for (const int key : keys) {
        // Replaces what memory holds for the key. Nothing is lost by this, as `updateTimeStampSec`
        // writes each new moment to the store.
        timeKeys[key] = storedCount(store().getInt(_getRenameIntKey(timeStampKey, key)));
    }
}

int AdWorthEventDataUtils::getLastTimeStampSec(int key) const {
    QXASSERT(timeKeys.contains(key), "不存在的 key!");
    return valueOf(timeKeys, key);
}

void AdWorthEventDataUtils::updateTimeStampSec(int key, int value) {
    // A configuration without "key" yields -1, which means that there is no counter to update.
    if (key < 0) return;
    timeKeys[key] = value;
    store().setInt(_getRenameIntKey(timeStampKey, key), value);
    store().flush();
}

// Adds the counters to the two maps. `_addUserOldTotalWorth` goes through `unsendWorth`, so a
// counter collects worth only once it has an entry there.
void AdWorthEventDataUtils::initAllWorthKey(const std::set<int>& keys) {
    for (const int key : keys) {
        unsendWorth[key] = storedWorth(_getRenameIntKey(unsendWorthKey, key));
        totalSendWorth[key] = storedWorth(totalWorthKey + std::to_string(key));
    }
}

float AdWorthEventDataUtils::getUnsendWorthUSD(int key) const {
    QXASSERT(unsendWorth.contains(key), "不存在的 key!");
    // Counters hold thousandths: 1500 is returned as 1.5 dollars.
    return valueOf(unsendWorth, key) / 1000;
}

void AdWorthEventDataUtils::setUnsendWorth(int key, float worth) {
    // Without this test a negative key would create a counter that then collects worth.
    if (key < 0) return;
    unsendWorth[key] = worth;
    store().setFloat(_getRenameIntKey(unsendWorthKey, key), worth);
}

void AdWorthEventDataUtils::updataWorthMinusIntervalUSD(int key, float dollars) {
    // The amount comes in dollars and the counter is in thousandths: 700 less 0.5 dollars leaves
    // 200.
    setUnsendWorth(key, valueOf(unsendWorth, key) - dollars * 1000);
}

float AdWorthEventDataUtils::getTotalWorth(int key) const {
    return valueOf(totalSendWorth, key);
}

// The average is taken from `AdWorthStatistic`, not from `worth`, so the show has to be counted
// there before this call for the average to include it.
void AdWorthEventDataUtils::addUserOldTotalAdWorthNum(float worth) {
    _addUserOldTotalWorth(worth);
    _updateInterAvgEcpmUSDPre20();
}

// A purchase feeds the same counters as ads do, after conversion to thousandths, but leaves the
// average price of interstitials alone.
void AdWorthEventDataUtils::addUserOldTotalIAPPrice(float dollars) {
    _addUserOldTotalWorth(dollars * 1000);
}

void AdWorthEventDataUtils::_addUserOldTotalWorth(float worth) {
    // `setUnsendWorth` below writes to the map that this loop walks through. It assigns to a key
    // that already exists, so no entry is added during the loop.
    for (auto& [key, unsent] : unsendWorth) {
        const float weighted = _weightTheWorth(key, worth);
        const float oldTotal = totalSendWorth[key], newTotal = oldTotal + weighted;
        // The total grows by the whole weighted amount. The waiting worth grows only by what
        // `_rangeByTotalSentWorth` returns for the step from the old total to the new one, which
        // is why both totals are kept at hand.
        totalSendWorth[key] = newTotal;
        store().setFloat(totalWorthKey + std::to_string(key), newTotal);
        sendFacebookPurchaseDebugGTData(key, newTotal);
        setUnsendWorth(key, unsent + _rangeByTotalSentWorth(key, weighted, oldTotal, newTotal));
    }
    // The day gets the plain amount, once, without the weights of the counters.
    _updateDailyWorth(worth);
}

void AdWorthEventDataUtils::_updateInterAvgEcpmUSDPre20() {
    const AdWorthStatistic& shows = *AdWorthStatistic::getInstance();
    const int count = shows.adShow(AdShowType::INTERSTITIAL);
    // Avoids a division by 0 and freezes the average after the 20th interstitial. Up to then the
    // sum of all interstitials is also the sum of the first ones: a worth of 30 over 20 shows
    // gives 1.5.
    if (count < 1 || count > firstInterstitials) return;
    pre20InterAvgEcpm = shows.adWorth(AdShowType::INTERSTITIAL) / static_cast<float>(count);
    store().setFloat(averageKey, pre20InterAvgEcpm);
}

void AdWorthEventDataUtils::_updateDailyWorth(float worth) {
    const int today = getUserDays(TimeType::UTC);
    // Days count from 0 in UTC, and only days 0 to 7 are recorded.
    if (today < 0 || today >= daysOfList) return;
    const auto index = static_cast<size_t>(today);
    // Days without any worth are filled with 0. If the list ends at day 0 and today is day 3, it
    // grows to four entries, with 0 for days 1 and 2.
    if (dailyWorth.size() <= index) dailyWorth.resize(index + 1);
    dailyWorth[index] += worth;
    store().setText(dailyWorthKey, vector2StringNoParen(dailyWorth, '*'));
}

float AdWorthEventDataUtils::getSumOfTheDailyValue() const {
    // The list may be shorter than the days passed, because it grows only when worth arrives. On
    // day 2 with two entries, two are added up; on day 9 the first seven are.
    const int days =
        std::min({getUserDays(TimeType::UTC) + 1, daysOfWeek, static_cast<int>(dailyWorth.size())});
    return days <= 0 ? 0 : std::accumulate(dailyWorth.begin(), dailyWorth.begin() + days, 0.0f);
}

float AdWorthEventDataUtils::getSumOfTheDailyValueComponentsUSD() const {
    // The limit keeps the divisor at 1 or more; on day 7 it would otherwise be 0. On day 2 with a
    // sum of 1500, the result is 1500 / 5 / 1000 = 0.3 dollars.
    const int today = std::min(getUserDays(TimeType::UTC), daysOfWeek - 1);
    return getSumOfTheDailyValue() / static_cast<float>(daysOfWeek - today) / 1000;
}

void AdWorthEventDataUtils::addAdShowInfoInMins(AdType type, float worth) {
    Shows& shows = adShowInfo[type];
    ++shows.count;
    shows.worth += worth;
    ++adShowInfoTotal;
}

// Reading also empties the collection, so each show is handed out once. Types whose names begin
// with the same letter share their lists. Entries at the same position of "_type", "_count" and
// "_value" belong together, which holds because all three are appended in one step.
std::map<std::string, std::string> AdWorthEventDataUtils::getAdShowInfoInMins() {
    std::map<std::string, std::string> lists;
    for (const auto& [type, shows] : adShowInfo) {
        const std::string kind = getAdshowTypeString(type).substr(0, 1);
        const auto append = [&](const char* name, const std::string& item) {
            std::string& list = lists[kind + name];
            list = _appendAdShowInfo(list, item);
        };
        append("_type", std::to_string(type));
        append("_count", std::to_string(shows.count));
        append("_value", engine::format("%0.3f", shows.worth));
    }
    clearAdShowInfoInMins();
    return lists;
}

void AdWorthEventDataUtils::clearAdShowInfoInMins() {
    adShowInfo.clear();
    adShowInfoTotal = 0;
}

void AdWorthEventDataUtils::readAdShowInfo() {
    for (const std::string& item : split1(store().getText(adShowInfoKey), ",")) {
        int type = 0;
        Shows shows;
        // An item has the form type, count, worth, such as "1_3_0.250". One that does not yield
        // all three numbers is skipped, and so is an empty text.
        if (std::sscanf(item.c_str(), "%d_%d_%f", &type, &shows.count, &shows.worth) != 3) continue;
        shows.count = storedCount(shows.count);
        shows.worth = possibleWorth(shows.worth);
        adShowInfo[static_cast<AdType>(type)] = shows;
        // The total is not stored itself but rebuilt from the counts.
        adShowInfoTotal += shows.count;
    }
}

// The format must match the one that `readAdShowInfo` scans, including the comma between items.
// The worth is rounded to three decimals here.
void AdWorthEventDataUtils::_saveAdShowInfoMap() const {
    std::vector<std::string> items;
    for (const auto& [type, shows] : adShowInfo) {
        items.push_back(engine::format("%d_%d_%0.3f", type, shows.count, shows.worth));
    }
    store().setText(adShowInfoKey, vector2StringNoParen(items, ','));
}

void AdWorthEventDataUtils::countAdshowNumForEvent() {
    constexpr int manyShows = 10;
    const AdWorthStatistic& shows = *AdWorthStatistic::getInstance();
    // The level is decided at exactly 19 interstitials, so this has to be called after each one; a
    // count that jumps past 19 would leave the level at 0. Once the first flag is set, the
    // decision is final.
    if (adShowInterTotal5 || shows.adShowExceptKestro(AdShowType::INTERSTITIAL) != levelInterstitials) return;
    const int best = shows.adInterstitialShowNum(AdWorthLevel::High);
    // `good` includes `best`. With 7 shows of high worth and 4 of middle worth, `good` is 11 and
    // `best` is 7, which sets the second flag but not the third and makes level 2.
    const int good = best + shows.adInterstitialShowNum(AdWorthLevel::Middle);
    store().setInt(level1Key, 1);
    if (good >= manyShows) store().setInt(level2Key, 1);
    if (best >= manyShows) store().setInt(level3Key, 1);
    // Reads the flags back from the store, so `getUserWorthLevel` gives the new level at once.
    _initCountAdshowNumForEvent();
}

// Tested from the top down, because a player of level 3 has the lower flags set as well.
int AdWorthEventDataUtils::getUserWorthLevel() const {
    if (adShowInterTotalx8) return 3;
    if (adShowInterTotalx3) return 2;
    return adShowInterTotal5 ? 1 : 0;
}

// Counts each occasion, and separately those with a network. Both rates below use the first count
// as their divisor.
void AdWorthEventDataUtils::interShouldShow() {
    store().setInt(shouldShowKey, ++interShouldShowCount);
    if (platform().isNetworkAvailable()) ++interNetShouldShowCount;
    store().setInt(netShouldShowKey, interNetShouldShowCount);
}

void AdWorthEventDataUtils::interShow() {
    store().setInt(showKey, ++interShowCount);
}

float AdWorthEventDataUtils::getInterShowRate() const {
    // -1 marks that there was no occasion yet, as opposed to a rate of 0. `getUserNetworkingRate`
    // returns 0 in that case, so the two cannot be tested alike.
    if (interShouldShowCount <= 0) return -1;
    return static_cast<float>(interShowCount) / static_cast<float>(interShouldShowCount);
}

float AdWorthEventDataUtils::getUserNetworkingRate() const {
    if (interShouldShowCount <= 0) return 0;
    return static_cast<float>(interNetShouldShowCount) / static_cast<float>(interShouldShowCount);
}

float AdWorthEventDataUtils::getCountryWorth(const std::string& code) const {
    return valueOf(countryWorth, code);
}

void AdWorthEventDataUtils::initV3SendedWorthLevel(int key) {
    sendedWorthLevels[key] = store().getFloat(sentLevelKey + std::to_string(key));
}

float AdWorthEventDataUtils::getV3SendedWorthLevel(int key) const {
    return valueOf(sendedWorthLevels, key);
}

void AdWorthEventDataUtils::setV3SendedWorthLevel(int key, float level) {
    sendedWorthLevels[key] = level;
    store().setFloat(sentLevelKey + std::to_string(key), level);
}

// Adds up purchases until `clearPurchaseIncreaseAfterEventSend` sets the sum back to 0. A negative
// value raises the assertion and is then ignored.
void AdWorthEventDataUtils::updatePurchaseIncreaseValue(float value) {
    QXASSERT(value >= 0, "purchase Value is illegal!");
    if (value < 0) return;
    purchaseIncreaseValue += value;
    store().setFloat(purchaseKey, purchaseIncreaseValue);
}

void AdWorthEventDataUtils::clearPurchaseIncreaseAfterEventSend() {
    purchaseIncreaseValue = 0;
    store().setFloat(purchaseKey, 0);
}

void AdWorthEventDataUtils::updatetLastStartLevelTimeStampSeconds() {
    // Measured from the first launch, not as a time of day.
    lastStartLevelSec = secondsSinceFirstLaunch();
}

bool AdWorthEventDataUtils::checkUserRetuenAfterHours(int hours) const {
    // Compares how long after the first launch the last level was started, not how long ago that
    // was. For 2 hours the limit is 7200 seconds. The product is formed in 64 bits, so a large
    // number of hours cannot overflow.
    return lastStartLevelSec >= int64_t{hours} * 3600;
}

// Forgets the counters, weights and limits that the configuration has named. The stored amounts stay.
void AdWorthEventDataUtils::clearAllKeysWhenRestart() {
    clearTimeKey();
    clearWorthKey();
    weightTypes.clear();
    totalSentRanges.clear();
}

void AdWorthEventDataUtils::addSpecificDayMinPlayMinutesConfigs(const std::string& name, Minutes table) {
    // A table that is added under an existing name replaces the old one.
    specificDayMinPlayMinutesConfigs[name] = std::move(table);
}

AdWorthEventDataUtils::Minutes AdWorthEventDataUtils::getSpecificDayMinPlayMinutesConfig(
    const std::string& name) const {
    // The table must have been added under this name before. The caller gets a copy, so changing
    // it does not affect the stored one.
    QXASSERT(specificDayMinPlayMinutesConfigs.contains(name), "不存在的 specificDayMinPlayMinutes key!");
    return valueOf(specificDayMinPlayMinutesConfigs, name);
}

void AdWorthEventDataUtils::addPlayTimeRatioOfDay1Configs(const std::string& name, Ratios table) {
    playTimeRatioOfDay1Configs[name] = std::move(table);
}

AdWorthEventDataUtils::Ratios AdWorthEventDataUtils::getPlayTimeRatioOfDay1Config(
    const std::string& name) const {
    QXASSERT(playTimeRatioOfDay1Configs.contains(name), "不存在的 playTimeRatioOfDay1 key!");
    return valueOf(playTimeRatioOfDay1Configs, name);
}

}  // namespace ad::event
