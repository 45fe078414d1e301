/*
 * Drives the strategies that move between the statuses W, A, M and B: easy deals, fills and
 * relief, with traps in between. Tables check the request for a board in a fixed status. The
 * sequences check what moves a strategy on: waves and seconds, the number of deals, and the
 * outcomes reported through hear(). Chances are tested by counting a thousand first deals, budgets
 * and rates by reading the fields that Asking opens. Within a sequence the state carries over from
 * deal to deal, so its steps can't be reordered.
 */
#include <gtest/gtest.h>

#include <map>

#include "Classes/dealing/strategies/AskedFor.h"
#include "Classes/dealing/strategies/GroupStrategies.h"
#include "engine/base/Random.h"

using namespace SS;

namespace {

constexpr auto W = BlockShapeStrategy::W, A = BlockShapeStrategy::A, M = BlockShapeStrategy::M,
               B = BlockShapeStrategy::B;

// How often each request comes up in a thousand first deals.
template <class Strategy>
std::map<std::string, int> countDeals(const std::function<void(Asking<Strategy>&)>& prepare) {
    Table table;
    std::map<std::string, int> counts;
    for (int i = 0; i < 1000; ++i) {
        // A new strategy for each round, so that no budget is used up and the counts show the
        // chance alone.
        Asking<Strategy> strategy(table);
        strategy.hasHighHit = 1;
        strategy.wave = 2;
        // Runs last, so that a test can override the wave and the high hit set above.
        prepare(strategy);
        ++counts[strategy.deal()];
    }
    return counts;
}

}  // namespace

TEST(StatusMachine, EachStatusDealsByTheBoard) {
    // In W the chaos doesn't matter, as the row with 31 cells and chaos 99 shows. In A a trap
    // comes for either of two reasons: fewer than 30 empty cells, or fewer than 46 with chaos
    // above 75. In B, 24 empty cells bring Blast(21) even at chaos 0, and 56 bring it once chaos
    // passes 75.
    expectDeals<BlockShapeStrategyC3>(0, {
                                             {W, 0, 64, 50, "Template(16)"},
                                             {W, 2, 53, 50, "Template(16)"},
                                             {W, 2, 52, 50, "Template(14)"},
                                             {W, 2, 46, 50, "Template(14)"},
                                             {W, 2, 45, 50, "Blast(14)"},
                                             {W, 2, 31, 99, "Blast(14)"},
                                             {W, 2, 30, 50, "Blast(9)"},
                                             {A, 20, 46, 99, "ZhangKuai(18,1)"},
                                             {A, 20, 45, 75, "ZhangKuai(13,1)"},
                                             {A, 20, 30, 75, "ZhangKuai(13,1)"},
                                             {A, 20, 29, 75, "XianJing(9,3)"},
                                             {A, 20, 45, 76, "XianJing(9,3)"},
                                             {B, 20, 24, 0, "Blast(21)"},
                                             {B, 20, 56, 76, "Blast(21)"},
                                             {B, 20, 56, 75, "Template(16)"},
                                             {B, 20, 40, 69, "Blast(9)"},
                                             {B, 20, 40, 70, "GaoOuHe(9)"},
                                             {M, 20, 40, 50, "Blast(9)"},
                                         });
    // C2 differs from C3 mainly in A: it fills with GaoOuHeWuXiaoChu down to 35 empty cells, and
    // turns to ZhangKuai at 34, or at 45 when chaos is 76.
    expectDeals<BlockShapeStrategyC2>(0, {
                                             {W, 1, 30, 50, "Template(16)"},
                                             {W, 2, 30, 50, "Blast(9)"},
                                             {A, 20, 46, 99, "GaoOuHeWuXiaoChu(13)"},
                                             {A, 20, 35, 75, "GaoOuHeWuXiaoChu(13)"},
                                             {A, 20, 34, 75, "ZhangKuai(13,1)"},
                                             {A, 20, 45, 76, "ZhangKuai(13,1)"},
                                             {B, 20, 24, 0, "Blast(21)"},
                                             {B, 20, 56, 50, "GaoOuHe(9)"},
                                         });
    // C1 has no opening template: already in wave 1 a board with 30 empty cells gets Blast(9).
    expectDeals<BlockShapeStrategyC1>(0, {
                                             {W, 1, 30, 50, "Blast(9)"},
                                             {A, 20, 46, 99, "ZhangKuai(18,1)"},
                                             {A, 20, 29, 75, "XianJing(9,1)"},
                                             {B, 20, 56, 69, "Blast(9)"},
                                             {B, 20, 56, 70, "GaoOuHe(9)"},
                                         });
    // Shared, because E1 with sub id 2 and F1 with sub id 12 deal alike. An empty board alone
    // isn't enough for Template(16): with 64 empty cells, chaos 76 still leads to BiHuo(21).
    const std::vector<Deal> easyDealsOfE1{
        {W, 1, 30, 99, "Template(16)"}, {W, 2, 64, 76, "BiHuo(21)"}, {W, 2, 53, 75, "Template(16)"},
        {W, 2, 52, 50, "GaoOuHe(14)"},  {W, 2, 45, 50, "Blast(14)"}, {W, 2, 30, 50, "BiHuo(21)"},
    };
    expectDeals<BlockShapeStrategyE1>(2, easyDealsOfE1);
    expectDeals<BlockShapeStrategyF1>(12, easyDealsOfE1);
    // Sub id 1 uses template 25 where sub id 2 uses 16 and 14.
    expectDeals<BlockShapeStrategyE1>(1, {{W, 1, 30, 50, "Template(25)"}, {W, 2, 52, 50, "GaoOuHe(25)"}});
    expectDeals<BlockShapeStrategyZ>(0, {{W, 1, 30, 50, "Template(25)"}, {W, 90, 45, 50, "Blast(25)"}});
}

