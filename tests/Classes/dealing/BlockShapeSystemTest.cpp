/*
 * Checks the whole way of a request through the dealing system: the board is analysed, a strategy
 * names a search, the search runs beside the game, and the callback gets three shapes. The
 * strategy is a scripted one, put in through createController, so each test decides what is
 * searched at first and after a failure. Answers come only while the test keeps its thread
 * running, and a game must have begun before a strategy can be asked. The later tests cover
 * scoring, repeated setup and what strategies keep between requests.
 */
#include "Classes/dealing/BlockShapeSystem.h"

#include <gtest/gtest.h>

#include <thread>

#include "Classes/dealing/Deals.h"
#include "Classes/dealing/ScriptedStrategy.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"
#include "support/SearchedFolder.h"

using namespace std::chrono_literals;

namespace {

// The system owns the controller, so this pointer is good only while that system lives. Setting up
// another one replaces it.
ScriptedController* controller = nullptr;  // of the system made last

struct Screen : BlockShapeDelegate {
    int getFirstLaunchSec() override { return 0; }
    bool maxLevelGreaterThan(int) override { return false; }
};

class Dealing : public testing::Test {
protected:
    Dealing() {
        findShapes();
        // Statistics outlive a test in the store, so they are removed before setup can read them.
        engine::UserStore::getInstance()->remove(record.statsKey);
        system->setup(record);
    }

    // The game is begun first, with all three slots empty, and only then is the script handed
    // over. Every request that follows uses that script.
    void begin(const BoardGrid& board, ScriptedStrategy::Script script) {
        sGameInfo info;
        info.board = board;
        info.slotShapeIds = {-1, -1, -1};
        system->onLevelBegin(info);
        controller->use(std::move(script));
    }

    // Must be called on the test's own thread, which is the one where the answer is expected.
    GameCallback note() {
        return [this, here = std::this_thread::get_id()](bool solvable, const SubThreadReturn& result) {
            EXPECT_EQ(solvable, result.solvable);
            EXPECT_EQ(std::this_thread::get_id(), here);
            answers.push_back(result);
        };
    }
    // True as soon as the list holds anything, so a test that asks more than once must clear the
    // list or wait for a size.
    bool answered() {
        return runUntil([&] { return !answers.empty(); });
    }

    static BlockShapeSystemSetupParams paramsOf(BlockShapeDelegate* screen) {
        BlockShapeSystemSetupParams params;
        params.delegate = screen;
        params.weightFile = "ShapeGenTest.csv";
        params.statsKey = "dealing_test";
        return params;
    }

    // The order of these members matters. The parameters take the address of the screen, so it has
    // to exist before them, and as members are destroyed in reverse, the system goes before the
    // screen it reports to.
    std::unique_ptr<Screen> screen = std::make_unique<Screen>();
    const BlockShapeSystemSetupParams record = paramsOf(screen.get());
    std::shared_ptr<BlockShapeSystem> system = BlockShapeSystem::create();
    std::vector<SubThreadReturn> answers;
};

// One script starts a search that answers later, the other picks from a template group.
const auto blast = [](ScriptedStrategy& strategy) { return strategy.refreshByTianKuai_Blast(9); };
const auto pick = [](ScriptedStrategy& strategy) { return strategy.refreshByTemplate(3); };

// The tallies fill once a search has begun, so this tells the search apart from the analysis
// before it.
bool isSearching(const BlockShapeDirector& director) {
    return !director.getTallies().empty();
}

// A search that never finds anything.
const auto hopeless = [](ScriptedStrategy& strategy) { return strategy.refreshByGaoShuang(9, 6); };

}  // namespace

// Stands in for the library's own.
std::unique_ptr<SS::BlockShapeStrategyCtrlBase> createController(const BlockShapeSystemSetupParams&) {
    auto made = std::make_unique<ScriptedController>();
    // The pointer is noted before the ownership passes to the system.
    controller = made.get();
    return made;
}

