/*
 * Splits a game into two phases by the wave number alone: waves 0 to 14 take easy requests from
 * the default StatusRules, and from wave 15 on shapes come from the random pool of the base class.
 * The score at wave 15 is kept in c3wEndScore as a baseline that is subtracted before the level is
 * worked out. It is saved and loaded with the game, so a resumed game measures its level from the
 * same point.
 */
#include "Classes/dealing/strategies/BlockShapeStrategyOriginWithC3W.h"

#include <fmt/format.h>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"
#include "Classes/dealing/strategies/StatusRules.h"

namespace SS {

namespace {

const std::string endScoreKey = "c3wEndScore";

}  // namespace

void BlockShapeStrategyOriginWithC3W::onBeginGame() {
    resetLvl();
    // The baseline must be loaded before updateLvl(), which depends on levelledScore(). A new game
    // ignores the saved value.
    if (controller->getDataFs()->getGameInfo().wave > 0) updateBySaveData();
    if (!isOpening()) updateLvl();
}

bool BlockShapeStrategyOriginWithC3W::isOpening() const {
    return controller->getDataFs()->getGameInfo().wave < c3wWaves;
}

int BlockShapeStrategyOriginWithC3W::levelledScore() const {
    return BlockShapeStrategyOrigin::levelledScore() - c3wEndScore;
}

std::optional<ShapeSearch> BlockShapeStrategyOriginWithC3W::calculateChukuai() {
    if (isOpening()) return c3w_chukuai();
    return dealFromPool(false);
}

ShapeSearch BlockShapeStrategyOriginWithC3W::dealFromPool(bool smallOnly) {
    const sGameInfo& game = controller->getDataFs()->getGameInfo();
    // This is the first wave after the opening. The baseline is set before updateLvl(), so that
    // points from the easy deals do not count.
    if (game.wave == c3wWaves) {
        c3wEndScore = game.score;
        resetLvl();
    }
    updateLvl();
    return refreashByTypeAndShape(RefreshShapeType::Template, genShapeGroup(smallOnly), 1);
}

ShapeSearch BlockShapeStrategyOriginWithC3W::c3w_chukuai() {
    constexpr StatusRules c3;
    const sGameInfo& game = controller->getDataFs()->getGameInfo();
    const bool hasHighHit = controller->getDataFs()->getGameStrategyInfo().hasHighHit;
    // With 50 empty cells the row from 53 is missed and the row from 46 gives Template 14.
    const Request request = game.wave > 1 && hasHighHit && happen(95)
                                ? c3.easyHighHit
                                : requestFor(game.emptyCount, c3.easyDeals);
    // The rows of easyDeals carry sameLevel, so they keep the 3 that easyHighHit has set.
    if (request.level != Request::sameLevel) setHardLevel(request.level);
    return refreashByShapeType(request.kind, request.templateId);
}

std::optional<ShapeSearch> BlockShapeStrategyOriginWithC3W::reliveChukuai() {
    if (isOpening()) return refreshByTianKuai_GaoOuHe(9);
    return dealFromPool(true);
}

void BlockShapeStrategyOriginWithC3W::saveData() {
    setIntegerForKey(endScoreKey, c3wEndScore);
}

void BlockShapeStrategyOriginWithC3W::updateBySaveData() {
    c3wEndScore = getIntegerForKey(endScoreKey, 0);
}

std::string BlockShapeStrategyOriginWithC3W::stateText(RefreshShapeType kind, bool solvable) const {
    if (isOpening())
        return fmt::format("状态:C3W,算法:{},{}", refreshTypeNames.at(static_cast<int>(kind)), solvable);
    return fmt::format("状态:Origin,{},{}等级:{},下级分数:{},种类:{}", c3wEndScore, levelledScore(), lvl,
                       nextLvlScore, species);
}

}  // namespace SS
