/*
 * Checks helpers for chance, calendar days and JSON values. Random results are counted over
 * thousands of draws and compared within a tolerance several times their spread, so a failure by
 * bad luck is very unlikely. The other results are exact.
 */
#include "Classes/dealing/DealingTools.h"

#include <gtest/gtest.h>

#include <array>
#include <ctime>

using json11::Json;

TEST(DealingTools, ValuesComeAsOftenAsTheirRatesSay) {
    std::array<int, 3> counts{};
    for (int i = 0; i < 5000; ++i) ++counts[SS::randomByRate({3, 0, 2}, {0, 1, 2})];
    // A rate of 3 in a total of 5 makes 3000 of 5000 draws.
    EXPECT_NEAR(counts[0], 3000, 200);
    EXPECT_EQ(counts[1], 0);
    EXPECT_EQ(SS::randomByRate({}, {}), 0);
    EXPECT_EQ(SS::randomByRate({0}, {5}), 5);

    int often = 0;
    for (int i = 0; i < 5000; ++i) {
        EXPECT_FALSE(SS::happen(0));
        EXPECT_TRUE(SS::happen(100));
        often += SS::happen(95);
    }
    EXPECT_NEAR(often, 4750, 100);

    int sum = 0;
    for (int i = 0; i < 2000; ++i) sum += SS::normalRandom(0, 100, 0.5f, 30);
    EXPECT_NEAR(sum / 2000, 50, 5);
}

TEST(DealingTools, DaysCountFromTheFirstOf1900) {
    for (const auto& [year, month, days] : {std::array{1900, 1, 0}, {1901, 1, 365}, {1901, 3, 424}})
        EXPECT_EQ(SS::daysTo19000101(year, month), days);
    // 1900 was no leap year but 2000 was, and month 13 falls back to 30 days.
    for (const auto& [year, month, days] :
         {std::array{1900, 2, 28}, {2000, 2, 29}, {2023, 13, 30}, {2023, 12, 31}})
        EXPECT_EQ(SS::daysInMonth(year, month), days);

    std::tm evening{};
    evening.tm_year = 100;
    evening.tm_mon = 2;
    evening.tm_mday = 1;
    evening.tm_hour = 23;
    evening.tm_isdst = -1;
    EXPECT_EQ(SS::localDayTo19000101(std::mktime(&evening)), SS::daysTo19000101(2000, 3));
}

TEST(DealingTools, MembersOfAnotherKindCountAsMissing) {
    const Json::object members{{"text", "7"}, {"number", 7}, {"list", Json::array{"x", 5}}};
    // A text is not parsed but gives 0; the default of 3 is for absent members.
    EXPECT_EQ(SS::intValue(members, "text", 3), 0);
    EXPECT_EQ(SS::intValue(members, "absent", 3), 3);
    std::vector<int> list{1};
    SS::getIntArray(members, "number", list);
    EXPECT_EQ(list, std::vector{1});
    SS::getIntArray(members, "list", list);
    // An array replaces the old content, with 0 for "x"; the plain number before left the list
    // alone.
    EXPECT_EQ(list, std::vector({0, 5}));
}