TEST_F(Dealing, ARequestBringsThreeShapesAfterTheBoardWasAnalysed) {
    // Stays at -1 if the strategy is never asked, which would fail the comparison below.
    int chaos = -1;
    begin(playedBoard(), {.deal =
                              [&](ScriptedStrategy& strategy) {
                                  // Read at the moment the strategy is asked. It equals the value
                                  // computed for this board only if the analysis was finished
                                  // before.
                                  chaos = controller->getDataFs()->getGameStrategyInfo().hunLuanDu;
                                  return strategy.refreshByTianKuai_Blast(9);
                              },
                          .relive = pick});
    system->refreshBy(false, note());
    EXPECT_TRUE(answers.empty());
    ASSERT_TRUE(answered());
    EXPECT_EQ(chaos, system->getHunLuanDuForEditor(playedBoard()));
    ASSERT_EQ(answers[0].shapeIds.size(), 3);
    for (int slot = 0; slot < 3; ++slot)
        EXPECT_EQ(answers[0].shapeCells[slot], system->getShapeTposesGlobal(answers[0].shapeIds[slot]));
    EXPECT_EQ(controller->getDataFs()->getGameStrategyInfo().dealtShapeIds, answers[0].shapeIds);

    // With true the request is for a revival, which follows the other part of the script, and its
    // candidates prove it.
    system->refreshBy(true, note());
    ASSERT_TRUE(runUntil([&] { return answers.size() == 2; }));
    EXPECT_EQ(answers[1].candidates.globalIds, controller->getShapeTemplate()->getShapesGroup(3).globalIds);
    // The strategy is told about the end of each request, here twice with success.
    EXPECT_EQ(controller->strategy->heard, std::vector({true, true}));
}

TEST_F(Dealing, EveryRequestIsAnsweredOnceHoweverItsSearchesEnd) {
    // The searches fail again and again, fail once with no other named, are never named, succeed
    // at once, or ask for a template group that does not exist.
    const ScriptedStrategy::Script scripts[] = {
        {.deal = hopeless, .afterFailure = hopeless},
        {.deal = hopeless},  // leaves it at a failure
        {},                  // never asks
        {.deal = pick, .afterFailure = pick},
        {.deal = [](ScriptedStrategy& strategy) { return strategy.refreshByTemplate(404); }},
    };
    for (const ScriptedStrategy::Script& script : scripts) {
        for (const BoardGrid& board : {playedBoard(), boardOfHoles(), fullBoard()}) {
            SCOPED_TRACE(&script - scripts);
            answers.clear();
            begin(board, script);
            system->refreshBy(false, note());
            ASSERT_TRUE(answered());
            runFor(20ms);
            ASSERT_EQ(answers.size(), 1);
            // Even on a full board, where nothing can be placed, the game gets three shapes to
            // show.
            EXPECT_EQ(answers[0].shapeIds.size(), 3);
            // Whatever failed before, the last word to the strategy is a success, because the
            // system deals something itself in the end. At most four failures come before it,
            // which keeps a stubborn strategy from searching for ever.
            EXPECT_TRUE(controller->strategy->heard.back());
            EXPECT_LE(std::ranges::count(controller->strategy->heard, false), 4);
        }
    }
}

TEST_F(Dealing, TheFourthSearchAfterAFailureIsStillTheStrategys) {
    int named = 0;
    const auto fourth = [&](ScriptedStrategy& strategy) {
        // The first search and three more fail, which makes the four failures allowed. The next
        // one names group 16, and finding its candidates in the answer shows that the system had
        // not yet taken over.
        return ++named < 4 ? hopeless(strategy) : strategy.refreshByTemplate(16);
    };
    begin(playedBoard(), {.deal = hopeless, .afterFailure = fourth});
    system->refreshBy(false, note());
    ASSERT_TRUE(answered());
    EXPECT_EQ(answers[0].candidates.globalIds, controller->getShapeTemplate()->getShapesGroup(16).globalIds);
}

TEST_F(Dealing, WithoutWeightsAnyShapesAreDealt) {
    const auto dealtFrom = [&] {
        BlockShapeSystemSetupParams unweighted = record;
        unweighted.weightFile = "no such file";
        // A second setup of the same system would change nothing, so each round needs a new one.
        system = BlockShapeSystem::create();
        system->setup(unweighted);
        begin(playedBoard(), {.deal = blast, .afterFailure = blast});
        answers.clear();
        system->refreshBy(false, note());
        EXPECT_TRUE(answered());
        EXPECT_EQ(answers.at(0).shapeIds.size(), 3);
        return answers.at(0).candidates.globalIds;
    };
    // With no weights to choose by, every shape there is becomes a candidate.
    EXPECT_EQ(std::ssize(dealtFrom()), system->getShapeCountGlobal());

    const SearchedFolder damaged;  // the second of three shapes has no cells
    damaged.write("AllBlockShapes.json",
                  R"({"properties": {"shapeCnt": 3},
                      "layers": [{"name": "shapes", "data": [1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]}]})");
    // The shape without cells is left out, but the others keep their numbers: 0 and 2, not 0 and
    // 1.
    EXPECT_EQ(dealtFrom(), (std::vector{0, 2}));
}

