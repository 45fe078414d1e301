/*
 * Builds the rule tables at compile time and hands one to each strategy's constructor, which
 * passes it to StatusMachine. The tables build on each other: e copies c2, f copies e, and e1, f1
 * and z add their own templates to e or f. A change in c2 therefore reaches all of these unless
 * they overwrite the field. Only C1 and Z also override methods.
 */
#include "Classes/dealing/strategies/GroupStrategies.h"

namespace SS {

namespace {

using enum RefreshShapeType;
using Status = BlockShapeStrategy::BSStatus;

constexpr StatusRules c3;

// Fields that are not named keep the C3 values. Named ones must stand in the order in which
// StatusRules declares them, or the code does not compile.
constexpr StatusRules c1{
    .easyWaveLimit = StatusRules::bySubId,
    .trap = {XianJing, 9, Request::loopLevel},
    .afterTrap = Status::B,
    .bStatusLength = 6,
    .reliefOpenBoard = std::nullopt,
    .alsoAfterFailureInA = true,
    .reliveTemplate = 9,
};

constexpr StatusRules c2{
    .easyWaveLimit = StatusRules::bySubId,
    .afterEasy = Status::A,
    .openingWaves = 2,
    .fillDeals = 8,
    .openBoardFill = {TianKuai_GaoOuHeWuXiaoChu, 13},
    .fill = {TianKuai_GaoOuHeWuXiaoChu, 13},
    .fillFrom = 35,
    .lastFill = Request{ZhangKuai, 13, 1},
    .trap = {XianJing, 9, Request::loopLevel},
    .rescue = {TianKuai_GaoTianChong, 13},
    .trapsDueInM = true,
    .afterTrap = Status::B,
    .bStatusLength = 5,
    .reliefOpenBoard = std::nullopt,
    .relief = {TianKuai_GaoOuHe, 9},
    .alsoAfterFailureInA = true,
    .reliveTemplate = 9,
};

constexpr StatusRules e = [] {
    StatusRules rules = c2;
    rules.easySeconds = StatusRules::bySubId;
    rules.reliveTemplate = {};  // not reset(), which clang 14 does not accept in a constant
    return rules;
}();

// A board with 34 empty cells counts, however chaotic it is; one with 33 counts only up to chaos
// degree 24.
constexpr bool isRoomyOrTidy(int emptyCells, int chaos) {
    return emptyCells > 33 || chaos < 25;
}

constexpr StatusRules f = [] {
    StatusRules rules = e;
    rules.isTooEasy = isRoomyOrTidy;
    return rules;
}();

// Returns these rules, changed so that the easy deals use templates of their own.
constexpr StatusRules withOwnTemplates(StatusRules rules) {
    // Requests with phaseTemplate resolve to this id during the easy deals and to 9 after them.
    rules.easyPhaseTemplate = 27;
    rules.opening = {Template, openingTemplate};
    rules.easyHighHit = {GaoShuang, phaseTemplate, 3};
    rules.easyChaotic = Request{BiHuo, 21};
    rules.easyDeals = {{
        {53, {Template, openBoardTemplate}},
        {46, {TianKuai_GaoOuHe, fillTemplate}},
        {31, {TianKuai_Blast, fillTemplate}},
        {0, {BiHuo, 21}},
    }};
    rules.templateAfterA = phaseTemplate;
    return rules;
}

constexpr StatusRules e1 = [] {
    StatusRules rules = withOwnTemplates(e);
    rules.fill.level = 1;
    rules.templateFallback = {.onlyInW = true, .onlyAfterBiHuo = true};
    return rules;
}();

constexpr StatusRules f1 = [] {
    StatusRules rules = withOwnTemplates(f);
    rules.templateFallback = {.onlyInW = false, .onlyAfterBiHuo = true};
    return rules;
}();

constexpr StatusRules z = [] {
    StatusRules rules = withOwnTemplates(e);
    // The game time never gets this high in play, so status W does not end.
    rules.easySeconds = INT_MAX;
    rules.fill.level = 1;
    rules.fillMakesCurrent = true;
    rules.templateFallback = {.onlyInW = true, .onlyAfterBiHuo = false};
    return rules;
}();

}  // namespace

BlockShapeStrategyC3::BlockShapeStrategyC3() : StatusMachine(c3) {}
BlockShapeStrategyC1::BlockShapeStrategyC1() : StatusMachine(c1) {}
BlockShapeStrategyC2::BlockShapeStrategyC2() : StatusMachine(c2) {}
BlockShapeStrategyE::BlockShapeStrategyE() : StatusMachine(e) {}
BlockShapeStrategyF::BlockShapeStrategyF() : StatusMachine(f) {}
BlockShapeStrategyE1::BlockShapeStrategyE1() : StatusMachine(e1) {}
BlockShapeStrategyF1::BlockShapeStrategyF1() : StatusMachine(f1) {}
BlockShapeStrategyZ::BlockShapeStrategyZ() : StatusMachine(z) {}

void BlockShapeStrategyZ::onBeginGame() {
    StatusMachine::onBeginGame();
    // Set after the base call, so that these ids win over what it sets. The easy rows for 31 or
    // more empty cells then all use template 25.
    fillTemplateId = openingTemplateId = openBoardTemplateId = 25;
}

void BlockShapeStrategyC1::changeStatus(BSStatus next) {
    statusSeconds = 0;
    // Must run before the base method overwrites `status`. The base prepares the loop only on
    // entering A, so the step from W to B needs its own call.
    if (status == W && next == B) updateNextLoopParam();
    StatusMachine::changeStatus(next);
}

// Both limits must be passed: after six deals in 25 seconds the relief goes on.
bool BlockShapeStrategyC1::isReliefOver(int deals) const {
    return StatusMachine::isReliefOver(deals) && statusSeconds > 30;
}

}  // namespace SS
