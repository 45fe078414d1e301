/*
 * Drives whole systems from the start of a level to the answer of a deal, and checks the scoring,
 * the choice of strategy and the state kept in the store. A system is set up with a group and a
 * front5 score; onLevelBegin then picks the strategy, or takes up the stored one when the wave
 * shows a game under way. Deals answer through a callback, and tests run frames of the main loop
 * until it has come. The store outlives both systems and tests, which is why its entries are
 * removed in between.
 */
#include "Classes/dealing/controllers/BlockShapeStrategyCtrl.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/dealing/Deals.h"
#include "engine/base/Clock.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"

using namespace std::chrono_literals;

namespace {

constexpr int today = 1'700'000'000;

struct Screen : BlockShapeDelegate {
    // Negative days put the first launch in the future.
    int getFirstLaunchSec() override { return today - days * 86400; }
    bool maxLevelGreaterThan(int level) override { return level < 6; }
    int days = 2;
};

std::string storedText(const std::string& key) {
    return engine::UserStore::getInstance()->getText(key, "nothing");
}

class Controllers : public testing::Test {
protected:
    Controllers() {
        findShapes();
        engine::Clock::setSource([] { return today; });
        forgetGames();
    }
    ~Controllers() override { engine::Clock::setSource({}); }

    static void forgetGames() {
        // The first three are the keys that systemFor passes to setup; a leftover there could let
        // a new system take up an old game.
        for (const char* key : {"stats", "choice", "state", "BlockShapeStrategyOriginWithC3W"})
            engine::UserStore::getInstance()->remove(key);
    }

    std::shared_ptr<BlockShapeSystem> systemFor(int group, int front5Score) {
        BlockShapeSystemSetupParams params;
        params.delegate = &screen;
        params.strategyGroupId = group;
        params.weightFile = weightFile;
        params.statsKey = "stats";
        params.ctrlDataKey = "choice";
        params.strategyDataKey = "state";
        const auto system = BlockShapeSystem::create();
        system->setup(params);
        system->setFront5Score(front5Score);
        return system;
    }

    static sGameInfo gameOn(const BoardGrid& board, int wave = 0) {
        sGameInfo game;
        game.board = board;
        game.wave = wave;
        // -1 marks an empty cell. The 64 below assumes a board of 8 by 8: 32 empty cells leave 32
        // filled.
        for (const auto& row : board) game.emptyCount += std::ranges::count(row, -1);
        game.filledCount = 64 - game.emptyCount;
        return game;
    }

    Screen screen;
    std::string weightFile = "ShapeGenTest.csv";
};

int scoreOf(BlockShapeSystem& system, int lines, int combo = 0) {
    sGameInfo placement;
    placement.linesCleared = lines;
    placement.combo = combo;
    return system.dealPutShape(placement);
}

}  // namespace

TEST_F(Controllers, PlacementsScoreBySubIdAndDays) {
    struct Case {
        int group, front5Score, days;
        std::array<int, 4> scores;  // for two, four and seven lines, and for two with a combo of six
        bool tip;
    };
    // The sub id comes from group and score, and the days since the first launch can raise the
    // scoring. For group 14 and score 5000, two lines earn 30 on day 2 and 50 on day 5, and a
    // combo of six lifts them to 150 on day 13.
    const Case cases[] = {
        {13, 4, 2, {30, 100, 280, 30}, false},       // sub id 0
        {13, 2040, 2, {30, 100, 280, 30}, true},     // 22
        {13, 5000, 2, {50, 200, 280, 50}, false},    // 23
        {13, 5000, -9, {50, 200, 280, 50}, false},   // 23, though the clock was ahead at the first launch
        {14, 5000, 2, {30, 100, 280, 30}, false},    // 33
        {14, 5000, 5, {50, 150, 280, 50}, false},    // 33
        {14, 5000, 7, {50, 200, 280, 50}, false},    // 33
        {14, 5000, 13, {50, 200, 280, 150}, false},  // 33
        {14, 2040, 13, {50, 200, 280, 50}, true},    // 32
        {14, 2040, 25, {50, 200, 280, 150}, true},   // 32
        {9997, 2040, 2, {30, 100, 280, 30}, true},   // 9982
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.group << ", " << c.front5Score << ", day " << c.days);
        screen.days = c.days;
        const auto system = systemFor(c.group, c.front5Score);
        system->onLevelBegin(gameOn(playedBoard()));
        EXPECT_EQ((std::array{scoreOf(*system, 2), scoreOf(*system, 4), scoreOf(*system, 7),
                              scoreOf(*system, 2, 6)}),
                  c.scores);
        EXPECT_EQ(system->isUseUniqueTipByStrategy(), c.tip);
        EXPECT_EQ(system->getGlobalScoreScale(), 1);
    }

    const auto system = systemFor(9996, 5);
    system->onLevelBegin(gameOn(playedBoard()));
    EXPECT_EQ(system->getGlobalScoreScale(), 0.65f);
    EXPECT_EQ(system->getGlobalJewelScale(), 0.75f);
}

