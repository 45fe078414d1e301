// Conditions that compare one figure about the player with a value.

#include <type_traits>

#include "sdk/ads/event/AWECondition.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/DayRange.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/LevelActionStatistics.h"
#include "sdk/tracking/LocalEventLogDB.h"

namespace ad::event {

namespace {

// The const reference limits conditions to calls that leave the statistics unchanged, so a check
// cannot alter what it measures.
const KestroAdStatistics& ads() {
    return *KestroAdStatistics::getInstance();
}
const LevelActionStatistics& levels() {
    return *LevelActionStatistics::getInstance();
}
template <class Number>
Number readNumber(const char* name, Number absent, const Members& members) {
    // The number type decides at compile time how the setting is read. In `Figure` this type comes
    // from the return type of `measure`, so changing that return type from float to int also
    // changes how "value" is read.
    if constexpr (std::is_integral_v<Number>) {
        return _initInt(name, absent, members);
    } else {
        return _initFloat(name, absent, members);
    }
}

// Compares a figure with "value". The setting "relp" names the comparison: "GE", for example, means that the
// figure must be at least as high.
template <class Number>
class Comparison : public AWESingleCondition {
protected:
    // `absent` stands in for a missing setting. `valueName` is for conditions that keep their
    // limit under another name, as `AWECLoginInDateRange` does with "count".
    Comparison(const Members& members, Number absent, const char* valueName = "value")
        : value(readNumber(valueName, absent, members)) {
        _initOperator(relation, members);
    }

    bool holds(Number measured) const { return relation.holds(measured, value); }

