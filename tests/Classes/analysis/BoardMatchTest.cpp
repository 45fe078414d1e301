/*
 * Checks where shapes fit on a board, how closely they touch what surrounds them and which lines
 * they complete. Small boards are worked out by hand, and random ones are compared with a second
 * way of getting the same result. Entry k of a result belongs to candidate k; its match lists run
 * in parallel, one entry per placement, and so do its hit lists.
 */
#include "Classes/analysis/BoardMatch.h"

#include <gtest/gtest.h>

#include "Classes/analysis/Boards.h"
#include "Classes/analysis/HitWork.h"
#include "Classes/analysis/MatchWork.h"

using Points = std::vector<AlgoVec2>;

namespace {

std::vector<MatchInfo> matched(const BoardGrid& board, const std::vector<Reshape>& candidates) {
    std::vector<MatchInfo> infos;
    BoardMatch::matchAllShape(board, candidates, infos);
    return infos;
}

// The same analysis, step by step, as boards of other sizes get it.
std::vector<MatchInfo> matchedByStep(const BoardGrid& board, const std::vector<Reshape>& candidates) {
    // The steps share `infos` and keep this order, as each adds to what the ones before have left
    // there.
    std::vector<MatchInfo> infos = MatchWork::canPlaceShape(board, candidates);
    MatchWork::allShapeMatch(board, candidates, infos);
    HitWork::canHitShape(infos);
    HitWork::allHitMatch(board, candidates, infos);
    return infos;
}

}  // namespace

TEST(BoardMatch, ASingleCellFitsEverywhereAndTouchesTheEdges) {
    const MatchInfo info = matched(emptyBoard(), drawnShapes({"#"}))[0];
    ASSERT_EQ(info.matchPoints.size(), 64u);
    // Placements run row by row, so index 8 starts the second row. The count tells how many sides
    // touch an edge: 2 in the corner, 1 along the top, 0 at index 9, which is (1, 1). The corner's
    // rate is 2 of 4 sides.
    EXPECT_EQ(info.matchPoints[8], AlgoVec2(0, 1));
    EXPECT_EQ(info.matchCounts[0], 2);
    EXPECT_EQ(info.matchCounts[1], 1);
    EXPECT_EQ(info.matchCounts[9], 0);
    EXPECT_FLOAT_EQ(info.matchRates[0], 0.5f);
    EXPECT_TRUE(info.canHitPoints.empty());
}

TEST(BoardMatch, LineClearsNameTheirLines) {
    BoardGrid board = emptyBoard();
    // Row 3 and column 5 lack just their crossing, (5, 3), so one cell completes both. In a line
    // -1 marks the open coordinate: {-1, 3} is the row, {5, -1} the column.
    for (int i = 0; i < 8; ++i)
        if (i != 5) board[3][i] = 1;
    for (int i = 0; i < 8; ++i)
        if (i != 3) board[i][5] = 1;

    const std::vector<MatchInfo> infos = matched(board, drawnShapes({"#", "########"}));

    EXPECT_EQ(infos[0].hitPoints, (Points{{5, 3}}));
    EXPECT_EQ(infos[0].hitCounts, std::vector<int>{2});
    EXPECT_EQ(infos[0].hitLines, (std::vector<Points>{{{-1, 3}, {5, -1}}}));
    EXPECT_FLOAT_EQ(infos[0].hitRates[0], 1.0f);
    // Each row already holds a cell, so a bar of eight fits nowhere.
    EXPECT_TRUE(infos[1].matchPoints.empty());
}

TEST(BoardMatch, TheFastAnalysisFindsWhatTheStepsFind) {
    std::mt19937 random(1);
    const std::vector<Reshape> candidates = manyShapes();
    std::vector<MatchInfo> infos;  // used again for every board
    size_t placements = 0, hits = 0;
    for (int i = 0; i < 200; ++i) {
        BoardGrid board = randomBoard(random, i / 200.0);
        if (i % 4 == 0) board[i % 8].assign(8, 1);  // full before anything is placed
        BoardMatch::matchAllShape(board, candidates, infos);
        const std::vector<MatchInfo> expected = matchedByStep(board, candidates);
        ASSERT_EQ(infos.size(), expected.size());
        for (size_t k = 0; k < infos.size(); ++k) {
            ASSERT_EQ(infos[k].ranges, expected[k].ranges);
            ASSERT_EQ(infos[k].cellCount, expected[k].cellCount);
            ASSERT_EQ(infos[k].boxArea, expected[k].boxArea);
            ASSERT_EQ(infos[k].matchPoints, expected[k].matchPoints);
            ASSERT_EQ(infos[k].matchCounts, expected[k].matchCounts);
            ASSERT_EQ(infos[k].matchRates, expected[k].matchRates);
            ASSERT_EQ(infos[k].canHitPoints, expected[k].canHitPoints);
            ASSERT_EQ(infos[k].hitPoints, expected[k].hitPoints);
            ASSERT_EQ(infos[k].hitRates, expected[k].hitRates);
            ASSERT_EQ(infos[k].hitCounts, expected[k].hitCounts);
            ASSERT_EQ(infos[k].hitLines, expected[k].hitLines);
            // Counted so that the test cannot pass by comparing empty lists.
            placements += infos[k].matchPoints.size();
            hits += infos[k].hitPoints.size();
        }
    }
    EXPECT_GT(placements, 10000u);
    EXPECT_GT(hits, 100u);
}

