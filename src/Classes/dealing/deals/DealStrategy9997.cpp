/*
 * Chooses deals by the progress of a level. Each calculateChukuai resets the retries, derives the
 * stage and turns it into one request for a search. chukuaiCallBack then either records the
 * success or asks for a substitute, which it picks by the status that was set while asking. The
 * settings come from a table by sub id, so the sub id must be set before onBeginGame.
 * updateBySaveData must run after onBeginGame, which would otherwise replace the restored plan.
 */
#include "Classes/dealing/deals/DealStrategy9997.h"

#include <algorithm>
#include <array>
#include <map>
#include <vector>

#include "Classes/dealing/strategies/BoardLimits.h"
#include "engine/base/Random.h"

namespace SS {

namespace {

using enum RefreshShapeType;
using engine::Random;

// The names of the steps in a plan for the second stage of a level.
const std::string trapStep = "AM", fillStep = "A", reliefStep = "B";

using Plan = std::deque<std::string>;

// trapAndRelief(4) gives AM, B, B, B, B: one trap, then four deals that help.
Plan trapAndRelief(int reliefs) {
    Plan plan(reliefs, reliefStep);
    plan.push_front(trapStep);
    return plan;
}

const std::string planKey = "p0";

// A tidy board with at least this many empty cells is filled further before a trap is dealt.
constexpr int fillableBoard = 35;
constexpr int untidyBoard = 66;

}  // namespace

struct LevelRules {
    // The level's progress, in percent, at which the second and the third stage begin.
    std::array<int, 2> progressThresholds;
    Plan stepPlanTemplate;
    int bStatusRate;  // chance in percent that a deal of the first stage helps the player
    int chaosLimit;   // chaos degree above which every deal of the first stage helps the player
    // For each stage, the chance in percent of a GaoShuang deal when one is possible.
    std::array<int, 3> stageGaoShuangRates;
    std::array<int, 3> stageTemplateIds;
    // Whether deals that help the player use templates 10 and 26 instead of 9 and 21.
    bool altTianKuaiTemplates;
    int zhangKuaiTemplateId;
    int trapHardCap;
};

namespace {

// Must stay below the step names, because objects in one source file are initialized from top to
// bottom and the plans copy those strings. Bands 3 to 6 serve both the 997x and the 998x sub ids,
// so a change to one of them affects two sub ids.
const std::map<int, LevelRules> rulesBySubId = [] {
    const Plan short1{fillStep, reliefStep, reliefStep, reliefStep};
    const Plan short2{fillStep, fillStep, reliefStep, reliefStep, reliefStep};
    const LevelRules band3{{50, 80}, trapAndRelief(7), 80, 60, {60, 30, 80}, {22, 9, 22}, true, 21, 4};
    const LevelRules band4{{50, 80}, trapAndRelief(6), 80, 70, {60, 30, 80}, {22, 9, 9}, false, 21, 4};
    const LevelRules band5{{40, 80}, trapAndRelief(5), 70, 80, {50, 20, 70}, {22, 9, 9}, false, 21, 4};
    const LevelRules band6{{40, 80}, trapAndRelief(4), 70, 85, {50, 20, 70}, {22, 9, 9}, false, 21, 4};
    return std::map<int, LevelRules>{
        {9971, {{60, 80}, trapAndRelief(7), 100, 0, {70, 40, 90}, {22, 9, 22}, true, 5, 2}},
        {9972, {{60, 80}, trapAndRelief(7), 90, 50, {70, 40, 90}, {22, 9, 22}, true, 5, 2}},
        {9973, band3},
        {9974, band4},
        {9975, band5},
        {9976, band6},
        {9981, {{60, 80}, short1, 100, 0, {70, 40, 90}, {22, 9, 22}, true, 5, 4}},
        {9982, {{60, 80}, short2, 90, 50, {70, 40, 90}, {22, 9, 22}, true, 5, 4}},
        {9983, band3},
        {9984, band4},
        {9985, band5},
        {9986, band6},
    };
}();

}  // namespace

// Points at the row with the lowest key, 9971, so that the pointer is valid before the sub id is
// known. The table is const, so pointers into it stay valid.
DealStrategy9997::DealStrategy9997() : rules(&rulesBySubId.begin()->second) {}

void DealStrategy9997::onBeginGame() {
    BlockShapeStrategy::onBeginGame();
    if (const auto found = rulesBySubId.find(subId); found != rulesBySubId.end()) rules = &found->second;
    stepPlan = rules->stepPlanTemplate;
}

std::optional<ShapeSearch> DealStrategy9997::calculateChukuai() {
    retryCount = 0;
    calculateProgress();
    // Without replays the first trap has level 1. After one replay it starts at 0.5, so the first
    // trap is left out and the next one is dealt.
    if (wave == 0) trapLevel = 1 - 0.5f * static_cast<float>(levelReplays);
    return ask(chukuai());
}

void DealStrategy9997::calculateProgress() {
    const auto& steps = rules->progressThresholds;
    // Counts the thresholds reached: with 50 and 80, a progress of 49 gives stage 0, 50 gives 1
    // and 80 gives 2. The result always fits the arrays of three.
    stage = static_cast<int>(std::ranges::upper_bound(steps, levelProgress) - steps.begin());
}

std::optional<ShapeSearch> DealStrategy9997::reliveChukuai() {
    return ask(b_chukuai_after_gaoshuang());
}

// ---- The deals

Request DealStrategy9997::chukuai() {
    switch (stage) {
        case 0:
            return chukuai0();
        case 1:
            return chukuai1();
        default:
            return b_chukuai();
    }
}

Request DealStrategy9997::chukuai0() {
    if (happen(rules->bStatusRate) || chaos > rules->chaosLimit) return b_chukuai();
    return a_chukuai_wu_xianjing();
}

Request DealStrategy9997::chukuai1() {
    if (stepPlan.empty()) stepPlan = rules->stepPlanTemplate;
    // A copy, because pop_front destroys the element and the name is still compared afterwards.
    const std::string step = stepPlan.front();
    if (step == trapStep) return a_chukuai();  // this step stays in the plan until its trap has been dealt
    stepPlan.pop_front();
    return step == fillStep ? a_chukuai_wu_xianjing() : b_chukuai();
}

Request DealStrategy9997::a_chukuai() {
    status = A;
    // This deal and the two below leave the trap step in the plan, so the trap is only postponed.
    if (emptyCells >= openBoard) return a_chukuai_after_xianjing();
    if (mayHitHigh()) return highHit();
    if (emptyCells >= fillableBoard && chaos < untidyBoard) return a_chukuai_after_xianjing();

    const float level = trapLevel;
    trapLevel += 0.5f;
    if (level >= 1) return {XianJing, 9, std::min(static_cast<int>(level), rules->trapHardCap)};
    // Replaces the trap that is left out. The step is not removed, so the plan gives one more
    // relief deal than it lists: after AM and seven B, eight B remain.
    stepPlan.front() = reliefStep;
    status = B;
    return b_chukuai_after_gaoshuang();
}

Request DealStrategy9997::a_chukuai_wu_xianjing() {
    status = A;
    return emptyCells < openBoard && mayHitHigh() ? highHit() : a_chukuai_after_xianjing();
}

Request DealStrategy9997::a_chukuai_after_xianjing() const {
    return {ZhangKuai, rules->zhangKuaiTemplateId, 1};
}

Request DealStrategy9997::b_chukuai() {
    status = B;
    return mayHitHigh() ? highHit() : b_chukuai_after_gaoshuang();
}

Request DealStrategy9997::b_chukuai_after_gaoshuang() const {
    if (emptyCells < crowdedBoard || chaos >= chaoticBoard)
        return {TianKuai_Blast, rules->altTianKuaiTemplates ? 26 : 21};
    const int usual = rules->altTianKuaiTemplates ? 10 : 9;
    // The limit is drawn anew for each deal: 50 empty cells never pass, 56 always do, and those
    // between pass sometimes.
    if (emptyCells > Random::integer(50, 55)) return {TianKuai_BlastWuXiaoChu, usual};
    return {chaos < roughBoard ? TianKuai_Blast : TianKuai_GaoOuHe, usual};
}

bool DealStrategy9997::mayHitHigh() const {
    return hasHighHit && happen(rules->stageGaoShuangRates[stage]);
}

Request DealStrategy9997::highHit() const {
    // Uses the template of the latest successful deal, so a high hit that opens a new stage still
    // has the template of the stage before.
    return {GaoShuang, mobanId == 0 ? rules->stageTemplateIds[stage] : mobanId, 3};
}

// ---- After a search

std::optional<ShapeSearch> DealStrategy9997::chukuaiCallBack(RefreshShapeType kind, bool solvable) {
    BlockShapeStrategy::chukuaiCallBack(kind, solvable);
    if (solvable) {
        mobanId = rules->stageTemplateIds[stage];
        setMobanId(mobanId);
        const bool wasTrap = stage == 1 && kind == XianJing;
        // Only a trap that was really dealt uses up its step. If a substitute was dealt instead,
        // the step stays for the next deal.
        if (wasTrap && !stepPlan.empty() && stepPlan.front() == trapStep) stepPlan.pop_front();
        return {};
    }
    // The first failure falls back to the usual deal for the status, and later ones to template 5.
    if (retryCount++ >= 1) return ask({Template, 5});
    return ask(status == A ? a_chukuai_after_xianjing() : b_chukuai_after_gaoshuang());
}

// ---- The stored state

void DealStrategy9997::saveData() {
    setStringArrayForKey(planKey, {stepPlan.begin(), stepPlan.end()});
    BlockShapeStrategy::saveData();
}

void DealStrategy9997::updateBySaveData() {
    BlockShapeStrategy::updateBySaveData();
    std::vector<std::string> stored;
    getStringArrayForKey(planKey, stored);
    // Drops unknown names, which chukuai1 would otherwise treat as relief. If nothing is left, the
    // plan from onBeginGame stays.
    std::erase_if(stored, [](const std::string& step) {
        return step != trapStep && step != fillStep && step != reliefStep;
    });
    if (!stored.empty()) stepPlan.assign(stored.begin(), stored.end());
}

}  // namespace SS
