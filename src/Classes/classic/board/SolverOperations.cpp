// Asks the solver whether the shapes can be placed, which deal is hard enough, and how to play.

#include <algorithm>

#include "Classes/classic/board/DealerBoard.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/services/Log.h"
#include "ui/qj/debug.h"

using engine::Size;
using engine::Vec2;

namespace {

// A board with at most this many tiles counts as nearly empty. Nearly every deal can be placed there, and
// only large shapes make the game hard.
constexpr size_t NEARLY_EMPTY = 22;

std::vector<CVexaShape2> shapesInSlots(const std::vector<CVexaShape*>& slots) {
    std::vector<CVexaShape2> shapes;
    for (const CVexaShape* shape : slots)
        if (shape) shapes.push_back({shape->getPattern(), shape->getCells()});
    return shapes;
}

}  // namespace

// ---- Whether and how the shapes can be placed.

// Returns the best way to place the shapes, for each order in which they can be placed. The solver's board
// has 8 x 8 cells: of a larger board it sees only the top left.
std::vector<sSolveInfo> DealerBoard::getSolves(const std::vector<CVexaShape2>& shapesToPut, int /*unused*/,
                                               bool threaded) const {
    uint64_t board = 0;
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x)
            if (!isBlankAt({static_cast<float>(x), static_cast<float>(y)})) board |= s_dotMap[8 * y + x];
    return solveShapes(board, game.score, shapesToPut, threaded);
}

bool DealerBoard::curBoardCanSolve(std::vector<CVexaShape2> shapesToPut, int* solves, int* eraseCount,
                                   int* maxErase, int /*unused*/) const {
    if (shapesToPut.empty()) shapesToPut = shapesInSlots(getShapes());
    const std::vector<sSolveInfo> solutions = getSolves(shapesToPut, 0, true);
    uint32_t leaves = 0, clearLeaves = 0;
    for (const sSolveInfo& solution : solutions) {
        leaves += solution.item.leaves;
        clearLeaves += solution.item.clear_leaves;
    }
    if (solves) *solves = static_cast<int>(leaves);
    if (eraseCount) *eraseCount = static_cast<int>(clearLeaves);
    if (maxErase) *maxErase = solutions.empty() ? 0 : solutions[0].lines;
    return !solutions.empty();
}

bool DealerBoard::beShapePatternsCanSolve(const Deal& records, int* solves, int* eraseCount, int* maxErase,
                                          int unused) const {
    std::vector<CVexaShape2> candidates;
    for (const std::vector<int>& record : records) candidates.push_back({record, getPattern(record).cells});
    return curBoardCanSolve(std::move(candidates), solves, eraseCount, maxErase, unused);
}

std::vector<DealerBoard::Placement> DealerBoard::getABestPutInfo() const {
    const std::vector<CVexaShape2> shapesToPut = shapesInSlots(getShapes());
    const std::vector<sSolveInfo> solutions = getSolves(shapesToPut, 0, true);
    std::vector<Placement> places;
    if (solutions.empty()) return places;
    for (size_t k = 0; k < solutions[0].order.size(); ++k)
        places.push_back({solutions[0].order[k]->cells, solutions[0].points[k]});
    return places;
}

// ---- Deals by difficulty.

Deal DealerBoard::getPatternsByLvl(int level, int* candidates) {
    const auto& [tries, low, high] = difficultLvl[level];
    return getHardEasyPatterns(tries, engine::Random::integer(low, high - 1), candidates, level == 1, 0);
}

Deal DealerBoard::getHardEasyPatterns(int tries, int rank, int* candidates, bool easy, int /*unused*/) {
    if (tilesArr().size() <= NEARLY_EMPTY) return getMaxTilesPatterns(10, 0);
    qj::debug::opTimeUsedLog("");

    constexpr int largeDeals = 32;
    std::vector<SolvedDeal> solved;
    for (int i = 0; i < tries; ++i) {
        Deal deal = g_shapeAlg == largeDeals ? getMaxTilePattern(5) : getRefreshPatterns();
        std::vector<CVexaShape2> shapesToPut;
        for (const std::vector<int>& record : deal) shapesToPut.push_back({record, getPattern(record).cells});
        const std::vector<sSolveInfo> solutions = getSolves(shapesToPut, 0, true);
        if (!solutions.empty()) solved.push_back({std::move(deal), solutions[0].item});
    }
    if (solved.empty()) return getRefreshPatterns();

    if (candidates) *candidates = static_cast<int>(solved.size());
    const SolvedDeal& chosen = dealAtRank(solved, rank, tries, easy);
    qj::debug::opTimeUsedLog(engine::format("getHardEasyPatterns cnt:%d used reval:%.3f ",
                                            static_cast<int>(solved.size()), chosen.item.best.value));
    return chosen.deal;
}

