/*
 * Builds the conditions of the ad rules from JSON and evaluates them against the player's figures.
 * `parseConfig` is the entry: it makes "and" and "or" nodes by calling itself for each child, and
 * looks up all other types in `leafTypes`. Most leaves hold a `Comparison`, which keeps the
 * operator and value read from the rules. The figures are not read while parsing but at each
 * `evaluate`, so a tree that is built once follows the player's progress.
 */
#include "sdk/ads/rules/RuleConditions.h"

#include <optional>
#include <unordered_map>

#include "sdk/ads/rules/RuleNames.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/core/PlayTime.h"
#include "sdk/tracking/LevelActionStatistics.h"

using json11::Json;
using KestroSDK::CompositeCondition;
using KestroSDK::CompositeConditionType;
using KestroSDK::Condition;
using KestroSDK::OperatorType;

namespace ad {

namespace {

KestroAdStatistics& ads() {
    return *KestroAdStatistics::getInstance();
}
LevelActionStatistics& levels() {
    return *LevelActionStatistics::getInstance();
}
KestroUserData& user() {
    return *KestroUserData::getInstance();
}

// Gives no operator for a name that isn't in the table, and leaves the fallback to the caller.
std::optional<OperatorType> readOperator(const Json& leaf, const char* owner) {
    static const std::unordered_map<std::string, OperatorType> operators = {
        {"EQ", OperatorType::EQ},
        {"NE", OperatorType::NE},
        {"GT", OperatorType::GT},
        {"GE", OperatorType::GE},
        {"LT", OperatorType::LT},
        {"LE", OperatorType::LE},
        {"IN", OperatorType::IN},
        {"NOTIN", OperatorType::NOTIN},
        {"CONTAINS", OperatorType::CONTAINS},
        {"NOTCONTAINS", OperatorType::NOTCONTAINS}};
    checkConfig(leaf["operator"].is_string(), owner, "operator is not string");
    const auto found = operators.find(leaf["operator"].string_value());
    checkConfig(found != operators.end(), owner, "invalid operator");
    return found == operators.end() ? std::nullopt : std::optional(found->second);
}

// Compares one of the player's figures with a value. The rules name the value and the operator; an unknown
// operator counts as `EQ`.
template <class Number>
class Comparison {
public:
    Comparison(const Json& leaf, const char* owner) {
        checkConfig(leaf["value"].is_number(), owner, "value is not number");
        if constexpr (std::is_integral_v<Number>) {
            // `int_value` cuts off decimals, so a value of 2.7 from the rules counts as 2 here.
            value = leaf["value"].int_value();
        } else {
            value = leaf["value"].number_value();
        }
        type = readOperator(leaf, owner);
    }

