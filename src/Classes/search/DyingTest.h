#pragma once

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Tells whether a triple of shapes is dying, and how many boards it can reach. A triple is dying when it can
// be placed in full, and every order and every placement ends on the same board.
//
// A triple is a list of positions in the candidate list; a position may occur twice. The functions whose
// names end in _Bit do not tell where the shapes were placed.
class DyingTest {
public:
    // Returns whether the triple is dying: all ways to place it end on the same board. If so, writes the
    // first complete placement to `anchors`, in placing order.
    static bool dyingTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                          const BoardGrid& board, const std::vector<Reshape>& shapes,
                          const std::vector<MatchInfo>& infos);

    // Returns whether the triple is dying: all ways to place it end on the same board. If so, empties
    // `anchors`.
    static bool dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos);

    // Returns whether the triple is dying: all ways to place it end on the same board. If so, empties
    // `anchors`. Returns false soon after another thread has set `stopFlag`.
    static bool dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag);

    // Returns whether the shapes fit in exactly one order (with `twoOrders`, in exactly two) and cannot end
    // on different boards. Mode 2 counts the orders of all three shapes, mode 1 those of any two of them. Any
    // other mode does the same as `dyingTest`.
    static bool trapTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                         const BoardGrid& board, const std::vector<Reshape>& shapes,
                         const std::vector<MatchInfo>& infos, int mode, bool twoOrders);

    // Counts the boards that the triple can reach, and writes the results to the three counts of `info` and
    // to `matchTotal`. Mode 1 places only the first shape, mode 2 the first and the second.
    static void trapHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                             int mode);

    // Adds the number of boards that the triple can reach to the three counts of `info`, and sets
    // `matchTotal`. Unlike `trapHardInfo`, counts boards after the second and the third shape more than once.
    // `mode` is not read.
    static void trapHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                 const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                 int mode);

    // Like `trapHardInfo_Bit`, but also writes `trapHardness`: 256 minus the lowest blast score of any board
    // on the way.
    static void trapHardInfo_Bit_Coup(const std::vector<int>& triple, HardLevelInfo& info,
                                      const BoardGrid& board, const std::vector<Reshape>& shapes,
                                      const std::vector<MatchInfo>& infos, int mode);

    // Returns whether the triple is dying, and lists every way to place it in `thirdPoints` and `thirdBoards`
    // of `record`, which must be new. If all boards are the same, `thirdBoards` keeps only one. On an open
    // board there are more than a million ways.
    static bool dyingSolutionTest(const std::vector<int>& triple, const BoardGrid& board, BoardItera& record,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);
};
