/*
 * Judges triples of shapes by trying their orders and placements in full. `ending` tells whether
 * they lead to no final board, one or several, and the dying and trap tests decide from that, in
 * some modes together with a count of workable orders. `addHardness` walks the same tree to count
 * reachable boards for the hardness figures. `onFastestBoard` chooses the board form and hands
 * over the chosen shapes, so the helpers are templates that work on either form. The remaining
 * functions pass their work to `DeathTest`.
 */
#include "Classes/search/DyingTest.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "Classes/analysis/DeathTest.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/analysis/Placing.h"
#include "Classes/search/ResultTest.h"

using namespace placing;

namespace {

// `Stopped` means that the search was cut short, so nothing is known about the number of endings.
enum class Ending { None, One, Several, Stopped };

// Tells how placing all three shapes can end: on one board, on several boards, or not at all because they do
// not fit. Returns `Stopped` if `stopFlag` was set meanwhile. `anchors` receives the first way found.
template <class Board, class Shape>
Ending ending(const Board& board, const std::vector<Shape>& shapes, std::vector<AlgoVec2>& anchors,
              const std::atomic<bool>& stopFlag) {
    std::optional<Board> end;
    // Relaxed order is enough, because the flag guards no other data. Returning true from the
    // callbacks unwinds the nested searches quickly once it is set.
    const auto stopped = [&] { return stopFlag.load(std::memory_order_relaxed); };
    const bool several = someOrder(shapes.size(), [&](size_t a, size_t b, size_t c) {
        return stopped() || leadsTo(board, shapes[a], [&](const Board& one, AlgoVec2 first) {
                   return stopped() || leadsTo(one, shapes[b], [&](const Board& two, AlgoVec2 second) {
                              return stopped() ||
                                     leadsTo(two, shapes[c], [&](const Board& three, AlgoVec2 third) {
                                         // Only a final board that differs from the first one ends
                                         // the search. Two orders that fill the same cells and
                                         // clear the same lines give equal boards and still count
                                         // as one ending.
                                         if (end) return three != *end;
                                         end = three;
                                         anchors = {first, second, third};
                                         return false;
                                     });
                          });
               });
    });
    // Must be checked before `several`: a stop also makes the callbacks return true, which would
    // otherwise look like a second ending.
    if (stopped()) return Ending::Stopped;
    return !end ? Ending::None : several ? Ending::Several : Ending::One;
}

// The counts are summed in 64 bits, since the running sums can outgrow an int. A count of
// 3,000,000,000 becomes 2,147,483,647.
int clamped(int64_t count) {
    return static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
}

// The two overloads let `addHardness` rate a board without knowing which form it has.
int blastScore(uint64_t board) {
    return board64::blastScore(board);
}
int blastScore(const BoardGrid& board) {
    return OutlineWork::boardBlastScore_Bit(board);
}

// Adds the number of boards that the shapes can reach to the counts of `info`. Boards after the second and
// the third shape are counted more than once. With `lowestScore`, also finds the lowest blast score of these
// boards.
template <class Board, class Shape>
void addHardness(const Board& board, const std::vector<Shape>& shapes, HardLevelInfo& info,
                 int* lowestScore = nullptr) {
    // Starts from the counts already in `info`, so repeated calls with the same record add up. The
    // caller must reset it for a fresh count.
    int64_t first = info.firstCount, second = info.secondCount, third = info.thirdCount, followUps = 0;
    const auto rate = [&](const Board& reached, AlgoVec2) {
        *lowestScore = std::min(*lowestScore, blastScore(reached));
        // Returning false keeps the walk going, so every placement is rated.
        return false;
    };
    const size_t count = shapes.size();
    std::vector<int64_t> thirds(count);  // for each shape, the number of its placements when it comes third
    for (size_t a = 0; a < count; ++a) {
        const int firsts = places(board, shapes[a]);
        if (firsts == 0) continue;
        first += firsts;
        if (lowestScore) leadsTo(board, shapes[a], rate);
        for (size_t b = 0; b < count; ++b) {
            if (b == a) continue;
            ++followUps;
            int64_t seconds = 0;
            // The running sums belong to one pair of first and second shape, so they start again
            // at 0 for each pair.
            std::ranges::fill(thirds, 0);
            leadsTo(board, shapes[a], [&](const Board& one, AlgoVec2) {
                const int found = places(one, shapes[b]);
                seconds += found;
                // Adds the running sum, not just `found`. If three placements of the first shape
                // leave 2, 0 and 3 places for the second, the sums are 2 and 5 and `second` grows
                // by 7, not 5.
                if (found > 0) second += seconds;
                return leadsTo(one, shapes[b], [&](const Board& two, AlgoVec2 anchor) {
                    if (lowestScore) rate(two, anchor);
                    for (size_t c = 0; c < count; ++c) {
                        if (c == a || c == b) continue;
                        const int found = places(two, shapes[c]);
                        if (found == 0) continue;
                        ++followUps;
                        // Works as for the second shape, but the sum runs over all boards reached
                        // by this pair: finds of 1 and then 4 add 1 and 5.
                        thirds[c] += found;
                        third += thirds[c];
                        if (lowestScore) leadsTo(two, shapes[c], rate);
                    }
                    return false;
                });
            });
        }
    }
    info.firstCount = clamped(first);
    info.secondCount = clamped(second);
    info.thirdCount = clamped(third);
    // Takes off one for each follow-up step counted above. If only one of three shapes fits, in 5
    // places, and nothing fits after it, the two pairs tried make this 5 - 2 = 3. The unclamped
    // sums are used, so the subtraction is not distorted by the limit.
    info.matchTotal = clamped(first + second + third - followUps);
}

}  // namespace

