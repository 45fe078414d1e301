/*
 * Checks the DealStrategyHqm family, which draws each deal by weight from fill, trap and relief.
 * Most tests deal many times and compare the counts with the shares that the weights give. Others
 * change the wave, the board, extraParam1 or the luck and watch how the weights or the forced
 * deals react. countDeals() sets the seed itself, so its counts repeat from run to run.
 */
#include "Classes/dealing/deals/DealStrategyHqm.h"

#include <gtest/gtest.h>

#include <map>

#include "Classes/dealing/strategies/AskedFor.h"
#include "engine/base/Random.h"

using namespace SS;

namespace {

constexpr auto A = BlockShapeStrategy::A, M = BlockShapeStrategy::M, B = BlockShapeStrategy::B;

// How often each request comes up in ten thousand deals.
template <class Strategy>
std::map<std::string, int> countDeals(Strategy& strategy) {
    engine::Random::seed(1);
    std::map<std::string, int> counts;
    // Requests that never come up have no entry. Looking one up with operator[] then gives 0,
    // which the tests rely on.
    for (int i = 0; i < 10000; ++i) ++counts[strategy.deal()];
    return counts;
}

}  // namespace

TEST(DealStrategyHqm, EachDealIsDrawnByWeight) {
    Table table;
    Asking<DealStrategyHqm1> strategy(table);
    auto counts = countDeals(strategy);
    EXPECT_NEAR(counts["GaoOuHeWuXiaoChu(13)"], 7407, 200);  // 100 of 135
    EXPECT_NEAR(counts["Blast(9)"], 2222, 200);              // 30
    EXPECT_NEAR(counts["XianJing(9,1)"], 111, 50);           // 5, by level 30, 30, 30 and 10
    EXPECT_NEAR(counts["XianJing(9,4)"], 37, 25);
    // Each deal counts for exactly one status, so the three add up to the number of deals.
    EXPECT_EQ(strategy.statusDeals[A] + strategy.statusDeals[M] + strategy.statusDeals[B], 10000);

    strategy.hasHighHit = 1;
    strategy.emptyCells = 35;
    // High hits take the place of relief deals only: 65 percent of 2222 is about 1444 at 35 empty
    // cells, and 40 percent is about 889 at 49.
    EXPECT_NEAR(countDeals(strategy)["GaoShuang(9,3)"], 2222 * 0.65, 200);
    strategy.emptyCells = 49;
    counts = countDeals(strategy);
    EXPECT_NEAR(counts["GaoShuang(9,3)"], 2222 * 0.4, 200);
    EXPECT_NEAR(counts["Template(16)"], 7407, 200);
}

TEST(DealStrategyHqm, ReliefFollowsTheBoard) {
    Table table;
    for (const auto& [emptyCells, chaos, asked] :
         {std::tuple{25, 69, "Blast(9)"}, std::tuple{25, 70, "GaoOuHe(9)"}, std::tuple{25, 76, "Blast(21)"},
          std::tuple{24, 50, "Blast(21)"}}) {
        Asking<DealStrategyHqm1> strategy(table);
        strategy.emptyCells = emptyCells;
        strategy.chaos = chaos;
        // The status is drawn, so this deals until relief comes up and then looks at its request.
        do strategy.deal();
        while (strategy.status != B);
        EXPECT_EQ(strategy.asked, asked);
    }
}

TEST(DealStrategyHqm, AFailedDealIsDrawnAnew) {
    Table table;
    Asking<DealStrategyHqm1> strategy(table);
    strategy.deal();
    EXPECT_NE(strategy.hear(false), "");
    // The failure leads to a second full draw, which is counted like the first.
    EXPECT_EQ(strategy.statusDeals[A] + strategy.statusDeals[M] + strategy.statusDeals[B], 2);
    EXPECT_EQ(strategy.hear(true), "");
    EXPECT_EQ(strategy.relive(), "GaoOuHe(9)");
}

