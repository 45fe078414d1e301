#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Tests one shape at one position: whether it fits and which lines it completes. Can also place the shape
// there and clear these lines.
struct MatchForTest {
    // Returns whether all cells of the shape are empty at this position. The shape's box must lie on the
    // board there.
    static bool matchTest(int x, int y, const BoardGrid& board, const Reshape& shape);
    static bool matchTest(int x, int y, BitBoard board, const Reshape& shape);

    // Returns whether a shape that was placed at this position has completed any lines. The board must
    // already hold the shape. Only checks lines that pass through the shape's box, and appends the full ones
    // to `lines`.
    static bool hitTest(int x, int y, const BoardGrid& board, const Reshape& shape,
                        std::vector<AlgoVec2>& lines);
    // Returns whether any line would be full with the shape at this position. The board must not hold the
    // shape yet. `lines` receives the cells of all full lines.
    static bool hitTest(int x, int y, BitBoard board, const Reshape& shape, BitBoard& lines);

    static void processHit(BoardGrid& board, const std::vector<AlgoVec2>& lines);
    static void processHit(BitBoard& board, BitBoard lines);

    // Places the shape and clears full lines. Returns false and changes nothing when it does not fit.
    static bool processBoard(int x, int y, BitBoard& board, const Reshape& shape);
};
