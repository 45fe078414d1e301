#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "json11/json11.hpp"
#include "sdk/ads/event/AWEDB_TodayLogin.h"
#include "sdk/ads/event/EventTimes.h"
#include "sdk/core/AdType.h"

namespace ad::event {

// The facts about the player by which the worth of an ad can be weighted. "ad_worth_event.json" uses the same
// names.
enum class WorthWeightMode : int32_t {
    loginDay = 1,
    loginDayMax = 2,
    dayTime = 3,
    dayTimeExcDay0 = 4,
    dayTimeRank8_14 = 5,
    dayTimeRank1_60 = 6,
    playTimeRatioOfDay1 = 7,
    totalLoginDay = 8,
    subChannelWeight = 9,
    interShowRate = 10,
    days50Min = 11,
    interShowRateSquare = 12,
    dayTimeRank8_30 = 13,
    todayLoginCount = 14,
    dayTimeMax = 15,
    days50Min_right50 = 16,
    days40Min = 17,
    days30Min = 18,
};

// How days are counted for the weights of each worth key. Keys that are missing here use UTC.
inline std::map<int, TimeType> weightedWorthTimeType;

// Keeps the figures that worth events need: what ads have earned since each event, play times, numbers of
// shown ads. Main thread only. Worth is in thousandths of a dollar, so that an ad's worth is the same number
// as its price for 1000 shows. Functions with USD in their names take and return dollars.
//
// Counters are named by keys. A worth key names two amounts: the worth that waits to be sent, and the total
// so far. A time key names a moment, in seconds of play. Counters with keys from 0 on are kept across runs;
// negative keys are ignored.
class AdWorthEventDataUtils {
public:
    // A rule from the configuration that weights the worth of ads: its parameters, and the worth keys that it
    // applies to.
    struct worthWeightType {
        json11::Json::object parameters;
        std::map<int, WorthWeightMode> keys;

        void addKey(int key, WorthWeightMode mode);
    };
    using Minutes = std::map<int, int>;  // the minutes of play that each day must reach
    // The play time that each day must reach, as a share of the time on day 1.
    using Ratios = std::map<int, float>;

    static AdWorthEventDataUtils* getInstance();

    // Reads what earlier runs have stored.
    AdWorthEventDataUtils();
    AdWorthEventDataUtils(const AdWorthEventDataUtils&) = delete;

    void updateCommonValue();
    void onPause();
    void onResume() { todayLogin.onResume(); }

    // ---- Time keys: moments, in seconds of play since the installation.

    void initAllTimeKey(const std::set<int>& keys);
    int getLastTimeStampSec(int key) const;
    void updateTimeStampSec(int key, int value);

    // ---- Worth keys: worth that waits to be sent.

    void initAllWorthKey(const std::set<int>& keys);
    float getUnsendWorthUSD(int key) const;
    void updataWorthClear(int key) { setUnsendWorth(key, 0); }
    void updataUnsendWorthUSD(int key, float dollars) { setUnsendWorth(key, dollars * 1000); }
    void updataWorthMinusIntervalUSD(int key, float dollars);
    float getTotalWorth(int key) const;  // all weighted worth so far under this key, sent or not

    // ---- What the player's ads and purchases bring.

    // Call this after each shown ad. Adds what the ad was worth to the worth under every key.
    void addUserOldTotalAdWorthNum(float worth);
    void addUserOldTotalIAPPrice(float dollars);
    void addAdShowInfoInMins(AdType type, float worth);
    // Returns, as texts for analytics, which ads were shown since the last call of this function, how often,
    // and what they were worth.
    std::map<std::string, std::string> getAdShowInfoInMins();
    void clearAdShowInfoInMins();

    // ---- Interstitials.

    // Call this after each shown ad. After the 19th interstitial of an ad network, settles the player's worth
    // level for good.
    void countAdshowNumForEvent();
    int getUserWorthLevel() const;   // the player's worth level, from 0 to 3; 0 until it is settled
    void interShouldShow();          // counts an interstitial that is due
    void interShow();                // counts an interstitial that is shown
    float getInterShowRate() const;  // share of the due interstitials that were shown; -1 if none was due
    // Returns the share of the due interstitials for which there was an internet connection, or 0 if none was
    // due.
    float getUserNetworkingRate() const;

    // ---- Worth by day, country and level.

    // Returns the worth of the player's ads and purchases in the first seven days, in thousandths of a
    // dollar, without weights.
    float getSumOfTheDailyValue() const;
    // Returns `getSumOfTheDailyValue` in dollars, divided by the number of days that the first week still
    // has, today included.
    float getSumOfTheDailyValueComponentsUSD() const;

