/*
 * Builds three strategies from constant rule sets: each constructor only hands its set to
 * `StatusMachine`. A field that a set does not name keeps its default from `StatusRules`, so a
 * changed default reaches these strategies too.
 */
#include "Classes/dealing/deals/GroupDeals.h"

#include "Classes/dealing/deals/FillingStart.h"

namespace SS {

namespace {

using enum RefreshShapeType;
using Status = BlockShapeStrategy::BSStatus;

constexpr StatusRules c{
    .easyWaveLimit = StatusRules::bySubId,
    .afterEasy = Status::A,
    .openingWaves = 2,
    .trap = {XianJing, 9, Request::loopLevel},
    .afterTrap = Status::B,
    .bStatusLength = 5,
    .reliefOpenBoard = std::nullopt,
    .alsoAfterFailureInA = true,
    .reliveTemplate = 9,
};

// The easy bands run from many empty cells down to 0, so the last one catches the fullest boards.
constexpr StatusRules rules21{
    .openingWaves = 2,
    .easyHighHit = {GaoShuang, 27, 3},
    .easyDeals = {{
        {53, {TianKuai_LowSkillGaoOuHe, 10}},
        {46, {TianKuai_LowSkillGaoOuHe, 10}},
        {31, {TianKuai_LowSkillGaoOuHe, 5}},
        {0, {TianKuai_LowSkillGaoOuHe, 5}},
    }},
    .reliefHighHit = {GaoShuang, 27, 3},
    .reliefCrowded = {TianKuai_LowSkillGaoOuHe, 5},
    .reliefOpenBoard = std::nullopt,
    .reliefRough = {TianKuai_LowSkillGaoOuHe, 10},
    .relief = {TianKuai_LowSkillGaoOuHe, 10},
    .alsoAfterFailureInA = true,
    .templateAfterWB = 27,
};

// `withFillingStart` changes its own copy, and would overwrite `openingWaves` and `opening` even
// if they were named here.
constexpr StatusRules rules23X = withFillingStart({.alsoAfterFailureInA = true});

}  // namespace

BlockShapeStrategyC::BlockShapeStrategyC() : StatusMachine(c) {}
DealStrategy21::DealStrategy21() : StatusMachine(rules21) {}
DealStrategy23X::DealStrategy23X() : StatusMachine(rules23X) {}

}  // namespace SS
