/*
 * Tests texts for time spans, day counts from 1 January 1900, and readings of the current time.
 * The last test sets a fixed source for the engine's clock, so that its results do not depend on
 * the day it runs.
 */
#include "ui/qj/ptime.h"

#include <gtest/gtest.h>

#include <ctime>

#include "engine/base/Clock.h"
#include "ui/qj/debug.h"

using namespace qj::ptime;

TEST(Ptime, WritesClockTexts) {
    // 3725 s are 1 h, 2 min and 5 s. Only format 3 splits off the hours; the others leave 62
    // minutes.
    const struct {
        int seconds, format;
        const char* text;
    } cases[] = {
        {3725, 3, "01:02:05"}, {3725, 2, "62:05"}, {3725, 0, "00:62:05"}, {5, 2, "00:05"}, {-5, 2, "00:-5"}};
    for (const auto& [seconds, format, text] : cases) {
        EXPECT_EQ(convertTimeIntervalToString(seconds, format), text);
    }
}

TEST(Ptime, CountsDaysSince1900) {
    EXPECT_EQ(daysInYear(1900), 365);
    EXPECT_EQ(daysInYear(2000), 366);
    // The thirteenth entry is for a month after December, which gets 30 days.
    const int lengths[] = {31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31, 30};
    for (int month = 1; month <= 13; ++month) EXPECT_EQ(daysInMonth(2024, month), lengths[month - 1]);
    EXPECT_EQ(daysInMonth(1900, 2), 28);
    EXPECT_EQ(daysTo19000101(1900, 1), 0);
    EXPECT_EQ(daysTo19000101(1900, 3), 59);
    EXPECT_EQ(daysTo19000101(1901, 1), 365);
    // 100 * 365 days, 24 leap days from 1904 to 1996, then 31 + 29 for January and February.
    EXPECT_EQ(daysTo19000101(2000, 3), 36584);
}

TEST(Ptime, KnowsToday) {
    std::tm day{};
    // std::tm counts years from 1900 and months from 0, so this is 1 March 2000. With -1, mktime
    // finds out about summer time itself.
    day.tm_year = 100, day.tm_mon = 2, day.tm_mday = 1, day.tm_hour = 5, day.tm_isdst = -1;
    const double morning = static_cast<double>(std::mktime(&day));
    // The extra half second shows that whole seconds are cut off, while getuSecond counts
    // milliseconds and adds 500.
    engine::Clock::setSource([morning] { return morning + 0.5; });
    EXPECT_EQ(todayTo19000101(), 36584);
    EXPECT_EQ(getCurrentDateTime(), std::vector({2000, 3, 1, 5, 0, 0}));
    EXPECT_EQ(secondsTo19000101(), static_cast<int64_t>(morning));
    EXPECT_EQ(qj::debug::getuSecond(), static_cast<int64_t>(morning) * 1000 + 500);
    engine::Clock::setSource(nullptr);
}
