/*
 * Plays the strategies A and B, which go through loops of waves, and checks the requests that come
 * out. Tables cover the ordinary deals by wave and empty cells; the other tests drive one strategy
 * through several deals and watch its budgets, its pending deals and the start of the next loop.
 * Rates for special deals are off in Asking, so a test that wants one raises the rate or sets a
 * pending flag first.
 */
#include "Classes/dealing/deals/LoopStrategies.h"

#include <gtest/gtest.h>

#include "Classes/dealing/strategies/AskedFor.h"

using namespace SS;

namespace {

constexpr auto W = BlockShapeStrategy::W;

}  // namespace

TEST(LoopStrategies, TheBoardDecidesWhatIsDealt) {
    // From wave 8 on, A steps down with the empty cells: 46 and more, 26 to 45, 16 to 25, and 15
    // or fewer in these rows.
    expectDeals<BlockShapeStrategyA>(0, {
                                            {W, 7, 20, 50, "Template(16)"},
                                            {W, 8, 46, 50, "ZhangKuai(18,1)"},
                                            {W, 8, 45, 50, "ZhangKuai(13,1)"},
                                            {W, 8, 26, 50, "ZhangKuai(13,1)"},
                                            {W, 8, 25, 50, "Blast(9)"},
                                            {W, 8, 16, 50, "Blast(9)"},
                                            {W, 8, 15, 50, "GaoOuHe(9)"},
                                        });
    // B uses one set of thresholds for waves 2 to 7 and another from wave 8: with 30 empty cells
    // it would be Blast(15) before and Blast(12) after.
    expectDeals<BlockShapeStrategyB>(0, {
                                            {W, 1, 20, 50, "Template(16)"},
                                            {W, 2, 53, 50, "Template(16)"},
                                            {W, 2, 52, 50, "Template(15)"},
                                            {W, 2, 46, 50, "Template(15)"},
                                            {W, 2, 45, 50, "Blast(15)"},
                                            {W, 7, 26, 50, "Blast(15)"},
                                            {W, 7, 25, 50, "GaoOuHe(15)"},
                                            {W, 8, 46, 50, "Template(13)"},
                                            {W, 8, 45, 50, "ZhangKuai(14,1)"},
                                            {W, 8, 31, 50, "ZhangKuai(14,1)"},
                                            {W, 8, 30, 50, "Blast(12)"},
                                            {W, 8, 26, 50, "Blast(12)"},
                                            {W, 8, 25, 50, "GaoOuHe(12)"},
                                        });
}

TEST(LoopStrategies, CrowdedBoardsOfBAreMetInTurn) {
    Table table;
    Asking<BlockShapeStrategyB> strategy(table);
    strategy.wave = 2;
    strategy.emptyCells = 25;
    for (const char* asked : {"GaoOuHe(15)", "GaoShuang(15,3)", "GaoTianChong(15)", "GaoOuHe(15)"})
        EXPECT_EQ(strategy.deal(), asked);
    // One roomier board is enough to reset the turn. Without the reset the next crowded board
    // would get GaoShuang(15,3), the second of the three kinds.
    strategy.emptyCells = 26;
    EXPECT_EQ(strategy.deal(), "Blast(15)");
    strategy.emptyCells = 25;
    EXPECT_EQ(strategy.deal(), "GaoOuHe(15)") << "from the start";
}

TEST(LoopStrategies, EachLoopHasItsTrap) {
    Table table;
    Asking<BlockShapeStrategyA> a(table);
    Asking<BlockShapeStrategyB> b(table);
    const auto dealTrap = [](auto& strategy) {
        // Set again before each deal, so that the rate can't be the reason when no trap comes.
        strategy.xianJingRate = 10000;
        return strategy.deal();
    };
    a.wave = b.wave = 8;
    EXPECT_EQ(dealTrap(a), "XianJing(9,1)");
    EXPECT_EQ(dealTrap(b), "XianJing(12,1)");
    a.hear(true);
    // A loop of B may start with a budget of one or two, as checked below. Fixing it at one makes
    // a single solved trap use it up.
    b.trapBudget = 1;
    b.hear(true);
    a.wave = b.wave = 9;
    EXPECT_EQ(dealTrap(a), "ZhangKuai(13,1)") << "the trap of this loop is spent";
    EXPECT_EQ(dealTrap(b), "ZhangKuai(14,1)");

    // Puts A right at the start of its next loop; the plain deal begins that loop before the trap
    // is asked for.
    a.wave = a.nextLoopWave = 30;
    a.deal();
    EXPECT_EQ(dealTrap(a), "XianJing(9,3)") << "by wave";
    for (const char* asked : {"XianJing(12,2)", "XianJing(12,3)", "XianJing(12,4)", "XianJing(12,4)"}) {
        // Jumps from loop to loop. The level counts up with the loops, 2, 3, 4, and then stays at
        // 4.
        b.wave = b.nextLoopWave;
        EXPECT_EQ(dealTrap(b), asked) << "by loop";
        // A loop of eight waves has room for two traps, a shorter one for one. Nothing has been
        // heard yet, so the budget is still whole.
        EXPECT_EQ(b.trapBudget, b.nextLoopWave - b.wave == 8 ? 2 : 1);
    }
}

