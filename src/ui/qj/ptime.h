#pragma once
// Days and clock texts.

#include <cstdint>
#include <string>
#include <vector>

#include "_Lib/DayNumbers.h"

namespace qj::ptime {

// 3: hours, minutes, seconds. 2: minutes and seconds. Others: the same with 00 hours in front.
std::string convertTimeIntervalToString(int seconds, int format);

std::vector<int> getCurrentDateTime();  // year, month, day, hour, minute, second, here

using ::daysInMonth;
using ::daysInYear;
using ::daysTo19000101;
using ::todayTo19000101;

int64_t secondsTo19000101();  // since 1970, whatever the name says

}  // namespace qj::ptime
