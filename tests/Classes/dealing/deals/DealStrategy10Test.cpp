/*
 * Checks what DealStrategy10, DealStrategy10X and the related 23X and 28 strategies ask for on a
 * given board, and the counters that run across several deals. Asking wraps a strategy: a test
 * sets the board through its fields, calls deal() to get the request as text, and calls hear() to
 * say whether that request could be met. The fields must be set before deal(), since the request
 * depends on them. The last part replaces the game screen to check that luck lengthens the
 * counters and that the longer values survive saving and resuming.
 */
#include "Classes/dealing/deals/DealStrategy10.h"

#include <gtest/gtest.h>

#include <set>

#include "Classes/dealing/deals/DealStrategy28.h"
#include "Classes/dealing/strategies/AskedFor.h"

using namespace SS;

namespace {

constexpr auto W = BlockShapeStrategy::W, A = BlockShapeStrategy::A, B = BlockShapeStrategy::B;

// How many easy deals on a board that is just too easy it takes to get a harder one.
template <class Strategy>
int easyStreakOf(Table& table, int subId) {
    Asking<Strategy> strategy(table, subId);
    // Wave 3 is past the opening deals. The 30 empty cells and chaos of 75 lie exactly on the
    // limit: 29 cells or a chaos of 76 would end the streak.
    strategy.wave = 3;
    strategy.emptyCells = 30;
    strategy.chaos = 75;
    // The result is the number of the deal that brings the harder request, so 8 means seven
    // ordinary deals before it. If none comes within 19 deals, the result is 0.
    for (int deals = 1; deals < 20; ++deals)
        if (strategy.deal() == "BlastWuXiaoChu(13)") return deals;
    return 0;
}

// Counts the relief deals between two traps. It needs a board on which status A leads straight to
// a trap, and a strategy that goes over to B once the trap is met.
template <class Strategy>
int reliefAfterTrapOf(Table& table, int subId) {
    Asking<Strategy> strategy(table, subId);
    strategy.status = A;
    strategy.wave = 30;
    strategy.emptyCells = 20;
    EXPECT_EQ(strategy.deal(), "XianJing(9,3)");
    strategy.hear(true);
    EXPECT_EQ(strategy.status, B);
    // Only deal() runs in the loop, so the count needs no hear(). The request that ends the loop
    // isn't counted and must be the next trap.
    int deals = 0;
    while (strategy.deal() == "Blast(21)") ++deals;
    EXPECT_EQ(strategy.asked, "XianJing(9,3)");
    return deals;
}

}  // namespace

TEST(DealStrategy10, HasItsOwnTemplates) {
    // A row holds status, wave, empty cells, chaos and the expected request. Pairs of rows sit on
    // both sides of a limit: in status W 46 empty cells give a template and 45 give Blast(5),
    // which lasts down to 31, and 30 give Blast(26).
    expectDeals<DealStrategy10>(21, {
                                        {W, 1, 53, 50, "Template(10)"},
                                        {W, 1, 46, 50, "Template(10)"},
                                        {W, 1, 45, 50, "Blast(5)"},
                                        {W, 1, 31, 50, "Blast(5)"},
                                        {W, 1, 30, 50, "Blast(26)"},
                                        {A, 20, 46, 50, "ZhangKuai(18,1)"},
                                        {A, 20, 45, 50, "ZhangKuai(13,1)"},
                                        {A, 20, 29, 50, "XianJing(9,3)"},
                                        {B, 20, 24, 50, "Blast(26)"},
                                        {B, 20, 56, 75, "Template(16)"},
                                        {B, 20, 40, 70, "GaoOuHe(10)"},
                                        {B, 20, 40, 69, "Blast(10)"},
                                    });
    for (const int subId : {41, 42})
        expectDeals<DealStrategy10>(subId, {{B, 20, 40, 70, "LowSkillGaoOuHe(10)"}});
    for (const int subId : {91, 92})
        expectDeals<DealStrategy10>(
            subId, {{A, 20, 46, 50, "GaoOuHeWuXiaoChu(18)"}, {A, 20, 45, 50, "GaoOuHeWuXiaoChu(13)"}});

    Table table;
    Asking<DealStrategy10> strategy(table, 21);
    strategy.hasHighHit = 1;
    strategy.wave = 2;
    // Chance decides when the high hit comes, so this deals until something other than Blast(5)
    // turns up. A wrong request ends the loop too and then fails the check below.
    while (strategy.deal() == "Blast(5)")
        ;
    EXPECT_EQ(strategy.asked, "GaoShuang(27,3)");
    strategy.hear(true);
    EXPECT_EQ(table.currentTemplate(), 27);
    strategy.status = B;
    // At a rate of 100 the high hit is certain, so a single deal is enough here.
    strategy.gaoShuangRate = 100;
    EXPECT_EQ(strategy.deal(), "GaoShuang(27,3)");

    strategy.status = A;
    // After a failure hear() itself returns the next request, without another deal().
    EXPECT_EQ(strategy.hear(false), "ZhangKuai(18,1)");
    EXPECT_EQ(table.currentTemplate(), 22);
    strategy.emptyCells = 20;
    strategy.hasHighHit = 0;
    strategy.deal();
    strategy.hear(true);
    // DealStrategy10X goes over to B at this point, as reliefAfterTrapOf expects, while sub ID 21
    // stays in A.
    EXPECT_EQ(strategy.status, A) << "a trap leads into the next loop";
}

