/*
 * Sets up StatusMachine with the rules for several ranges of sub ids. The constructors choose the
 * rules, and the variants with a filling start wrap them first. onBeginGame then adjusts limits
 * and searches by sub id, so the sub id must be set by that time. DealStrategy10X also sets the
 * length of relief whenever A turns into B.
 */
#include "Classes/dealing/deals/DealStrategy10.h"

#include <map>

#include "Classes/dealing/DealingTools.h"
#include "Classes/dealing/deals/FillingStart.h"

namespace SS {

namespace {

using enum RefreshShapeType;

constexpr StatusRules rules10{
    .easyHighHit = {GaoShuang, 27, 3},
    .easyDeals = {{
        {53, {Template, 10}},
        {46, {Template, 10}},
        {31, {TianKuai_Blast, 5}},
        {0, {TianKuai_Blast, 26}},
    }},
    .reliefHighHit = {GaoShuang, 27, 3},
    .reliefCrowded = {TianKuai_Blast, 26},
    .reliefRough = {TianKuai_GaoOuHe, 10},
    .relief = {TianKuai_Blast, 10},
    .alsoAfterFailureInA = true,
    .templateAfterWB = 27,
};

// Both limits are inclusive: 30 empty cells with a chaos degree of 75 count, but 29 cells or a
// degree of 76 do not.
constexpr bool isRoomyAndTidy(int emptyCells, int chaos) {
    return emptyCells >= 30 && chaos <= 75;
}

constexpr StatusRules rules10X{
    .isTooEasy = isRoomyAndTidy,
    .afterTrap = StatusRules::Status::B,
    .alsoAfterFailureInA = true,
};

struct Settings {
    int easyStreakLimit = 7;
    int bWaveAfterA = 2;
    // Whether deals that help the player on a rough board use TianKuai_LowSkillGaoOuHe.
    bool useLowSkillGaoOuHe = false;
    bool useGaoOuHeWuXiaoChu = false;  // whether deals that fill the board use TianKuai_GaoOuHeWuXiaoChu
};

// The first two numbers are easyStreakLimit and bWaveAfterA, so 24 gets 7 and 4. Sub ids without a
// row, such as 21, keep the values they were constructed with.
const std::map<int, Settings> settingsBySubId{
    {23, {8, 5}},
    {24, {7, 4}},
    {25, {6, 3}},
    {26, {5, 2}},
    {33, {8, 5}},
    {34, {7, 4}},
    {35, {6, 3}},
    {36, {5, 2}},
    {41, {.useLowSkillGaoOuHe = true}},
    {42, {.useLowSkillGaoOuHe = true}},
    {43, {8, 5, true}},
    {44, {7, 4}},
    {45, {6, 3}},
    {46, {5, 2}},
    {53, {8, 5}},
    {54, {7, 4}},
    {55, {6, 3}},
    {56, {5, 2}},
    {63, {8, 5}},
    {64, {7, 4}},
    {65, {6, 3}},
    {71, {.useLowSkillGaoOuHe = true}},
    {72, {.useLowSkillGaoOuHe = true}},
    {73, {8, 5}},
    {74, {7, 4}},
    {75, {6, 3}},
    {76, {5, 2}},
    {91, {.useGaoOuHeWuXiaoChu = true}},
    {92, {.useGaoOuHeWuXiaoChu = true}},
    {93, {8, 4, false, true}},
    {94, {7, 3, false, true}},
    {95, {6, 2, false, true}},
    {96, {5, 1, false, true}},
};

}  // namespace

DealStrategy10::DealStrategy10() : DealStrategy10(rules10) {}
DealStrategy10X::DealStrategy10X() : DealStrategy10X(rules10X) {}
DealStrategy23X12::DealStrategy23X12() : DealStrategy10(withFillingStart(rules10)) {}
DealStrategy23X345::DealStrategy23X345() : DealStrategy10X(withFillingStart(rules10X)) {}

void DealStrategy10::onBeginGame() {
    StatusMachine::onBeginGame();
    // For 53 to 56 the drawn length holds only until the first change from A to B, where
    // bWaveAfterA replaces it.
    if (subId >= 51 && subId <= 59) bStatusLength = randomByRate({400, 300, 300}, {20, 10, 5});

    const auto found = settingsBySubId.find(subId);
    if (found == settingsBySubId.end()) return;
    const Settings& settings = found->second;
    easyStreakLimit = settings.easyStreakLimit;
    bWaveAfterA = settings.bWaveAfterA;
    // This changes only the strategy's own copy, since rules10 and rules10X are constexpr.
    if (settings.useLowSkillGaoOuHe) rules.reliefRough.kind = TianKuai_LowSkillGaoOuHe;
    if (settings.useGaoOuHeWuXiaoChu) {
        rules.openBoardFill = {TianKuai_GaoOuHeWuXiaoChu, 18};
        rules.fill = {TianKuai_GaoOuHeWuXiaoChu, 13};
    }
}

void DealStrategy10X::changeStatus(BSStatus next) {
    if (status == A && next == B) bStatusLength = bWaveAfterA;
    DealStrategy10::changeStatus(next);
}

}  // namespace SS