TEST(StatusMachine, HighHitsAreAllowedByChance) {
    // Fixes the random sequence for all counts below, so that a run can be repeated.
    engine::Random::seed(1);
    const auto easy = countDeals<BlockShapeStrategyC3>([](auto&) {});
    // Asking sets gaoShuangRate to 0 and yet 950 of 1000 come up, so the easy deals follow a
    // chance of their own.
    EXPECT_NEAR(easy.at("GaoShuang(15,3)"), 950, 40);
    // The two kinds together make up all deals; a third one would break the sum.
    EXPECT_EQ(easy.at("GaoShuang(15,3)") + easy.at("Blast(14)"), 1000);
    // Wave 1 has no high hits even though one is possible on the board.
    EXPECT_EQ(countDeals<BlockShapeStrategyC3>([](auto& strategy) { strategy.wave = 1; }).at("Blast(14)"),
              1000);

    const auto filling = countDeals<BlockShapeStrategyC3>([](auto& strategy) {
        strategy.status = A;
        // In A the rate does count: 40 percent of 1000 deals is 400. Chance alone strays by about
        // 15 either way, so a margin of 80 is wide.
        strategy.gaoShuangRate = 40;
    });
    EXPECT_NEAR(filling.at("GaoShuang(22,3)"), 400, 80);
    const auto relief = countDeals<BlockShapeStrategyE1>([](auto& strategy) {
        strategy.status = B;
        strategy.gaoShuangRate = 100;
        // In relief the template of the high hit is taken from this field, not fixed as 15 and 22
        // are above.
        strategy.phaseTemplateId = 27;
    });
    EXPECT_EQ(relief.at("GaoShuang(27,3)"), 1000);
    const auto spent = countDeals<BlockShapeStrategyC3>([](auto& strategy) {
        strategy.status = A;
        strategy.gaoShuangRate = 100;
        // A rate of 100 can't bring a high hit once the budget is 0.
        strategy.gaoShuangBudget = 0;
    });
    EXPECT_FALSE(spent.contains("GaoShuang(22,3)"));
}

