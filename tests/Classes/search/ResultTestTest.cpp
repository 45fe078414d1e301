/*
 * Checks small helpers that pick out single values, unpack a packed triple and decide whether the
 * entries of a list agree. Agreement is tried with equal entries, with one stranger among them and
 * with an empty list, which must count as no agreement.
 */
#include "Classes/search/ResultTest.h"

#include <gtest/gtest.h>

#include <algorithm>

TEST(ResultTest, FindsSingleValuesAndUnpacksTriples) {
    std::vector<int> once = ResultTest::findIntOnce({5, 7, 5, 9});
    std::ranges::sort(once);
    EXPECT_EQ(once, std::vector({7, 9}));

    // Each part takes three decimal digits: 12'034'005 gives 12, 34 and 5, while 7 leaves the two
    // leading parts at 0.
    EXPECT_EQ(ResultTest::decodingIndexCondition(12'034'005), std::vector({12, 34, 5}));
    EXPECT_EQ(ResultTest::decodingIndexCondition(7), std::vector({0, 0, 7}));
}

TEST(ResultTest, ComparesBoardsAndReducesEqualGridsToOne) {
    const BoardGrid some{{1, -1}, {-1, -1}}, other{{1, -1}, {-1, 1}};
    std::vector<BoardGrid> equal{some, some, some}, different{some, some, other}, none;
    EXPECT_TRUE(ResultTest::whetherSameBoard(equal));
    EXPECT_EQ(equal, std::vector<BoardGrid>{some});
    EXPECT_FALSE(ResultTest::whetherSameBoard(different));
    EXPECT_EQ(different.size(), 3u);
    EXPECT_FALSE(ResultTest::whetherSameBoard(none));

    // Bit 100 is lost when a board is cut to 64 bits; the high boards would then equal 0 and the
    // second check would fail.
    const BitBoard high = BitBoard(1) << 100;
    EXPECT_TRUE(ResultTest::whetherSameUint({high}));
    EXPECT_FALSE(ResultTest::whetherSameUint({high, high, 0}));
    EXPECT_FALSE(ResultTest::whetherSameUint({}));
}

TEST(ResultTest, TakesShapesOfEqualDispersionForTheSame) {
    std::vector<Reshape> shapes(3);
    shapes[0].dispersion = shapes[2].dispersion = 20000;
    EXPECT_TRUE(ResultTest::whetherSameShape(0, {1, 2}, shapes));
    EXPECT_FALSE(ResultTest::whetherSameShape(1, {0, 2}, shapes));
    EXPECT_FALSE(ResultTest::whetherSameShape(1, std::vector<int>(), shapes));
}
