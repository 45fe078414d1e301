/*
 * Draws status A, B or M by weight for a deal. The method of that status records it, counts the
 * deal and names the request that `ask` turns into a search. The variants change the weights or
 * skip the draw, and otherwise fall back on the class they derive from. `onBeginGame` must run
 * before the first deal of the variants, because it sets the offset `extraParam1` in the weight of
 * M.
 */
#include "Classes/dealing/deals/DealStrategyHqm.h"

#include <fmt/format.h>

#include <algorithm>

#include "Classes/dealing/DealingTools.h"
#include "Classes/dealing/strategies/BoardLimits.h"
#include "engine/base/Random.h"

namespace SS {

namespace {

using enum RefreshShapeType;

}  // namespace

// ---- The deals

std::optional<ShapeSearch> DealStrategyHqm1::calculateChukuai() {
    return dealBy(100, 30, 5);
}

ShapeSearch DealStrategyHqm1::dealBy(int weightOfA, int weightOfB, int weightOfM) {
    switch (randomByRate({weightOfA, weightOfB, weightOfM}, {A, B, M})) {
        case A:
            return ask(a_status_chukuai());
        case B:
            return ask(b_status_chukuai());
        default:
            return ask(m_status_chukuai());
    }
}

Request DealStrategyHqm1::a_status_chukuai() {
    status = A;
    ++statusDeals[A];
    return emptyCells <= 48 ? Request{TianKuai_GaoOuHeWuXiaoChu, 13} : Request{Template, 16};
}

Request DealStrategyHqm1::b_status_chukuai() {
    status = B;
    ++statusDeals[B];
    if (hasHighHit && happen(emptyCells < 36 ? 65 : 40)) return {GaoShuang, 9, 3};
    if (emptyCells < crowdedBoard || chaos >= chaoticBoard) return {TianKuai_Blast, 21};
    return {chaos >= roughBoard ? TianKuai_GaoOuHe : TianKuai_Blast, 9};
}

Request DealStrategyHqm1::m_status_chukuai() {
    status = M;
    ++statusDeals[M];
    const int level = randomByRate({30, 30, 30, 10}, {1, 2, 3, 4});
    statusNote += fmt::format("陷阱等级:{}", level);
    return {XianJing, 9, level};
}

std::optional<ShapeSearch> DealStrategyHqm1::reliveChukuai() {
    return ask({TianKuai_GaoOuHe, 9});
}

std::optional<ShapeSearch> DealStrategyHqm1::chukuaiCallBack(RefreshShapeType kind, bool solvable) {
    BlockShapeStrategy::chukuaiCallBack(kind, solvable);
    if (solvable) return {};
    // The call is virtual, so a retry draws again with the weights of the derived class.
    return calculateChukuai();
}

// ---- Variants

void DealStrategyHqm2::onBeginGame() {
    DealStrategyHqm1::onBeginGame();
    extraParam1 = engine::Random::integer(-10, 10);
}

std::optional<ShapeSearch> DealStrategyHqm2::calculateChukuai() {
    // With `extraParam1` at -4, wave 2 gives -1, which becomes 0, and wave 12 gives 9. The lower
    // bound keeps negative weights out of the draw.
    const int weightOfM = std::clamp(wave + extraParam1 + 1, 0, trapRateCap);
    const bool isChaotic = chaos >= chaoticBoard;
    const int weightOfA = isChaotic ? 60 : 100;
    const int weightOfB = isChaotic ? 70 : 30;
    statusNote = fmt::format("概率:{},{},{}({}) | ", weightOfA, weightOfB, weightOfM, extraParam1);

    if (wave > 10 && emptyCells <= 11 && happen(20)) {
        statusNote += "应用模版3随机出块";
        status = W;
        return ask({Template, 3});
    }
    return dealBy(weightOfA, weightOfB, weightOfM);
}

std::optional<ShapeSearch> DealStrategyHqm3::calculateChukuai() {
    if (chaos <= roughBoard) {
        chaosStreak = 0;
    } else if (++chaosStreak > 4) {
        // The fifth rough deal in a row sets 3 and uses one at once. Each further rough deal sets
        // 3 again, so 2 are left when the board recovers.
        bBurstLeft = 3;
    }
    if (bBurstLeft == 0) return DealStrategyHqm2::calculateChukuai();
    --bBurstLeft;
    return ask(b_status_chukuai());
}

void DealStrategyHqm2_1::onBeginGame() {
    DealStrategyHqm2::onBeginGame();
    // Must follow the base call, which draws `extraParam1` anew. A luck of 5 delays the growth of
    // the trap weight by five waves.
    extraParam1 -= takeLuck();
}

}  // namespace SS