TEST(DealStrategy10X, StreakAndReliefFollowTheSubId) {
    struct Case {
        int subId, easyStreak, relief;
    };
    Table table;
    // As the last digit goes from 3 to 6, the streak shrinks from 8 to 5 and the relief from 5 to
    // 2. The exceptions are 66, whose streak is 7, and 93 to 96, whose relief is one deal shorter.
    for (const auto& [subId, easyStreak, relief] :
         {Case{23, 8, 5}, {24, 7, 4}, {25, 6, 3}, {26, 5, 2}, {33, 8, 5}, {34, 7, 4},
          {35, 6, 3},     {36, 5, 2}, {43, 8, 5}, {44, 7, 4}, {45, 6, 3}, {46, 5, 2},
          {53, 8, 5},     {54, 7, 4}, {55, 6, 3}, {56, 5, 2}, {63, 8, 5}, {64, 7, 4},
          {65, 6, 3},     {66, 7, 2}, {93, 8, 4}, {94, 7, 3}, {95, 6, 2}, {96, 5, 1}}) {
        // Names the sub ID in failures, including those reported from inside the two helpers.
        SCOPED_TRACE(subId);
        EXPECT_EQ(easyStreakOf<DealStrategy10X>(table, subId), easyStreak);
        EXPECT_EQ(reliefAfterTrapOf<DealStrategy10X>(table, subId), relief);
    }
    // DealStrategy23X345 is another class but must give the same numbers as 23 to 26 above.
    for (const auto& [subId, easyStreak, relief] :
         {Case{73, 8, 5}, Case{74, 7, 4}, Case{75, 6, 3}, Case{76, 5, 2}}) {
        SCOPED_TRACE(subId);
        EXPECT_EQ(easyStreakOf<DealStrategy23X345>(table, subId), easyStreak);
        EXPECT_EQ(reliefAfterTrapOf<DealStrategy23X345>(table, subId), relief);
    }
}

TEST(DealStrategy10X, DealsLikeC3Otherwise) {
    // The limits match those of DealStrategy10, but the requests differ: on these boards
    // Template(16) replaces Template(10), Blast(21) replaces Blast(26), and relief uses 9 in place
    // of 10.
    expectDeals<DealStrategy10X>(23, {
                                         {W, 1, 53, 50, "Template(16)"},
                                         {W, 2, 46, 50, "Template(14)"},
                                         {W, 2, 31, 50, "Blast(14)"},
                                         {W, 2, 30, 50, "Blast(9)"},
                                         {A, 20, 46, 50, "ZhangKuai(18,1)"},
                                         {B, 20, 24, 50, "Blast(21)"},
                                         {B, 20, 40, 70, "GaoOuHe(9)"},
                                         {B, 20, 40, 69, "Blast(9)"},
                                     });
    // Only 43 asks for the LowSkill variant; 44 already gets the plain one on the same board.
    expectDeals<DealStrategy10X>(43, {{B, 20, 40, 70, "LowSkillGaoOuHe(9)"}});
    expectDeals<DealStrategy10X>(44, {{B, 20, 40, 70, "GaoOuHe(9)"}});
    expectDeals<DealStrategy10X>(
        93, {{A, 20, 46, 50, "GaoOuHeWuXiaoChu(18)"}, {A, 20, 45, 50, "GaoOuHeWuXiaoChu(13)"}});
}

