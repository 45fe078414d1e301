/*
 * Pins down which strategy a player gets. The first tests turn group, front5Score and days into a
 * sub ID, some by fixed limits and some by a weighted draw. The later ones build the strategy for
 * a pair of group and sub ID and compare its exact class. The expected numbers are written out as
 * tables, so a changed limit or mapping in the factory has to be changed here as well. Tests that
 * depend on chance seed engine::Random first, which makes their counts repeatable.
 */
#include "Classes/dealing/controllers/StrategyFactory.h"

#include <gtest/gtest.h>

#include <typeinfo>

#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/dealing/controllers/BlockShapeStrategyCtrl.h"
#include "Classes/dealing/deals/DealStrategy28.h"
#include "Classes/dealing/deals/DealStrategy9997.h"
#include "Classes/dealing/deals/DealStrategyHqm.h"
#include "Classes/dealing/deals/GroupDeals.h"
#include "Classes/dealing/deals/LoopStrategies.h"
#include "engine/base/Random.h"

using namespace SS;

TEST(StrategyFactory, SubIdsFollowGroupScoreAndDays) {
    // The first argument is the day count. In group 13 at score 5000 only regular gets 23:
    // newcomer on day 1 and stuck with its flag off both get 0.
    constexpr StrategyFactory newcomer{1, true}, regular{2, true}, stuck{9, false};
    struct Case {
        const StrategyFactory& player;
        int group, front5Score, subId;
    };
    // At score 5000 regular gets 23, 33, 43, 53, 63 and 73 in groups 13, 14, 17, 18, 21 and 23:
    // the group sets the tens and the score the last digit. Scores just beside a limit, such as
    // 3785 and 3786, catch a limit that moves by one.
    const Case cases[] = {
        {regular, 13, 4, 0},       {newcomer, 13, 5, 21},   {newcomer, 13, 4299, 22},
        {newcomer, 13, 5000, 0},   {stuck, 13, 5000, 0},    {regular, 13, 5000, 23},
        {regular, 13, 7380, 26},   {regular, 13, 7381, 26}, {regular, 14, 5000, 33},
        {regular, 17, 5000, 43},   {regular, 18, 5000, 53}, {regular, 21, 5000, 63},
        {regular, 23, 5000, 73},   {newcomer, 27, 5000, 3}, {newcomer, 28, 4, 0},
        {newcomer, 29, 14, 22},    {regular, 29, 785, 23},  {newcomer, 30, 3, 24},
        {newcomer, 30, 2040, 22},  {regular, 32, 3785, 26}, {newcomer, 32, 3786, 97},
        {newcomer, 33, 5, 91},     {regular, 33, 2896, 96}, {newcomer, 9996, 7380, 9976},
        {newcomer, 9997, 5, 9981}, {regular, 103, 5000, 0}, {newcomer, 11, 4, 0},
        {newcomer, 11, 1297, 2},   {newcomer, 12, 4, 0},    {newcomer, 12, 3119, 14},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.player.calculateSubId(c.group, c.front5Score), c.subId)
            << c.group << ", " << c.front5Score;
}

TEST(StrategyFactory, GoodPlayersOfGroups11And12MostlyGetSubId100) {
    engine::Random::seed(1);
    int usual = 0;
    for (int i = 0; i < 1000; ++i) {
        const int subId = StrategyFactory().calculateSubId(12, 3200);
        EXPECT_TRUE(subId == 15 || subId == 100) << subId;
        usual += subId == 100;
    }
    // About 900 of 1000 draws should give 100. The standard deviation is near 9.5, so 40 leaves
    // room for about four of them.
    EXPECT_NEAR(usual, 900, 40);
}

TEST(StrategyFactory, InGroups27And28ChanceDecidesToo) {
    engine::Random::seed(1);
    struct Case {
        // The weight is the chance in 1000 of getting subId; the remaining draws give otherwise.
        int group, front5Score, days, weight, subId, otherwise;
    };
    // Days change only the weight: in group 28 at score 9000 the sub ID is 86 on day 2 and on day
    // 90, but its weight drops from 600 to 200.
    const Case cases[] = {
        {27, 2000, 3, 950, 21, 9995},  {27, 2040, 12, 800, 22, 9995}, {28, 5000, 5, 900, 83, 9994},
        {28, 5730, 2, 950, 84, 9994},  {27, 6600, 12, 600, 25, 9995}, {28, 9000, 2, 600, 86, 9994},
        {28, 9000, 90, 200, 86, 9994},
    };
    for (const Case& c : cases) {
        const StrategyFactory player{c.days, true};
        int chosen = 0;
        for (int i = 0; i < 1000; ++i) {
            std::string text;
            const int subId = player.calculateSubIdWithPre(c.group, 0, 7, c.front5Score, text);
            EXPECT_TRUE(subId == c.subId || subId == c.otherwise) << subId;
            chosen += subId == c.subId;
        }
        // With 1000 draws the count compares directly with a weight out of 1000.
        EXPECT_NEAR(chosen, c.weight, 50) << c.group << ", " << c.front5Score << ", day " << c.days;
    }

    // Starts with some text to show that the note is appended after a comma and doesn't replace
    // what is there.
    std::string text = "x";
    const StrategyFactory player{3, true};
    // With 4 as the second argument the third one, 7, comes back unchanged and nothing is drawn.
    EXPECT_EQ(player.calculateSubIdWithPre(27, 4, 7, 2000, text), 7) << "a game under way";
    EXPECT_EQ(player.calculateSubIdWithPre(27, 0, 7, 4, text), 0);
    EXPECT_EQ(player.calculateSubIdWithPre(13, 0, 7, 2000, text), 0);
    // None of the three calls above got as far as a draw, so none of them added a note.
    EXPECT_EQ(text, "x");
    player.calculateSubIdWithPre(27, 0, 7, 2000, text);
    // The drawn number varies, so the comparison stops right after "randomVal:", which is 10
    // characters long.
    EXPECT_EQ(text.substr(0, text.find("randomVal:") + 10), "x,curSubIdIdx:1,day3 [randomVal:");
    EXPECT_TRUE(text.ends_with("]-[weight:950]"));
}

