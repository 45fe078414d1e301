#pragma once
// Operations on bit boards: conversions, full lines, moves.
//
// Two numberings of the cells are in use. convBoardToBit and convUint64ToBoard keep the board numbering,
// in which shapes are put on boards. convBoardToUint64 and convBitToBoard turn the board by half a turn:
// good for comparing and rating boards, wrong for placing a shape.

#include <algorithm>
#include <vector>

#include "Classes/analysis/Board64.h"

struct BitProcess {
    static BitBoard encodingPoints(const std::vector<AlgoVec2>& points);
    static std::vector<AlgoVec2> decodingPoints(BitBoard cells);

    // Only cells holding 1 are filled.
    static BitBoard convBoardToBit(const BoardGrid& board);
    static BitBoard convBoardToUint64(const BoardGrid& board);
    // Filled cells become 1, the others 0.
    static BoardGrid convUint64ToBoard(BitBoard board);
    static BoardGrid convBitToBoard(BitBoard board);

    // Whether the row (-1, r) or the column (c, -1) is full.
    static bool boardRankFilledCheck(BitBoard board, AlgoVec2 line);

    // Whether some line is full; `lines` receives the cells of all full lines.
    static bool boardRanksFilledCheck(BitBoard board, BitBoard& lines) {
        if (boardIsOneWord()) {
            const auto word = static_cast<uint64_t>(board);
            lines = board64::fullRows(word) | board64::fullColumns(word);
        } else {
            lines = fullLines(board);
        }
        return lines != 0;
    }

    // Empties all full rows and columns at once and returns the board.
    static BitBoard& boardPointsCheckAndHitting(BitBoard& board) {
        BitBoard lines;
        if (boardRanksFilledCheck(board, lines)) board &= ~lines;
        return board;
    }

    // Adds the cells and returns how many of them are new.
    static int boardPointsFillingWithCounts(BitBoard& board, BitBoard cells) {
        const int added = bitCount(cells & ~board);
        board |= cells;
        return added;
    }

    // Whether the cells stay on the board when they are moved by the offset.
    static bool pointsOffsetSafe(const BitBoard& cells, AlgoVec2 offset) {
        return pointsOffsetSafe_2(cells, offset);
    }
    static bool pointsOffsetSafe_2(const BitBoard& cells, AlgoVec2 offset) {
        const BoardMasks& masks = boardMasks();
        return (cells & (endOf(masks.leftColumns, masks.width, offset.x) |
                         endOf(masks.topRows, masks.height, offset.y))) == 0;
    }

    // Moves a pattern whose corner is bit 0 so that the corner lies beside the point: up left of it (which
    // takes a set in the outline numbering to where the shape's corner is at the point), left, right, above
    // or below. The edges of the board are not checked.
    static BitBoard& pointsOffsetShapeOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x - 1, point.y - 1);
    }
    static BitBoard& pointsOffsetLeftOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x - 1, point.y);
    }
    static BitBoard& pointsOffsetRightOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x + 1, point.y);
    }
    static BitBoard& pointsOffsetAboveOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x, point.y - 1);
    }
    static BitBoard& pointsOffsetBelowOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x, point.y + 1);
    }

private:
    static BitBoard fullLines(BitBoard board);

    // The lines that a move by `steps` takes off the board: the last ones, or the first when it is negative.
    static BitBoard endOf(const std::array<BitBoard, 129>& firstLines, int count, int steps) {
        count = std::min(count, 128);
        return steps > 0 ? firstLines[count] & ~firstLines[std::max(count - steps, 0)]
                         : firstLines[std::min(-steps, count)];
    }
    static BitBoard& moveTo(BitBoard& pattern, int x, int y) {
        return pattern = moved(pattern, x + y * BOARD_X.load(std::memory_order_relaxed));
    }
};