// Mode 0 demands exactly one final board and, on success, stores the way to it in `anchors`.
bool DyingTest::dyingTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                          const BoardGrid& board, const std::vector<Reshape>& shapes,
                          const std::vector<MatchInfo>& infos) {
    return trapTest(triple, anchors, board, shapes, infos, 0, false);
}

bool DyingTest::dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos) {
    // The `false` becomes a temporary atomic that lives until the call returns, so this search is
    // never stopped early.
    return dyingTest_Bit(triple, anchors, board, shapes, infos, false);
}

bool DyingTest::dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>&, const std::atomic<bool>& stopFlag) {
    return onFastestBoard(triple, board, shapes, [&](const auto& start, const auto& chosen) {
        std::vector<AlgoVec2> way;
        // A stopped search counts as a failure, like no ending or several. `anchors` is then left
        // untouched, while a success empties it: this version reports no placements.
        if (ending(start, chosen, way, stopFlag) != Ending::One) return false;
        anchors.clear();
        return true;
    });
}

// Modes 1 and 2 also count orders: mode 1 the ordered pairs that can be placed one after the
// other, mode 2 the orders of all three shapes. Every other value asks only for a single ending.
bool DyingTest::trapTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                         const BoardGrid& board, const std::vector<Reshape>& shapes,
                         const std::vector<MatchInfo>&, int mode, bool twoOrders) {
    return onFastestBoard(triple, board, shapes, [&](const auto& start, const auto& chosen) {
        std::vector<AlgoVec2> way;
        const Ending end = ending(start, chosen, way, false);
        if (mode != 1 && mode != 2) {
            if (end == Ending::One) anchors = way;
            return end == Ending::One;
        }
        int ways = 0;
        if (mode == 1)
            for (size_t a = 0; a < chosen.size(); ++a)
                for (size_t b = 0; b < chosen.size(); ++b)
                    ways += a != b && canPlace(start, chosen[a], chosen[b]);
        else
            someOrder(chosen.size(), [&](size_t a, size_t b, size_t c) {
                // Each workable order counts once, however many placements it allows. Returning
                // false makes `someOrder` go through the rest.
                ways += canPlace(start, chosen[a], chosen[b], chosen[c]);
                return false;
            });
        // No ending at all is accepted too, so in mode 1 the third shape need not fit. If just the
        // pairs (0, 1) and (1, 0) work, `ways` is 2, which passes with `twoOrders` and fails
        // without it. `anchors` is not written in these modes.
        return end != Ending::Several && ways == (twoOrders ? 2 : 1);
    });
}

void DyingTest::trapHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                             int mode) {
    DeathTest::deathHardInfo(triple, info, board, shapes, infos, mode);
}

void DyingTest::trapHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                 const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&, int) {
    onFastestBoard(triple, board, shapes,
                   [&](const auto& start, const auto& chosen) { addHardness(start, chosen, info); });
}

void DyingTest::trapHardInfo_Bit_Coup(const std::vector<int>& triple, HardLevelInfo& info,
                                      const BoardGrid& board, const std::vector<Reshape>& shapes,
                                      const std::vector<MatchInfo>&, int) {
    // Starting at 256 keeps the hardness from going below 0 and makes it 0 when no board can be
    // reached. A lowest score of 30 gives 226, so tidier reachable boards mean a higher value.
    int lowestScore = 256;
    onFastestBoard(triple, board, shapes, [&](const auto& start, const auto& chosen) {
        addHardness(start, chosen, info, &lowestScore);
    });
    info.trapHardness = 256 - lowestScore;
}

bool DyingTest::dyingSolutionTest(const std::vector<int>& triple, const BoardGrid& board, BoardItera& record,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos) {
    // Must run first, because the comparison below reads the `thirdBoards` of the record passed in
    // here. Its own return value plays no part in the result.
    DeathTest::deathSolutionTest(triple, board, record, shapes, infos);
    return ResultTest::whetherSameBoard(record.thirdBoards);
}