namespace {

// Checks that the easy deals end when both limits are reached, not one of them. With wave 15 and
// 60 seconds it tries (14, 60), (15, 59) and then (15, 60) on the same strategy. The first two
// must come before the third, because the status doesn't go back by itself within a game.
template <class Strategy>
void expectEasyDealsEnd(int subId, int wave, int seconds, BlockShapeStrategy::BSStatus next) {
    SCOPED_TRACE(typeid(Strategy).name());
    Table table;
    Asking<Strategy> strategy(table, subId);
    const auto statusAt = [&](int waveNow, int secondsNow) {
        strategy.wave = waveNow;
        strategy.gameSeconds = secondsNow;
        strategy.deal();
        return strategy.status;
    };
    EXPECT_EQ(statusAt(wave - 1, seconds), W);
    EXPECT_EQ(statusAt(wave, seconds - 1), W);
    EXPECT_EQ(statusAt(wave, seconds), next);
    // The status changes before the request is made, so the deal that ends W already counts for
    // the next status.
    EXPECT_EQ(strategy.statusDeals[next], 1) << "dealt in the new status";
    // Wave 0 is taken as the start of another game and brings W back.
    EXPECT_EQ(statusAt(0, 0), W) << "in a new game";
}

}  // namespace

TEST(StatusMachine, EasyDealsLastForSomeWavesAndSeconds) {
    // The last argument is where the easy deals lead: C3 and C1 start with relief, the others with
    // fills. The sub id can shift a limit: F waits 60 seconds with 15 and 30 seconds with 16.
    expectEasyDealsEnd<BlockShapeStrategyC3>(0, 15, 60, B);
    expectEasyDealsEnd<BlockShapeStrategyC1>(0, 8, 60, B);
    expectEasyDealsEnd<BlockShapeStrategyC2>(0, 8, 60, A);
    expectEasyDealsEnd<BlockShapeStrategyE>(3, 12, 120, A);
    expectEasyDealsEnd<BlockShapeStrategyE>(4, 10, 120, A);
    expectEasyDealsEnd<BlockShapeStrategyF>(15, 8, 60, A);
    expectEasyDealsEnd<BlockShapeStrategyF>(16, 8, 30, A);
    expectEasyDealsEnd<BlockShapeStrategyE1>(1, 15, 120, A);
    expectEasyDealsEnd<BlockShapeStrategyF1>(12, 15, 120, A);

    Table table;
    // Z has no such limit, so neither the wave nor the time ends W.
    Asking<BlockShapeStrategyZ> endless(table);
    endless.wave = 1000;
    endless.gameSeconds = 100000;
    endless.deal();
    EXPECT_EQ(endless.status, W);
}

TEST(StatusMachine, FillsEndInTriesOfATrapUntilOneSucceeds) {
    Table table;
    Asking<BlockShapeStrategyC2> strategy(table);
    // Far enough for the easy deals to end at the first deal, and a wave whose traps have level 2.
    strategy.wave = 23;
    strategy.gameSeconds = 60;
    strategy.emptyCells = 50;
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(strategy.deal(), "GaoOuHeWuXiaoChu(13)");
        strategy.hear(true);
        EXPECT_EQ(table.currentTemplate(), 22);
    }
    // The ninth fill changes its kind although the board has stayed the same; the trap follows as
    // the tenth deal.
    EXPECT_EQ(strategy.deal(), "ZhangKuai(13,1)");
    EXPECT_EQ(strategy.deal(), "XianJing(9,2)");
    EXPECT_EQ(strategy.hear(false), "GaoTianChong(13)");
    // The failed trap stays due and is asked for again at the next deal, after GaoTianChong has
    // served as the substitute.
    EXPECT_TRUE(strategy.pendingXianJing);
    EXPECT_EQ(strategy.deal(), "XianJing(9,2)");
    EXPECT_EQ(strategy.hear(true), "");
    // Success is what starts the relief. It also costs the one trap of the loop.
    EXPECT_EQ(strategy.status, B);
    EXPECT_EQ(strategy.trapBudget, 0);
    EXPECT_EQ(table.currentTemplate(), 9);

    // Five relief deals, then the sixth is a fill again and the loop's budget is restored.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(strategy.deal(), "GaoOuHe(9)");
    EXPECT_EQ(strategy.deal(), "GaoOuHeWuXiaoChu(13)");
    EXPECT_EQ(strategy.trapBudget, 1) << "a new loop";
}

