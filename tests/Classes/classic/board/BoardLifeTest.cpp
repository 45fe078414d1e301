// A game from its beginning to its end, and over a restart of the app.

#include "Classes/classic/board/Game.h"
#include "engine/base/Clock.h"
#include "sdk/game/GameEvents.h"
#include "sdk/tracking/GTUser.h"
#include "ui/core/QjLog.h"

using engine::Vec2;
using json11::Json;
using Rows = std::vector<std::string>;

// Places one shape and stores the game as the app's end would, then lets a new board read it back.
// Rows, the empty middle slot and the score must all come from storage, and the entry count goes
// up by one for the new visit.
TEST_F(Game, AStoredGameGoesOn) {
    resume(state({"123456..", "........", "..4"}, {Square, Dot, BarOf3}));
    put(1, {7, 7});
    const Rows before = rows();
    const Json stored = board->getStateData();
    board->saveWhenAppTerminate();
    start();
    EXPECT_EQ(rows(), before);
    EXPECT_EQ(dealt(), "x.x");
    EXPECT_EQ(board->getShapes()[2]->getPattern(), (std::vector<int>{-1, BarOf3}));
    EXPECT_EQ(board->getGame().score, 1);
    EXPECT_EQ(board->getGame().enterCount, stored["_oneLevelEnterCount"].int_value() + 1);

    // A copy of the stored state with one field changed keeps all else valid, so what differs
    // after the resume comes from that field. The time is checked as a lower bound, because play
    // since the resume may add to it.
    Json::object next = board->getStateData().object_items();
    next["timeUsed"] = 600;
    resume(next);
    EXPECT_GE(board->getTimeUsed(), 600) << "reports tell the time of the whole game";

    // The copy still holds a score of 1 and tiles in the top row, so a score of 0 and an empty row
    // can only come from a fresh game.
    next["over"] = true;
    resume(next);
    EXPECT_EQ(board->getGame().score, 0) << "a game that is over does not go on";
    EXPECT_EQ(rows()[0], "........");
}

