#pragma once

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Finds the boards that a triple of shapes can end on when each shape must be placed snugly. Snug means a
// coupling rate of at least 0.8. The functions whose names end in NoHit ask for 0.6 only and do not clear
// full lines.
struct FillingTest {
    // Returns every board that the triple can end on when all shapes are placed snugly, with the blast
    // scores. A board is listed once for each way that leads to it. The result is empty if `stopFlag` was
    // set.
    static CoupLevelInfo fillingTest(const std::vector<int>& triple, const BoardGrid& board,
                                     const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                     const std::atomic<bool>& stopFlag);
    static CoupLevelInfo fillingTestNoHit(const std::vector<int>& triple, const BoardGrid& board,
                                          const std::vector<Reshape>& shapes,
                                          const std::vector<MatchInfo>& infos,
                                          const std::atomic<bool>& stopFlag);

    // Places the shape wherever it fits snugly, and appends the board after each placement. `found` tells
    // whether the shape fits snugly anywhere.
    static void setBlockForFillingTest(const Reshape& shape, BitBoard board, std::vector<BitBoard>& boards,
                                       const MatchInfo& info, bool& found);
    static void setBlockForFillingTestNoHit(const Reshape& shape, BitBoard board,
                                            std::vector<BitBoard>& boards, const MatchInfo& info,
                                            bool& found);

    // Places the shape if it fits snugly at this position. Returns whether it was placed.
    static bool processBoardForFilling(int x, int y, BitBoard& board, const Reshape& shape);
    static bool processBoardForFillingNoHit(int x, int y, BitBoard& board, const Reshape& shape);

    // Returns the coupling rate of one placement.
    static float oneCouplingMatchForFilling(BitBoard board, const Reshape& shape, AlgoVec2 anchor);
};
