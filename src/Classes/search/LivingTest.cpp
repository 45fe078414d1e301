#include "Classes/search/LivingTest.h"

#include <algorithm>

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/search/DyingTest.h"

namespace {

// A candidate on boards that do not fit in one word.
struct GridShape {
    const Reshape& shape;
    const MatchInfo& info;

    bool fits(const BoardGrid& board) const {
        bool placed = false;
        BoardProcess::setBlockOnBoardOnlyCheck(shape, board, info, placed);
        return placed;
    }
};

// Call visit(next board) for every placement of the shape, until it gives false; tell whether it never did.
template <class Visit>
bool eachNext(const board64::Shape& shape, uint64_t board, Visit visit) {
    for (uint64_t anchors = shape.anchors(board); anchors; anchors &= anchors - 1)
        if (!visit(board64::cleared(board | shape.at(std::countr_zero(anchors))))) return false;
    return true;
}

template <class Visit>
bool eachNext(const GridShape& shape, const BoardGrid& board, Visit visit) {
    std::vector<BoardGrid> next;
    bool placed = false;
    BoardProcess::setBlockOnBoardOnlyBoard(shape.shape, board, next, shape.info, placed);
    return std::ranges::all_of(next, visit);
}

// Whether each shape but the two that are placed already fits, and still does wherever another one is put
// before it.
template <class Shape, class Board>
bool alwaysFit(const std::vector<Shape>& shapes, const Board& board, const std::atomic<bool>& stopFlag,
               int placed = -1, int alsoPlaced = -1) {
    if (stopFlag.load(std::memory_order_relaxed)) return false;
    const int count = static_cast<int>(shapes.size());
    for (int i = 0; i < count; ++i)
        if (i != placed && i != alsoPlaced && !shapes[i].fits(board)) return false;
    if (alsoPlaced >= 0) return true;

    for (int i = 0; i < count; ++i) {
        if (i == placed) continue;
        const bool othersFit = eachNext(shapes[i], board, [&](const Board& next) {
            return alwaysFit(shapes, next, stopFlag, i, placed);
        });
        if (!othersFit) return false;
    }
    return true;
}

}  // namespace

bool LivingTest::livingTest_Bit(const std::vector<int>& triple, const BoardGrid& board,
                                const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                const std::atomic<bool>& stopFlag) {
    if (!board64::holds(board)) return livingTest(triple, board, shapes, infos, stopFlag);
    std::vector<board64::Shape> chosen;
    for (const int candidate : triple) chosen.emplace_back(shapes[candidate]);
    return chosen.empty() || alwaysFit(chosen, board64::fromGrid(board), stopFlag);
}

bool LivingTest::livingTest(const std::vector<int>& triple, const BoardGrid& board,
                            const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos) {
    return livingTest(triple, board, shapes, infos, false);
}

bool LivingTest::livingTest(const std::vector<int>& triple, const BoardGrid& board,
                            const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                            const std::atomic<bool>& stopFlag) {
    std::vector<GridShape> chosen;
    for (const int candidate : triple) chosen.push_back({shapes[candidate], infos[candidate]});
    return chosen.empty() || alwaysFit(chosen, board, stopFlag);
}

bool LivingTest::surviveTest(const std::vector<int>& triple, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos) {
    return std::ranges::any_of(triple, [&](int candidate) {
        return GridShape{shapes[candidate], infos[candidate]}.fits(board);
    });
}

void LivingTest::livingHardInfo(const std::vector<int>& triple, HardLevelInfo& info,
                                const std::vector<Reshape>& shapes) {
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
