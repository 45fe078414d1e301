#pragma once
// Whether a triple of shapes leaves exactly one way through a deal, and how many boards it can reach. A
// triple is dying when it can be placed in full, and every order and every placement ends on the same board.
//
// A triple is a list of positions in the candidate list; a position may occur twice. The forms that end in
// _Bit report no anchors.

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

class DyingTest {
public:
    // Returns whether the triple is dying: all ways to place it end on the same board. Then `anchors` holds
    // the first complete placement, in placing order.
    static bool dyingTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                          const BoardGrid& board, const std::vector<Reshape>& shapes,
                          const std::vector<MatchInfo>& infos);

    // Like `dyingTest`, but empties `anchors` when the triple is dying.
    static bool dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos);

    // Like `dyingTest`, but empties `anchors` when the triple is dying, and returns false soon after another
    // thread has set `stopFlag`.
    static bool dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag);

    // Returns whether exactly one way works, or two with `twoOrders`, and all complete placements end on the
    // same board. Mode 1 counts the ordered pairs of shapes that can be placed, mode 2 the orders of all
    // three. In any other mode this is `dyingTest`.
    static bool trapTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                         const BoardGrid& board, const std::vector<Reshape>& shapes,
                         const std::vector<MatchInfo>& infos, int mode, bool twoOrders);

    // Writes how many boards the triple can reach: the three counts of `info` and `matchTotal`. Mode 1 places
    // only the first shape, mode 2 the first and the second.
    static void trapHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                             int mode);

    // Like `trapHardInfo`, but adds to the three counts. A shape adds, for each board on which it fits, also
    // the placements that it had on the boards before. `mode` is not read.
    static void trapHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                 const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                 int mode);

    // Like `trapHardInfo_Bit`, but also writes `trapHardness`: 256 less the lowest blast score of any board
    // on the way.
    static void trapHardInfo_Bit_Coup(const std::vector<int>& triple, HardLevelInfo& info,
                                      const BoardGrid& board, const std::vector<Reshape>& shapes,
                                      const std::vector<MatchInfo>& infos, int mode);

    // Returns whether the triple is dying, and lists every way to place it in `thirdPoints` and `thirdBoards`
    // of a new record. If all boards are the same, one is kept. On an open board there are more than a
    // million ways.
    static bool dyingSolutionTest(const std::vector<int>& triple, const BoardGrid& board, BoardItera& record,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);
};
