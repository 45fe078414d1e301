#pragma once
// The present date and time, and times written as texts.

#include <cstdint>
#include <string>
#include <vector>

#include "_Lib/DayNumbers.h"

namespace qj::ptime {

// Returns a time as text. Format 3 has hours, minutes and seconds, format 2 only minutes and seconds. All
// other formats put "00:" in front of minutes and seconds.
std::string convertTimeIntervalToString(int seconds, int format);

std::vector<int> getCurrentDateTime();  // local year, month, day, hour, minute and second

using ::daysInMonth;
using ::daysInYear;
using ::daysTo19000101;
using ::todayTo19000101;

int64_t secondsTo19000101();  // seconds since 1970, whatever the name says

}  // namespace qj::ptime
