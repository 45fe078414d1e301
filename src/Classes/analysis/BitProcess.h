#pragma once

#include <algorithm>
#include <vector>

#include "Classes/analysis/Board64.h"

// Operations on bit boards: conversions, full lines, moves.
//
// convBoardToBit and convUint64ToBoard use the board numbering, in which shapes are put on boards.
// convBoardToUint64 and convBitToBoard turn the board by half a turn. A turned board can be compared and
// rated, but shapes must not be placed on it.
struct BitProcess {
    static BitBoard encodingPoints(const std::vector<AlgoVec2>& points);
    static std::vector<AlgoVec2> decodingPoints(BitBoard cells);

    // Returns the cells that hold 1, in the board numbering.
    static BitBoard convBoardToBit(const BoardGrid& board);
    // Returns the cells that hold 1, with the board turned by half a turn.
    static BitBoard convBoardToUint64(const BoardGrid& board);
    // Converts a bit board to a grid, with 1 in the filled cells and 0, not -1, in the empty ones.
    static BoardGrid convUint64ToBoard(BitBoard board);
    // Returns the board as a grid, turned by half a turn. Filled cells hold 1, empty ones 0, not -1.
    static BoardGrid convBitToBoard(BitBoard board);

    // Returns whether one line is full: the row (-1, r) or the column (c, -1).
    static bool boardRankFilledCheck(BitBoard board, AlgoVec2 line);

    // Returns whether any line is full. `lines` receives the cells of all full lines.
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

    // Adds `cells` to the board and returns how many of them were empty before.
    static int boardPointsFillingWithCounts(BitBoard& board, BitBoard cells) {
        const int added = bitCount(cells & ~board);
        board |= cells;
        return added;
    }

    // Returns whether all cells stay on the board when they are moved by `offset`.
    static bool pointsOffsetSafe(const BitBoard& cells, AlgoVec2 offset) {
        return pointsOffsetSafe_2(cells, offset);
    }
    static bool pointsOffsetSafe_2(const BitBoard& cells, AlgoVec2 offset) {
        const BoardMasks& masks = boardMasks();
        return (cells & (endOf(masks.leftColumns, masks.width, offset.x) |
                         endOf(masks.topRows, masks.height, offset.y))) == 0;
    }

    // Converts a shape's outline from the outline numbering to the board numbering. The shape's top left
    // corner is at the point. Does not check whether the outline stays on the board.
    static BitBoard& pointsOffsetShapeOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x - 1, point.y - 1);
    }
    // Moves a set of cells so that its bit 0 comes to the cell left of the point. Does not check whether the
    // cells stay on the board.
    static BitBoard& pointsOffsetLeftOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x - 1, point.y);
    }
    // Moves a set of cells so that its bit 0 comes to the cell right of the point. Does not check whether the
    // cells stay on the board.
    static BitBoard& pointsOffsetRightOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x + 1, point.y);
    }
    // Moves a set of cells so that its bit 0 comes to the cell above the point. Does not check whether the
    // cells stay on the board.
    static BitBoard& pointsOffsetAboveOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x, point.y - 1);
    }
    // Moves a set of cells so that its bit 0 comes to the cell below the point. Does not check whether the
    // cells stay on the board.
    static BitBoard& pointsOffsetBelowOutline(BitBoard& pattern, AlgoVec2 point) {
        return moveTo(pattern, point.x, point.y + 1);
    }

private:
    static BitBoard fullLines(BitBoard board);

    // Returns the cells that would leave the board if all cells moved by `steps` lines: the last lines of the
    // board, or the first ones if `steps` is negative. firstLines[n] holds the cells of the first n lines.
    static BitBoard endOf(const std::array<BitBoard, 129>& firstLines, int count, int steps) {
        count = std::min(count, 128);
        return steps > 0 ? firstLines[count] & ~firstLines[std::max(count - steps, 0)]
                         : firstLines[std::min(-steps, count)];
    }
    static BitBoard& moveTo(BitBoard& pattern, int x, int y) {
        return pattern = moved(pattern, x + y * BOARD_X.load(std::memory_order_relaxed));
    }
};
