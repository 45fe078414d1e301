/*
 * Checks the outline of a set of cells and the blast score built on it, which counts the contacts
 * between filled and empty cells. Walls can count as well. The score exists for grids, point lists
 * and bit boards, and the tests hold these forms to the same result before they look at the scores
 * of single placements.
 */
#include "Classes/analysis/OutlineWork.h"

#include <gtest/gtest.h>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/Boards.h"

using Points = std::vector<AlgoVec2>;

TEST(OutlineWork, OutlinesByCase) {
    // Neighbours are listed above, below, left, right for each cell. With doubleEdge an outline
    // cell at the border appears twice. In the last case {4, 3} lies between both cells, and
    // without eachContact it is listed once, which leaves seven of eight contacts.
    const struct {
        Points cells;
        bool eachContact, onBoardOnly, doubleEdge;
        Points outline;
    } cases[] = {
        {{{3, 3}}, true, true, false, {{3, 2}, {3, 4}, {2, 3}, {4, 3}}},
        {{{0, 0}}, true, true, false, {{0, 1}, {1, 0}}},
        {{{0, 0}}, true, false, false, {{0, -1}, {0, 1}, {-1, 0}, {1, 0}}},
        {{{0, 0}}, true, true, true, {{0, 1}, {0, 1}, {1, 0}, {1, 0}}},
        {{{3, 3}, {5, 3}}, false, true, false, {{3, 2}, {3, 4}, {2, 3}, {4, 3}, {5, 2}, {5, 4}, {6, 3}}},
    };
    for (const auto& [cells, eachContact, onBoardOnly, doubleEdge, outline] : cases)
        EXPECT_EQ(OutlineWork::pointsFilledOutline(cells, eachContact, onBoardOnly, doubleEdge), outline);
}

TEST(OutlineWork, WallsCountForEmptyBorderCells) {
    BoardGrid board = emptyBoard();
    // Each of the four sides adds eight contacts, so a corner cell counts twice.
    EXPECT_EQ(OutlineWork::boardBlastScore(board, true, true, false, true), 32);
    board[0][0] = 1;  // loses its two walls and touches two cells
    EXPECT_EQ(OutlineWork::boardBlastScore(board, true, true, false, true), 32);
}

TEST(OutlineWork, EveryFormGivesTheSameBlastScore) {
    std::mt19937 random(4);
    // The empty and the full board are the extremes that the random boards cannot be relied on to
    // reach, as those keep an empty cell in each row.
    std::vector<BoardGrid> boards{emptyBoard(), BoardGrid(8, std::vector<int>(8, 1))};
    for (int i = 0; i < 50; ++i) boards.push_back(randomBoard(random, i / 50.0));
    for (const BoardGrid& board : boards) {
        const int score = OutlineWork::boardBlastScore(board, true, true, false, false);
        const BitBoard bits = BitProcess::convBoardToBit(board);
        BoardInfo_Bit info;
        OutlineWork::allFilledOutline(bits, info);
        ASSERT_EQ(OutlineWork::pointsBlastScore(BoardProcess::filledBlockOnBoard(board)), score);
        ASSERT_EQ(OutlineWork::boardBlastScore_Bit(board), score);
        ASSERT_EQ(OutlineWork::boardBlastScore_Bit(bits), score);
        ASSERT_EQ(info.outlineTotal, score);
    }
}

TEST(OutlineWork, PlacementsAreScoredWithTheShapeOnTheBoard) {
    BoardGrid board = emptyBoard();
    board[7] = drawnBoard(".#######")[0];
    const std::vector<Reshape> dot = drawnShapes({"#"});
    std::vector<MatchInfo> infos;
    BoardMatch::matchAllShape(board, dot, infos);
    OutlineWork::shapeBlastScoreAll(board, dot, infos);
    // One score for each of the 64 - 7 empty cells, in reading order: the front is the top left
    // cell, the back is the gap in row 7.
    ASSERT_EQ(infos[0].blastScores.size(), 57u);
    EXPECT_EQ(infos[0].blastScores.back(), 8);  // completes the row, which stays
    EXPECT_EQ(infos[0].blastRests.back(), 248);
    // The seven cells of row 7 touch seven cells above and the gap beside them, and the dot in the
    // corner adds two.
    EXPECT_EQ(infos[0].blastScores.front(), 8 + 2);

    const BoardGrid large = emptyBoard(12, 12);  // more cells than a bit board has room for
    BoardMatch::matchAllShape(large, dot, infos);
    OutlineWork::shapeBlastScoreAll(large, dot, infos);
    // The last cell is a corner with two neighbours. The infos of the smaller board must have been
    // replaced.
    EXPECT_EQ(infos[0].blastScores.back(), 2);
}
