// Conditions on worth that waits to be sent. Some of them change this worth when they hold.

#include <algorithm>
#include <cmath>

#include "_Lib/DayNumbers.h"
#include "sdk/ads/event/AWECondition.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/core/Parts.h"

namespace ad::event {

namespace {

// Returns the key of the backup counter for counter `key`, or -1 if this counter cannot have a backup.
int backupKeyOf(int key) {
    return key > 0 && key <= INT_MAX / 1000 ? key * 1000 : -1;
}

}  // namespace

class AWECWeightWorth : public AWESingleCondition {
public:
    explicit AWECWeightWorth(const Members& members)
        : value(_initFloat("value", -1, members)), key(_initInt("key", -1, members)) {
        _initOperator(relation, members);
        weightedWorthTimeType[key] = readDayType(members);
        QXASSERT(members.contains("type"), "配置文件版本过时,请升级配置文件");
        if (!members.contains("type")) return;
        for (const auto& [name, mode] : membersOf(members, "type")) {
            counters().addWeightKey(key, name, mode.string_value());
        }
        addCounterKey(kConditionWorthKey, key);
    }
    bool getResult(const AdWorthEvent&) override {
        return key >= 0 && value >= 0 && relation.holds(counters().getUnsendWorthUSD(key), value);
    }

private:
    AWERelationalOperator relation;
    float value;
    int key;
};

// Limits how much of a key's worth is ever sent. The condition itself always holds.
class AWECWorthTotalRange : public AWESingleCondition {
public:
    explicit AWECWorthTotalRange(const Members& members) {
        counters().addTotalSentRange(_initInt("key", -1, members), _initFloat("lower", -1, members),
                                     _initFloat("upper", -1, members));
    }
    bool getResult(const AdWorthEvent&) override { return true; }
};

// Holds when the worth that waits to be sent has reached a new level. This worth must be above the level that
// was sent last, and at least the lowest level for the player's country. The next level of the list then
// counts as sent. After the highest level the condition never holds again. Levels are in cents.
class AWECWorthLevel : public AWESingleCondition {
public:
    explicit AWECWorthLevel(const Members& members) : key(_initInt("key", -1, members)) {
        for (const auto& [country, level] : membersOf(members, "base")) base[country] = level.int_value();
        addCounterKey(kConditionWorthKey, key);
        counters().initV3SendedWorthLevel(key);
    }
    bool getResult(const AdWorthEvent&) override {
        const auto start = base.find(AdWorthUtils::getInstance()->knownCountry());
        const std::vector<float>& levels = counters().worthLevels;
        if (start == base.end() || levels.empty()) return false;
        const auto lowest = static_cast<float>(start->second);
        const float worth = counters().getUnsendWorthUSD(key) * 100;
        const float sent = counters().getV3SendedWorthLevel(key);
        if (worth <= sent || worth < lowest || sent >= levels.back()) return false;

        const auto next = std::find_if(levels.begin(), levels.end(),
                                       [&](float level) { return level >= lowest && level > sent; });
        if (next != levels.end()) counters().setV3SendedWorthLevel(key, *next);
        return true;
    }

private:
    int key;
    std::map<std::string, int> base;
};

// Holds when the worth that waits to be sent passes the check against "value". On the days of "c2" the
// condition may then also add the worth of the backup counter to this worth. It does so for players who saw
// many ads on the days of "c1": enough by number, and enough compared with the ads on the days of "c2".
class AWECSpecialConditions_0 : public AWESingleCondition {
public:
    explicit AWECSpecialConditions_0(const Members& members)
        : value(_initFloat("value", -1, members)),
          key(_initInt("key", -1, members)),
          backupKey(backupKeyOf(key)),
          first(membersOf(members, "c1")),
          second(membersOf(members, "c2")),
          firstShows(_initInt("v", -1, membersOf(members, "c1"))),
          ratio(_initFloat("v", -1, membersOf(members, "c2"))) {
        QXASSERT(members.contains("c1"), "没有条件C1");
        QXASSERT(members.contains("c2"), "没有条件C2");
        _initOperator(relation, members);
        _initOperator(firstRelation, membersOf(members, "c1"));
        addCounterKey(kConditionWorthKey, key);
        addCounterKey(kConditionWorthKey, backupKey);
        _checkBackUpWorth();
    }

