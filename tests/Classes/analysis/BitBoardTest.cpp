/*
 * Checks the bit form of a board, one bit per cell, against plain coordinates. Board, outline and
 * reversed numbering choose that bit differently, so a code must be read with the numbering it was
 * made with. `BoardSize` switches the shared masks for its scope, so the side length is state that
 * mask checks depend on.
 */
#include "Classes/analysis/BitBoard.h"

#include <gtest/gtest.h>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/Boards.h"

TEST(BitBoard, ANewSizeLeavesTheMasksOfOlderSearchesAlone) {
    // `older` must still show rows of 8 while the shared masks show 5. Leaving the block brings
    // back 8. A border has 4 * side - 4 cells: 16, then 28.
    const BoardMasks& older = boardMasks();
    {
        const BoardSize size(5);
        EXPECT_TRUE(ROW_BITCODE[1] == BitBoard(0x1f) << 5);
        EXPECT_TRUE(COL_BITCODE[5] == 0);
        EXPECT_EQ(bitCount(ALL_BORDER), 16);
        EXPECT_TRUE(older.rows[1] == 0xff00);
    }
    EXPECT_TRUE(ROW_BITCODE[7] == BitBoard(0xff) << 56);
    EXPECT_TRUE(COL_BITCODE[1] == 0x0202020202020202);
    EXPECT_EQ(bitCount(ALL_BORDER), 28);
}

TEST(BitBoard, PointsHaveABoardNumberAndAnOutlineNumber) {
    // The outline number shifts both coordinates by one to make room for -1, in rows of 8: (5, 5)
    // gives 6 * 8 + 6 = 54.
    EXPECT_TRUE(AlgoVec2::pointsToUintCodeForOutline({{-1, -1}, {5, 5}}) == (BitBoard(1) << 54 | 1));
    const std::vector<AlgoVec2> corners{{0, 0}, {7, 7}};
    EXPECT_EQ(AlgoVec2::unitCodeToPoints(AlgoVec2::pointsToUintCode(corners)), corners);
    // Fractions are cut toward zero, so -0.7 becomes 0, not -1.
    EXPECT_EQ(AlgoVec2(engine::Vec2(2.9f, -0.7f)), AlgoVec2(2, 0));
}

TEST(BitBoard, OnlyTheReverseNumberingTurnsTheBoard) {
    BoardGrid board = emptyBoard();
    board[0][0] = 1;
    board[3][4] = 2;  // not a filled cell

    const BitBoard straight = BitProcess::convBoardToBit(board);
    const BitBoard turned = BitProcess::convBoardToUint64(board);

    EXPECT_TRUE(straight == 1);
    EXPECT_TRUE(turned == BitBoard(1) << 63);
    // Readers and writers pair crosswise: `convUint64ToBoard` undoes `convBoardToBit`, and
    // `convBitToBoard` undoes `convBoardToUint64`.
    EXPECT_EQ(BitProcess::convUint64ToBoard(straight), BitProcess::convBitToBoard(turned));
    EXPECT_EQ(BitProcess::convUint64ToBoard(straight)[0], (std::vector<int>{1, 0, 0, 0, 0, 0, 0, 0}));
}

TEST(BitBoard, CrossingFullLinesAreClearedTogetherOnBoardsOfAnySize) {
    for (const int side : {8, 5, 10}) {
        const BoardSize size(side);
        // Row and column share one cell, hence 2 * side - 1 below. Clearing one line before
        // looking for the next would leave the other incomplete.
        const BitBoard cross = ROW_BITCODE[2] | COL_BITCODE[4];
        BitBoard board = cross | 1, lines = 0;

        EXPECT_TRUE(BitProcess::boardRankFilledCheck(board, {-1, 2}));
        EXPECT_FALSE(BitProcess::boardRankFilledCheck(board, {-1, -1}));
        EXPECT_TRUE(BitProcess::boardRanksFilledCheck(board, lines));
        EXPECT_EQ(bitCount(lines), 2 * side - 1);
        EXPECT_TRUE(BitProcess::boardPointsCheckAndHitting(board) == 1) << side;
    }
}

TEST(BitBoard, AMoveIsSafeWhenEveryCellStaysOnTheBoard) {
    for (const AlgoVec2 cell : {AlgoVec2(0, 0), AlgoVec2(6, 1), AlgoVec2(3, 7)})
        for (int dx = -9; dx <= 9; ++dx)
            for (int dy = -9; dy <= 9; ++dy) {
                // Worked out in coordinates, since a shifted bit can slip from the end of one row
                // into the next.
                const AlgoVec2 end = cell + AlgoVec2(dx, dy);
                const bool stays = end.x >= 0 && end.x < 8 && end.y >= 0 && end.y < 8;
                ASSERT_EQ(BitProcess::pointsOffsetSafe_2(cell.pointToUintCode(), {dx, dy}), stays)
                    << cell.x << ' ' << cell.y << ' ' << dx << ' ' << dy;
            }
}

TEST(BitBoard, AnOutlineMovesToWhereItsShapeLies) {
    const Reshape corner = drawnShapes({"#./##"})[0];
    // The shape's gap is (1, 0), board code 2; moved by (3, 4) it lands on (4, 4).
    BitBoard gap = corner.innerOutlineCode;
    EXPECT_TRUE(BitProcess::pointsOffsetShapeOutline(gap, {3, 4}) == AlgoVec2(4, 4).pointToUintCode());
    EXPECT_TRUE(BitProcess::pointsOffsetShapeOutline(gap = corner.innerOutlineCode, {0, 0}) == 2);

    BitBoard board = 0b0110;
    EXPECT_EQ(BitProcess::boardPointsFillingWithCounts(board, 0b1111), 2);
    EXPECT_TRUE(board == 0b1111);
}
