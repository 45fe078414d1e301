#pragma once
// Whether a triple of shapes leaves exactly one way through a deal, and how many boards it can reach. A
// triple is dying when it can be placed in full, and every order and every placement ends on the same board.
//
// A triple is a list of positions in the candidate list; a position may occur twice. The forms that end in
// _Bit play on bit boards and report no anchors.

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

class DyingTest {
public:
    // On true `anchors` holds the first complete placement, in placing order.
    static bool dyingTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                          const BoardGrid& board, const std::vector<Reshape>& shapes,
                          const std::vector<MatchInfo>& infos);

    // On true `anchors` is emptied.
    static bool dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos);

    // False soon after another thread has set `stopFlag`.
    static bool dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag);

    // Whether exactly one way works, or two with `twoOrders`, and no two complete placements end differently.
    // Mode 1 counts the ordered pairs that can be placed, mode 2 the complete orders; in any other mode this
    // is `dyingTest`.
    static bool trapTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                         const BoardGrid& board, const std::vector<Reshape>& shapes,
                         const std::vector<MatchInfo>& infos, int mode, bool twoOrders);

    // Replaces the three counts and `matchTotal`. Mode 1 looks at first shapes only, mode 2 at first and
    // second.
    static void trapHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                             int mode);

    // Adds to the three counts, in which a board weighs more the later it is found, and writes `matchTotal`.
    static void trapHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                 const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                 int mode);

    // The same, and writes `trapHardness`: 256 less the lowest blast score of any board on the way.
    static void trapHardInfo_Bit_Coup(const std::vector<int>& triple, HardLevelInfo& info,
                                      const BoardGrid& board, const std::vector<Reshape>& shapes,
                                      const std::vector<MatchInfo>& infos, int mode);

    // `dyingTest` that lists every way to place the three in a fresh record: `thirdPoints` and `thirdBoards`,
    // of which one is left if all are the same. On an open board there are more than a million.
    static bool dyingSolutionTest(const std::vector<int>& triple, const BoardGrid& board, BoardItera& record,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);
};