TEST(BoardMatch, BoardsOfOtherSizesAreAnalysedToTheirOwnEdge) {
    // Ten wide and three high with nine cells set: 30 - 9 leaves 21 places, and only (0, 1)
    // completes a line.
    BoardGrid board = emptyBoard(10, 3);
    board[1] = drawnBoard(".#########")[0];
    const std::vector<MatchInfo> infos = matched(board, drawnShapes({"#", "#/#/#/#", "##########"}));
    EXPECT_EQ(infos[0].matchPoints.size(), 21u);
    EXPECT_EQ(infos[0].hitPoints, (Points{{0, 1}}));
    // A range is the number of positions per axis: 10 across, and none down for a shape of four on
    // a height of three.
    EXPECT_EQ(infos[1].ranges, AlgoVec2(10, 0));
    EXPECT_TRUE(infos[1].matchPoints.empty());
    EXPECT_EQ(infos[2].hitPoints, (Points{{0, 0}, {0, 2}}));
    EXPECT_TRUE(matched({}, drawnShapes({"#"}))[0].matchPoints.empty());

    // The infos are prepared for the 8 by 8 bit board but matched on 6 by 6. The match must go by
    // the board it is given: 4 positions across times 6 rows make 24.
    const std::vector<Reshape> bar = drawnShapes({"###"});
    std::vector<MatchInfo> ofBitBoard = MatchWork::canPlaceShape(BitBoard(0), bar);
    MatchWork::allShapeMatch(emptyBoard(6, 6), bar, ofBitBoard);
    EXPECT_EQ(ofBitBoard[0].matchPoints.size(), 24u);
}

TEST(BoardMatch, TheBitFormFindsTheSamePlacements) {
    std::mt19937 random(2);
    const BoardGrid board = randomBoard(random, 0.4);
    const std::vector<Reshape> candidates = manyShapes();
    const BitBoard bits = AlgoVec2::pointsToUintCode([&] {
        Points cells;
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x)
                if (board[y][x] == 1) cells.emplace_back(x, y);
        return cells;
    }());
    std::vector<MatchInfo> infos = MatchWork::canPlaceShape(bits, candidates);
    MatchWork::allShapeMatch(bits, candidates, infos);
    const std::vector<MatchInfo> expected = matched(board, candidates);
    for (size_t k = 0; k < infos.size(); ++k) {
        EXPECT_EQ(infos[k].matchPoints, expected[k].matchPoints);
        // The bit form enters the cell count here instead of the sides touched, so only the points
        // can be compared.
        for (const int count : infos[k].matchCounts) EXPECT_EQ(count, infos[k].cellCount);
    }
}

TEST(HitWork, NeighbouringLinesDominate) {
    // The cases with three or more lines are dominant, those with one or two are not. The score
    // alone does not decide, as 2 occurs both ways. Neighbouring rows 2 and 3 score 2, while rows
    // 1 and 3, with a gap, reach only the root of 2.
    const struct {
        Points lines;
        float score;
        bool dominant;
    } cases[] = {
        {{{-1, 4}}, 0, false},
        {{{-1, 2}, {-1, 3}}, 2, false},
        {{{-1, 1}, {-1, 3}}, std::sqrt(2.0f), false},
        {{{-1, 2}, {-1, 3}, {4, -1}}, 3, true},
        {{{-1, 5}, {0, -1}, {1, -1}}, 2, true},
        {{{-1, 1}, {-1, 2}, {-1, 3}}, 3, true},
        {{{-1, 0}, {-1, 1}, {6, -1}, {7, -1}}, std::sqrt(8.0f), true},
    };
    const std::vector<Reshape> one = drawnShapes({"#"});
    for (const auto& [lines, score, dominant] : cases) {
        std::vector<MatchInfo> infos(1);
        infos[0].hitLines = {lines};
        HitWork::dominantMatch(one, infos);
        EXPECT_EQ(infos[0].dominantScores, std::vector<float>{score});
        EXPECT_EQ(infos[0].dominant, dominant);
    }
}
