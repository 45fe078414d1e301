/*
 * Checks the ratings of a whole board: the largest rectangles of empty and filled cells, the
 * connected regions of filled cells, and the score that compares how many placements the
 * candidates have with how many they could have at best.
 */
#include "Classes/analysis/BoardRateWork.h"

#include <gtest/gtest.h>

#include "Classes/analysis/Boards.h"

using Points = std::vector<AlgoVec2>;

TEST(BoardRateWork, CubesAreTheRectanglesThatCannotGrow) {
    BoardInfo info;
    EXPECT_EQ(BoardRateWork::boardCubeScore(emptyBoard(), info), 59);
    EXPECT_EQ(info.emptyCubeSizes, (Points{{8, 8}}));
    EXPECT_EQ(info.filledShare, 0);

    // The cell at x 3, y 0 leaves three empty rectangles that overlap: three columns to its left,
    // four to its right, and the seven rows below. The info is used a second time, so the 8 x 8
    // entry of the first call must be gone.
    BoardGrid board = emptyBoard();
    board[0][3] = 1;
    EXPECT_EQ(BoardRateWork::boardCubeScore(board, info), 97);
    EXPECT_EQ(info.emptyCubePoints, (Points{{0, 0}, {4, 0}, {0, 1}}));
    EXPECT_EQ(info.emptyCubeSizes, (Points{{3, 8}, {4, 8}, {8, 7}}));
    EXPECT_EQ(info.filledCubePoints, (Points{{3, 0}}));
    EXPECT_EQ(info.filledCubeAreas, std::vector<int>{1});
}

TEST(BoardRateWork, RegionsConnectAlongEdgesOnly) {
    BoardInfo info;
    // The cells {1, 1} and {2, 2} touch at a corner only, which keeps the two regions apart.
    BoardRateWork::allConnectedMatch(drawnBoard("#.../##../..##"), info);
    EXPECT_EQ(info.filledRegions, (std::vector<Points>{{{0, 0}, {0, 1}, {1, 1}}, {{2, 2}, {3, 2}}}));
    EXPECT_EQ(info.regionSpans, (Points{{2, 2}, {2, 1}}));
    EXPECT_EQ(info.regionCorners, (Points{{0, 0}, {2, 2}}));
}

TEST(BoardRateWork, ChaosIsHowMuchWorseTheCandidatesFit) {
    // The candidates are taken by value because the best counts are written into them. That has to
    // happen before the score is asked for.
    const auto chaos = [](const BoardGrid& board, std::vector<Reshape> candidates) {
        std::vector<MatchInfo> infos;
        BoardInfo info;
        BoardRateWork::reshapesBestMatchCounts(board, candidates);
        return BoardRateWork::boardChaosScore(board, candidates, infos, info);
    };
    const BoardGrid checkered =
        drawnBoard("#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#");
    BoardGrid oneCell = emptyBoard();
    oneCell[0][0] = 1;
    // A square has 49 placements here against a best count of 48, about 2 percent more, hence the
    // negative score.
    EXPECT_EQ(chaos(emptyBoard(), drawnShapes({"##/##"})), -2);
    EXPECT_EQ(chaos(oneCell, drawnShapes({"##/##"})), -2);  // 48 placements, 47 expected
    EXPECT_EQ(chaos(checkered, drawnShapes({"##/##", "##"})), 100);
    EXPECT_EQ(chaos(emptyBoard(), {}), 0);

    // No entry for 64 filled cells.
    EXPECT_EQ(chaos(BoardGrid(8, std::vector<int>(8, 1)), drawnShapes({"##/##"})), 0);
}