TEST_F(Controllers, AStrategyIsChosenForEachLevel) {
    const auto system = systemFor(30, 3);
    system->onLevelBegin(gameOn(playedBoard()));
    const std::string choice = "前5分:3\n策略分组:30,子策略:24 ===";
    EXPECT_EQ(system->getStrategyDebugInfo(), choice);

    // A new score counts once the level has ended; until then a second onLevelBegin keeps sub id
    // 24.
    system->setFront5Score(2040);
    system->onLevelBegin(gameOn(playedBoard()));
    EXPECT_EQ(system->getStrategyDebugInfo(), choice) << "the level has not ended";

    // Going to the background writes both the choice and the strategy's state; the end of the
    // level then clears the state.
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("appEnterBackground");
    EXPECT_EQ(storedText("choice"), R"({"a0": 24})");
    EXPECT_NE(storedText("state").find(R"("h8": 24)"), std::string::npos);
    system->onLevelEnd();
    EXPECT_EQ(storedText("state"), "{}");
    system->onLevelBegin(gameOn(playedBoard()));
    EXPECT_EQ(system->getStrategyDebugInfo(), "前5分:2040\n策略分组:30,子策略:22 ===");
}

TEST_F(Controllers, AGameUnderWayGoesOnWithItsStrategy) {
    // The entries must be in the store before the level begins. Wave 20 then makes the system go
    // on with sub id 3 instead of choosing by the score of 2000.
    engine::UserStore::getInstance()->setText("choice", R"({"a0": 3})");
    engine::UserStore::getInstance()->setText("state", R"({"h6": 3, "h8": 3, "c3": 2})");
    const auto system = systemFor(27, 2000);
    system->onLevelBegin(gameOn(playedBoard(), 20));
    EXPECT_EQ(system->getStrategyDebugInfo(), "前5分:2000\n策略分组:27,子策略:3 ===");

    bool answered = false;
    system->refreshBy(false, [&](bool, const SubThreadReturn&) { answered = true; });
    ASSERT_TRUE(runUntil([&] { return answered; }));
    EXPECT_NE(system->getStrategyDebugInfo().find("出块回调:类名:3 "), std::string::npos);
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("appEnterBackground");
    // One deal has raised the stored 2 to 3, so dealing went on from the stored state.
    EXPECT_NE(storedText("state").find(R"("c3": 3)"), std::string::npos);
}

TEST_F(Controllers, AGameThatIsLeftGoesOnWhereItsDealingWas) {
    // The second turn builds a new system on what the first one left, with no onLevelEnd or
    // background event between them. So the choice must be stored when the level begins, and the
    // state by the time a deal is answered.
    for (int wave = 0; wave < 2; ++wave) {
        const auto system = systemFor(13, 2040);  // and is gone without a word when the player goes home
        system->onLevelBegin(gameOn(playedBoard(), wave));
        EXPECT_EQ(storedText("choice"), R"({"a0": 22})");
        bool answered = false;
        system->refreshBy(false, [&](bool, const SubThreadReturn&) { answered = true; });
        ASSERT_TRUE(runUntil([&] { return answered; }));
        // 1 after the first turn and 2 after the second, which shows that the count carries over.
        const std::string easyDeals = fmt::format(R"("c0": {},)", wave + 1);
        EXPECT_NE(storedText("state").find(easyDeals), std::string::npos) << storedText("state");
    }
}

namespace {

// One for each strategy.
struct Player {
    int group, front5Score;
    int storedSubId = 0;  // of a game under way; without it chance would choose
};
constexpr Player players[] = {{5, 0},        {6, 0},       {7, 0},     {8, 0},    {9, 0},     {11, 5},
                              {11, 1975},    {12, 5},      {12, 1975}, {13, 5},   {13, 5000}, {21, 5},
                              {23, 0},       {23, 5},      {23, 5000}, {28, 0},   {28, 5},    {28, 5000},
                              {28, 5, 9994}, {32, 4000},   {103, 0},   {105, 0},  {201, 0},   {202, 0},
                              {203, 0},      {204, 10000}, {9996, 5},  {9998, 0}, {9999, 0}};

}  // namespace

TEST_F(Controllers, EveryStrategyAnswersEveryRequestOnce) {
    // Deals must come even when the weight file cannot be found.
    for (const char* weights : {"ShapeGenTest.csv", "no such file"}) {
        weightFile = weights;
        for (const auto& [group, front5Score, storedSubId] : players) {
            // Without this, wave 40 could take up the sub id of the player before.
            forgetGames();
            if (storedSubId)
                engine::UserStore::getInstance()->setText("choice",
                                                          fmt::format(R"({{"a0": {}}})", storedSubId));
            const auto system = systemFor(group, front5Score);
            for (const BoardGrid& board : {playedBoard(), boardOfHoles()}) {
                for (const auto& [wave, relive] :
                     {std::pair{0, false}, std::pair{40, false}, std::pair{40, true}}) {
                    // Wave 0 would begin a new game and choose afresh, whatever sub id is stored.
                    if (storedSubId && wave == 0) continue;
                    SCOPED_TRACE(testing::Message() << group << ", " << front5Score << ", wave " << wave);
                    sGameInfo game = gameOn(board, wave);
                    game.timeUsed = 30 * wave;
                    game.goalProgress = 2 * wave;
                    system->onLevelBegin(game);
                    std::vector<std::size_t> answers;
                    system->refreshBy(relive, [&](bool solvable, const SubThreadReturn& result) {
                        EXPECT_TRUE(solvable);
                        answers.push_back(result.shapeIds.size());
                    });
                    ASSERT_TRUE(runUntil([&] { return !answers.empty(); }));
                    // Gives a second answer time to arrive, which would make the list longer than
                    // one.
                    runFor(5ms);
                    EXPECT_EQ(answers, std::vector<std::size_t>{3});
                    system->onLevelEnd();
                }
            }
        }
    }
}