Deal DealerBoard::getMaxTilePattern(int draws) {
    std::vector<SizedDeal> deals;
    for (int i = 0; i < draws; ++i) {
        SizedDeal sized{getRefreshPatterns()};
        for (const std::vector<int>& record : sized.deal) sized.cells += patterns[record[1]].cellCount;
        deals.push_back(std::move(sized));
    }
    return std::ranges::min_element(deals, big2_second)->deal;
}

Deal DealerBoard::getMaxTilesPatterns(int draws, int /*unused*/) {
    return tilesArr().size() <= NEARLY_EMPTY ? getMaxTilePattern(draws) : getRefreshPatterns();
}

// ---- For developers.

void DealerBoard::analysisCurBoard() {
    qj::debug::opTimeUsedLog("");
    double best = 0, worst = 1000;
    for (int i = 0; i < speciesCount; ++i) {
        const std::vector<int> record = {-1, i};
        const std::vector<CVexaShape2> shapesToPut = {{record, getPattern(record).cells}};
        const std::vector<sSolveInfo> solutions = getSolves(shapesToPut, 0, true);
        t7_show(patterns[i].mask,
                "<---pattern idx:" + std::to_string(i) + (solutions.empty() ? " Can't put!!!--->" : " --->"));
        if (solutions.empty()) continue;
        worst = std::min(worst, solutions[0].item.best.value);
        best = std::max(best, solutions[0].item.best.value);
    }
    qj::debug::opTimeUsedLog(engine::format("analysisCurBoard finished! best:%.3f, worst:%.3f", best, worst));
}

Vec2 DealerBoard::getShapePlayerPos(Vec2 cell) const {
    const Size tile = layout.tileSz, grid = layout.shapeGridSz;
    const Vec2 toMiddle(grid.width * tile.width / 2, -grid.height * tile.height / 2);
    // The random numbers are chosen before the call, since compilers differ in which argument they evaluate
    // first.
    const float up = engine::Random::real() * tile.height / 4;
    const float right = engine::Random::real() * tile.width / 4;
    return position(cell, eAnchorTopLeft) + toMiddle + Vec2(right, up);
}

// Drags the shapes onto the board as a player would, one each second. Returns false when they cannot all be
// placed.
bool DealerBoard::autoPutCurShapes() {
    std::vector<int> slots;
    for (size_t slot = 0; slot < shapes.size(); ++slot)
        if (shapes[slot]) slots.push_back(static_cast<int>(slot));
    const std::vector<CVexaShape2> shapesToPut = shapesInSlots(getShapes());
    const std::vector<sSolveInfo> solutions = getSolves(shapesToPut, 0, true);
    if (solutions.empty()) return false;

    constexpr float seconds = 0.3f;
    for (size_t k = 0; k < solutions[0].order.size(); ++k) {
        const CVexaShape2* const solved = solutions[0].order[k];
        const int slot = slots[solved - shapesToPut.data()];
        TrayShape* const shape = shapeIn(slot);

        // The solver's point is the top left of the box around the shape's cells. The board needs the top
        // left of the shape's whole grid.
        const pattern_t& pattern = *get_pattern(solved->desc[1]);
        const Vec2 cell = solutions[0].points[k] -
                          Vec2(static_cast<float>(pattern.min_x), static_cast<float>(pattern.min_y));
        const Vec2 target = shape->getParent()->convertToNodeSpace(
            getGameLayer()->convertToWorldSpace(getShapePlayerPos(cell)));

        const auto follow = [this, shape](float) { _shapeMoving(shape->getPosition()); };
        const auto letGo = [this, shape] {
            hand.point = shape->getPosition();
            dealPutShape(shape, nullptr);
        };
        shape->runAction(engine::Sequence::create(
            {engine::DelayTime::create(static_cast<float>(k)),
             engine::CallFunc::create([this, slot] { _shapeBeginMove(slot); }),
             engine::Spawn::create(engine::MoveTo::create(seconds, target),
                                   engine::FloatTween::create(seconds, 1, 10, follow)),
             engine::CallFunc::create(letGo)}));
    }
    return true;
}
