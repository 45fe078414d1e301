#pragma once
// The ways in which worth events count the player's days.

#include <cstdint>
#include <string>

#include "sdk/ads/event/ConfigReaders.h"

namespace ad::event {

enum class TimeType : int32_t {
    UTC = 0,          // calendar days of UTC since the first launch, which is day 0
    LOCAL = 1,        // periods of 24 hours; the first launch begins day 1
    UTC_INSTALL = 2,  // calendar days of UTC since the installation, which is day 0
};

TimeType _initTimeType(const std::string& name);  // finds a type by its name; `UTC` for an unknown name
TimeType readDayType(const Members& members);     // reads the setting "timeType" or, without it, "isUTC"

int getUserDays(TimeType type);
int todayPlaySeconds(TimeType type);
int todayPlayMinutes(TimeType type);
int totalLogInDays(TimeType type);

}  // namespace ad::event
