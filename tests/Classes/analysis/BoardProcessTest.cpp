/*
 * Checks the ways of putting a shape on a board against each other: on grids, on bit boards, with
 * the sequence of placements recorded, with boards only, and as a bare yes or no. The first test
 * traces one placement by hand, with and without line clearing. The second runs the forms side by
 * side on random boards, and the third shows how the flag behaves when several calls add to the
 * same lists.
 */
#include "Classes/analysis/BoardProcess.h"

#include <gtest/gtest.h>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/Boards.h"
#include "Classes/analysis/MatchWork.h"

TEST(BoardProcess, ARowAndAColumnAreClearedTogether) {
    BoardGrid board = emptyBoard();
    // After the gap is cut below, column 0 has seven filled cells, row 7 has five, and x 5, y 2 is
    // alone: 13 in all. The bar makes 16 and completes the row and the column at once, so only the
    // lone cell is left. Points are {x, y}, grids are board[y][x].
    for (int i = 0; i < 8; ++i) board[i][0] = board[7][i] = 1;
    board[2][5] = 1;
    board[7][0] = board[7][1] = board[7][2] = -1;
    const Reshape bar = drawnShapes({"###"})[0];

    BoardGrid hit, noHit;
    BoardProcess::setBlockOnBoardOnePoint(bar, board, hit, {0, 7});
    BoardProcess::setBlockOnBoardOnePointNoHit(bar, board, noHit, {0, 7});

    EXPECT_EQ(BoardProcess::filledBlockOnBoard(noHit).size(), 16u);
    EXPECT_EQ(BoardProcess::filledBlockOnBoard(hit), (std::vector<AlgoVec2>{{5, 2}}));
    // The same grid is input and output here, so lines must be judged before any cell is lost.
    BoardProcess::setBlockOnBoardOnePoint(bar, board, board, {0, 7});
    EXPECT_EQ(board, hit);
}

TEST(BoardProcess, GridsAndBitBoardsLeadToTheSameBoards) {
    std::mt19937 random(3);
    const std::vector<Reshape> candidates = manyShapes();
    for (int i = 0; i < 60; ++i) {
        const BoardGrid board = randomBoard(random, 0.3 + i / 100.0);
        const BitBoard bits = BitProcess::convBoardToBit(board);
        const std::vector<MatchInfo> infos = MatchWork::canPlaceShape(board, candidates);
        for (size_t k = 0; k < candidates.size(); ++k) {
            std::vector<BoardProcess::Sequence> sequences, bitSequences;
            std::vector<BoardGrid> boards;
            std::vector<BitBoard> bitBoards, onlyBoards;
            // The grid form with a prefix leaves a flag alone that is already true, so placed has
            // to start as false. The others start as true to show that they write false
            // themselves.
            bool placed = false, bitPlaced = true, checked = true, onlyPlaced = true;
            BoardProcess::setBlockOnBoard(candidates[k], {{9, 9}}, board, sequences, boards, infos[k],
                                          placed);
            BoardProcess::setBlockOnBoard(candidates[k], {{9, 9}}, bits, bitSequences, bitBoards, infos[k],
                                          bitPlaced);
            BoardProcess::setBlockOnBoardOnlyBoard(candidates[k], bits, onlyBoards, infos[k], onlyPlaced);
            BoardProcess::setBlockOnBoardOnlyCheck(candidates[k], bits, infos[k], checked);
            ASSERT_EQ(sequences, bitSequences);
            ASSERT_TRUE(bitBoards == onlyBoards);
            ASSERT_EQ(boards.size(), bitBoards.size());
            for (size_t n = 0; n < boards.size(); ++n)
                ASSERT_TRUE(BitProcess::convBoardToBit(boards[n]) == bitBoards[n]);
            ASSERT_EQ(placed, !boards.empty());
            ASSERT_EQ(bitPlaced, placed);
            ASSERT_EQ(onlyPlaced, placed);
            ASSERT_EQ(checked, placed);
        }
    }
}

TEST(BoardProcess, OneFlagServesManyBoardsWhenAPrefixIsGiven) {
    const std::vector<Reshape> square = drawnShapes({"##/##"});
    const BoardGrid full(8, std::vector<int>(8, 1));
    // Taken from the full board, this info offers no place, yet the first call below still finds 7
    // * 7 = 49 on the empty board.
    const MatchInfo info = MatchWork::canPlaceShape(full, square)[0];
    std::vector<BoardProcess::Sequence> sequences;
    std::vector<BoardGrid> boards;
    bool placed = false;
    BoardProcess::setBlockOnBoard(square[0], {{1, 1}}, emptyBoard(), sequences, boards, info, placed);
    BoardProcess::setBlockOnBoard(square[0], {{1, 1}}, full, sequences, boards, info, placed);
    EXPECT_TRUE(placed);
    // Without a prefix the flag is written anew, so the earlier true is lost.
    BoardProcess::setBlockOnBoard(square[0], full, sequences, boards, info, placed);
    EXPECT_FALSE(placed);
    EXPECT_EQ(boards.size(), 49u);
}