TEST(StatusMachine, ReliefOfC3LastsTwentyDealsAndComesOnce) {
    Table table;
    Asking<BlockShapeStrategyC3> strategy(table);
    strategy.wave = 15;
    strategy.gameSeconds = 60;
    // Few enough cells for Blast(21) in B and for a trap in A, so the request shows which status
    // is active.
    strategy.emptyCells = 20;
    for (int i = 0; i < 20; ++i) EXPECT_EQ(strategy.deal(), "Blast(21)");
    // Has no effect on C3, whose traps are asked for at level 3 regardless.
    strategy.xianJingHardLevel = 4;
    EXPECT_EQ(strategy.deal(), "XianJing(9,3)");
    strategy.hear(true);
    // Unlike C2, C3 doesn't return to relief after a solved trap. It starts A over with a count of
    // 0, and the next trap comes at once.
    EXPECT_EQ(strategy.status, A);
    EXPECT_EQ(strategy.statusDeals[A], 0);
    EXPECT_EQ(table.currentTemplate(), 22);
    EXPECT_EQ(strategy.deal(), "XianJing(9,3)");
}

TEST(StatusMachine, ReliefOfC1AlsoLastsHalfAMinute) {
    Table table;
    Asking<BlockShapeStrategyC1> strategy(table);
    strategy.wave = 8;
    strategy.gameSeconds = 60;
    // Ten deals are not enough by themselves; the time has to pass as well.
    for (int i = 0; i < 10; ++i) strategy.deal();
    EXPECT_EQ(strategy.status, B);
    // Exactly 30 seconds still counts as relief. The tenth of a second below goes past the limit,
    // and the next deal changes the status.
    strategy.updateTime(30);
    strategy.deal();
    EXPECT_EQ(strategy.status, B);
    strategy.updateTime(0.1f);
    strategy.deal();
    EXPECT_EQ(strategy.status, A);
}

TEST(StatusMachine, DueTrapsAreDealtInM) {
    Table table;
    Asking<BlockShapeStrategyC2> strategy(table);
    strategy.wave = 12;
    strategy.status = M;
    strategy.xianJingHardLevel = 2;
    // High enough to make the trap certain, so the deal tests its level, which comes from the
    // field set above.
    strategy.xianJingRate = 10000;
    EXPECT_EQ(strategy.deal(), "XianJing(9,2)");
    // A pending BiSi goes before the trap, whose rate is still at its height.
    strategy.pendingBiSi = true;
    EXPECT_EQ(strategy.deal(), "BiSi(9)");
    // Success clears the pending flag and moves from M to relief.
    strategy.hear(true);
    EXPECT_FALSE(strategy.pendingBiSi);
    EXPECT_EQ(strategy.status, B);
}

TEST(StatusMachine, AFailureIsAnsweredByAnotherKind) {
    Table table;
    const auto expectAnswers = [&](auto strategy, BlockShapeStrategy::BSStatus status,
                                   const std::vector<std::string>& answers) {
        SCOPED_TRACE(typeid(*strategy).name());
        strategy->status = status;
        strategy->wave = 2;
        // With 29 empty cells the first request is Blast for C3 in W, XianJing for C3 in A and
        // BiHuo for E1 in W, so each case starts its answers from a different kind.
        strategy->emptyCells = 29;
        strategy->deal();
        // Every answer is taken as the request that fails next, so the list is one chain and not
        // several answers to the same failure.
        for (const std::string& answer : answers) EXPECT_EQ(strategy->hear(false), answer);
    };
    const std::vector<std::string> usual{"ZhangKuai(18,1)", "ZhangKuai(9,1)", "Template(3)"};
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyC3>>(table), W, usual);
    // A failed trap gets one answer of its own, GaoTianChong(15), and then joins the usual chain.
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyC3>>(table), A,
                  {"GaoTianChong(15)", "ZhangKuai(18,1)", "ZhangKuai(9,1)", "Template(3)"});
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyE>>(table), W, usual);
    // BiHuo
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyE1>>(table), W, {"Template(5)", usual[0]});
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyF1>>(table), W, {"Template(5)", usual[0]});
    // Blast
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyE1>>(table), B, usual);
    // Template(5) is answered by itself, so the chain of Z doesn't move on.
    expectAnswers(std::make_unique<Asking<BlockShapeStrategyZ>>(table), W, {"Template(5)", "Template(5)"});
}