    bool getResult(const AdWorthEvent&) override {
        if (key < 0 || value < 0) return false;
        const float worth = counters().getUnsendWorthUSD(key);
        if (!relation.holds(worth, value)) return false;
        const int today = tool().getIntervalDayForFirstLaunchUTC();
        if (today < second.start || today > second.end) return true;

        const int shows = countShows(first);
        const float part = static_cast<float>(shows) / static_cast<float>(countShows(second));
        if (!firstRelation.holds(shows, firstShows) || std::isnan(part) || part < ratio) return true;
        counters().updataUnsendWorthUSD(key, worth + counters().getUnsendWorthUSD(backupKey));
        counters().updataWorthClear(backupKey);
        return true;
    }

private:
    struct Days {
        explicit Days(const Members& members)
            : start(_initInt("s", -1, members)), end(_initInt("e", -1, members)) {}

        int start;
        int end;
    };

    // Empties the backup counter on a new day, since it holds the worth of one day only.
    void _checkBackUpWorth() const {
        if (tool().getIntervalDayForFirstLaunchUTC() != days().getLastLoginDay(true)) {
            counters().updataWorthClear(backupKey);
        }
    }

    // Returns when a day begins, in seconds since 1970. Day 0 begins with the first launch, all other days
    // begin at midnight UTC.
    static int _getTimeStamp(int64_t day) {
        const int launch = kept().getFirstLaunchSec();
        if (day == 0) return launch;
        return toInt(launch - launch % secondsADay + day * secondsADay);
    }

    static int countShows(const Days& days) {
        return KestroAdStatistics::getInstance()->queryInterVideoShowCount(
            _getTimeStamp(days.start), _getTimeStamp(int64_t{days.end} + 1));
    }

    AWERelationalOperator relation;
    float value;
    int key;
    int backupKey;
    Days first, second;
    AWERelationalOperator firstRelation;
    int firstShows;
    float ratio;
};

// Holds when `condition` holds. Then it also changes counters. If `active` holds, the worth of the backup
// counter replaces the worth that waits to be sent, and the backup counter is emptied. Otherwise the worth
// that waits to be sent is subtracted from the backup counter.
class AWECReplenishWorth : public AWESingleCondition {
public:
    explicit AWECReplenishWorth(const Members& members)
        : key(_initInt("key", -1, members)),
          backupKey(backupKeyOf(key)),
          condition(AWECombinedCondition::create("and", membersOf(members, "condition"))),
          active(AWECombinedCondition::create("and", membersOf(members, "active"))) {}

    bool getResult(const AdWorthEvent& event) override {
        if (!condition->getResult(event)) return false;
        if (active->getResult(event)) {
            counters().updataUnsendWorthUSD(key, counters().getUnsendWorthUSD(backupKey));
            counters().updataWorthClear(backupKey);
        } else {
            counters().updataWorthMinusIntervalUSD(backupKey, counters().getUnsendWorthUSD(key));
        }
        return true;
    }

private:
    int key;
    int backupKey;
    engine::RefPtr<AWECombinedCondition> condition;
    engine::RefPtr<AWECombinedCondition> active;
};

const ConditionTypes& counterConditions() {
    static const ConditionTypes types = {{"weightWorth", make<AWECWeightWorth>},
                                         {"eventTotalWorthRange", make<AWECWorthTotalRange>},
                                         {"worthLevel", make<AWECWorthLevel>},
                                         {"special0", make<AWECSpecialConditions_0>},
                                         {"replenishWorth", make<AWECReplenishWorth>}};
    return types;
}

}  // namespace ad::event
