/*
 * Turns dates into day numbers by adding the days of whole years, then those of whole months or
 * the day within the year. The device's time zone matters only where a moment is split into a
 * date.
 */
#include "_Lib/DayNumbers.h"

#include <algorithm>
#include <ctime>

#include "engine/base/Clock.h"

int daysInYear(int year) {
    const bool isLeap = (year % 4 == 0 && year % 100 != 0) || year % 400 == 0;
    return isLeap ? 366 : 365;
}

int daysInMonth(int year, int month) {
    // 365 - 337 leaves 28 days, and 366 - 337 leaves 29.
    if (month == 2) return daysInYear(year) - 337;
    const bool isLong =
        month == 1 || month == 3 || month == 5 || month == 7 || month == 8 || month == 10 || month == 12;
    return isLong ? 31 : 30;
}

// Returns the number of days from year 1 to the start of a year. Uses no loop: a damaged file may hold any
// year.
static int64_t daysBeforeYear(int64_t year) {
    const int64_t last = year - 1;
    return 365 * last + last / 4 - last / 100 + last / 400;
}

int daysTo19000101(int year, int month) {
    // Years before 1900 count as 1900 here. March 1904 gives 1460, and the loop adds 31 + 29,
    // which makes 1520.
    int days = static_cast<int>(daysBeforeYear(std::max(year, 1900)) - daysBeforeYear(1900));
    for (int before = 1; before < month; ++before) days += daysInMonth(year, before);
    return days;
}

int todayTo19000101() {
    return localDayTo19000101(static_cast<int64_t>(engine::Clock::seconds()));
}

int localDayTo19000101(int64_t secondsSince1970) {
    const std::time_t time = secondsSince1970;
    std::tm date{};
    localtime_r(&time, &date);
    return daysTo19000101(date.tm_year + 1900, 1) + date.tm_yday;
}
