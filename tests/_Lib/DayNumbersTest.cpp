#include "_Lib/DayNumbers.h"

#include <gtest/gtest.h>

TEST(DayNumbersTest, CountsFrom1900) {
    EXPECT_EQ(daysTo19000101(2024, 3), 45350);
    EXPECT_EQ(daysTo19000101(1900, 2), 31);
    EXPECT_EQ(daysTo19000101(2024, 14), 45686);
    EXPECT_EQ(daysTo19000101(1899, 5), 120);
    EXPECT_EQ(daysInMonth(1900, 2), 28);
    EXPECT_EQ(daysInMonth(2000, 2), 29);
    EXPECT_EQ(daysInYear(2100), 365);
    constexpr int firstDay = 19676;
    constexpr int noon = firstDay * secondsADay + secondsADay / 2;
    EXPECT_EQ(localDayTo19000101(noon), 25567 + firstDay);
    EXPECT_EQ(localDayTo19000101(noon + secondsADay), 25568 + firstDay);
}
