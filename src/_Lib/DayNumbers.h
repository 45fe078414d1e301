#pragma once
// Days of the calendar, counted from 1 January 1900, which is day 0.

#include <cstdint>

constexpr int secondsADay = 24 * 60 * 60;

int daysInYear(int year);
int daysInMonth(int year, int month);  // returns the number of days in a month; 30 if there is no such month

int daysTo19000101(int year, int month);  // returns the number of the month's first day; 1900-01-01 is 0
int todayTo19000101();                    // returns today's number in the device's time zone; 1900-01-01 is 0
// Returns the number of the day on which the moment `secondsSince1970` falls in the device's time zone.
// 1900-01-01 is 0.
int localDayTo19000101(int64_t secondsSince1970);