TEST_F(Dealing, WithoutAStrategyTheGameHearsThatThereAreNoShapes) {
    system->refreshBy(false, note());  // before any game
    ASSERT_TRUE(answered());
    EXPECT_FALSE(answers[0].solvable);

    begin(playedBoard(), {.deal = hopeless});
    system->refreshBy(false, note());
    // The level must end in the middle of a search, so the test waits until one is running. The
    // request is then answered with a failure and not forgotten, because the game still waits for
    // it.
    ASSERT_TRUE(runUntil([] { return isSearching(*controller->director); }));
    system->onLevelEnd();
    ASSERT_TRUE(runUntil([&] { return answers.size() == 2; }));
    EXPECT_FALSE(answers[1].solvable);
}

TEST_F(Dealing, ANewRequestTakesThePlaceOfTheOneBefore) {
    const auto slow = [](ScriptedStrategy& strategy) { return strategy.refreshByXianJing(9, 1); };
    begin(playedBoard(), {.deal = slow, .relive = pick});
    const auto unexpected = [](bool, const SubThreadReturn&) { ADD_FAILURE() << "answered"; };
    // The first request is replaced during its analysis, the second during its search, and neither
    // callback may ever be called.
    system->refreshBy(false, unexpected);  // its analysis has begun
    system->refreshBy(false, unexpected);
    ASSERT_TRUE(runUntil([] { return isSearching(*controller->director); }));  // and its search
    system->refreshBy(true, note());
    ASSERT_TRUE(answered());
    // Long enough for a late answer of a replaced search to show up.
    runFor(400ms);
    EXPECT_EQ(answers.size(), 1);
}

TEST_F(Dealing, NobodyIsAnsweredOnceTheScreenOrTheSystemIsGone) {
    // The screen disappears, is replaced by another, or the system itself goes. The new screen
    // must not get the answer to a question that the old one asked.
    const std::function<void()> departures[] = {
        [&] { screen.reset(); },
        [&] {
            screen = std::make_unique<Screen>();
            system->setDelegate(screen.get());
        },
        [&] { system.reset(); },
    };
    // Each departure is tried twice, first while the board is still being analysed and then while
    // the search runs.
    for (const bool searching : {false, true}) {
        for (const auto& depart : departures) {
            screen = std::make_unique<Screen>();
            system = BlockShapeSystem::create();
            system->setup(paramsOf(screen.get()));
            begin(playedBoard(), {.deal = blast});
            // A shared hold on the director, so that it can still be asked after the system is
            // gone.
            const auto director = controller->director;  // outlives the system
            system->refreshBy(false, note());
            if (searching) {
                ASSERT_TRUE(runUntil([&] { return isSearching(*director); }));
            }
            depart();
            runFor(50ms);
            EXPECT_TRUE(answers.empty());
        }
    }
}

TEST_F(Dealing, TheGameMayEndItAllInItsCallback) {
    for (const auto& deal :
         {ScriptedStrategy::Script{.deal = blast}, ScriptedStrategy::Script{.deal = pick}}) {
        begin(playedBoard(), deal);
        bool ended = false;
        // The system is destroyed inside its own callback, so it may not touch itself afterwards.
        // The callback too has to stay alive until it returns, since it still writes through its
        // captures after the reset.
        system->refreshBy(false, [&](bool, const SubThreadReturn&) {
            system->onLevelEnd();
            system.reset();
            ended = true;
        });
        EXPECT_TRUE(runUntil([&] { return ended; }));
        // The next round needs a system to begin with, and the setup also renews the controller
        // pointer.
        system = BlockShapeSystem::create();
        system->setup(record);
    }
}

