#pragma once
// The memory of the worth events: what ads have earned since each event, play times, counts of shows.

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

// How the worth of ads is weighted by the player's habits, as "ad_worth_event.json" names it.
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

// How the days of a worth key are counted. UTC for one that is not listed.
inline std::map<int, TimeType> weightedWorthTimeType;

// On the main thread. Worth is counted in thousandths of a dollar, which is also the price of 1000 such ads;
// operations with USD in their names take and give dollars. Events name their counters by keys: a worth key
// stands for worth that waits to be sent and for a total, a time key for a moment of play. Keys from 0 on are
// kept across runs, others are ignored.
class AdWorthEventDataUtils {
public:
    // A named weight: its parameters, and the keys that it changes.
    struct worthWeightType {
        json11::Json::object parameters;
        std::map<int, WorthWeightMode> keys;

        void addKey(int key, WorthWeightMode mode);
    };
    using Minutes = std::map<int, int>;   // by day
    using Ratios = std::map<int, float>;  // by day

    static AdWorthEventDataUtils* getInstance();

    // An object sees what the run before it has kept.
    AdWorthEventDataUtils();
    AdWorthEventDataUtils(const AdWorthEventDataUtils&) = delete;

    void updateCommonValue();
    void onPause();
    void onResume() { todayLogin.onResume(); }

    // Moments, in seconds of play since the installation.
    void initAllTimeKey(const std::set<int>& keys);
    int getLastTimeStampSec(int key) const;
    void updateTimeStampSec(int key, int value);

    // Worth that waits to be sent.
    void initAllWorthKey(const std::set<int>& keys);
    float getUnsendWorthUSD(int key) const;
    void updataWorthClear(int key) { setUnsendWorth(key, 0); }
    void updataUnsendWorthUSD(int key, float dollars) { setUnsendWorth(key, dollars * 1000); }
    void updataWorthMinusIntervalUSD(int key, float dollars);
    float getTotalWorth(int key) const;  // also of what was sent

    // What came in.
    void addUserOldTotalAdWorthNum(float worth);  // one ad
    void addUserOldTotalIAPPrice(float dollars);
    void addAdShowInfoInMins(AdType type, float worth);
    std::map<std::string, std::string> getAdShowInfoInMins();  // since the last time, for analytics
    void clearAdShowInfoInMins();

    // Interstitials. The level, from 0 to 3, is settled by the first 19 ones of networks.
    void countAdshowNumForEvent();
    int getUserWorthLevel() const;
    void interShouldShow();
    void interShow();
    float getInterShowRate() const;  // -1 before the first one
    float getUserNetworkingRate() const;

    // The first days. Without weights.
    float getSumOfTheDailyValue() const;
    float getSumOfTheDailyValueComponentsUSD() const;  // spread over what is left of the first week

    float getCountryWorth(const std::string& code) const;  // dollars; 0 for a country that is not listed

    // The highest level of worth that was sent for a key.
    void initV3SendedWorthLevel(int key);
    float getV3SendedWorthLevel(int key) const;
    void setV3SendedWorthLevel(int key, float level);

    void updatePurchaseIncreaseValue(float value);
    void clearPurchaseIncreaseAfterEventSend();

    void updatetLastStartLevelTimeStampSeconds();
    bool checkUserRetuenAfterHours(int hours) const;

    // Tables and weights of "ad_worth_event.json".
    void clearAllKeysWhenRestart();
    void clearTimeKey() { timeKeys.clear(); }
    void clearWorthKey() { unsendWorth.clear(); }
    void addSpecificDayMinPlayMinutesConfigs(const std::string& name, Minutes table);
    Minutes getSpecificDayMinPlayMinutesConfig(const std::string& name) const;
    void addPlayTimeRatioOfDay1Configs(const std::string& name, Ratios table);
    Ratios getPlayTimeRatioOfDay1Config(const std::string& name) const;
    void createWorthRightType(const std::string& name, const json11::Json::object& parameters);
    void addWeightKey(int key, const std::string& typeName, const std::string& modeName);
    void addTotalSentRange(int key, float min,
                           float max);  // dollars; what the total adds outside is not sent

    int totalGameSec = 0;
    std::atomic<int> hoursFromFirstLaunch = 0;  // prices are chosen by it on another thread
    int interShowNum = 0;                       // without house ads
    int videoShowNum = 0;
    int bannerShowNum = 0;
    std::string s2sDeviceToken;
    std::string s2sLinkId;
    int firstDay20MinsRecorded = 0;
    float pre20InterAvgEcpm = 0;  // of the first 20 interstitials
    std::vector<float> worthLevels;
    float purchaseIncreaseValue = 0;
    int interShouldShowCount = 0;
    int interNetShouldShowCount = 0;  // with a network
    int interShowCount = 0;
    int adShowInfoTotal = 0;  // ads since the last `getAdShowInfoInMins`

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
    int lastStartLevelSec = 0;  // since the first launch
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

// The tracker of players follows the total of one key.
void sendFacebookPurchaseDebugGTData(int key, float total);

// The value under a key, or the empty one.
template <class Table>
auto valueOf(const Table& table, const typename Table::key_type& key) {
    const auto found = table.find(key);
    return found == table.end() ? typename Table::mapped_type() : found->second;
}

inline AdWorthEventDataUtils& counters() {
    return *AdWorthEventDataUtils::getInstance();
}

}  // namespace ad::event
