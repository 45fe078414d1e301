/*
 * Checks the score added per line and the total for each level from 0 to 12.
 */
#include "Classes/analysis/Score.h"

#include <gtest/gtest.h>

TEST(Score, GrowsWithLinesAndLevels) {
    EXPECT_EQ(2 * getPerLineAddScoreByCnt(2), 30);
    const int scores[] = {0, 80, 180, 310, 470, 660, 880, 1130, 1410, 1720, 2100, 2510, 2950};
    for (int level = 0; level <= 12; ++level) EXPECT_EQ(getLevelScore(level), scores[level]);
}
