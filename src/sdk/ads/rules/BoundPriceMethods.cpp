/*
 * Calculates the lowest accepted prices from the player's active days and from the prices of ads
 * already seen. `generateBoundPriceMethod` turns a type name from the rules into one of three
 * methods. Two of them hold an `ActiveDayTable`, which refreshes its number by a timer, while
 * prices of seen ads are asked for at each call.
 */
#include "sdk/ads/rules/BoundPriceMethods.h"

#include "engine/scene/scheduler.h"
#include "sdk/ads/rules/RuleNames.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace ad {

namespace {

constexpr float secondsBetweenUpdates = 30;

// `ActiveDayTable` keeps the bare pointer to its name as the timer key until it is destroyed, so
// these names need static storage.
constexpr char activeDayFix[] = "AdActiveDayFixBoundPrice";
constexpr char firstMaxRatio[] = "AdPreMaxShowPriceFixBoundPrice";
constexpr char activeDayRatio[] = "AdActiveDayRatioBoundPrice";

float readFloat(const Json& config, const char* key, const char* owner) {
    checkConfig(config[key].is_number(), owner, (std::string(key) + " is not number").c_str());
    return static_cast<float>(config[key].number_value());
}

}  // namespace

// Reads the number in `column` of each row. `owner` names the rule in messages, and is also the key of the
// timer that calls `update`.
ActiveDayTable::ActiveDayTable(const Json& rows, const char* column, const char* owner) : timerKey(owner) {
    for (const Json& row : rows.array_items()) {
        checkConfig(row["activeDay"].is_number(), owner, "activeDay is not number");
        // If two rows name the same day, the later one replaces the earlier.
        byDay[row["activeDay"].int_value()] = readFloat(row, column, owner);
    }
    // Without this first call the number would stay 0 until the timer fires.
    update();
    engine::scheduler().schedule([this](float) { update(); }, this, secondsBetweenUpdates, false, timerKey);
}

// The timer's callback holds `this`, so it has to be stopped before the table is gone.
ActiveDayTable::~ActiveDayTable() {
    engine::scheduler().unschedule(timerKey, this);
}

void ActiveDayTable::update() {
    // Finds the first row beyond the current day; the row before it applies. With rows for days 1
    // and 3, day 2 finds row 3 and steps back to row 1. On day 0 there is no row before, and
    // `current` stays unchanged.
    const auto later = byDay.upper_bound(days().getActiveLoginDays(false));
    if (later != byDay.begin()) current = std::prev(later)->second;
}

AdActiveDayFixBoundPrice::AdActiveDayFixBoundPrice(const Json& config)
    : bounds(config["value"], "bound", activeDayFix) {}

// A name that isn't known becomes `UNKNOWN`.
FirstShows::FirstShows(const Json& config, const char* owner)
    : type(findAdShowType(config["ad_show_type"].string_value()).value_or(AdShowType::UNKNOWN)),
      count(config["show_count"].int_value()) {
    checkConfig(config["ad_show_type"].is_string(), owner, "ad_show_type is not string");
    checkConfig(config["show_count"].is_number(), owner, "show_count is not number");
}

AdPreMaxShowPriceFixBoundPrice::AdPreMaxShowPriceFixBoundPrice(const Json& config)
    : shows(config, firstMaxRatio), ratio(readFloat(config, "ratio", firstMaxRatio)) {}

float AdPreMaxShowPriceFixBoundPrice::getBoundPrice() {
    // With a highest price of 12 and a ratio of 0.5, the result is 6.
    return KestroAdStatistics::getInstance()->getMaxPriceOfBeginAdShow(shows.type, shows.count) * ratio;
}

AdActiveDayRatioBoundPrice::AdActiveDayRatioBoundPrice(const Json& config)
    : shows(config, activeDayRatio), ratios(config["value"], "ratio", activeDayRatio) {}

float AdActiveDayRatioBoundPrice::getBoundPrice() {
    return KestroAdStatistics::getInstance()->getAvgPriceOfTodayBeginAdSHow(shows.type, shows.count) *
           ratios.getCurrent();
}

// The names must match exactly, and callers must be ready for null.
std::shared_ptr<AdBoundPriceMethod> generateBoundPriceMethod(const std::string& type, const Json& config) {
    if (type == "ActiveDayFix") return std::make_shared<AdActiveDayFixBoundPrice>(config);
    if (type == "first_max_ratio") return std::make_shared<AdPreMaxShowPriceFixBoundPrice>(config);
    if (type == "active_day_ratio") return std::make_shared<AdActiveDayRatioBoundPrice>(config);
    return nullptr;
}

}  // namespace ad
