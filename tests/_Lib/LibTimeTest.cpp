/*
 * Checks times as dates of the calendar and as spans: saving, writing, counting days and weeks,
 * differences and sums. One type serves for both, and its numbers run from the year down to the
 * second, followed by utcSeconds. Spans keep numbers outside the usual ranges, while sums are
 * brought back to real dates. Most expectations compare the written form, so they say nothing of
 * utcSeconds.
 */
#include "_Lib/LibTime.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"

namespace {

std::string text(const LibTime& time) {
    return time.toStr(LibTime::YMD, "-", false) + " " + time.toStr(LibTime::HMS, ":", false);
}

}  // namespace

TEST(LibTime, IsSavedAndReadBack) {
    const LibTime time{2024, 3, 10, 12, 5, 9, 7};
    // The seventh number, utcSeconds, is not saved and is 0 after reading.
    EXPECT_EQ(time.toSaveStr(), R"({"d": 10, "h": 12, "min": 5, "mon": 3, "s": 9, "y": 2024})");
    LibTime read;
    read.initByStr(time.toSaveStr());
    EXPECT_EQ(text(read), "2024-03-10 12:05:09");
    EXPECT_EQ(read.utcSeconds, 0);
    // Unreadable texts leave the time as it was. A readable one changes only the parts it names,
    // here the year, and skips unknown names.
    for (const char* broken : {"", "{", "[1]"}) read.initByStr(broken);
    read.initByStr(R"({"y": 2025, "other": 1})");
    EXPECT_EQ(text(read), "2025-03-10 12:05:09");
}

TEST(LibTime, SpansAreSavedWhole) {
    const LibTime spans[] = {{0, 0, 49, 23, 0, 0}, {0, 0, -50, 1, -2, -3}, {0, 0, 0, 0, 90, 7 * 86400}};
    for (const LibTime& span : spans) {
        LibTime read;
        read.initByStr(span.toSaveStr());
        EXPECT_EQ(text(read), text(span));
    }
}

// Times are read from stored files, which may hold any number. Sums of these numbers must not overflow.
TEST(LibTime, DamagedTimesCanBeCountedWith) {
    LibTime read;
    // The numbers are the limits of int, where adding or subtracting even one more could overflow.
    read.initByStr(
        R"({"y": 2147483647, "mon": 2147483647, "d": 2147483647, "h": 2147483647, "min": -2147483648})");
    EXPECT_FALSE(LibTime({2024, 3, 10}).delta(read).isValid());
    EXPECT_TRUE(read.delta({2024, 3, 10}).isValid());
}

TEST(LibTime, IsWritten) {
    const LibTime time{2024, 3, 5, 9, -5, 10};
    EXPECT_EQ(time.toStr(LibTime::MD, " ", true), "March 05");
    // A number below 10 gets a zero in front of it, its sign included, so -5 becomes 0-5.
    EXPECT_EQ(time.toStr(LibTime::HMS, ":", false), "09:0-5:10");
    // A value that is no unit is left out together with its separator.
    EXPECT_EQ(time.toStr({LibTime::Unit(3), LibTime::Day}, ",", false), "05");
}

TEST(LibTime, CountsDaysFrom1900) {
    // The first day of 1900 is number 1, and weekdays run from Monday as 1 to Sunday as 7. The way
    // back, dayToTime, counts from 0 and so takes number - 1.
    const struct {
        int year, month, day, number, weekDay;
    } dates[] = {
        {1900, 1, 1, 1, 1},     {1900, 12, 31, 365, 1},  {1901, 1, 1, 366, 2},    {1904, 3, 1, 1521, 2},
        {2000, 3, 1, 36585, 3}, {2024, 2, 29, 45350, 4}, {2024, 3, 10, 45360, 7}, {2024, 12, 31, 45656, 2},
    };
    for (const auto& [year, month, day, number, weekDay] : dates) {
        const LibTime date{year, month, day};
        EXPECT_EQ(date.daysTo19000101(), number);
        EXPECT_EQ(date.weekDayIn_1_7(), weekDay) << number;
        EXPECT_EQ(LibTime::dayToTime(number - 1).YMDID(), date.YMDID());
    }
    EXPECT_EQ(LibTime::dayToTime(-1).YMDID(), 0);
    EXPECT_EQ(LibTime::daysTo19000101(1900, 1), 0);
    // Months after December add nothing, so month 20 gives the 365 days of the year.
    EXPECT_EQ(LibTime::daysTo19000101(1900, 20), 365);

    const LibTime sunday{2024, 3, 10}, monday{2024, 3, 11};
    EXPECT_FALSE(sunday.equalWeek(monday));
    EXPECT_EQ(monday.weekIDTo19000101(), sunday.weekIDTo19000101() + 1);
    LibTime first, last;
    LibTime::weekID2Time(monday.weekIDTo19000101(), first, last, 1);
    EXPECT_EQ(first.YMDID(), 20240311);
    EXPECT_EQ(last.YMDID(), 20240317);
}

