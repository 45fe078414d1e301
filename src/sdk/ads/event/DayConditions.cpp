// Conditions on several days or levels, and on how often an event was sent.

#include "_Lib/StoredNumbers.h"
#include "engine/services/Log.h"
#include "sdk/ads/event/AWECondition.h"
#include "sdk/ads/event/AdWorthEvent.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/DayRange.h"
#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/LevelActionStatistics.h"

namespace ad::event {

namespace {

const gtuser2::GTUser& user() {
    return *gtuser2::GTUser::getInstance();
}

}  // namespace

class AWECLoginAndPlayOnce : public AWESingleCondition {
public:
    explicit AWECLoginAndPlayOnce(const Members& members) : range(members) {}
    bool getResult(const AdWorthEvent&) override {
        return range.isValid() && range.all([](int day) { return user().isOneDayUserLoginAndPlay(day); });
    }

private:
    DayRange range;
};

// Checks the minutes of play on each day of a range against "value". At least "count" days must pass this
// check.
class AWECAnyDayPlayTime : public AWESingleCondition {
public:
    explicit AWECAnyDayPlayTime(const Members& members)
        : range(members, 999),
          value(_initInt("value", 999, members)),
          count(_initInt("count", 1, members, false)),
          isUTC(_initBool("isUTC", true, members, false)) {
        _initOperator(relation, members);
    }
    bool getResult(const AdWorthEvent&) override {
        const auto holds = [this](int day) {
            const int seconds =
                isUTC ? days().getPlayTimeInDaySec(day, true) : user().getSomeDayGameTime(day);
            return relation.holds(seconds / 60, value);
        };
        return range.count(holds) >= count;
    }

private:
    AWERelationalOperator relation;
    DayRange range;
    int value;
    int count;
    bool isUTC;
};

// Compares "value" with the number of times that the player came to the game on a day. Holds when at least
// "day_count" days of a range pass this comparison.
class AWECAnyDayGTUseCount : public AWESingleCondition {
public:
    explicit AWECAnyDayGTUseCount(const Members& members)
        : range(members, 999),
          value(_initInt("value", 999, members)),
          dayCount(_initInt("day_count", 1, members)) {
        _initOperator(relation, members);
    }
    bool getResult(const AdWorthEvent&) override {
        const auto holds = [this](int day) { return relation.holds(user().getSomeDayUseCount(day), value); };
        return range.count(holds) >= dayCount;
    }

private:
    AWERelationalOperator relation;
    DayRange range;
    int value;
    int dayCount;
};

// Holds when the player has played long enough on each day of a table. The table names the minutes for each
// day.
class AWECSpecificDayMinPlayMinutes : public AWESingleCondition {
public:
    explicit AWECSpecificDayMinPlayMinutes(const Members& members)
        : minutes(counters().getSpecificDayMinPlayMinutesConfig(_initString("usedConfig", "", members))) {}
    bool getResult(const AdWorthEvent&) override {
        return std::all_of(minutes.begin(), minutes.end(), [](const auto& row) {
            return days().getPlayTimeInDaySec(row.first, true) / 60 >= row.second;
        });
    }

private:
    AdWorthEventDataUtils::Minutes minutes;
};

// Holds when the player has played long enough on at least one day of a table. The table names the time for
// each day as a part of the play time on day 1.
class AWECDay1PlayTimeRatio : public AWESingleCondition {
public:
    explicit AWECDay1PlayTimeRatio(const Members& members)
        : ratios(counters().getPlayTimeRatioOfDay1Config(_initString("usedConfig", "", members))) {}
    bool getResult(const AdWorthEvent&) override {
        const auto day1 = static_cast<float>(days().getPlayTimeInDaySec(1, false));
        return std::any_of(ratios.begin(), ratios.end(), [day1](const auto& row) {
            return row.second * day1 <= static_cast<float>(days().getPlayTimeInDaySec(row.first, true));
        });
    }

private:
    AdWorthEventDataUtils::Ratios ratios;
};

// Checks the seconds that the player spent in a range of levels against "value". Once the player has passed
// the last of these levels, the result no longer changes.
class AWECTotalLevelPlayTime : public AWESingleCondition {
public:
    explicit AWECTotalLevelPlayTime(const Members& members)
        : value(_initInt("value", -999, members)),
          startLevel(_initInt("startLevel", -1, members)),
          endLevel(_initInt("endLevel", -1, members)) {
        QXASSERT(startLevel != -1 && endLevel != -1, "参数非法! 开始等级和结束等级未设置.");
        _initOperator(relation, members);
    }
    bool getResult(const AdWorthEvent&) override {
        if (settled) return *settled;
        const int seconds = LevelActionStatistics::getInstance()->getTotalLevelPlayTime(startLevel, endLevel);
        const bool result = relation.holds(seconds, value);
        if (kept().getMaxLevel() > endLevel) settled = result;
        return result;
    }

private:
    AWERelationalOperator relation;
    int value;
    int startLevel;
    int endLevel;
    std::optional<bool> settled;
};

// Holds until the event was sent as often as the table allows for the day. Always holds on days that the
// table lacks. Only what was sent after the day's first check counts.
class AWECDaySendLimit : public AWESingleCondition {
public:
    explicit AWECDaySendLimit(const Members& members)
        : type(_initTimeType(_initString("timeType", "", members))),
          limits(readIntTable(membersOf(members, "daySendTimesLimit"))) {
        QXASSERT(!limits.empty(), "【AWE】AWECDaySendLimit 限制为空");
    }
    bool getResult(const AdWorthEvent& event) override {
        const int day = getUserDays(type);
        const auto limit = limits.find(day);
        if (limit == limits.end()) return true;

        const std::string key =
            engine::format("awe_event_%d_day_%d_first_send_idx", event.getEventNumber(), day);
        const int sent = event.getSentCount(), sentBefore = storedCount(store().getInt(key, sent));
        if (sentBefore >= sent) store().setInt(key, sent);
        return sent - sentBefore < limit->second;
    }

private:
    TimeType type;
    std::map<int, int> limits;  // how often the event may be sent on each day
};

const ConditionTypes& dayConditions() {
    static const ConditionTypes types = {{"loginAndPlayOnce", make<AWECLoginAndPlayOnce>},
                                         {"anyDayPlayTime", make<AWECAnyDayPlayTime>},
                                         {"anyDayGTUseCount", make<AWECAnyDayGTUseCount>},
                                         {"specificDayMinPlayMinutes", make<AWECSpecificDayMinPlayMinutes>},
                                         {"playTimeRatioOfDay1", make<AWECDay1PlayTimeRatio>},
                                         {"totalLevelPlayTime", make<AWECTotalLevelPlayTime>},
                                         {"daySendLimit", make<AWECDaySendLimit>}};
    return types;
}

}  // namespace ad::event
