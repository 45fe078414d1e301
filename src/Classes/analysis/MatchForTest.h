#pragma once
// One shape at one position: does it fit, which lines does it complete, and what is left without them.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct MatchForTest {
    // Returns whether the shape lies on empty cells at this position. Its box must lie on the board there.
    static bool matchTest(int x, int y, const BoardGrid& board, const Reshape& shape);
    static bool matchTest(int x, int y, BitBoard board, const Reshape& shape);

    // Returns whether the shape completes lines, on a grid that already holds it at this position. Only lines
    // through the shape's box are looked at; `lines` receives the full ones in addition to what it holds.
    static bool hitTest(int x, int y, const BoardGrid& board, const Reshape& shape,
                        std::vector<AlgoVec2>& lines);
    // Returns whether any line is full once the shape is placed at this position; the board does not hold it
    // yet. `lines` receives the cells of all full lines.
    static bool hitTest(int x, int y, BitBoard board, const Reshape& shape, BitBoard& lines);

    static void processHit(BoardGrid& board, const std::vector<AlgoVec2>& lines);
    static void processHit(BitBoard& board, BitBoard lines);

    // Places the shape and clears full lines. Returns false and changes nothing when it does not fit.
    static bool processBoard(int x, int y, BitBoard& board, const Reshape& shape);
};