    // Returns what it costs to win a new player in this country, in dollars, or 0 if unknown.
    float getCountryWorth(const std::string& code) const;

    void initV3SendedWorthLevel(int key);        // reads the highest worth level that was sent for the key
    float getV3SendedWorthLevel(int key) const;  // the highest worth level that was sent for the key, or 0
    void setV3SendedWorthLevel(int key, float level);

    // ---- Purchases, and the time when a level last ended.

    void updatePurchaseIncreaseValue(float value);
    void clearPurchaseIncreaseAfterEventSend();

    void updatetLastStartLevelTimeStampSeconds();
    // Tells whether the last level that ended in this run did so `hours` hours or more after the first
    // launch.
    bool checkUserRetuenAfterHours(int hours) const;

    // ---- Tables and weights from "ad_worth_event.json".

    void clearAllKeysWhenRestart();
    void clearTimeKey() { timeKeys.clear(); }
    void clearWorthKey() { unsendWorth.clear(); }
    void addSpecificDayMinPlayMinutesConfigs(const std::string& name, Minutes table);
    Minutes getSpecificDayMinPlayMinutesConfig(const std::string& name) const;
    void addPlayTimeRatioOfDay1Configs(const std::string& name, Ratios table);
    Ratios getPlayTimeRatioOfDay1Config(const std::string& name) const;
    void createWorthRightType(const std::string& name, const json11::Json::object& parameters);
    void addWeightKey(int key, const std::string& typeName, const std::string& modeName);
    // Limits what is sent for a worth key. Nothing is sent until the key's total reaches `min` dollars. What
    // goes beyond `max` dollars is never sent.
    void addTotalSentRange(int key, float min, float max);

    // ---- Figures that conditions use.

    int totalGameSec = 0;
    std::atomic<int> hoursFromFirstLaunch = 0;  // hours since the first launch; other threads read it, too
    int interShowNum = 0;                       // interstitials shown, without house ads
    int videoShowNum = 0;
    int bannerShowNum = 0;
    std::string s2sDeviceToken;
    std::string s2sLinkId;
    int firstDay20MinsRecorded = 0;
    float pre20InterAvgEcpm = 0;  // average price of the first 20 interstitials
    std::vector<float> worthLevels;
    float purchaseIncreaseValue = 0;
    int interShouldShowCount = 0;
    int interNetShouldShowCount = 0;  // interstitials that were due while the device was online
    int interShowCount = 0;
    int adShowInfoTotal = 0;  // ads shown since the last `getAdShowInfoInMins`

private:
    struct Shows {
        int count = 0;
        float worth = 0;
    };

    void init();
    void _initCountAdshowNumForEvent();
    void _copyWorthKeyToNewKeyWorkOnlyOnce(int from, int to);
    void readAdShowInfo();
    void _saveAdShowInfoMap() const;
    void _updateInterAvgEcpmUSDPre20();
    void _updateDailyWorth(float worth);
    void setUnsendWorth(int key, float worth);

    void _addUserOldTotalWorth(float worth);
    float _weightTheWorth(int key, float worth) const;
    float _getWeightCoefWithMode(int key, WorthWeightMode mode, const json11::Json::object& parameters) const;
    float _rangeByTotalSentWorth(int key, float worth, float oldTotal, float newTotal) const;

    bool adShowInterTotal5 = false;
    bool adShowInterTotalx3 = false;
    bool adShowInterTotalx8 = false;
    int lastStartLevelSec = 0;  // when a level last ended, in seconds since the first launch
    std::map<int, float> sendedWorthLevels;
    std::map<AdType, Shows> adShowInfo;
    std::map<int, int> timeKeys;
    std::map<int, float> unsendWorth;
    std::map<int, float> totalSendWorth;
    AWEDB_TodayLogin todayLogin;
    std::vector<float> dailyWorth;
    std::map<int, std::pair<float, float>> totalSentRanges;
    std::map<std::string, worthWeightType> weightTypes;
    std::map<std::string, Minutes> specificDayMinPlayMinutesConfigs;
    std::map<std::string, Ratios> playTimeRatioOfDay1Configs;
};

// Tells the tracker `GTUser` the new total of a worth key, if the tracker watches this key.
void sendFacebookPurchaseDebugGTData(int key, float total);

inline AdWorthEventDataUtils& counters() {
    return *AdWorthEventDataUtils::getInstance();
}

}  // namespace ad::event