TEST(LibTime, KnowsTheLengthsOfMonths) {
    // A year and month may come as one number, 12 * year + month. December is the hard case: 12 *
    // 2024 + 12 divides evenly into 2025 and must still be December 2024.
    EXPECT_EQ(LibTime::daysInMonth(12 * 2024 + 12), 31);
    EXPECT_EQ(LibTime::daysInMonth(12 * 2024 + 2), 29);
    EXPECT_EQ(LibTime::daysInMonth(1900, 2), 28);
    EXPECT_EQ(LibTime::daysInMonth(2024, 13), 30);
    EXPECT_FALSE(LibTime::dayExist(2023, 2, 29));
}

TEST(LibTime, TheSpanFromALaterTimeIsNotValid) {
    const auto delta = [](const LibTime& a, const LibTime& b) {
        const LibTime span = a.delta(b);
        return std::vector{span.day, span.hour, span.minute, span.second, int{span.isValid()}};
    };
    const LibTime noon{2024, 3, 10, 12, 0, 0};
    EXPECT_EQ(delta(noon, {2024, 3, 9, 11, 0, 0}), (std::vector{1, 1, 0, 0, 1}));
    // One day less one hour is carried into 0 days and 23 hours.
    EXPECT_EQ(delta(noon, {2024, 3, 9, 13, 0, 0}), (std::vector{0, 23, 0, 0, 1}));
    EXPECT_EQ(delta(noon, noon), (std::vector{0, 0, 0, 0, 1}));
    EXPECT_EQ(delta(noon, {2024, 3, 10, 13, 0, 0}), (std::vector{0, -1, 0, 0, 0}));
    // Nothing is carried once the span is negative: 23 hours back are -1 day and +1 hour, and the
    // span is not valid.
    EXPECT_EQ(delta(noon, {2024, 3, 11, 11, 0, 0}), (std::vector{-1, 1, 0, 0, 0}));

    const LibTime span = LibTime{0, 0, 0, 0, 0, 0, 200000}.deltaByUTC({0, 0, 0, 0, 0, 0, 5});
    // 199995 seconds are 2 days and 27195 seconds, which are 7 hours, 33 minutes and 15 seconds.
    EXPECT_EQ(text(span), "00-00-02 07:33:15");
    EXPECT_EQ(span.utcSeconds, 199995);
}

TEST(LibTime, SumsAreDatesOfTheCalendar) {
    const struct {
        LibTime date, span;
        const char* sum;
    } sums[] = {
        {{2024, 1, 31}, {0, 0, 1}, "2024-02-01 00:00:00"},
        {{2024, 1, 31}, {0, 0, 30}, "2024-03-01 00:00:00"},
        {{2023, 12, 31}, {0, 0, 400}, "2025-02-03 00:00:00"},
        {{2024, 12, 31, 23, 59, 59}, {0, 0, 0, 0, 0, 1}, "2025-01-01 00:00:00"},
        {{2024, 3, 1}, {0, 0, -1}, "2024-02-29 00:00:00"},
        {{2025, 1, 1}, {0, 0, 0, 0, 0, -1}, "2024-12-31 23:59:59"},
        {{2024, 11, 5}, {0, 14, 0}, "2026-01-05 00:00:00"},
    };
    // Days, months and seconds carry over in both directions. November plus 14 months is month 25,
    // which is January two years on.
    for (const auto& [date, span, sum] : sums) EXPECT_EQ(text(date + span), sum);
}

TEST(LibTime, TellsWhatIsLeftOfDayAndWeek) {
    setenv("TZ", "UTC", 1);
    tzset();
    engine::Clock::setSource([] { return 86400.0 * 3 - 60; });
    EXPECT_EQ(text(LibTime::current()), "1970-01-03 23:59:00");
    // What is left of the day stays in seconds: 60, not one minute.
    EXPECT_EQ(text(LibTime::remainInDay()), "00-00-00 00:00:60");
    // An empty source ends the fixed time, so that later tests do not meet it.
    engine::Clock::setSource({});
    EXPECT_EQ(text(LibTime{2024, 3, 11, 1, 2, 3}.remainInWeek(1)), "00-00-06 22:57:57");
    // The argument is the weekday on which a week starts, and day counts the whole days after this
    // one. Sunday is the last day of a week from Monday, which leaves 0; in a week from Tuesday
    // one more day follows.
    EXPECT_EQ(LibTime({2024, 3, 10}).remainInWeek(1).day, 0);
    EXPECT_EQ(LibTime({2024, 3, 10}).remainInWeek(2).day, 1);
}