    AWERelationalOperator relation;
    // Not const, because some derived constructors convert it after reading, for example from
    // minutes to seconds. The figure passed to `holds` must be in the same unit.
    Number value;
};

// What a condition does when "value", or the default for a missing "value", is below 0. `Compared`: compares
// its figure with the value as usual. `Refused`: never holds.
enum Negative { Compared, Refused };

// Makes a condition out of one function or lambda without captures, so that a plain figure needs
// no class of its own. `measure` is called again at each check, so the result follows the current
// figure.
template <auto measure, int absent, Negative negative = Compared>
class Figure : public Comparison<decltype(measure())> {
    using Base = Comparison<decltype(measure())>;

public:
    explicit Figure(const Members& members) : Base(members, absent) {}
    bool getResult(const AdWorthEvent&) override {
        // With `Refused`, a default of -1 makes a missing "value" fail under every comparison.
        // With `Compared`, the default takes part: -999 with "GE" lets a figure of 0 pass, while
        // 999 with "GE" demands at least 999. `this->` is needed because the base class depends on
        // the template parameters.
        return (negative == Compared || this->value >= 0) && this->holds(measure());
    }
};

// Multiplies `minutes` by "coef", cuts the result to whole minutes and returns it in seconds.
int toSeconds(int minutes, const Members& members) {
    // The cut comes before the change to seconds: 5 minutes with a "coef" of 1.5 give 7.5, then 7,
    // and so 420 seconds, not 450. The product is built in 64 bits so that it cannot overflow
    // before `toInt`.
    const float scaled = static_cast<float>(minutes) * _initFloat("coef", 1, members, false);
    return toInt(int64_t{json11::Json(scaled).int_value()} * 60);
}

// The part of the days since the first launch on which the player logged in: 3 login days out of 4
// give 0.75. Both numbers use local days, since mixing them with UTC days would distort the rate.
// A count of 0 days gives 1 instead of a division by zero.
float loginDayRate() {
    const int all = tool().getIntervalDayForFirstLaunch();
    return all == 0 ? 1 : static_cast<float>(days().getTotalLoginDays(false)) / static_cast<float>(all);
}

}  // namespace

// ---- How often ads were shown.

using AWECShowInterNum = Figure<[] { return counters().interShowNum; }, -999>;
using AWECShowVideoAd = Figure<[] { return counters().videoShowNum; }, -999>;
using AWECShowAdInMins = Figure<[] { return counters().adShowInfoTotal; }, -1, Refused>;
using AWECConnectionRate = Figure<[] { return counters().getUserNetworkingRate(); }, -1, Refused>;
using AWECInterShowRate = Figure<[] { return counters().getInterShowRate(); }, -1>;

// Adds up the shows of the listed ad types: "banner" with 4 shows and "video" with 3 give 7. An
// unknown type adds nothing, and a type listed twice counts twice.
class AWECAdShowNum : public Comparison<int> {
public:
    explicit AWECAdShowNum(const Members& members) : Comparison(members, -999) {
        const auto types = members.find("adTypes");
        // Without the list the sum stays 0, not the total of all types, and this 0 is still
        // compared with "value".
        if (types == members.end()) return;
        for (const json11::Json& type : types->second.array_items()) adTypes.push_back(type.string_value());
    }
    bool getResult(const AdWorthEvent&) override {
        int shows = 0;
        for (const std::string& type : adTypes) {
            if (type == "banner") shows += counters().bannerShowNum;
            if (type == "interstitial") shows += counters().interShowNum;
            if (type == "video") shows += counters().videoShowNum;
        }
        return holds(shows);
    }

private:
    std::vector<std::string> adTypes;
};

// ---- Prices.

using AWECUserLevel = Figure<[] { return counters().getUserWorthLevel(); }, -999>;
using AWECInterPre20AvgEcpm = Figure<[] { return counters().pre20InterAvgEcpm; }, 999>;

class AWEAvgInterEcpm : public Comparison<float> {
public:
    // A missing "value" and a missing "count" both become 999, so "GE" without a "value" demands
    // an average of at least 999.
    explicit AWEAvgInterEcpm(const Members& members)
        : Comparison(members, 999), count(_initInt("count", 999, members)) {}
    bool getResult(const AdWorthEvent&) override {
        return holds(ads().getAvgPriceOfAdShowAfterRegister(AdShowType::INTERSTITIAL, count));
    }

private:
    int count;
};

class AWECAvgDailyFirstInterEcpm : public Comparison<float> {
public:
    // Unlike in `AWEAvgInterEcpm`, a missing "value" becomes -1 here, which "GE" passes for an
    // average of 0 or more.
    explicit AWECAvgDailyFirstInterEcpm(const Members& members)
        : Comparison(members, -1), day(_initInt("day", -1, members)) {}
    bool getResult(const AdWorthEvent&) override {
        return holds(ads().getAvgPriceOfAdShowAfterRegisterInDays(AdShowType::INTERSTITIAL, 1, day));
    }

private:
    int day;
};

// Checks the worth that waits to be sent, in dollars, against "value".
class AWECWorthInterval : public Comparison<float> {
public:
    explicit AWECWorthInterval(const Members& members)
        : Comparison(members, -1), key(_initInt("key", -1, members)) {
        // Registers the same key that `getResult` reads, marked as a key for worth.
        // `AWECTimeInterval` does this with the mark for time.
        addCounterKey(kConditionWorthKey, key);
    }
    bool getResult(const AdWorthEvent&) override {
        // Both settings default to -1. Without the check on `value`, a missing "value" would let
        // "GE" pass for a worth of 0. The check on `key` comes first, so the counter is not read
        // for a negative key.
        return key >= 0 && value >= 0 && holds(counters().getUnsendWorthUSD(key));
    }

private:
    int key;
};

// ---- Play time.

using AWECFirstDayPlayTime = Figure<[] { return days().getPlayTimeInDaySec(0, false) / 60; }, -999>;
using AWECTodayPlayTime = Figure<[] { return days().getTodayPlayTimeSecUTC() / 60; }, 999>;

// Compares seconds, while `AWECFirstDayPlayTime` and `AWECTodayPlayTime` compare whole minutes.
// With a limit of at most 10 minutes, 605 seconds fail here (605 against 600) but pass there (10
// against 10).
class AWECAllPlayTime : public Comparison<int> {
public:
    explicit AWECAllPlayTime(const Members& members) : Comparison(members, -999) {
        value = toSeconds(value, members);
    }
    bool getResult(const AdWorthEvent&) override { return holds(counters().totalGameSec); }
};

class AWECAverageDailyPlayTime : public Comparison<int> {
public:
    explicit AWECAverageDailyPlayTime(const Members& members) : Comparison(members, -1) {
        value = toSeconds(value, members);
    }
    bool getResult(const AdWorthEvent&) override {
        // The average covers the days with a login, counted in UTC, not all days since the first
        // launch. It is cut to whole seconds: 2000 seconds on 3 days give 666, which passes "GE"
        // with 11 minutes (660). Without a login day the average is 0, which avoids a division by
        // zero.
        const int count = days().getTotalLoginDays(true);
        return value >= 0 && holds(count == 0 ? 0 : counters().totalGameSec / count);
    }
};

// Checks the minutes of play since a stored moment against "value". The setting "key" names the moment.
class AWECTimeInterval : public Comparison<int> {
public:
    explicit AWECTimeInterval(const Members& members)
        : Comparison(members, -1), key(_initInt("key", -1, members)) {
        // A missing "value" turns from -1 into -60. It stays below 0, so `getResult` still refuses
        // it.
        value = toInt(int64_t{value} * 60);
        addCounterKey(kConditionTimeKey, key);
    }
    bool getResult(const AdWorthEvent&) override {
        // The stored moment is subtracted from the total play time, so it must be a reading of
        // that total and not a clock time. With a total of 4000, a stored 3700 and a "value" of 5
        // minutes, 300 is compared with 300 and "GE" holds.
        return key >= 0 && value >= 0 && holds(counters().totalGameSec - counters().getLastTimeStampSec(key));
    }

private:
    int key;
};

// Checks the minutes since the first launch or the installation against "value". Minutes in which the game
// did not run count, too.
class AWECTimeLimit : public Comparison<int> {
public:
    explicit AWECTimeLimit(const Members& members) : Comparison(members, -1) {
        // The check for the setting keeps an empty name away from `_initTimeType`, which asserts
        // on names it does not know.
        if (members.contains("timeType")) type = _initTimeType(_initString("timeType", "", members));
        const std::string unit = _initString("unit", "", members, false);
        QXASSERT(!members.contains("unit") || unit == "hour", "【AWE】无法识别的单位");
        // The figure is in minutes, so hours are converted: 2 with the unit "hour" becomes 120.
        // Without a unit, "value" already counts as minutes.
        if (unit == "hour") value = toInt(int64_t{value} * 60);
    }
    bool getResult(const AdWorthEvent&) override {
        // `UTC` and `LOCAL` give the same result here, since both measure from the first launch.
        // The time is cut to whole minutes: 119 seconds count as 1. It is below 0 if the clock
        // stands a minute or more before the start.
        const int64_t start =
            type == TimeType::UTC_INSTALL ? kept().getFirstInstallTime() : kept().getFirstLaunchSec();
        return holds(toInt((tool().getCurTimeSec() - start) / 60));
    }

private:
    TimeType type = TimeType::UTC;
};

// ---- Days and logins.

using AWECTotalLoginDay = Figure<[] { return days().getTotalLoginDays(true); }, -1, Refused>;
using AWECLoginDayRate = Figure<loginDayRate, -1>;

class AWECLoginInDateRange : public Comparison<int> {
public:
    explicit AWECLoginInDateRange(const Members& members)
        : Comparison(members, -1, "count"), range(members) {}
    bool getResult(const AdWorthEvent&) override {
        // A missing "start" or a reversed range is refused first. Otherwise a reversed range would
        // count 0 days and could pass a comparison such as "at most 2". Both ends count: logins on
        // days 1 and 3 of a range from 1 to 3 give 2.
        return range.isValid() && holds(range.count([](int day) { return days().isLoginDayUTC(day); }));
    }

private:
    DayRange range;
};

class AWECGTLoginCount : public Comparison<int> {
public:
    explicit AWECGTLoginCount(const Members& members)
        : Comparison(members, -1), hour(_initInt("hour", -1, members)) {}
    bool getResult(const AdWorthEvent&) override {
        // The end of the period is fixed and does not move with the clock: an "hour" of 24 ends it
        // 86400 seconds after the first launch. The 64-bit product keeps large settings from
        // overflowing.
        const int until = toInt(kept().getFirstLaunchSec() + int64_t{hour} * 3600);
        return holds(db::LocalEventLogDB::getInstance()->countGTLogin(until));
    }

private:
    int hour;  // logins count until this many hours after the first launch
};

// ---- Levels, and the game's own numbers.

using AWECMaxLevel = Figure<[] { return kept().getMaxLevel() - 1; }, -999>;
using AWECTotalOpenLevelNum =
    Figure<[] { return levels().getTotalLevelOpenNum(0, tool().getCurTimeSec()); }, -1>;
using AWECTotalFinishDistinctNum =
    Figure<[] { return levels().getTotalLevelFinishDistinctNum(0, tool().getCurTimeSec()); }, -1>;

class AWECCustomIntCondition : public Comparison<int> {
public:
    explicit AWECCustomIntCondition(const Members& members)
        : Comparison(members, -1), position(_initInt("pos", -1, members)) {}
    bool getResult(const AdWorthEvent&) override {
        // A missing "value" is compared as -1, so "GE" then holds for a stored number of 0.
        return holds(gtuser2::GTUser::getInstance()->getCustomInt(position));
    }

private:
    int position;
};

// Links the names used in settings to the functions that create the conditions, so renaming a key
// breaks settings that use it. The table is built at the first call, which lets other static
// objects use it while they are being set up.
const ConditionTypes& figureConditions() {
    static const ConditionTypes types = {{"showInterstitialAd", make<AWECShowInterNum>},
                                         {"showVideoAd", make<AWECShowVideoAd>},
                                         {"adShowNum", make<AWECAdShowNum>},
                                         {"showAdInMins", make<AWECShowAdInMins>},
                                         {"firstDayPlayTime", make<AWECFirstDayPlayTime>},
                                         {"playTimeMins", make<AWECAllPlayTime>},
                                         {"averageDailyTime", make<AWECAverageDailyPlayTime>},
                                         {"todayPlayTime", make<AWECTodayPlayTime>},
                                         {"timeInterval", make<AWECTimeInterval>},
                                         {"worthInterval", make<AWECWorthInterval>},
                                         {"timeLimit", make<AWECTimeLimit>},
                                         {"userLevel", make<AWECUserLevel>},
                                         {"connectionRate", make<AWECConnectionRate>},
                                         {"interShowRate", make<AWECInterShowRate>},
                                         {"interPre20AvgEcpm", make<AWECInterPre20AvgEcpm>},
                                         {"avgInterEcpm", make<AWEAvgInterEcpm>},
                                         {"avgDailyFirstInterEcpm", make<AWECAvgDailyFirstInterEcpm>},
                                         {"totalLoginDay", make<AWECTotalLoginDay>},
                                         {"loginDayRate", make<AWECLoginDayRate>},
                                         {"loginInRange", make<AWECLoginInDateRange>},
                                         {"gtLoginCount", make<AWECGTLoginCount>},
                                         {"maxLevel", make<AWECMaxLevel>},
                                         {"totalOpenLevelNum", make<AWECTotalOpenLevelNum>},
                                         {"totalFinishDistinctNum", make<AWECTotalFinishDistinctNum>},
                                         {"customInt", make<AWECCustomIntCondition>}};
    return types;
}

}  // namespace ad::event
