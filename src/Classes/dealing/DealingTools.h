#pragma once
// Chance, calendar and small change of the dealing layer. For the main thread.

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/shapes/ClassicPatterns.h"
#include "_Lib/DayNumbers.h"
#include "json11/json11.hpp"

namespace SS {

// ---- Chance, from the shared random engine.

bool happen(int percent);

// One of the values, as likely as its rate says; all alike when no rate is above 0; 0 without rates.
int randomByRate(const std::vector<int>& rates, const std::vector<int>& values);

// Normally distributed about low + (high - low) * meanRatio. The draw may lie outside of low and high.
int normalRandom(int low, int high, float meanRatio, float deviation);

// ---- Members of JSON objects.

int intValue(const json11::Json::object& members, const std::string& key, int fallback);
void getIntArray(const json11::Json::object& members, const std::string& key, std::vector<int>& list);
void setIntArray(json11::Json::object& members, const std::string& key, const std::vector<int>& list);

// ---- Calendar, in local time.

int libTime_YMDID();  // today, as in 20240626
using ::daysInMonth;
using ::daysInYear;
using ::daysTo19000101;
using ::localDayTo19000101;
using ::todayTo19000101;

// ---- Other.

int64_t opTimeUsedLog(const std::string& label);  // the clock in milliseconds; nothing is logged
using ::getPerLineAddScoreByCnt;

}  // namespace SS
