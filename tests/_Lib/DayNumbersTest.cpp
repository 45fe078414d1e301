/*
 * Checks how months and moments become numbers of days since the start of 1900, also for months
 * and years out of range and in different time zones.
 */
#include "_Lib/DayNumbers.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

TEST(DayNumbersTest, CountsFrom1900) {
    EXPECT_EQ(daysTo19000101(2024, 3), 45350);
    EXPECT_EQ(daysTo19000101(1900, 2), 31);
    // The year ends at 45656 and a month 13 counts 30 days, which gives 45686.
    EXPECT_EQ(daysTo19000101(2024, 14), 45686);
    // Years before 1900 take nothing off: 31 + 28 + 31 + 30 = 120.
    EXPECT_EQ(daysTo19000101(1899, 5), 120);
    EXPECT_EQ(daysInMonth(1900, 2), 28);
    EXPECT_EQ(daysInMonth(2000, 2), 29);
    EXPECT_EQ(daysInYear(2100), 365);
}

TEST(DayNumbersTest, ADayIsThatOfTheDevicesTimeZone) {
    constexpr int day = 19676;
    constexpr int noon = day * secondsADay + secondsADay / 2;  // in Greenwich
    // NZDT-13 is 13 hours ahead of Greenwich, where noon is already 01:00 of the next day, hence
    // one day more.
    for (const auto& [zone, number] : {std::pair{"NZDT-13", 25568 + day}, {"UTC", 25567 + day}}) {
        setenv("TZ", zone, 1);
        tzset();
        EXPECT_EQ(localDayTo19000101(noon), number) << zone;
        EXPECT_EQ(localDayTo19000101(noon + secondsADay), number + 1) << zone;
    }
}
