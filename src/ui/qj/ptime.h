#pragma once
// Days and clock texts.

#include <cstdint>
#include <string>
#include <vector>

namespace qj::ptime {

// 3: hours, minutes, seconds. 2: minutes and seconds. Others: the same with 00 hours in front.
std::string convertTimeIntervalToString(int seconds, int format);

std::vector<int> getCurrentDateTime();  // year, month, day, hour, minute, second, here

int daysInYear(int year);
int daysInMonth(int year, int month);

// Days since 1 January 1900: to the first of a month, and to today.
int daysTo19000101(int year, int month);
int todayTo19000101();

int64_t secondsTo19000101();  // since 1970, whatever the name says

}  // namespace qj::ptime