// The program is killed as soon as the player has seen the shape land.
TEST_F(Game, APlacementIsStoredWithAllItBrings) {
    // The dot fills the only gap of the top row: 1 point for its cell and 10 for the line. The new
    // board starts without a call of saveWhenAppTerminate, so the placement itself must have
    // stored the cleared row, the used slot and both parts of the score.
    resume(state({"1111.111", "........", "2"}, {Dot, Square, Dot}));
    put(0, {4, 0});
    start();
    EXPECT_EQ(rows()[0], "........");
    EXPECT_EQ(rows()[2], "2.......");
    EXPECT_EQ(dealt(), ".xx");
    EXPECT_EQ(board->getGame().score, 1 + 10);

    // Nothing fits any more. The game comes back only to end, once.
    g_bCfg.eraseAniTime = 10;
    // Once the top row is cleared, the checkerboard below has only single free cells, so a large
    // square, three cells high, finds no place. The long clear time keeps the board in the state
    // where the game is over but its end is not yet counted.
    resume(state(
        {"1111.111", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1"},
        {Dot, LargeSquare, LargeSquare}));
    put(0, {4, 0});
    ASSERT_TRUE(board->getGame().over);
    EXPECT_EQ(statistics.lvlstats.size(), 0u) << "the last clear is still seen";
    // Taken between the last placement and the counting of the end. Loading it a second time below
    // stands for a kill in that gap, and the game must still have only one entry in the
    // statistics.
    const Json beforeEnd = CDataJsonSer::_loadData(stateKey, false);
    start();
    EXPECT_EQ(board->getGame().score, 1 + 10);
    EXPECT_EQ(statistics.lvlstats.size(), 1u);
    resume(beforeEnd);
    EXPECT_EQ(statistics.lvlstats.size(), 1u) << "killed once more before its end was stored";
    // The end has been dealt with by now, so this start gives a new game with no points and adds
    // no entry.
    start();
    EXPECT_EQ(board->getGame().score, 0);
    EXPECT_EQ(statistics.lvlstats.size(), 1u);
}

// What cannot be on the board is left out, and the game can be played.
TEST_F(Game, ADamagedStoredGameIsPutRight) {
    // The y is fixed at 1, so whatever survives of these tiles shows in the second row.
    const auto tile = [](const Json& x, int value) {
        return Json::object{{"pos", Json::object{{"x", x}, {"y", 1}}}, {"value", value}};
    };
    // One state is no object at all. The other mixes two tiles on one cell, one with an impossible
    // value, tiles left and right of the board, shapes with numbers out of range or none, entries
    // of the wrong type, and more shapes than slots. Step and score stand at the largest int, so
    // adding even one point to them as they are would overflow.
    const Json damaged[] = {
        "text", Json::object{{"_board", Json::array{tile(2, 99), tile(2, 1), tile(8, 1), tile(-1, 1), 5}},
                             {"_shape", Json::array{Json::array{-1, 900}, Json::array{-1, -4}, Json::array{},
                                                    Json::array{-1, 18}, 7}},
                             {"eraseCnt", Json::array{1, 2}},
                             {"lvl", -5},
                             {"step", 2147483647},
                             {"score", 2147483647}}};
    for (const Json& stored : damaged) {
        resume(stored);
        EXPECT_EQ(dealt(), "xxx");
        EXPECT_GE(board->getLvlUpProgress(), 0);
        put(0, {5, 5});
        put(1, {6, 5});
        EXPECT_EQ(dealt(), "..x");
    }
    // Either of the two tiles on the cell in column 2 may win, as long as its value is one that
    // can be drawn. The five columns after it must be empty, so nothing has been moved in from
    // beyond the edge.
    EXPECT_TRUE(rows()[1][2] >= '1' && rows()[1][2] <= '6') << rows()[1];
    EXPECT_EQ(rows()[1].substr(3), ".....");
}

// Those who read the reports compare them with older ones, which count so.
TEST_F(Game, PlacementsThatFollowAtOnceCountAsOneStep) {
    resume(state({"1111.111"}, {Dot, Dot, Dot}));
    put(0, {4, 0});
    EXPECT_EQ(board->getStateData()["step"].int_value(), 1);
    // Lands soon after the first dot, with no pause for the row to go. Both placements together
    // give a step of 1, even a second later, while the third comes after that pause and makes it
    // 2.
    put(1, {4, 4});
    wait(1);
    EXPECT_EQ(board->getGame().step, 1);
    put(2, {0, 4});
    wait(1);
    EXPECT_EQ(board->getGame().step, 2);
}

// Only the dot has a place on this board: the square finds no free block of two by two and the bar
// no five free cells in a row. Placing the dot therefore ends the game, and the test follows what
// the end sets off, in the log, the level, the records and the statistics, and then the way back
// into play.
TEST_F(Game, TheGameEndsWhenNothingFits) {
    std::string finished;
    g_log.setEnable(true);
    // The log passes every event here, so the others are skipped. What is kept is level, moves and
    // score in this order, "5 0 1" for this game.
    g_log.fieldsSink = [&](const std::string&, const std::string& event, const QjLog::Fields& fields) {
        if (event != "onEvent_finishLevel") return;
        finished = fields.at("level") + " " + fields.at("moves") + " " + fields.at("score");
    };
    data.setLevel(5);
    resume(state(
        {"1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1...."},
        {Dot, Square, BarOf5}));
    put(0, {7, 7});
    wait(0.5f);
    EXPECT_TRUE(board->getGame().over);
    EXPECT_EQ(finished, "5 0 1");
    // The sink refers to a local string, so it is taken off before the test returns.
    g_log = {};
    EXPECT_EQ(data.getLevel(), 6);
    // The square is still in its slot, but a game that is over lets no shape be picked up.
    EXPECT_FALSE(pickUp(1));
    EXPECT_LOOKS_LIKE(screen, "NothingFits");
    const Json high = CDataJsonSer::_loadData(highKey, false);
    EXPECT_EQ(high["highScore"].int_value(), 1);
    ASSERT_EQ(statistics.lvlstats.size(), 1u);
    EXPECT_EQ(statistics.lvlstats[0].toMap().at("n"), 1);
    wait(1);
    EXPECT_EQ(layer->overs, 1);

    board->playTilesOver();
    wait(0.5f);
    board->playTilesRelive();
    // The deal is set before relives() asks for it. Dots are chosen because they fit the single
    // gaps of the checkerboard, so the game can go on and a shape can be picked up again.
    TestBoard::deals = {{Dot, Dot, Dot}};
    board->relives();
    wait(1);
    EXPECT_FALSE(board->getGame().over);
    EXPECT_EQ(board->getGame().videoLooked, 2);
    EXPECT_TRUE(pickUp(0));
}

// Left and gone on with, it is still one game.
TEST_F(Game, AnEarlyGameCountsOnce) {
    constexpr const char* key = "2023_10_27_前5关总分";
    engine::UserStore::getInstance()->remove(key);
    data.setLevel(5);
    resume(state({}, {Dot, Dot, Dot}));
    // The score grows from 1 to 2 to 3 over the visits, and each visit finishes with a report. The
    // stored list must end with 3 in a single entry: adding the visits up would give 6, and
    // counting them as separate games would fill more entries. The level, too, rises only once,
    // from 5 to 6.
    for (int visit = 0; visit < 3; ++visit) {
        start(data.getLevel());
        put(visit, {static_cast<float>(visit), 0});
        board->saveWhenAppTerminate();
        board->onLvlFinish(eFailLeft);
        EXPECT_EQ(data.getLevel(), 6);
    }
    EXPECT_EQ(engine::UserStore::getInstance()->getText(key), "[null, 3, null, null, null]");
}

// Four games of 1000 points are stored already, and the fifth is finished twice with different
// scores. The second finish must replace the first: 4000 + 1000 = 5000, then 4000 + 4000 = 8000,
// not 9000. The two marks exclude each other, so passing from the third to the tenth switches one
// on and the other off.
TEST_F(Game, TheFirstGamesTellHowGoodAPlayerIs) {
    useDealingLayer();
    engine::UserStore* const store = engine::UserStore::getInstance();
    store->setText("2023_10_27_前5关总分", "[1000, 1000, 1000, 1000]");
    for (const char* key : {"Kestro_awec_CE_21Day_D3_2", "Kestro_awec_CE_21Day_D3_3"}) store->remove(key);
    data.setLevel(8);
    std::string marks;
    g_log.setEnable(true);
    g_log.fieldsSink = [&](const std::string&, const std::string&, const QjLog::Fields& fields) {
        // The marks are gathered in this fixed order, 20 before 21, whichever way the fields are
        // stored. A mark is expected in the log only when it changes: 21 goes on at the first
        // finish, then 20 goes on and 21 off at the second.
        for (const char* mark : {"20", "21"})
            if (fields.contains(mark)) marks += mark + ("=" + fields.at(mark)) + " ";
    };
    struct {
        int score;
        bool isBestTenth, isBestThird;
    } const visits[] = {{1000, false, true}, {4000, true, false}};
    for (const auto& visit : visits) {
        Json::object game = state({}, {Dot, Dot, Dot}).object_items();
        game["score"] = visit.score;
        game["_playerLevel"] = 8;
        // Written straight to storage, so that the start below takes up a game with exactly this
        // score.
        CDataJsonSer::_saveData(stateKey, game, false);
        start(data.getLevel());
        board->onLvlFinish(eFailLeft);
        EXPECT_EQ(layer->shapeSystem->getFront5Score(), 4000 + visit.score);
        EXPECT_EQ(store->getBool("Kestro_awec_CE_21Day_D3_2"), visit.isBestTenth);
        EXPECT_EQ(store->getBool("Kestro_awec_CE_21Day_D3_3"), visit.isBestThird);
    }
    g_log = {};
    EXPECT_EQ(marks, "21=1 20=1 21=0 ");
    EXPECT_TRUE(data.isClickHomeTask()) << "a red dot in the pause menu leads to the levels";
}

// After two years the player's days are no longer counted.
TEST_F(Game, HighScoresOfTheFirstThreeDaysAreMarked) {
    engine::UserStore* const store = engine::UserStore::getInstance();
    double now = 0;
    engine::Clock::setSource([&now] { return now; });
    g_gt2 = gtuser2::GTUser::getInstance();  // whose first day is that of 1970
    // The half day puts the clock at noon, away from the change of day: day 1 is 86400 * 1.5 =
    // 129600 seconds. The key is removed each time, so a mark from one day cannot pass for that of
    // another.
    for (const int day : {800, 10, 1}) {
        now = 86400 * (day + 0.5);
        store->remove("Kestro_awec_LV500");
        CDataJsonSer::_saveData(highKey, 600, false);
        resume(state({}, {Dot, Dot, Dot}));
        board->onLvlFinish(eFailLeft);
        EXPECT_EQ(store->getBool("Kestro_awec_LV500"), day == 1) << day;
    }
    // Both are global, and the clock's source refers to a local variable, so neither may outlast
    // the test.
    g_gt2 = nullptr;
    engine::Clock::setSource(nullptr);
}

// A record begins its own time, whether the game ends or is left. Time never runs backwards.
TEST_F(Game, ARecordIsStoredWithItsDate) {
    double now = 2000000;
    engine::Clock::setSource([&now] { return now; });
    const Json old = Json::object{{"highScore", 5}, {"highScoreTime", 1000}, {"time2HighScore", 900}};
    // The old record is 5, so 3 leaves it alone and 8 beats it. The stored score is one less, as
    // the dot placed below adds the last point.
    for (const int score : {3, 8}) {
        CDataJsonSer::_saveData(highKey, old, false);
        Json::object stored = state({}, {Dot, Dot, Dot}).object_items();
        stored["score"] = score - 1;
        resume(stored);
        put(0, {0, 0});
        now += 60;
        // Exactly 60, although frames were shown in between, because this clock moves only when
        // the test moves it.
        EXPECT_EQ(board->getTimeUsed(), 60);
        board->onLvlFinish(eFailLeft);
        const Json high = CDataJsonSer::_loadData(highKey, false);
        EXPECT_EQ(high["highScoreTime"].number_value(), score > 5 ? now : 1000);
        EXPECT_EQ(high["time2HighScore"].number_value(), score > 5 ? 0 : 900);
        // The clock now stands 86340 seconds before the start of the game. The time used must be 0
        // then, not negative.
        now -= 86400;
        EXPECT_EQ(board->getStateData()["timeUsed"].int_value(), 0) << "the phone's clock was set back";
    }
    CDataJsonSer::_saveData(highKey, 1234, false);
    start();
    EXPECT_EQ(board->getHighScore(), 1234) << "older games stored the number alone";
    engine::Clock::setSource(nullptr);
}

// Order 0, 1; the last shape is free.
TEST_F(Game, AGuideLevelLeadsStepByStep) {
    // The order names slots, while the positions go by step: slot 1 comes first and belongs at {1,
    // 1}, slot 0 follows at {2, 2}. A dot lies two cells into its grid, so these positions mean
    // the cells {3, 3} and {4, 4} of the board.
    g_guideLvls = {{}, {}};
    g_guideLvls[0].tiles = {{2, 0, 0}};
    g_guideLvls[0].shapes = {{-1, Dot}, {-1, Dot}};
    g_guideLvls[0].sBlanks = 1;
    g_guideLvls[0].order = {1, 0};
    g_guideLvls[0].spos = {{1, 1}, {2, 2}};  // of the grid; the dot is in its middle
    data.setLevel(1);
    start(1);
    EXPECT_EQ(dealt(), "xx.");
    EXPECT_FALSE(pickUp(0)) << "the second shape comes first";
    ASSERT_TRUE(pickUp(1));
    // This cell is free and the dot would fit, but the step wants {3, 3}. No ghost may invite the
    // player to let go here, and the shape goes back to its slot.
    carryTo({5, 5});
    EXPECT_FALSE(held->getGhost()->isVisible());
    letGo();
    wait(0.5f);
    EXPECT_EQ(dealt(), "xx.") << "another cell was meant";

    // A guide level writes no state, so leaving it cannot bring back half of it as an ordinary
    // game.
    board->saveWhenAppTerminate();
    EXPECT_TRUE(CDataJsonSer::_loadData(stateKey, false).is_null());

    put(1, {3, 3});
    wait(0.1f);
    EXPECT_EQ(board->getNextShapeOpIdx(), 0);
    // The position is that of the grid again, two less in each direction than the cell where the
    // dot is put next.
    EXPECT_EQ(board->getNextShapeArmTpos(), Vec2(2, 2));
    put(0, {4, 4});
    wait(0.1f);
    EXPECT_EQ(data.getLevel(), 2);
    EXPECT_EQ(layer->told, "start next next ");
}

// The last one may leave a shape to place alone, and a level may have no steps at all.
TEST_F(Game, NoGuideLevelHoldsThePlayer) {
    // Each case places a single dot at {4, 4}, which is {2, 2} of the grid plus the dot's offset.
    // Only in the second case is a shape left over, so there no new game may begin yet.
    const struct {
        std::vector<std::vector<int>> shapes;
        std::vector<int> order;
        size_t levels;
        const char* told;
    } cases[] = {
        {{{-1, Dot}}, {0}, 1, "start next new game "},
        {{{-1, Dot}, {-1, Dot}}, {0}, 1, "start next "},
        {{{-1, Dot}}, {}, 2, "start new game "},
    };
    for (const auto& [given, order, levels, told] : cases) {
        g_guideLvls.assign(levels, {});
        g_guideLvls[0].shapes = given;
        g_guideLvls[0].order = order;
        g_guideLvls[0].spos = {{2, 2}};
        data.setLevel(1);
        // The layer outlives the boards and goes on adding to its text, so each case begins with
        // an empty one.
        layer->told.clear();
        start(1);
        put(0, {4, 4});
        wait(0.5f);
        EXPECT_EQ(layer->told, told);
    }
}

// Levels count from 1 and the list from 0. Level 1 cannot be played, so level 2 with its dot takes
// its place at once. Level 3 cannot either, and no guide level follows it, so an ordinary game
// begins and the level moves on to 4.
TEST_F(Game, AGuideLevelWithShapesOfTheOtherModeIsPassedOver) {
    g_guideLvls.assign(3, {});
    g_guideLvls[0].shapes = g_guideLvls[2].shapes = {{-1, 20}};
    g_guideLvls[1].shapes = {{-1, Dot}};
    data.setLevel(1);
    start(1);
    EXPECT_EQ(layer->told, "start ");
    put(0, {4, 4});
    wait(0.5f);
    EXPECT_EQ(data.getLevel(), 3);
    start(3);
    EXPECT_FALSE(board->isGuiding());
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_EQ(data.getLevel(), 4);
}

// A new game begins while tiles burst, points fly and a shape is in the hand.
TEST_F(Game, NothingCallsBackIntoABoardThatIsGone) {
    resume(state({"1111.111", "", "22222222"}, {Dot, Dot, Dot}));
    // Counted before anything flies, as the measure for the layer once the next board has taken
    // over.
    const size_t nodes = layer->getChildren().size();
    ASSERT_TRUE(pickUp(0));
    carryTo({4, 0});
    letGo();
    wait(0.2f);
    ASSERT_TRUE(pickUp(1));
    const engine::RefPtr<TestBoard> old = board;
    // Without this the start would go on with the stored game instead of beginning a new one.
    CDataJsonSer::_deleteData(stateKey, false);
    start();
    EXPECT_EQ(layer->getChildren().size(), nodes) << "the points went with their board";
    wait(2);
    // The one change is that of the placement. The points for the clear were still on their way
    // and must not reach the new game.
    EXPECT_EQ(layer->scoreChanges, 1);
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_EQ(rows(), Rows(8, "........"));
    // Only the test's own pointer is left, so no action or callback still holds the old board. It
    // can still be called, but it may no longer write its game to storage, where the next start
    // would find it.
    EXPECT_EQ(old->getReferenceCount(), 1u);
    old->onTouchEnded(touch);
    old->saveWhenAppTerminate();
    EXPECT_TRUE(CDataJsonSer::_loadData(stateKey, false).is_null());
    EXPECT_LOOKS_LIKE(screen, "NewGame");
}

// A node keeps its run, as those of the scene files do.
struct Kept : engine::Ref {
    std::shared_ptr<LibEffectRunParams> run;
};
// Puts the node on the screen and never tells that the run is over, so an effect stays in use
// until something else ends it.
struct Endless : LibEffect {
    void onRun(const std::shared_ptr<LibEffectRunParams>& run) override {
        run->parent->addChild(run->node);
        auto* const kept = new Kept;
        kept->autorelease();
        kept->run = run;
        run->node->setUserObject(kept);
    }
};

TEST_F(Game, LargeEffectsGoWithTheirBoard) {
    layer->effect = std::make_shared<Endless>();
    resume(state({"1111.111"}, {Dot, Dot, Dot}));
    setCurrentGroup(19);
    put(0, {4, 0});
    EXPECT_EQ(layer->effect->heldObjects.size(), 6u) << "the line's and the new record's are seen";
    // Both effects are still running, so only the end of the board can bring them back: 6 held
    // ones become 8.
    end();
    EXPECT_EQ(layer->effect->heldObjects.size(), 8u) << "ready to be played again";
}

TEST_F(Game, ALargeEffectPraisesABestScoreThatCameWithoutAClear) {
    layer->effect = std::make_shared<Endless>();
    CDataJsonSer::_saveData(highKey, 1, false);
    resume(state({"1111.111", "1111.111"}, {Dot, Dot, Dot}));
    setCurrentGroup(19);
    put(0, {4, 0});
    const size_t idle = layer->effect->heldObjects.size();
    // This dot completes no line, so the new record has no clear to be shown with. The praise is
    // kept for the next one, which the third dot brings in the second row.
    put(1, {0, 5});
    ASSERT_TRUE(board->getGame().newRecord);
    board->onScoreArrived();  // that of the clear
    put(2, {4, 1});
    // Effects in use are missing from the held ones, so the difference is the number started since
    // the first clear.
    EXPECT_EQ(idle - layer->effect->heldObjects.size(), 3u) << "combo, best score and line";
}

// The dealing layer is asked, and answers badly, then too late.
TEST_F(Game, ADealWithoutShapesIsMadeGood) {
    // Until an answer comes the tray stays empty, and a failed answer makes the board deal for
    // itself. From then on the wave is settled: neither a late answer nor a restart may change its
    // shapes or count it again.
    useDealingLayer();
    start();
    EXPECT_EQ(layer->requests, 1);
    EXPECT_EQ(dealt(), "...");
    board->onDealAnswer(false, {});
    EXPECT_EQ(dealt(), "xxx");
    const std::vector<int> first = board->getShapes()[0]->getPattern();
    // The first number is picked to differ from the shape that lies there, so taking the late
    // answer would show.
    board->onDealAnswer(true, {first[1] == 0 ? 1 : 0, 0, 0});
    EXPECT_EQ(board->getShapes()[0]->getPattern(), first);
    start();
    EXPECT_EQ(board->getShapes()[0]->getPattern(), first) << "no other shapes come after a kill";
    EXPECT_EQ(board->getWave(), 1);

    const Rows full = {"1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1",
                       "1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1"};
    constexpr int barOf2 = 1;
    // A checkerboard has no two free cells side by side. The board's own deal must still contain a
    // shape that fits, while an answer of three bars of two is taken as it is and ends the game.
    resume(state(full, {}));
    board->onDealAnswer(false, {});
    wait(0.1f);
    EXPECT_TRUE(statistics.lvlstats.empty()) << "one of the shapes fits";
    resume(state(full, {}));
    board->onDealAnswer(true, {barOf2, barOf2, barOf2});
    wait(0.1f);
    EXPECT_EQ(statistics.lvlstats.size(), 1u) << "nothing fits";
}

TEST_F(Game, ATileWhoseBurstHasNoTimelineGoesAtOnce) {
    resume(state({"1"}, {Dot, Dot, Dot}));
    auto* const tile = static_cast<CVexaTile*>(board->tileAt({0, 0}));
    engine::Node* const effect = effects.getEffectLayer();
    dynamic_cast<QCoreLayer&>(*effect).animationManager = nullptr;
    // Given back without its timeline, so that the tile's burst below meets this very layer. With
    // no timeline to tell the end, the callback must come all the same, or whoever waits for the
    // tile to go would wait forever.
    effects.giveBack(effect);
    bool gone = false;
    tile->picsAndRemoveAni(0, [&gone] { gone = true; });
    wait(0.05f);
    EXPECT_TRUE(gone);
}

TEST_F(Game, ARecordedGameCanBeReadBack) {
    // Set before the start, so that the first deal is recorded as well.
    g_bCfg.recordGames = true;
    TestBoard::deals = {{Square, Dot, Dot}};
    start();
    put(0, {0, 0});
    // Picked up and let go on the spot. The record must hold just the deal and the move of the
    // square.
    ASSERT_TRUE(pickUp(1));
    letGo();
    wait(0.5f);
    board->saveRecordDataTest();
    const auto record = Record::create(engine::UserStore::getInstance()->getText("recordTest"));
    EXPECT_EQ(record->startState, "null");
    ASSERT_EQ(record->operations.size(), 2u) << "a tap is no move";
    EXPECT_EQ(dynamic_cast<OpShapeRefresh&>(*record->operations[0]).shapes,
              (OpShapeRefresh::Shapes{{-1, Square}, {-1, Dot}, {-1, Dot}}));
    const OpMoveShapeParams& move = dynamic_cast<OpMoveShape&>(*record->operations[1]).params;
    EXPECT_EQ(move.cell, Vec2(-2, -2)) << "the square begins in the third row and column of its grid";
    EXPECT_EQ(move.result, 1);
    EXPECT_EQ(move.path.size(), move.times.size());
    // Taking, carrying and letting go give at least one point each, and every point has its time.
    EXPECT_GE(move.path.size(), 3u);
}