TEST(DealStrategyHqm, TrapsGetLikelierWithTheWaveUpToACap) {
    // Passes a cap of 20 to the base class through a default constructor, which Asking can use
    // with the table alone.
    struct Capped : DealStrategyHqm2 {
        Capped() : DealStrategyHqm2(20) {}
    };
    Table table;
    Asking<DealStrategyHqm2> strategy(table);
    Asking<Capped> capped(table);
    // Deals once and returns the start of the note: the weights of fill, relief and trap, with the
    // offset in brackets.
    const auto weights = [](auto& deals, int wave, int offset, int chaos) {
        deals.wave = wave;
        deals.extraParam1 = offset;
        deals.chaos = chaos;
        deals.deal();
        return deals.statusNote.substr(0, deals.statusNote.find(" |"));
    };
    // The trap weight is wave + offset + 1, kept between 0 and the cap: 10 - 10 + 1 gives 1, 12 +
    // 3 + 1 gives 16, and 25 + 10 + 1 is cut to 30, or to 20 for Capped. A chaos above 75 changes
    // the other two from 100 and 30 to 60 and 70.
    EXPECT_EQ(weights(strategy, 0, -10, 75), "概率:100,30,0(-10)");
    EXPECT_EQ(weights(strategy, 10, -10, 75), "概率:100,30,1(-10)");
    EXPECT_EQ(weights(strategy, 12, 3, 76), "概率:60,70,16(3)");
    EXPECT_EQ(weights(strategy, 25, 10, 75), "概率:100,30,30(10)");
    EXPECT_EQ(weights(capped, 25, 10, 76), "概率:60,70,20(10)");

    strategy.wave = 0;
    strategy.extraParam1 = -10;
    EXPECT_EQ(countDeals(strategy).size(), 2) << "no traps";
}

TEST(DealStrategyHqm, AnAlmostFullBoardSometimesGetsAnEasyDeal) {
    Table table;
    Asking<DealStrategyHqm2> strategy(table);
    const auto easyDeals = [&](int wave, int emptyCells) {
        strategy.wave = wave;
        strategy.emptyCells = emptyCells;
        return countDeals(strategy)["Template(3)"];
    };
    // One deal in five is easy here. It takes both wave 11 and no more than 11 empty cells; the
    // next two checks each miss one of these by one.
    EXPECT_NEAR(easyDeals(11, 11), 2000, 200);
    EXPECT_EQ(easyDeals(10, 11), 0);
    EXPECT_EQ(easyDeals(11, 12), 0);
}

TEST(DealStrategyHqm, LongRoughBoardsBringARunOfRelief) {
    Table table;
    int reliefs = 0;
    for (int game = 0; game < 50; ++game) {
        Asking<DealStrategyHqm3> strategy(table);
        strategy.extraParam1 = -100;  // no traps
        strategy.chaos = 71;
        for (int i = 0; i < 4; ++i) {
            strategy.deal();
            reliefs += strategy.status == B;
        }
        // After four deals at a chaos of 71 relief is no longer drawn but certain, for three
        // deals. The run continues even though the chaos falls to 70 in the middle of it.
        EXPECT_EQ(strategy.deal(), "GaoOuHe(9)");
        strategy.chaos = 70;
        EXPECT_EQ(strategy.deal(), "GaoOuHe(9)");
        EXPECT_EQ(strategy.deal(), "GaoOuHe(9)") << "the run goes on";
        strategy.deal();
        reliefs += strategy.status == B;
    }
    // Five deals per game are drawn, 250 in all, so about 58 reliefs are expected. No seed is set,
    // and the limit of half leaves plenty of room.
    EXPECT_LT(reliefs, 125) << "usually drawn with 30 of 130";
}

TEST(DealStrategyHqm, LuckDelaysTraps) {
    struct Screen : BlockShapeDelegate {
        int getFirstLaunchSec() override { return 0; }
        bool maxLevelGreaterThan(int) override { return true; }
        int getLucky() override { return 100; }
    } screen;
    Table table;
    Asking<DealStrategyHqm2_1> strategy(table);
    EXPECT_GE(strategy.extraParam1, -9) << "nobody to ask";
    strategy.gameDelegate = &screen;
    strategy.onBeginGame();
    // A luck of 100 lowers the offset by 100, from a range around 0 to one around -100.
    EXPECT_GE(strategy.extraParam1, -110);
    EXPECT_LE(strategy.extraParam1, -90);
}
