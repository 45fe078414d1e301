#pragma once
// Where a triple of shapes can end when each of them must be placed snugly: with a coupling rate of at least
// 0.8, or 0.6 in the forms that end in NoHit, which also leave full lines on the board.

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct FillingTest {
    // Return every board that the triple can end on, once for each way to get there, and the blast scores.
    // Empty when the search was told to stop.
    static CoupLevelInfo fillingTest(const std::vector<int>& triple, const BoardGrid& board,
                                     const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                     const std::atomic<bool>& stopFlag);
    static CoupLevelInfo fillingTestNoHit(const std::vector<int>& triple, const BoardGrid& board,
                                          const std::vector<Reshape>& shapes,
                                          const std::vector<MatchInfo>& infos,
                                          const std::atomic<bool>& stopFlag);

    // Append the board after each snug placement. `found` tells whether there was one.
    static void setBlockForFillingTest(const Reshape& shape, BitBoard board, std::vector<BitBoard>& boards,
                                       const MatchInfo& info, bool& found);
    static void setBlockForFillingTestNoHit(const Reshape& shape, BitBoard board,
                                            std::vector<BitBoard>& boards, const MatchInfo& info,
                                            bool& found);

    // Places the shape if it fits snugly. Returns whether it does.
    static bool processBoardForFilling(int x, int y, BitBoard& board, const Reshape& shape);
    static bool processBoardForFillingNoHit(int x, int y, BitBoard& board, const Reshape& shape);

    // Returns the coupling rate of one placement.
    static float oneCouplingMatchForFilling(BitBoard board, const Reshape& shape, AlgoVec2 anchor);
};
