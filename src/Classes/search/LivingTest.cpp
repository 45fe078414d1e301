/*
 * Decides by exhaustive search whether a player can get stuck with a triple, and fills in figures
 * about its difficulty. livingTest_Bit hands the board and the chosen shapes to alwaysFit, which
 * places one shape after another and looks for a board on which a remaining shape has no room. The
 * other tests need no such search: surviveTest looks only at the board as it is.
 */
#include "Classes/search/LivingTest.h"

#include <algorithm>

#include "Classes/analysis/Placing.h"
#include "Classes/search/DyingTest.h"

using namespace placing;

namespace {

// Returns whether all shapes that are not on the board yet will fit, in whatever order and wherever they are
// placed. `placed` and `alsoPlaced` are the positions of the shapes that are already on the board.
template <class Board, class Shape>
bool alwaysFit(const Board& board, const std::vector<Shape>& shapes, const std::atomic<bool>& stopFlag,
               int placed = -1, int alsoPlaced = -1) {
    // A stop counts as a failure. The caller negates this false and takes it for a blocked board,
    // so it returns false too, and the whole recursion unwinds quickly.
    if (stopFlag.load(std::memory_order_relaxed)) return false;
    const int count = static_cast<int>(shapes.size());
    // This check comes before the recursion because a single shape without room settles the
    // answer: the player could place the others first or be stuck at once.
    for (int i = 0; i < count; ++i)
        if (i != placed && i != alsoPlaced && !canPlace(board, shapes[i])) return false;
    // Two shapes are on the board, and the loop above has just shown that the third one fits.
    if (alsoPlaced >= 0) return true;

    for (int i = 0; i < count; ++i) {
        if (i == placed) continue;
        const bool canBlock = leadsTo(board, shapes[i], [&](const Board& next, AlgoVec2) {
            // The shape placed now becomes `placed` and the earlier one moves to `alsoPlaced`.
            // After shape 0 and then shape 2, the call gets 2 and 0 and checks only shape 1. With
            // the first shape, `alsoPlaced` receives -1, so the search goes one level deeper.
            return !alwaysFit(next, shapes, stopFlag, i, placed);
        });
        if (canBlock) return false;
    }
    return true;
}

}  // namespace

bool LivingTest::livingTest_Bit(const std::vector<int>& triple, const BoardGrid& board,
                                const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&,
                                const std::atomic<bool>& stopFlag) {
    // An empty triple counts as safe, since nothing has to fit.
    return triple.empty() ||
           onFastestBoard(triple, board, shapes, [&](const auto& start, const auto& chosen) {
               return alwaysFit(start, chosen, stopFlag);
           });
}

bool LivingTest::livingTest(const std::vector<int>& triple, const BoardGrid& board,
                            const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos) {
    // `false` becomes a temporary flag that lives until the call returns. Nobody else can set it,
    // so this search runs to its end.
    return livingTest_Bit(triple, board, shapes, infos, false);
}

bool LivingTest::livingTest(const std::vector<int>& triple, const BoardGrid& board,
                            const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                            const std::atomic<bool>& stopFlag) {
    return livingTest_Bit(triple, board, shapes, infos, stopFlag);
}

bool LivingTest::surviveTest(const std::vector<int>& triple, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&) {
    // Unlike livingTest_Bit, this returns false for an empty triple.
    return std::ranges::any_of(triple, [&](int candidate) { return canPlace(board, shapes[candidate]); });
}

void LivingTest::livingHardInfo(const std::vector<int>& triple, HardLevelInfo& info,
                                const std::vector<Reshape>& shapes) {
    // The total starts from zero, so `info` can be reused. Shapes of 3, 4 and 5 cells give 12, and
    // a candidate listed twice counts twice.
    info.cellTotal = 0;
    for (const int candidate : triple) info.cellTotal += static_cast<int>(shapes[candidate].cells.size());
    info.cellTotalValue = static_cast<float>(info.cellTotal);
}

void LivingTest::surviveHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                 const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                 int mode) {
    DyingTest::trapHardInfo(triple, info, board, shapes, infos, mode);
}

void LivingTest::surviveHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info,
                                     const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     const std::vector<MatchInfo>& infos, int mode) {
    DyingTest::trapHardInfo(triple, info, board, shapes, infos, mode);
}
