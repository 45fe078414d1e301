#pragma once
// Days of the calendar, counted from 1 January 1900, which is day 0.

#include <cstdint>

constexpr int secondsADay = 24 * 60 * 60;

int daysInYear(int year);
int daysInMonth(int year, int month);  // 30 for a month that there is not

int daysTo19000101(int year, int month);  // of the month's first day
int todayTo19000101();                    // by the device's clock and time zone
int localDayTo19000101(int64_t secondsSince1970);
