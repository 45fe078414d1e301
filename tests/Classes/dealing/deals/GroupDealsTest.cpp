/*
 * Checks which shape search the strategies C, 21 and 23X ask for, given a status, a wave, the
 * empty cells and the chaos. The rows of a table go through expectDeals, which builds a new
 * strategy per row, so they don't affect one another. The later tests keep one strategy and play
 * it on with deal() and hear(), so there the order of the steps is part of what is tested.
 */
#include "Classes/dealing/deals/GroupDeals.h"

#include <gtest/gtest.h>

#include "Classes/dealing/strategies/AskedFor.h"

using namespace SS;

namespace {

constexpr auto W = BlockShapeStrategy::W, A = BlockShapeStrategy::A, B = BlockShapeStrategy::B;

}  // namespace

TEST(GroupDeals, EachStatusDealsByTheBoard) {
    // Neighbouring rows mark the thresholds: in A, 46 empty cells ask for template 18, 30 still
    // ask for 13, and 29 turn to XianJing. In B with 60 empty cells the kind changes between chaos
    // 69 and 70.
    expectDeals<BlockShapeStrategyC>(0, {
                                            {W, 1, 30, 50, "Template(16)"},
                                            {W, 2, 30, 50, "Blast(9)"},
                                            {A, 20, 46, 50, "ZhangKuai(18,1)"},
                                            {A, 20, 30, 75, "ZhangKuai(13,1)"},
                                            {A, 20, 29, 50, "XianJing(9,1)"},
                                            {B, 20, 24, 50, "Blast(21)"},
                                            {B, 20, 60, 69, "Blast(9)"},
                                            {B, 20, 60, 70, "GaoOuHe(9)"},
                                        });
    expectDeals<DealStrategy21>(61, {
                                        {W, 1, 30, 50, "Template(16)"},
                                        {W, 2, 46, 50, "LowSkillGaoOuHe(10)"},
                                        {W, 2, 45, 50, "LowSkillGaoOuHe(5)"},
                                        {A, 20, 46, 50, "ZhangKuai(18,1)"},
                                        {B, 20, 24, 50, "LowSkillGaoOuHe(5)"},
                                        {B, 20, 25, 75, "LowSkillGaoOuHe(10)"},
                                        {B, 20, 60, 50, "LowSkillGaoOuHe(10)"},
                                    });
    expectDeals<DealStrategy23X>(0, {
                                        {W, 0, 64, 50, "Blast(9)"},
                                        {W, 2, 60, 50, "Blast(9)"},
                                        {W, 3, 60, 50, "Template(16)"},
                                        {B, 20, 40, 70, "GaoOuHe(9)"},
                                    });
}

TEST(GroupDeals, CFillsAfterTheEasyDealsAndRelievesAfterATrap) {
    Table table;
    Asking<BlockShapeStrategyC> strategy(table);
    strategy.wave = 8;
    strategy.gameSeconds = 59;
    strategy.deal();
    EXPECT_EQ(strategy.status, W);
    strategy.gameSeconds = 60;
    EXPECT_EQ(strategy.deal(), "ZhangKuai(13,1)");
    // Integer division accepts the whole range at once: 6 + 5 = 11 up to 6 + 8 = 14 all give 2.
    EXPECT_EQ(strategy.nextLoopWave / 5, 2) << "6, and five to eight more";

    strategy.wave = 30;
    strategy.emptyCells = 20;
    EXPECT_EQ(strategy.deal(), "XianJing(9,1)");
    strategy.hear(true);
    // The solved trap has moved the strategy to relief. The wave is 30 throughout, so the level
    // rising from 1 to 3 afterwards comes from the new loop.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(strategy.deal(), "Blast(21)");
    EXPECT_EQ(strategy.deal(), "XianJing(9,3)") << "a new loop";
}

TEST(GroupDeals, TheTemplateMadeCurrentDiffers) {
    const auto expectTemplates = []<class Strategy>(std::type_identity<Strategy>, int afterEasyDeal) {
        Table table;
        Asking<Strategy> strategy(table);
        strategy.deal();
        strategy.hear(true);
        EXPECT_EQ(table.currentTemplate(), afterEasyDeal);
        // Set without another deal, so hear(false) still reports on the easy deal, but under
        // status A.
        strategy.status = A;
        EXPECT_EQ(strategy.hear(false), "ZhangKuai(18,1)");
        EXPECT_EQ(table.currentTemplate(), 22);
    };
    expectTemplates(std::type_identity<BlockShapeStrategyC>(), 9);
    expectTemplates(std::type_identity<DealStrategy21>(), 27);
    expectTemplates(std::type_identity<DealStrategy23X>(), 9);
}
