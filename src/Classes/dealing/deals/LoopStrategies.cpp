/*
 * Runs a game as a stretch of easy deals followed by loops of hard ones. `LoopStrategy` fixes the
 * order of steps, and the derived classes fill in the chances, requests and budgets. Before a
 * deal, chance sets the pending flags, and the hard deals read them. After the search, the
 * callback clears or keeps the flag of that kind, charges the budget and, on failure, asks for a
 * replacement.
 */
#include "Classes/dealing/deals/LoopStrategies.h"

#include <algorithm>
#include <climits>

#include "Classes/dealing/strategies/BoardLimits.h"

namespace SS {

namespace {

using enum RefreshShapeType;

// The usual hard deals of BlockShapeStrategyA. The number of empty cells decides which of them comes.
constexpr std::array<RequestBand, 3> hardDealsOfA{{
    {26, {ZhangKuai, 13, 1}},
    {16, {TianKuai_Blast, 9}},
    {0, {TianKuai_GaoOuHe, 9}},
}};
constexpr std::array<RequestBand, 3> hardDealsOfB{{
    {31, {ZhangKuai, 14, 1}},
    {26, {TianKuai_Blast, 12}},
    {0, {TianKuai_GaoOuHe, 12}},
}};
// No band covers fewer than 26 empty cells, so `easy_chukuai` must handle such boards before it
// looks here.
constexpr std::array<RequestBand, 3> easyDealsOfB{{
    {53, {Template, 16}},
    {46, {Template, 15}},
    {26, {TianKuai_Blast, 15}},
}};

// The easy deals of BlockShapeStrategyB on a crowded board. They are dealt in turn.
constexpr std::array<Request, 3> easyCrowdedDealsOfB{{
    {TianKuai_GaoTianChong, 15},
    {TianKuai_GaoOuHe, 15},
    {GaoShuang, 15, 3},
}};

}  // namespace

std::optional<ShapeSearch> LoopStrategy::calculateChukuai() {
    // Comes first because `hard_chukuai` reads the flags set here. It runs during the easy deals
    // too, so a trap may already be due when the first loop begins.
    updateProbability();
    if (wave < easyWaveLimit) return ask(easy_chukuai());

    // Deals after a relive do not call this function, so `wave` may already be above `nextLoopWave`.
    if (wave == easyWaveLimit || wave >= nextLoopWave) {
        stepCounter = 0;
        // Has to move `nextLoopWave` past `wave`, which both classes do through
        // `updateNextLoopParam`. Otherwise every following deal would begin a loop.
        beginLoop();
    } else {
        ++stepCounter;
    }
    return ask(hard_chukuai());
}

std::optional<ShapeSearch> LoopStrategy::chukuaiCallBack(RefreshShapeType kind, bool solvable) {
    BlockShapeStrategy::chukuaiCallBack(kind, solvable);
    // A failed search leaves its kind due, so a later deal can try it again.
    if (kind == GaoShuang) pendingGaoShuang = !solvable;
    if (kind == BiSi) pendingBiSi = !solvable;
    if (kind == XianJing) pendingXianJing = !solvable;
    spendBudget(kind, solvable);
    if (solvable) return {};
    return ask(afterFailure());
}

// ---- BlockShapeStrategyA

void BlockShapeStrategyA::updateProbability() {
    updateWaveWeight();
    if (happen(gaoShuangRate)) pendingGaoShuang = true;
    // `hard_chukuai` does not look at the budget, so this test is what limits the traps in a loop.
    if (trapBudget >= 1) drawTraps();
}

Request BlockShapeStrategyA::easy_chukuai() {
    return {Template, 16};
}

Request BlockShapeStrategyA::hard_chukuai() {
    if (emptyCells >= openBoard) return {ZhangKuai, 18, 1};
    if (hasHighHit && pendingGaoShuang) return {GaoShuang, 9, 3};
    if (pendingBiSi) return {BiSi, 9};
    if (pendingXianJing) return {XianJing, 9, Request::loopLevel};
    return requestFor(emptyCells, hardDealsOfA);
}

void BlockShapeStrategyA::beginLoop() {
    updateNextLoopParam();
}

void BlockShapeStrategyA::spendBudget(RefreshShapeType kind, bool solvable) {
    // Traps and death deals share one budget here, and a failed search costs nothing.
    if (solvable && (kind == BiSi || kind == XianJing)) --trapBudget;
}

Request BlockShapeStrategyA::afterFailure() const {
    return {ZhangKuai, 9, 1};
}

std::optional<ShapeSearch> BlockShapeStrategyA::reliveChukuai() {
    trapBudget = 1;
    setMobanId(9);
    return ask({TianKuai_GaoOuHe, 9});
}

// ---- BlockShapeStrategyB

void BlockShapeStrategyB::updateProbability() {
    // The chance starts at 10 and can gain 1 at each of eight milestones and 1 at wave 11. It thus
    // ends at 19 without a cap.
    updateWaveWeight({.perMilestone = 1, .perFifthWave = 0, .highest = INT_MAX});
    if (happen(gaoShuangRate)) pendingGaoShuang = true;
    drawTraps();
}

Request BlockShapeStrategyB::easy_chukuai() {
    // Holds the count at 0 until the loops begin, so that the first loop has trap level 1.
    loopCount = 0;
    if (wave <= 1) return {Template, 16};
    if (hasHighHit && happen(95)) return {GaoShuang, 15, 3};
    // The counter rises before it is used: starting from 0, the deals are entries 1, 2, 0 and so
    // on.
    if (emptyCells < easyDealsOfB.back().from)
        return easyCrowdedDealsOfB[++stepCounter % easyCrowdedDealsOfB.size()];
    stepCounter = 0;
    return requestFor(emptyCells, easyDealsOfB);
}

Request BlockShapeStrategyB::hard_chukuai() {
    if (emptyCells >= openBoard) return {Template, 13};
    // The flags are drawn without regard to the budgets, so a due deal whose budget is spent waits
    // here for a later loop.
    if (pendingBiSi && biSiBudget >= 1) return {BiSi, 12};
    if (gaoShuangBudget >= 1 && hasHighHit && pendingGaoShuang) return {GaoShuang, 9, 3};
    if (trapBudget >= 1 && pendingXianJing) return {XianJing, 12, phaseTemplateId};
    return requestFor(emptyCells, hardDealsOfB);
}

// Begins a new loop. Here `phaseTemplateId` is not a template id: it holds how hard the traps are.
void BlockShapeStrategyB::beginLoop() {
    phaseTemplateId = std::min(++loopCount, 4);
    // A loop of 5 to 7 waves gets one trap and a loop of 8 gets two. This replaces the 1 that the
    // call itself stores.
    trapBudget = updateNextLoopParam() / 4;
}

void BlockShapeStrategyB::spendBudget(RefreshShapeType kind, bool /*solvable*/) {
    // Failed searches are charged too. GaoShuang deals before the first loop can take this below
    // 0, but `beginLoop` sets it anew.
    if (kind == GaoShuang) --gaoShuangBudget;
    if (kind == BiSi) --biSiBudget;
    if (kind == XianJing) --trapBudget;
}

Request BlockShapeStrategyB::afterFailure() const {
    // Both members still describe the request that just failed. The first replacement uses
    // template 18; if that fails, 9 follows, and after a failed 9 comes 18 again.
    const bool wasFill = lastRefreshType == static_cast<int>(ZhangKuai) && lastTemplateId == 18;
    return {ZhangKuai, wasFill ? 9 : 18, 1};
}

std::optional<ShapeSearch> BlockShapeStrategyB::reliveChukuai() {
    biSiBudget = 0;
    trapBudget = 1;
    gaoShuangBudget = 3;
    setMobanId(12);
    return ask({ShuangKuai, 12});
}

}  // namespace SS