    bool hasOperator() const { return type.has_value(); }
    bool holds(Number figure) const {
        return KestroSDK::compare(type.value_or(OperatorType::EQ), figure, value);
    }

private:
    Number value = 0;
    // Stays empty for an unknown operator, so that `hasOperator` can tell this case from a real
    // `EQ`.
    std::optional<OperatorType> type;
};

// A leaf that compares one whole number. `figure` is a function or a lambda without captures,
// given as a template argument, so each figure makes a type of its own and needs no class written
// by hand. With the operator `GE` and the value 3, a figure of 5 holds and a figure of 2 doesn't.
template <auto figure>
class FigureCondition : public Condition {
public:
    FigureCondition(const Json& leaf, const char* owner) : comparison(leaf, owner) {}
    bool evaluate() const override { return comparison.holds(figure()); }

private:
    Comparison<int> comparison;
};

int secondsSinceFirstLaunch() {
    return tool().getCurTimeSec() - kept().getFirstLaunchSec();
}

}  // namespace

using ConditionInterShowCount =
    FigureCondition<[] { return ads().queryAdShowCount(AdShowType::INTERSTITIAL); }>;
using ConditionMaxLevelId = FigureCondition<[] { return user().getMaxLevel(); }>;
using ConditionSessionCompleteLevelCount = FigureCondition<[] { return levels().getSessionLevelCount(); }>;
using ConditionActiveDayCount = FigureCondition<[] { return levels().getLevelFinishedDays(); }>;
using ConditionLoginDay = FigureCondition<[] { return days().getTodayIndex(); }>;
using ConditionSessionCount = FigureCondition<[] { return days().getTotalSessionCount(); }>;
using ConditionLastSessionDayInterval = FigureCondition<[] { return days().getIntervalDayForLastSession(); }>;
using ConditionTimeLimit = FigureCondition<secondsSinceFirstLaunch>;
using ConditionLaunchTimeInterval =
    FigureCondition<[] { return tool().getIntervalTimeForStart("LaunchTime"); }>;
using ConditionPlayTimeSec = FigureCondition<getPlayTime>;
using ConditionTotalLoginCount = FigureCondition<[] { return user().getLoginGameNum(); }>;

// Holds when the player has never updated the app. With a `value` of false, holds when the player has updated
// it.
class ConditionIsNewUser : public Condition {
public:
    // A value that isn't a bool is read as false.
    ConditionIsNewUser(const Json& leaf, const char* owner) : value(leaf["value"].bool_value()) {
        checkConfig(leaf["value"].is_bool(), owner, "value is not bool");
    }
    // Comparing the two bools covers both directions: a `value` of false holds exactly when the
    // user data says false.
    bool evaluate() const override { return user().getIsFirstInstallVersion() == value; }

private:
    bool value;
};

// Compares the highest price among the player's first interstitials with the value from the rules.
class ConditionInterFirstNShowMaxValue : public Condition {
public:
    // `showCount` is a setting of its own beside `value`: it tells how many of the first
    // interstitials are looked at, while `value` is the price to compare with.
    ConditionInterFirstNShowMaxValue(const Json& leaf, const char* owner)
        : comparison(leaf, owner), showCount(leaf["showCount"].int_value()) {
        checkConfig(leaf["showCount"].is_number(), owner, "showCount is not number");
    }
    bool evaluate() const override {
        return comparison.holds(ads().getMaxPriceOfBeginAdShow(AdShowType::INTERSTITIAL, showCount));
    }

private:
    Comparison<double> comparison;
    int showCount;
};

// Compares the number of today's ads of a show type with the value from the rules. Counts interstitials if
// the rules name an unknown operator or an unknown type.
class ConditionTodayAdShowCount : public Condition {
public:
    ConditionTodayAdShowCount(const Json& leaf, const char* owner) : comparison(leaf, owner) {
        checkConfig(leaf["adShowType"].is_string(), owner, "adShowType is not string");
        // Leaves before the show type is read, so the default of `adShowType` stays. A leaf with
        // an unknown operator thus compares today's interstitials by `EQ`, whatever type it names.
        if (!comparison.hasOperator()) return;
        const auto type = findAdShowType(leaf["adShowType"].string_value());
        checkConfig(type.has_value(), owner, "invalid adShowType");
        adShowType = type.value_or(AdShowType::INTERSTITIAL);
    }
    bool evaluate() const override { return comparison.holds(ads().queryAdShowCountInDay(adShowType)); }

private:
    Comparison<int> comparison;
    AdShowType adShowType = AdShowType::INTERSTITIAL;
};

// Compares the seconds since the last interstitial with the value from the rules. Never holds before the
// first interstitial of this run.
class ConditionInterShowGap : public Condition {
public:
    ConditionInterShowGap(const Json& leaf, const char* owner) : comparison(leaf, owner) {}
    bool evaluate() const override {
        // This local name hides the function `ads()` above; here it means the global ad data, not
        // the statistics.
        AdGlobalData& ads = *AdGlobalData::getInstance();
        // The time is 0 or less until an interstitial was shown. Without this check, a condition
        // such as "less than 30 seconds" could hold although there was none. The gap is cut down
        // to whole seconds: 45900 becomes 45.
        return ads._lastInterstitialShowTime > 0 &&
               comparison.holds(static_cast<int>(ads.getInterstitialGap() / 1000));
    }

private:
    Comparison<int> comparison;
};

namespace {

// What `parseConfig` needs to build a leaf: a name for messages and a function that makes it.
struct LeafType {
    const char* owner;  // the condition's name in messages about wrong settings
    std::shared_ptr<Condition> (*make)(const Json& leaf, const char* owner);
};

// Gives the constructors of all leaf classes one common signature, so that their addresses fit
// into `LeafType`. A new leaf class therefore needs a constructor with these two parameters.
template <class Leaf>
std::shared_ptr<Condition> make(const Json& leaf, const char* owner) {
    return std::make_shared<Leaf>(leaf, owner);
}

// The keys are the type names used in rule files, so changing one breaks the files that use it.
// "and" and "or" are missing because `parseConfig` handles them before it looks here. The table is
// filled during static initialisation, so `parseConfig` must not be called from the static
// initialisers of other source files.
const std::unordered_map<std::string, LeafType> leafTypes = {
    {"is_new_user", {"AdRuleConditionIsNewUser", make<ConditionIsNewUser>}},
    {"inter_show_count", {"AdRuleConditionInterShowCount", make<ConditionInterShowCount>}},
    {"inter_first_max", {"AdRuleConditionInterShowMaxValue", make<ConditionInterFirstNShowMaxValue>}},
    {"max_level_id", {"ConditionMaxLevelId", make<ConditionMaxLevelId>}},
    {"today_ad_show_count", {"ConditionTodayAdShowCount", make<ConditionTodayAdShowCount>}},
    {"session_complete_level_count",
     {"ConditionSessionCompleteLevelCount", make<ConditionSessionCompleteLevelCount>}},
    {"active_day_count", {"ConditionActiveDayCount", make<ConditionActiveDayCount>}},
    {"login_day", {"ConditionLoginDay", make<ConditionLoginDay>}},
    {"session_count", {"ConditionSessionCount", make<ConditionSessionCount>}},
    {"last_session_day_interval", {"ConditionLastSessionDayInterval", make<ConditionLastSessionDayInterval>}},
    {"time_limit", {"ConditionTimeLimit", make<ConditionTimeLimit>}},
    {"launch_time_interval", {"ConditionLaunchTimeInterval", make<ConditionLaunchTimeInterval>}},
    {"play_time_sec", {"ConditionPlayTimeSec", make<ConditionPlayTimeSec>}},
    {"inter_show_gap", {"ConditionInterShowGap", make<ConditionInterShowGap>}},
    {"total_login_count", {"ConditionTotalLoginDay", make<ConditionTotalLoginCount>}}};

// Children keep the order of the file, which is also the order of evaluation. If `conditions` is
// missing or is no array, the composite stays empty and always holds, for "or" as well as for
// "and".
std::shared_ptr<Condition> makeComposite(CompositeConditionType type, const Json& children) {
    auto composite = std::make_shared<CompositeCondition>(type);
    for (const Json& child : children.array_items()) composite->addCondition(parseConfig(child));
    return composite;
}

}  // namespace

// Never returns null, which `AdRuleGroup::evaluate` and `CompositeCondition` rely on, as they call
// the result without a check. Calls itself through `makeComposite`, so conditions can be nested.
std::shared_ptr<Condition> parseConfig(const Json& config) {
    constexpr char owner[] = "AdRuleGroupCondition";
    checkConfig(config.is_object(), owner, "not object");
    // An empty object means no restriction, so a group with such a condition always holds. In
    // `updateGroup` it hides all groups after it, and so belongs at the end of the list.
    if (config.object_items().empty()) return std::make_shared<KestroSDK::TrueCondition>();

    checkConfig(config["type"].is_string(), owner, "type is not string");
    const std::string& type = config["type"].string_value();
    if (type == "and") return makeComposite(CompositeConditionType::All, config["conditions"]);
    if (type == "or") return makeComposite(CompositeConditionType::Any, config["conditions"]);
    const auto found = leafTypes.find(type);
    checkConfig(found != leafTypes.end(), owner, "invalid type");
    // A type that isn't known never holds. Inside an "and" it makes the whole condition false,
    // while inside an "or" the other children still decide.
    if (found == leafTypes.end()) return std::make_shared<KestroSDK::FalseCondition>();
    return found->second.make(config, found->second.owner);
}

}  // namespace ad
