#pragma once
// Days of the calendar, counted from 1 January 1900, which is day 0.

#include <cstdint>

constexpr int secondsADay = 24 * 60 * 60;

int daysInYear(int year);
int daysInMonth(int year, int month);  // 30 if there is no such month

int daysTo19000101(int year, int month);           // returns the number of the month's first day
int todayTo19000101();                             // returns today's number, in the device's time zone
int localDayTo19000101(int64_t secondsSince1970);  // returns the number of that day in the device's time zone
