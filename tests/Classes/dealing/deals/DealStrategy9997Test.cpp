/*
 * Checks how DealStrategy9997 mixes fills, traps, relief and high hits over a level. The progress
 * picks one of three stages: the first goes by chance, the second follows a repeating plan of
 * steps, and at 80 percent relief comes. Level prepares a strategy in mid-level and offers two
 * views of it: plan() writes a run of deals as letters, and the share functions measure chances
 * over many deals. The last test sends the plan through UserStore and back.
 */
#include "Classes/dealing/deals/DealStrategy9997.h"

#include <gtest/gtest.h>

#include <map>

#include "Classes/dealing/strategies/AskedFor.h"
#include "engine/base/Random.h"
#include "engine/files/UserStore.h"

using namespace SS;

namespace {

constexpr auto A = BlockShapeStrategy::A, B = BlockShapeStrategy::B;

// A level under way, on a board that is full enough for a trap.
class Level : public Asking<DealStrategy9997> {
public:
    Level(Table& table, int subId, int progress) : Asking(table, subId) {
        levelProgress = progress;
        wave = 1;
        // One cell more would be too many: with 35 empty cells and a chaos of 65 a trap is put off
        // and a fill comes in its place.
        emptyCells = 34;
    }

    // Of as many deals, one letter each: "A" for a fill, "M" for a trap, "B" for relief.
    std::string plan(int deals) {
        std::string steps;
        for (int i = 0; i < deals; ++i) {
            // A trap is told by its request and the other two by the status.
            const bool isTrap = deal().starts_with("XianJing");
            steps += isTrap ? 'M' : status == A ? 'A' : 'B';
            // Reports each deal as met. A trap that failed would be dealt again and upset the
            // sequence.
            hear(true);
        }
        return steps;
    }

    // In percent of two thousand deals.
    int shareOf(const std::function<bool()>& condition) {
        // Seeding here gives each measurement the same random sequence, whatever ran before.
        engine::Random::seed(1);
        int count = 0;
        for (int i = 0; i < 2000; ++i) {
            deal();
            count += condition();
        }
        // The division drops the rest, so 1999 hits still give 99. A result of 100 means that all
        // two thousand deals met the condition.
        return count / 20;
    }
    int shareOfRelief() {
        return shareOf([this] { return status == B; });
    }
    int shareOfHighHits() {
        return shareOf([this] { return asked.starts_with("GaoShuang"); });
    }
};

struct Band {
    std::vector<int> subIds;
    int secondStage;  // percent of progress
    // Up to chaosLimit relief comes at reliefRate percent; above it each deal is relief.
    int reliefRate, chaosLimit;
    // This and the templates have one entry per stage.
    std::array<int, 3> highHitRates;
    std::array<int, 3> templates;
    // What the second stage asks for when the board is too empty for a trap.
    std::string fill;
};

// Down the table relief gets rarer, from 100 to 70 percent, the chaos that forces it rises from 0
// to 85, and the second stage starts earlier.
const Band bands[] = {
    {{9971, 9981}, 60, 100, 0, {70, 40, 90}, {22, 9, 22}, "ZhangKuai(5,1)"},
    {{9972, 9982}, 60, 90, 50, {70, 40, 90}, {22, 9, 22}, "ZhangKuai(5,1)"},
    {{9973, 9983}, 50, 80, 60, {60, 30, 80}, {22, 9, 22}, "ZhangKuai(21,1)"},
    {{9974, 9984}, 50, 80, 70, {60, 30, 80}, {22, 9, 9}, "ZhangKuai(21,1)"},
    {{9975, 9985}, 40, 70, 80, {50, 20, 70}, {22, 9, 9}, "ZhangKuai(21,1)"},
    {{9976, 9986}, 40, 70, 85, {50, 20, 70}, {22, 9, 9}, "ZhangKuai(21,1)"},
};

}  // namespace