TEST(LoopStrategies, ALoopBeginsLateWhenItsWaveWasMissed) {
    Table table;
    Asking<BlockShapeStrategyB> strategy(table);
    strategy.wave = 30;  // of a game that goes on after a restart
    strategy.deal();
    EXPECT_EQ(strategy.loopCount, 1);
    strategy.wave = 31;
    // The loop is due in wave 31, but that wave passes with a revival instead of a deal. In wave
    // 32 the loop must still begin, so a test for the exact wave would not do.
    strategy.nextLoopWave = 31;
    strategy.relive();
    strategy.wave = 32;
    strategy.deal();
    EXPECT_EQ(strategy.loopCount, 2);
    EXPECT_GT(strategy.nextLoopWave, 32);
}

TEST(LoopStrategies, DueSpecialDealsHaveAnOrder) {
    Table table;
    Asking<BlockShapeStrategyA> a(table);
    Asking<BlockShapeStrategyB> b(table);
    a.wave = b.wave = 9;
    // Wave 9 lies before the next loop, so no new loop interferes with the pending deals.
    a.nextLoopWave = b.nextLoopWave = 10;
    a.hasHighHit = b.hasHighHit = 1;
    a.pendingGaoShuang = b.pendingGaoShuang = a.pendingBiSi = b.pendingBiSi = true;
    a.pendingXianJing = b.pendingXianJing = true;

    EXPECT_EQ(a.deal(), "GaoShuang(9,3)");
    a.hear(true);
    EXPECT_EQ(a.deal(), "BiSi(9)");
    a.hear(true);
    EXPECT_EQ(a.trapBudget, 0);
    // The trap budget is already 0, yet the trap that was pending is still dealt.
    EXPECT_EQ(a.deal(), "XianJing(9,1)");

    b.gaoShuangBudget = 1;
    EXPECT_EQ(b.deal(), "BiSi(12)");
    // Each answer becomes the request that the next failure refers to, so ZhangKuai switches
    // between templates 18 and 9.
    EXPECT_EQ(b.hear(false), "ZhangKuai(18,1)");
    EXPECT_EQ(b.hear(false), "ZhangKuai(9,1)");
    EXPECT_EQ(b.hear(false), "ZhangKuai(18,1)");
    EXPECT_EQ(b.deal(), "GaoShuang(9,3)") << "a failure costs the budget of BiSi too";
    b.hear(false);
    EXPECT_EQ(b.deal(), "XianJing(12,9)");
    EXPECT_EQ(a.hear(false), "ZhangKuai(9,1)");
}

TEST(LoopStrategies, ARelivedGameGetsANewBudget) {
    Table table;
    Asking<BlockShapeStrategyA> a(table);
    EXPECT_EQ(a.relive(), "GaoOuHe(9)");
    EXPECT_EQ(table.currentTemplate(), 9);
    // Both strategies share the table, so the template that A made current must be checked before
    // B revives.
    Asking<BlockShapeStrategyB> b(table);
    b.gaoShuangBudget = 0;
    EXPECT_EQ(b.relive(), "ShuangKuai(12)");
    EXPECT_EQ(table.currentTemplate(), 12);
    EXPECT_EQ((std::array{b.biSiBudget, b.trapBudget, b.gaoShuangBudget}), (std::array{0, 1, 3}));
}

TEST(LoopStrategies, DeathDealsOfBGetLikelierWithoutALimit) {
    Table table;
    Asking<BlockShapeStrategyB> strategy(table);
    strategy.biSiRate = 30;
    strategy.wave = 5;
    // One point above 400, the score up to which no milestone is reached. The rate goes from 30 to
    // 31, so wave 5 adds nothing here.
    strategy.score = 401;
    strategy.deal();
    EXPECT_EQ(strategy.biSiRate, 31) << "for the milestone, not for the wave";
}
