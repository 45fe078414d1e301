#include "Classes/dealing/controllers/StrategyFactory.h"

#include <gtest/gtest.h>

#include <typeinfo>

#include "Classes/dealing/strategies/GroupStrategies.h"
#include "engine/base/Random.h"

using namespace SS;

TEST(StrategyFactory, SubIdsFollowGroupScoreAndDays) {
    constexpr StrategyFactory newcomer{1, true}, regular{2, true}, stuck{9, false};
    struct Case {
        const StrategyFactory& player;
        int group, front5Score, subId;
    };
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
    EXPECT_NEAR(usual, 900, 40);
}

TEST(StrategyFactory, InGroups27And28ChanceDecidesToo) {
    engine::Random::seed(1);
    struct Case {
        int group, front5Score, days, weight, subId, otherwise;
    };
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
        EXPECT_NEAR(chosen, c.weight, 50) << c.group << ", " << c.front5Score << ", day " << c.days;
    }

    std::string text = "x";
    const StrategyFactory player{3, true};
    EXPECT_EQ(player.calculateSubIdWithPre(27, 4, 7, 2000, text), 7) << "a game under way";
    EXPECT_EQ(player.calculateSubIdWithPre(27, 0, 7, 4, text), 0);
    EXPECT_EQ(player.calculateSubIdWithPre(13, 0, 7, 2000, text), 0);
    EXPECT_EQ(text, "x");
    player.calculateSubIdWithPre(27, 0, 7, 2000, text);
    EXPECT_EQ(text.substr(0, text.find("randomVal:") + 10), "x,curSubIdIdx:1,day3 [randomVal:");
    EXPECT_TRUE(text.ends_with("]-[weight:950]"));
}

TEST(StrategyFactory, EachGroupAndSubIdHasItsStrategy) {
    struct Case {
        int group, subId;
        const std::type_info& strategy;
    };
    const Case cases[] = {
        {8, 0, typeid(BlockShapeStrategyC1)},    {9, 0, typeid(BlockShapeStrategyC2)},
        {12, 0, typeid(BlockShapeStrategyC2)},   {13, 0, typeid(BlockShapeStrategyC3)},
        {32, 0, typeid(BlockShapeStrategyC3)},   {11, 2, typeid(BlockShapeStrategyE1)},
        {11, 3, typeid(BlockShapeStrategyE)},    {11, 6, typeid(BlockShapeStrategyE)},
        {12, 11, typeid(BlockShapeStrategyF1)},  {12, 16, typeid(BlockShapeStrategyF)},
        {9998, 6, typeid(BlockShapeStrategyC3)}, {9999, 6, typeid(BlockShapeStrategyZ)},
    };
    for (const Case& c : cases) {
        const auto strategy = StrategyFactory::createStrategy(c.group, c.subId);
        EXPECT_EQ(typeid(*strategy), c.strategy) << c.group << ", " << c.subId;
    }
}