TEST(StatusMachine, BoardsThatStayTooEasyGetHarderDeals) {
    Table table;
    // The keys come in pairs around the limits of chaos: 44 and 45, 64 and 65, 69 and 70, 79 and
    // 80. Each pair has to change the request.
    for (const auto& [chaos, asked] : std::map<int, std::string>{{44, "Template(16)"},
                                                                 {45, "Template(21)"},
                                                                 {64, "Template(21)"},
                                                                 {65, "BlastWuXiaoChu(17)"},
                                                                 {69, "BlastWuXiaoChu(17)"},
                                                                 {70, "BlastWuXiaoChu(13)"},
                                                                 {79, "BlastWuXiaoChu(13)"},
                                                                 {80, "Blast(9)"}}) {
        Asking<BlockShapeStrategyF> strategy(table, 13);
        strategy.wave = 2;
        strategy.emptyCells = 34;
        strategy.chaos = chaos;
        // Six boards in a row get the ordinary deal; the seventh is answered by its chaos.
        for (int i = 0; i < 6; ++i) EXPECT_EQ(strategy.deal(), "Blast(14)");
        EXPECT_EQ(strategy.deal(), asked) << chaos;

        strategy.emptyCells = 33;
        strategy.chaos = 25;
        EXPECT_EQ(strategy.deal(), "Blast(14)");
        strategy.chaos = 24;
        EXPECT_EQ(strategy.deal(), "Blast(14)") << "the row begins anew";
    }
}

TEST(StatusMachine, ARelivedGameGetsANewBudget) {
    Table table;
    Asking<BlockShapeStrategyC2> strategy(table);
    // Both budgets start at 0, so the values below can only come from the revival.
    strategy.trapBudget = strategy.gaoShuangBudget = 0;
    EXPECT_EQ(strategy.relive(), "GaoOuHe(9)");
    EXPECT_EQ(strategy.trapBudget, 1);
    EXPECT_EQ(strategy.gaoShuangBudget, 3);
    EXPECT_EQ(table.currentTemplate(), 9);
}

TEST(StatusMachine, ChancesFollowWaveAndScore) {
    Table table;
    Asking<BlockShapeStrategyC3> strategy(table);
    strategy.biSiRate = 10;
    // This rate and the next start one step before they stop. Wave 5 takes them from 4900 to 5100
    // and from 42 to 40, and wave 10 then leaves them alone.
    strategy.xianJingRate = 4900;
    strategy.gaoShuangRate = 42;
    // Works on one strategy, so the values add up over the calls: biSiRate goes 10, 12, 14, 15,
    // 18, 20.
    const auto after = [&](int wave, int score) {
        strategy.wave = wave;
        strategy.score = score;
        strategy.deal();
        return std::array{strategy.biSiRate, strategy.xianJingRate, strategy.gaoShuangRate};
    };
    EXPECT_EQ(after(1, 400), (std::array{10, 4900, 42}));
    EXPECT_EQ(after(1, 401), (std::array{12, 4900, 42})) << "half of the lowest best score, 800";
    EXPECT_EQ(after(1, 1000), (std::array{14, 4900, 42}));
    EXPECT_EQ(strategy.scoreMilestones, (std::vector{1, 1, 0, 0, 0, 0, 0, 0, 0, 0}));
    // The score is back at 0 from here on, so no further milestone is reached and the changes come
    // from the wave.
    EXPECT_EQ(after(11, 0), (std::array{15, 4900, 42}));
    EXPECT_EQ(after(5, 0), (std::array{18, 5100, 40}));
    EXPECT_EQ(after(10, 0), (std::array{20, 5100, 40}));
}

TEST(StatusMachine, TrapsOfALoopGetHarderWithTheWave) {
    Table table;
    // The levels fit the wave divided by ten, held between 1 and 4: wave 8 gives 0 and is raised
    // to 1, 19 gives 1, 20 gives 2, and 200 is cut to 4.
    for (const auto& [wave, level] :
         std::map<int, int>{{8, 1}, {10, 1}, {19, 1}, {20, 2}, {49, 4}, {50, 4}, {200, 4}}) {
        Asking<BlockShapeStrategyC2> strategy(table);
        strategy.wave = wave;
        strategy.gameSeconds = 60;
        strategy.deal();
        EXPECT_EQ(strategy.xianJingHardLevel, level) << wave;
        // The budget for high hits varies from loop to loop, so both values are accepted.
        EXPECT_TRUE(strategy.gaoShuangBudget == 2 || strategy.gaoShuangBudget == 3);
    }
}