TEST(DealStrategy9997, EachStageHasItsChancesAndTemplate) {
    Table table;
    for (const Band& band : bands) {
        for (const int subId : band.subIds) {
            SCOPED_TRACE(subId);
            Level level(table, subId, band.secondStage - 1);
            level.chaos = band.chaosLimit;
            EXPECT_NEAR(level.shareOfRelief(), band.reliefRate, 4);
            level.chaos = band.chaosLimit + 1;
            EXPECT_EQ(level.shareOfRelief(), 100);

            level.hasHighHit = 1;
            // The last percent of the first stage, the first of the second, and 80 for the third:
            // 59, 60 and 80 for sub ID 9971.
            const int progress[] = {band.secondStage - 1, band.secondStage, 80};
            for (int stage = 0; stage < 3; ++stage) {
                level.levelProgress = progress[stage];
                EXPECT_NEAR(level.shareOfHighHits(), band.highHitRates[stage], 4);
                // Once the last measured deal is met, the table holds the template of the current
                // stage.
                level.hear(true);
                EXPECT_EQ(table.currentTemplate(), band.templates[stage]);
            }
            Level open(table, subId, band.secondStage);
            // At 46 empty cells the trap due at the start of the plan gives way to a fill. A new
            // level is used so that the deals measured above have no influence.
            open.emptyCells = 46;
            open.hasHighHit = 1;
            EXPECT_EQ(open.deal(), band.fill);
        }
    }
}

TEST(DealStrategy9997, TheSecondStageFollowsAPlan) {
    // Each plan runs until it starts over: 9976 has a trap, four reliefs and the next trap. From
    // 9973 to 9976 the relief shrinks from seven deals to four. 9981 and 9982 have fills where the
    // others have traps.
    const std::map<int, std::string> plans{{9971, "MBBBBBBBM"}, {9972, "MBBBBBBBM"}, {9973, "MBBBBBBBM"},
                                           {9974, "MBBBBBBM"},  {9975, "MBBBBBM"},   {9976, "MBBBBM"},
                                           {9981, "ABBBA"},     {9982, "AABBBAA"},   {9983, "MBBBBBBBM"},
                                           {9984, "MBBBBBBM"},  {9985, "MBBBBBM"},   {9986, "MBBBBM"}};
    Table table;
    for (const auto& [subId, plan] : plans)
        EXPECT_EQ(Level(table, subId, 70).plan(static_cast<int>(plan.size())), plan) << subId;
}

TEST(DealStrategy9997, ATrapStaysDueUntilItIsDealt) {
    Table table;
    Level level(table, 9976, 70);
    const auto dealOn = [&](int emptyCells, int chaos) {
        level.emptyCells = emptyCells;
        level.chaos = chaos;
        return level.deal();
    };
    // A trap waits for a board that is full or chaotic enough. With 35 empty cells it takes a
    // chaos of 66, with 34 a chaos of 65 will do, and with 46 not even 99 helps.
    EXPECT_EQ(dealOn(46, 99), "ZhangKuai(21,1)");
    EXPECT_EQ(dealOn(35, 65), "ZhangKuai(21,1)");
    level.hear(true);
    EXPECT_EQ(dealOn(35, 66), "XianJing(9,1)");
    // A failed trap is replaced by a fill. Meeting that fill doesn't use up the trap, which is
    // asked for again on the next deal.
    EXPECT_EQ(level.hear(false), "ZhangKuai(21,1)");
    level.hear(true);
    EXPECT_EQ(dealOn(34, 65), "XianJing(9,1)");
    level.hear(true);
    EXPECT_EQ(dealOn(34, 65), "Blast(9)");
}

TEST(DealStrategy9997, TrapsGetHarderAndReplaysDelayThem) {
    struct Case {
        int subId, replays;
        std::vector<int> levels;  // 0 where relief takes the trap's place
    };
    Table table;
    // Two traps are dealt at each level before it rises, up to 4 for 9976 and 2 for 9971. Each
    // replay puts one relief before the first trap, so three replays give three zeros.
    for (const Case& c : {Case{9976, 0, {1, 1, 2, 2, 3, 3, 4, 4, 4, 4}}, Case{9971, 0, {1, 1, 2, 2, 2, 2}},
                          Case{9976, 1, {0, 1, 1, 2}}, Case{9976, 3, {0, 0, 0, 1, 1}}}) {
        Level level(table, c.subId, 70);
        level.levelReplays = c.replays;
        level.wave = 0;
        for (const int trap : c.levels) {
            EXPECT_EQ(level.deal(), trap ? "XianJing(9," + std::to_string(trap) + ")" : "Blast(9)");
            level.wave = 1;
            level.onBeginGame();  // back to the trap's step
        }
    }
}

