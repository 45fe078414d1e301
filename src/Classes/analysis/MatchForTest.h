#pragma once
// One shape at one position: does it fit, which lines does it complete, and what is left without them.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct MatchForTest {
    // Whether the shape lies on empty cells. The position must keep the shape's box on the board.
    static bool matchTest(int x, int y, const BoardGrid& board, const Reshape& shape);
    static bool matchTest(int x, int y, BitBoard board, const Reshape& shape);

    // Whether lines are full with the shape at this position. The grid already holds the shape, and only
    // lines through the shape's box are looked at and appended; the bit board does not hold it yet, and
    // `lines` receives the cells of every full line.
    static bool hitTest(int x, int y, const BoardGrid& board, const Reshape& shape,
                        std::vector<AlgoVec2>& lines);
    static bool hitTest(int x, int y, BitBoard board, const Reshape& shape, BitBoard& lines);

    static void processHit(BoardGrid& board, const std::vector<AlgoVec2>& lines);
    static void processHit(BitBoard& board, BitBoard lines);

    // Places the shape and clears full lines, or returns false when it does not fit.
    static bool processBoard(int x, int y, BitBoard& board, const Reshape& shape);
};