TEST(StrategyFactory, EachGroupAndSubIdHasItsStrategy) {
    struct Row {
        const std::type_info& strategy;
        std::vector<int> ids;
    };
    // These are tried with sub ID 0, which leaves the choice to the group.
    const Row byGroup[] = {
        {typeid(BlockShapeStrategyA), {5}},
        {typeid(BlockShapeStrategyB), {6, 33, 201, 9996, 9997}},
        {typeid(BlockShapeStrategyC), {7}},
        {typeid(BlockShapeStrategyC1), {8}},
        {typeid(BlockShapeStrategyC2), {9, 11, 12}},
        {typeid(BlockShapeStrategyC3), {10, 13, 14, 17, 18, 21, 27, 29, 32, 9998}},
        {typeid(BlockShapeStrategyZ), {9999}},
        {typeid(DealStrategy23X), {23}},
        {typeid(DealStrategy28Front5), {28}},
        {typeid(DealStrategyHqm1), {103}},
        {typeid(DealStrategyHqm2), {31, 104}},
        {typeid(DealStrategyHqm3), {105}},
    };
    // These are tried in group 13, whose own strategy is BlockShapeStrategyC3. Any other class
    // therefore shows that the sub ID won, even in the last row, where the result is
    // BlockShapeStrategyB.
    const Row bySubId[] = {
        {typeid(BlockShapeStrategyE1), {1, 2}},
        {typeid(BlockShapeStrategyE), {3, 4, 5, 6}},
        {typeid(BlockShapeStrategyF1), {11, 12}},
        {typeid(BlockShapeStrategyF), {13, 14, 15, 16}},
        {typeid(DealStrategy10), {21, 22, 31, 32, 41, 42, 51, 52, 91, 92}},
        {typeid(DealStrategy10X), {23, 26, 33, 36, 43, 46, 53, 56, 63, 66, 93, 96}},
        {typeid(DealStrategy21), {61, 62}},
        {typeid(DealStrategy23X12), {71, 72}},
        {typeid(DealStrategy23X345), {73, 76}},
        {typeid(DealStrategy28_12), {81, 82}},
        {typeid(DealStrategy28_X), {83, 86}},
        {typeid(DealStrategyHqm2), {97, 9995}},
        {typeid(DealStrategyHqm2_1), {9994}},
        {typeid(DealStrategy9997), {9971, 9976, 9981, 9986}},
        {typeid(BlockShapeStrategyB), {7, 10, 17, 27, 37, 47, 57, 67, 77, 87, 98, 100, 9970, 9977, 9987}},
    };
    const auto expectStrategy = [](int group, int subId, const std::type_info& strategy) {
        const auto made = StrategyFactory::createStrategy(group, subId);
        // Dereferencing gives the dynamic type, and type_info compares exact classes, so a base or
        // derived class of the expected strategy fails.
        EXPECT_EQ(typeid(*made), strategy) << group << ", " << subId;
    };
    for (const auto& [strategy, groups] : byGroup)
        for (const int group : groups) expectStrategy(group, 0, strategy);
    for (const auto& [strategy, subIds] : bySubId)
        for (const int subId : subIds) expectStrategy(13, subId, strategy);
    // Groups 9998 and 9999 ignore the sub ID. In group 13 the same 6 gives BlockShapeStrategyE.
    expectStrategy(9998, 6, typeid(BlockShapeStrategyC3));
    expectStrategy(9999, 6, typeid(BlockShapeStrategyZ));
}

// Strategy groups that no table lists get BlockShapeStrategyB. Only group 6 has this strategy on purpose.
TEST(StrategyFactory, NoGroupOfPlayersIsDealtForByDefault) {
    for (const DealtGroup& players : dealtGroups) {
        const int group = players.strategyGroup;
        BlockShapeSystemSetupParams params;
        params.strategyGroupId = group;
        const auto controller = createController(params);
        const auto strategy = StrategyFactory::createStrategy(group, 0);
        // A group fails only if it isn't 6 and has both the plain controller and
        // BlockShapeStrategyB. A controller of its own or a strategy of its own is enough.
        EXPECT_TRUE(group == 6 || typeid(*controller) != typeid(BlockShapeStrategyCtrl) ||
                    typeid(*strategy) != typeid(BlockShapeStrategyB))
            << "StrategyTable.cpp and CreateController.cpp have no strategy for group " << group;
    }
}