TEST(DealStrategy10X, ACrowdedOrChaoticBoardEndsTheStreak) {
    Table table;
    Asking<DealStrategy10X> strategy(table, 24);
    strategy.wave = 3;
    // The first two rows miss the limit by one, in empty cells and then in chaos. The third is
    // both roomier and more chaotic and gets a different request.
    for (const auto& [emptyCells, chaos, next] :
         {std::tuple{29, 75, "Blast(9)"}, std::tuple{30, 76, "Blast(9)"}, std::tuple{31, 80, "Blast(14)"}}) {
        strategy.emptyCells = 30;
        strategy.chaos = 75;
        // The streak of sub ID 24 is 7, so six ordinary deals come first. From the second row on,
        // this also shows that the board which ended the last streak set the count back to zero.
        for (int i = 0; i < 6; ++i) EXPECT_EQ(strategy.deal(), "Blast(9)");
        EXPECT_EQ(strategy.deal(), "BlastWuXiaoChu(13)");
        EXPECT_EQ(strategy.deal(), "BlastWuXiaoChu(13)") << "until the streak ends";
        strategy.emptyCells = emptyCells;
        strategy.chaos = chaos;
        EXPECT_EQ(strategy.deal(), next);
    }
}

TEST(DealStrategy10, ChanceShortensTheReliefOfGroup18) {
    Table table;
    // The type_identity argument carries the strategy class into the lambda, so that the calls
    // needn't spell out its template operator.
    const auto reliefsOf = [&]<class Strategy>(std::type_identity<Strategy>, int subId) {
        std::set<int> lengths;
        // The length is drawn when a strategy is created, hence a new one each time. No seed is
        // set; a hundred tries make it unlikely that one of the lengths is missed.
        for (int i = 0; i < 100; ++i) lengths.insert(Asking<Strategy>(table, subId).bStatusLength);
        return lengths;
    };
    EXPECT_EQ(reliefsOf(std::type_identity<DealStrategy10>(), 52), (std::set{5, 10, 20}));
    EXPECT_EQ(reliefsOf(std::type_identity<DealStrategy10X>(), 53), (std::set{5, 10, 20}));
    EXPECT_EQ(reliefsOf(std::type_identity<DealStrategy10X>(), 43), (std::set{20}));
}

TEST(DealStrategy23X, TheFirstDealsFillTheBoard) {
    // Up to wave 2 even a board with 60 or more empty cells gets Blast(9). Templates start with
    // wave 3.
    expectDeals<DealStrategy23X12>(71, {
                                           {W, 0, 64, 50, "Blast(9)"},
                                           {W, 2, 60, 50, "Blast(9)"},
                                           {W, 3, 60, 50, "Template(10)"},
                                           {B, 20, 40, 70, "LowSkillGaoOuHe(10)"},
                                       });
    expectDeals<DealStrategy23X345>(73, {{W, 2, 60, 50, "Blast(9)"}, {W, 3, 60, 50, "Template(16)"}});
}

namespace {

// A screen on which only the luck can vary. The field stays writable so that a test can change it
// between saving and resuming.
struct LuckyScreen : BlockShapeDelegate {
    explicit LuckyScreen(int luck) : luck(luck) {}
    int getFirstLaunchSec() override { return 0; }
    bool maxLevelGreaterThan(int) override { return true; }
    int getLucky() override { return luck; }
    int luck;
};

template <class Strategy>
void expectLuckToProlong() {
    const std::string storeKey = "luck";
    Table table;
    // Half of the luck is added to both lengths: 6 gives 20 + 3 and 15 + 3, and 10 adds 5. At 0 or
    // -1 nothing is added.
    for (const auto& [luck, relief, easyWaves] :
         {std::tuple{-1, 20, 15}, std::tuple{0, 20, 15}, std::tuple{6, 23, 18}, std::tuple{10, 25, 20}}) {
        LuckyScreen screen(luck);
        Asking<Strategy> strategy(table);
        // Must be set before onBeginGame(), which asks the screen for the luck. The strategy only
        // points to the screen, so the screen is declared first and outlives it.
        strategy.gameDelegate = &screen;
        strategy.onBeginGame();
        EXPECT_EQ(strategy.bStatusLength, relief);
        EXPECT_EQ(strategy.easyWaveLimit, easyWaves);

        strategy.initWithDataKey(storeKey);
        strategy.toBackground();
        // With the luck gone, lengths worked out again would be 20 and 15. The resumed strategy
        // can reach 25 and 20 only from the saved data, which is why updateBySaveData() comes
        // after onBeginGame().
        screen.luck = 0;
        Asking<Strategy> resumed(table);
        resumed.gameDelegate = &screen;
        resumed.initWithDataKey(storeKey);
        resumed.onBeginGame();
        resumed.updateBySaveData();
        EXPECT_EQ(resumed.bStatusLength, relief);
        EXPECT_EQ(resumed.easyWaveLimit, easyWaves);
    }
}

}  // namespace

TEST(DealStrategy28, LuckProlongsEasyDealsAndRelief) {
    expectLuckToProlong<DealStrategy28Front5>();
    expectLuckToProlong<DealStrategy28_12>();
    expectLuckToProlong<DealStrategy28_X>();
}
