/*
 * Turns settings into a way of counting days, then answers questions about the player's days and
 * play time in that way. Of the functions that take a type, only `getUserDays` tells all three
 * apart; the others treat `UTC_INSTALL` like `UTC`.
 */
#include "sdk/ads/event/EventTimes.h"

#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"

namespace ad::event {

TimeType _initTimeType(const std::string& name) {
    if (name == "UTC") return TimeType::UTC;
    if (name == "LOCAL") return TimeType::LOCAL;
    if (name == "UTC_INSTALL") return TimeType::UTC_INSTALL;
    QXASSERT(false, "【AWE】timeType设置错误！");
    return TimeType::UTC;
}

TimeType readDayType(const Members& members) {
    const std::string name = _initString("timeType", "", members, false);
    // A non-empty "timeType" wins over "isUTC". A misspelled name therefore gives `UTC`, even if
    // "isUTC" is false.
    if (!name.empty()) return _initTimeType(name);
    return _initBool("isUTC", true, members, false) ? TimeType::UTC : TimeType::LOCAL;
}

int getUserDays(TimeType type) {
    switch (type) {
        case TimeType::LOCAL:
            return tool().getIntervalDayForFirstLaunch();
        case TimeType::UTC_INSTALL:
            return tool().getIntervalDayForInstall();
        default:
            return tool().getIntervalDayForFirstLaunchUTC();
    }
}

int todayPlaySeconds(TimeType type) {
    return type == TimeType::LOCAL ? gtuser2::GTUser::getInstance()->getTodayGameTime()
                                   : days().getTodayPlayTimeSecUTC();
}

int todayPlayMinutes(TimeType type) {
    // Whole minutes, cut: 119 seconds give 1.
    return todayPlaySeconds(type) / 60;
}

int totalLogInDays(TimeType type) {
    return days().getTotalLoginDays(type != TimeType::LOCAL);
}

}  // namespace ad::event
