#pragma once
// Small helpers of the dealing layer. For the main thread only.

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/analysis/Score.h"
#include "_Lib/DayNumbers.h"
#include "json11/json11.hpp"

namespace SS {

// ---- Chance.

bool happen(int percent);

// Returns one of the values at random. `rates` holds the weight of each value. If the weights add up to 0,
// all values are equally likely. Returns 0 when there are no rates.
int randomByRate(const std::vector<int>& rates, const std::vector<int>& values);

// Returns a random number from the normal distribution whose mean is low + (high - low) * meanRatio. The
// number may lie below `low` or above `high`.
int normalRandom(int low, int high, float meanRatio, float deviation);

// ---- Members of JSON objects.

int intValue(const json11::Json::object& members, const std::string& key, int fallback);
void getIntArray(const json11::Json::object& members, const std::string& key, std::vector<int>& list);
void setIntArray(json11::Json::object& members, const std::string& key, const std::vector<int>& list);

// ---- Calendar, in local time.

int libTime_YMDID();  // today's date as a number, such as 20240626
using ::daysInMonth;
using ::daysInYear;
using ::daysTo19000101;
using ::localDayTo19000101;
using ::todayTo19000101;

// ---- Other.

int64_t opTimeUsedLog(const std::string& label);  // returns the present time in milliseconds; logs nothing
using ::getPerLineAddScoreByCnt;

}  // namespace SS