TEST(DealStrategy9997, ReliefFollowsTheBoard) {
    struct Case {
        int emptyCells, chaos;
        std::string usual, alternative;
    };
    Table table;
    // Both sub IDs switch at the same limits and differ only in the number asked for. With 24
    // empty cells a chaos of 50 already counts as tight; with 30 it takes 76. Between those, a
    // chaos of 70 turns Blast into GaoOuHe.
    for (const Case& c :
         {Case{24, 50, "Blast(21)", "Blast(26)"}, Case{30, 76, "Blast(21)", "Blast(26)"},
          Case{30, 69, "Blast(9)", "Blast(10)"}, Case{30, 70, "GaoOuHe(9)", "GaoOuHe(10)"},
          Case{50, 69, "Blast(9)", "Blast(10)"}, Case{56, 75, "BlastWuXiaoChu(9)", "BlastWuXiaoChu(10)"}}) {
        // The map goes through 9973 first, whatever the order here. Each sub ID gets its own
        // level, so the order doesn't matter.
        for (const auto& [subId, asked] :
             std::map<int, std::string>{{9974, c.usual}, {9973, c.alternative}}) {
            Level level(table, subId, 80);
            level.emptyCells = c.emptyCells;
            level.chaos = c.chaos;
            EXPECT_EQ(level.deal(), asked);
            EXPECT_EQ(level.relive(), asked);
        }
    }
}

TEST(DealStrategy9997, ASecondFailureBringsAnEasyTemplate) {
    Table table;
    Level level(table, 9976, 80);
    EXPECT_EQ(level.deal(), "Blast(9)");
    EXPECT_EQ(level.hear(false), "Blast(9)");
    // The first failure repeats the request and the second one in a row brings the template. The
    // next deal() starts the count again, so the failure after it only repeats.
    EXPECT_EQ(level.hear(false), "Template(5)");
    EXPECT_EQ(level.deal(), "Blast(9)");
    EXPECT_EQ(level.hear(false), "Blast(9)");
}

TEST(DealStrategy9997, HighHitsUseTheTemplateOfTheDealBefore) {
    Table table;
    Level level(table, 9976, 0);
    level.hasHighHit = 1;
    // Deals until chance brings a high hit. The deals passed over are never reported as met, so
    // they don't change which template was last in use.
    const auto highHit = [&] {
        while (!level.deal().starts_with("GaoShuang"))
            ;
        return level.asked;
    };
    EXPECT_EQ(highHit(), "GaoShuang(22,3)") << "that of the stage when there was none";
    level.levelProgress = 80;
    EXPECT_EQ(highHit(), "GaoShuang(9,3)");
    level.hear(true);
    // The first stage of 9976 uses 22, but the last deal that was met used 9 in the third stage.
    // The high hit therefore still asks for 9, and 22 returns only after one more deal has been
    // met.
    level.levelProgress = 0;
    EXPECT_EQ(highHit(), "GaoShuang(9,3)");
    level.hear(true);
    EXPECT_EQ(highHit(), "GaoShuang(22,3)");
}

TEST(DealStrategy9997, AResumedLevelGoesOnWithItsPlan) {
    const std::string key = "level state";
    engine::UserStore& stored = *engine::UserStore::getInstance();
    // The store is a singleton, so a plan left there under this key could otherwise be picked up.
    stored.remove(key);
    Table table;
    Level level(table, 9976, 70);
    level.initWithDataKey(key);
    EXPECT_EQ(level.plan(3), "MBB");
    level.toBackground();

    const auto resumedPlan = [&] {
        Level resumed(table, 9976, 70);
        resumed.initWithDataKey(key);
        resumed.updateBySaveData();
        return resumed.plan(3);
    };
    // The plan of 9976 is MBBBBM. Three steps were dealt before saving, which leaves BBM.
    EXPECT_EQ(resumedPlan(), "BBM");
    stored.setText(key, R"({"p0": []})");
    EXPECT_EQ(resumedPlan(), "MBB") << "a new plan";
    // The empty entry and the unknown "X" are skipped. Only B is left of the saved plan, and then
    // a new one starts with MB.
    stored.setText(key, R"({"p0": ["", "X", "B"]})");
    EXPECT_EQ(resumedPlan(), "BMB");
}