TEST_F(Dealing, APlacementScoresByItsLinesAndTheStatisticsSeeIt) {
    controller->lineScoreTable = {{2, 50}};
    controller->comboBonusTable = {{6, 100}};
    struct Case {
        bool newScore;
        int lines, combo, score;
    };
    // Without the new score n lines bring 10 * n * (n + 1) / 2, so 5 lines bring 150. With it the
    // table gives 50 for 2 lines, and 7 lines, which it lacks, fall back to the formula with 280.
    // The bonus counts only for a combo that is listed: 6 adds 100 and 7 adds nothing.
    for (const auto& [newScore, lines, combo, score] :
         {Case{false, 0, 0, 0}, Case{false, 1, 0, 10}, Case{false, 2, 0, 30}, Case{false, 5, 0, 150},
          Case{true, 2, 0, 50}, Case{true, 7, 0, 280}, Case{true, 2, 6, 150}, Case{true, 2, 7, 50}}) {
        controller->setUseNewScore(newScore);
        sGameInfo info;
        info.score = 1000;
        info.linesCleared = lines;
        info.combo = combo;
        EXPECT_EQ(system->dealPutShape(info), score);
        // The points are also added to the info passed in, and the same total must reach the
        // statistics.
        EXPECT_EQ(info.score, 1000 + score);
        EXPECT_EQ(controller->getDataFs()->getGameInfo().score, 1000 + score);
    }
}

TEST_F(Dealing, ASecondSetupBuildsNothingNew) {
    system->setFront5Score(321);
    BlockShapeSystemSetupParams other;
    other.statsKey = "another";
    const auto* const first = controller;
    system->setup(other);
    // No second controller was made, so the running game, its score and its strategy survive a
    // repeated setup.
    EXPECT_EQ(controller, first);
    EXPECT_EQ(system->getFront5Score(), 321);
    EXPECT_EQ(system->getStrategyDebugInfo(), "");
}

// ---- What strategies share

TEST_F(Dealing, AHardLevelStaysForLaterRequests) {
    begin(playedBoard(), {});
    ScriptedStrategy& strategy = *controller->strategy;
    // For GaoShuang and ZhangKuai a level of 0 means to keep the last one, so the 3 stays.
    // XianJing keeps it with -1 and takes 0 as a real level, which is why the same number changes
    // it further down.
    strategy.refreshByGaoShuang(9, 3);
    strategy.refreshByGaoShuang(9, 0);
    strategy.refreshByZhangKuai(9, 0);
    strategy.refreshByXianJing(9, -1);
    EXPECT_EQ(strategy.getHardLevel(), 3);
    strategy.refreshByXianJing(9, 0);
    EXPECT_EQ(strategy.getHardLevel(), 0);
    strategy.refreashByTypeAndShape(RefreshShapeType::Template, {}, 1);
    EXPECT_EQ(strategy.getHardLevel(), 1);
    EXPECT_TRUE(strategy.setMobanId(3));
    EXPECT_FALSE(strategy.setMobanId(404));
}

TEST_F(Dealing, AStrategyHearsEachFrameAndStoresItsStateUntilTheLevelEnds) {
    engine::UserStore& stored = *engine::UserStore::getInstance();
    const auto toBackground = [] {
        engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("appEnterBackground");
    };
    stored.remove("strategy_test");
    begin(playedBoard(), {});
    ScriptedStrategy& strategy = *controller->strategy;
    // The first frame only starts the strategy's clock, so two frames of 0.25 count as 0.25 and
    // not as 0.5.
    engine::Director::getInstance()->getScheduler()->update(0.25f);  // its time begins here
    engine::Director::getInstance()->getScheduler()->update(0.25f);
    EXPECT_EQ(strategy.time, 0.25f);
    // From here on the strategy has a key to store under, and going to the background writes its
    // state there.
    strategy.initWithDataKey("strategy_test");
    toBackground();
    EXPECT_EQ(stored.getText("strategy_test"), R"({"saves": 1})");
    strategy.onLevelEnd();
    // The end of the level leaves an empty object under the key, so the next level does not pick
    // up an old state.
    EXPECT_EQ(stored.getText("strategy_test"), "{}");
    // A strategy that is gone must have left both the scheduler and the event list. Otherwise the
    // frame and the event below would reach a destroyed object or write its state again.
    controller->strategy.reset();
    engine::Director::getInstance()->getScheduler()->update(0.25f);
    toBackground();
    EXPECT_EQ(stored.getText("strategy_test"), "{}");
}
