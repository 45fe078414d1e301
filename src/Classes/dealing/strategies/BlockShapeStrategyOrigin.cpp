#include "Classes/dealing/strategies/BlockShapeStrategyOrigin.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <typeinfo>

#include "Classes/analysis/Score.h"
#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"
#include "Classes/dealing/strategies/StrategyInfo.h"

namespace SS {

namespace {

// The global ids of the shapes, in the order in which they are added to the pool.
constexpr std::array shapeOrder{0,  3,  9,  5,  11, 28, 32, 91, 12, 1,  20, 2,  4,  24, 6, 25,
                                10, 33, 31, 15, 23, 8,  7,  29, 30, 26, 27, 14, 13, 22, 21};
constexpr int shapeWeight = 10;
constexpr std::size_t smallShape = 3;  // a small shape has at most so many cells

}  // namespace

int BlockShapeStrategyOrigin::getLevelScore(int level) {
    return ::getLevelScore(level);
}

int BlockShapeStrategyOrigin::getLvlFromScore(int score) {
    int level = 0;
    while (getLevelScore(level) <= score) ++level;
    return level;
}

void BlockShapeStrategyOrigin::onBeginGame() {
    resetLvl();
    updateLvl();
}

void BlockShapeStrategyOrigin::resetLvl() {
    lvl = 0;
    nextLvlScore = getLevelScore(1);
    updateLvlSpecies();
}

void BlockShapeStrategyOrigin::updateLvl() {
    // A level is reached when the score is above the level's `getLevelScore`. An equal score is not enough,
    // so 1 is subtracted from the score.
    const int reached = getLvlFromScore(levelledScore() - 1) - 1;
    if (reached <= lvl) return;
    lvl = reached;
    nextLvlScore = getLevelScore(lvl + 1);
    updateLvlSpecies();
}

void BlockShapeStrategyOrigin::updateLvlSpecies() {
    species = std::min(baseSpecies + lvl, static_cast<int>(shapeOrder.size()));
}

int BlockShapeStrategyOrigin::levelledScore() const {
    return controller->getDataFs()->getGameInfo().score;
}

ShapesGroup BlockShapeStrategyOrigin::genShapeGroup(bool smallOnly) const {
    ShapesGroup group;
    for (int i = 0; i < species; ++i) {
        std::vector<engine::Vec2> cells = controller->getShapeTemplate()->getShapeTposesGlobal(shapeOrder[i]);
        if (cells.empty()) continue;  // a damaged shape table may lack this shape
        if (smallOnly && cells.size() > smallShape) continue;
        group.globalIds.push_back(shapeOrder[i]);
        group.cellLists.push_back(std::move(cells));
        group.weights.push_back(shapeWeight);
    }
    return group;
}

std::optional<ShapeSearch> BlockShapeStrategyOrigin::calculateChukuai() {
    updateLvl();
    return refreashByTypeAndShape(RefreshShapeType::Template2, genShapeGroup(false), 1);
}

std::optional<ShapeSearch> BlockShapeStrategyOrigin::reliveChukuai() {
    updateLvl();
    return refreashByTypeAndShape(RefreshShapeType::Template2, genShapeGroup(true), 1);
}

std::optional<ShapeSearch> BlockShapeStrategyOrigin::chukuaiCallBack(RefreshShapeType kind, bool solvable) {
    const sGameInfo& game = controller->getDataFs()->getGameInfo();
    showStrategyInfo(fmt::format("{}-波:{}", typeid(*this).name(), game.wave), stateText(kind, solvable),
                     fmt::format("空格数:{},混乱度:{}", game.emptyCount,
                                 controller->getDataFs()->getGameStrategyInfo().hunLuanDu));
    return {};
}

std::string BlockShapeStrategyOrigin::stateText(RefreshShapeType /*kind*/, bool /*solvable*/) const {
    return fmt::format("状态:等级:{},下级分数:{},种类:{}", lvl, nextLvlScore, species);
}

}  // namespace SS
