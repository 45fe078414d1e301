// A level from its beginning to its end, and over a restart of the app.

#include "Classes/level/board/LevelGame.h"
#include "engine/base/Clock.h"

using engine::Vec2;
using json11::Json;

// A start with a drawing begins anew, while start() without one goes on from what is stored. Both
// halves rest on this: first everything must come back, then one change at a time must make the
// board drop the stored state.
TEST_F(LevelGame, AStoredLevelGoesOn) {
    theme->level.goals = {{"ball1", 3}, {"music", 2}};
    start({"", ".r.M....", "........", "a", "m.S...m."}, {pair(), dot(), dot()});
    board->levelTileAt({0, 3})->addCoverTile(eEleIce3);
    put(1, {7, 7});
    // Only the count of what was collected moves here. After the restart 3 - 1 = 2 are left by
    // that count, and still 3 by the count of what has arrived.
    board->goalAchieved(eEleRedGem2, 1, true);
    const Rows before = rows();
    const int color = board->getShapes()[0]->getMainTileType();
    board->saveWhenAppTerminate();
    // The copy is kept because later starts delete the entry, and the loop below needs it whole.
    const Json stored = CDataJsonSer::_loadData(stateKey, false);
    // Six tiles are drawn and the placed dot is the seventh, so a large tile must not have an
    // entry for each of its cells.
    EXPECT_EQ(stored["_board"].array_items().size(), 7u) << "a large tile is written once";

    start();
    EXPECT_EQ(rows(), before);
    EXPECT_EQ(dealt(), "x.x");
    EXPECT_EQ(board->getShapes()[0]->getMainTileType(), color) << "lines light up in the shape's colour";
    EXPECT_EQ(board->getScore(), 1);
    for (const char* const key : {"step", "_wave"}) EXPECT_EQ(board->getStateData()[key], stored[key]) << key;
    EXPECT_EQ(board->getNum2Goal(eEleRedGem2, true), 2);
    EXPECT_EQ(board->getNum2Goal(eEleRedGem2, false), 3);
    EXPECT_TRUE(board->levelTileAt({0, 3})->hasCoverTile());
    engine::Clock::setSource([] { return 0.0; });
    EXPECT_EQ(board->getStateData()["timeUsed"].int_value(), 0) << "the phone's clock was set back";
    // The source is set on the class and not on this board, so it would stay for the tests that
    // follow.
    engine::Clock::setSource(nullptr);

    // Each entry gives one reason to throw the stored level away. The replay flag comes last: it
    // is set in params, and nothing in the loop takes it back.
    const std::function<void(Json::object&)> changes[] = {
        [](Json::object& state) { state["_level"] = 8; },
        [](Json::object& state) { state["_levelList"] = "the other journey"; },
        [](Json::object& state) { state["over"] = true; },
        [](Json::object& state) { state["finish"] = true; },
        [](Json::object& state) { state["goalKeys"] = Json::array{"ball1"}; },  // the level was changed
        [this](Json::object&) { params.replay = true; },
    };
    for (const auto& change : changes) {
        Json::object state = stored.object_items();
        change(state);
        CDataJsonSer::_saveData(stateKey, state, false);
        start();
        EXPECT_EQ(board->getScore(), 0);
        EXPECT_EQ(dealt(), "...");
        EXPECT_TRUE(CDataJsonSer::_loadData(stateKey, false).is_null());
    }
}

// What was collected is kept, not what was left: 40 of 200 become 100 - 40 = 60, and 40 of 30 stop
// at 0 instead of -10. The star goal is untouched by score and simply takes the new amount, 2.
TEST_F(LevelGame, AStoredLevelMayWantAnotherAmount) {
    const struct {
        const char* goal;
        int before, now, left;
    } cases[] = {{"score", 200, 100, 60}, {"score", 100, 200, 160}, {"score", 100, 30, 0}, {"Star", 5, 2, 2}};
    for (const auto& [goal, before, now, left] : cases) {
        theme->level.goals = {{goal, before}};
        start({});
        board->addScoreKernal(40);
        board->goalAchieved(eEleScore, 40, true);
        board->saveWhenAppTerminate();
        theme->level.goals = {{goal, now}};
        start();
        EXPECT_EQ(board->getStateData()["goalValues"].dump(), "[" + std::to_string(left) + "]") << now;
    }
}

// The program is killed as soon as the player has seen the shape land.
TEST_F(LevelGame, APlacementIsStoredWithAllItBrings) {
    // Seven tiles and the dot make 8, one less than the goal, so that the level is not won here.
    theme->level.goals = {{"Normal", 9}};
    start({"1111111.", "1"}, {dot(), dot(), dot()});
    ASSERT_TRUE(pickUp(0));
    carryTo({7, 0});
    // The loop goes on frame by frame and stops as soon as the slot is empty. As
    // saveWhenAppTerminate is not called, start() finds only what the placement itself has stored.
    letGo();
    while (dealt() == "xxx") screen.show(1.0f / 60);
    start();
    EXPECT_EQ(rows()[0], "........");
    EXPECT_EQ(dealt(), ".xx");
    EXPECT_EQ(board->getScore(), 1 + 10);
    EXPECT_EQ(board->getNum2Goal(eEleNormal, true), 9 - 8);

    // The last item flies: the level comes back as a victory, and does so until that is counted.
    theme->level.goals = {{"Normal", 8}};
    // With a goal of 8 the same move collects everything.
    start({"1111111."}, {dot(), dot(), dot()});
    put(0, {7, 0});
    layer->told.clear();
    for (const char* const told : {"won ", "won won "}) {
        start();
        wait(2);
        EXPECT_EQ(layer->told, told);
    }
    // Once the victory is counted, the next start begins a new level: "end " comes from this call,
    // "deal " from the board that asks for its first shapes.
    board->onLvlFinish();
    start();
    EXPECT_FALSE(board->isFinished());
    EXPECT_EQ(layer->told, "won won end deal ");
}

// What cannot be on the board is left out.
TEST_F(LevelGame, ADamagedStoredLevelIsPutRight) {
    const auto tile = [](int x, int type) {
        return Json::object{{"poses", Json::array{Json::object{{"x", x}, {"y", 0}}}}, {"value", type}};
    };
    // A shape is stored as a pair of numbers, -1 and its id, and one type for each of its cells.
    const auto dealtAs = [](int id, const std::vector<int>& types) {
        return Json::object{{"_patternIdxArr", Json::array{-1, id}}, {"_tileTypeArr", types}};
    };
    // Two tiles lie left and right of the eight columns, one has a type that is not taken, and the
    // 5 is no tile at all. Of the shapes, one id does not exist and one brings two types for a
    // single cell. What is left keeps its place: the last shape stays in slot 2.
    CDataJsonSer::_saveData(
        stateKey,
        Json::object{{"_level", 7},
                     {"_board", Json::array{tile(-1, 301), tile(8, 301), tile(2, 9), tile(3, 301), 5}},
                     {"_shape", Json::array{dealtAs(9999, {1}), dealtAs(dot(), {1, 1}), dealtAs(dot(), {1})}},
                     {"step", 2147483647},
                     {"lvl", 2147483647}},
        false);
    start();
    EXPECT_EQ(rows()[0], "...a....");
    EXPECT_EQ(dealt(), "..x");
    put(2, {5, 5});
    // The placement counts on from the greatest int, and the result must not turn negative.
    EXPECT_GT(board->getStateData()["step"].int_value(), 0);
}

TEST_F(LevelGame, ALevelIsLostWhenNothingFits) {
    // The only gap that is wide enough for a pair is in the last row, from x 4 to 6. The dot goes
    // into its middle and leaves single cells, and no line is filled.
    start({"a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a...a"},
          {dot(), pair(), pair()});
    ASSERT_FALSE(board->isOver());
    put(0, {5, 7});
    EXPECT_TRUE(board->isOver());
    wait(0.2f);
    EXPECT_LOOKS_LIKE(screen, "NothingFits");
    EXPECT_NE(layer->told.find("lost"), std::string::npos);
    EXPECT_EQ(CDataJsonSer::_loadData("block3dLevel_gameCfg", false)["_bestScore"].int_value(), 1);
    EXPECT_FALSE(pickUp(1));

    layer->told.clear();
    delegate.told.clear();
    int lostLevel = 0;
    // The lambda notes the level and also returns it, as an assignment yields its value.
    services.triggerReplayCount = [&lostLevel](int level) { return lostLevel = level; };
    board->onLvlFailed();
    EXPECT_EQ(lostLevel, 7) << "the defeat is counted, so that the next try may be easier";
    EXPECT_TRUE(CDataJsonSer::_loadData(stateKey, false)["over"].bool_value()) << "the level will begin anew";
    board->onLvlReplay();
    board->onLvlQuit();
    board->onLvlFinish();
    // The 24 characters reach exactly to the end of "finish2"; what the delegate hears after that
    // is left open.
    EXPECT_EQ(delegate.told.substr(0, 24), "fail replay quit finish2");
    EXPECT_EQ(layer->told, "end end end end ");
}

TEST_F(LevelGame, WhoHasLostCanStillGoOnAfterAKillAndLoseAgain) {
    // No two empty cells are neighbours, so the pairs are lost from the start. The state is stored
    // before onLvlFailed is called, which is why it is not marked as over and can be taken up
    // again.
    start({"a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a"},
          {pair(), pair(), pair()});
    wait(1);
    board->saveWhenAppTerminate();
    layer->told.clear();
    start();
    wait(2);
    EXPECT_EQ(layer->told, "lost ");

    board->onRelive();
    // The same shapes are dealt onto the same kind of board, so the defeat must be noticed a
    // second time after the revival.
    deal({pair(), pair(), pair()});
    wait(1);
    EXPECT_EQ(layer->told, "lost relive lost ");
}

// What was collected last still flies when the shapes that are left fit nowhere. Nobody tells the board of
// the score's arrival here.
TEST_F(LevelGame, AVictoryOnItsWayIsNoDefeat) {
    const int square = shape({{0, 0}, {1, 0}, {2, 0}, {0, 1}, {1, 1}, {2, 1}, {0, 2}, {1, 2}, {2, 2}});
    // The dot fills the top row, which brings 7 + 1 = 8 tiles and 1 + 10 = 11 points: either goal
    // is just reached. Afterwards one empty row lies above the pattern, too low for a square of
    // three by three.
    for (const auto& goal : {std::pair("Normal", 8), {"score", 11}}) {
        theme->level.goals = {goal};
        start(
            {"1111111.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a"},
            {dot(), square, square});
        layer->told.clear();
        put(0, {7, 0});
        EXPECT_TRUE(board->isFinished()) << goal.first;
        // Neither end may be told yet: the victory waits for what flies, and the defeat must not
        // overtake it.
        EXPECT_EQ(layer->told, "");
        wait(4);
        EXPECT_EQ(layer->told, "won ") << goal.first;
    }
}

TEST_F(LevelGame, ALevelThatWasLeftDoesNotEnd) {
    theme->level.goals = {{"Normal", 8}};
    start({"1111111."}, {dot(), dot(), dot()});
    layer->told.clear();
    put(0, {7, 0});
    // The goal is reached by now, but its news is still to come.
    board->leave();
    wait(4);
    EXPECT_EQ(layer->told, "");

    start({"a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a"},
          {pair(), pair(), pair()});
    layer->told.clear();
    while (!board->isOver()) screen.show(1.0f / 60);
    // The board knows that it is over before the layer is told, and it is left in between.
    board->leave();
    wait(1);
    EXPECT_EQ(layer->told, "");
}

TEST_F(LevelGame, GoalsCountTwice) {
    // Score goals have a rate of their own: 100 * 1.5 = 150. The others are halved and rounded
    // down, but never below 1: 4 gives 2, 3 gives 1, and 0 gives 1 as well.
    services.scoreGoalRate = 1.5f;
    services.goalRate = 0.5f;
    theme->level.goals = {{"ball", 4}, {"score", 100}, {"Ice", 0}, {"Star", 3}};
    start({});
    const auto& goals = board->getGoals();
    EXPECT_EQ(goals[0].second, 2);
    EXPECT_EQ(goals[1].second, 150);
    EXPECT_EQ(goals[2].second, 1);
    EXPECT_EQ(goals[3].second, 1);

    // With true only the collected amount counts, so 1 is left to collect while getGoals still
    // shows 2. The answer says whether the goal is reached.
    EXPECT_FALSE(board->goalAchieved(eEleBallBox, 1, true)) << "boxes count as balls";
    EXPECT_EQ(board->getNum2Goal(eEleBall, true), 1);
    EXPECT_EQ(goals[0].second, 2);
    EXPECT_TRUE(board->goalAchieved(eEleMail, 1, true)) << "no goal";
    board->goalAchieved(eEleScore, 75, true);
    // The goals add up to 2 + 150 + 1 + 1 = 154, of which 1 ball and 75 points are collected.
    // Whole numbers are divided, so this is 49.
    EXPECT_EQ(board->getProgressTotal(), 76 * 100 / 154);

    // Five arrive where two are wanted, and the rest stops at 0.
    EXPECT_TRUE(board->goalAchieved(eEleBall, 5, false));
    EXPECT_EQ(goals[0].second, 0) << "whatever is stored";

    board->quickFinishForDebug();
    wait(0.05f);
    EXPECT_TRUE(board->isFinished());
    EXPECT_EQ(layer->told, "deal won ");
}

// The level is begun anew while an amount flies to its goal and a shape is in the hand.
TEST_F(LevelGame, NothingCallsBackIntoABoardThatIsGone) {
    theme->level.goals = {{"Normal", 20}};
    start({"1111111."}, {dot(), dot(), dot()});
    put(0, {7, 0});
    EXPECT_TRUE(pickUp(1));
    // This reference keeps the first board alive, so that it can be asked what still reached it. A
    // count of 1 later shows that no action or callback holds on to it.
    engine::RefPtr<CVexaBoardLv> old = board;
    params.replay = true;
    start();
    deal({dot(), dot(), dot()});
    wait(3);
    EXPECT_EQ(old->getReferenceCount(), 1u);
    // The eight tiles were still flying at the restart and must not arrive any more.
    EXPECT_EQ(old->getGoals()[0].second, 20);
    EXPECT_EQ(rows()[0], "1111111.");
    EXPECT_EQ(dealt(), "xxx");

    // Both boards were given the same tile layer, so the end of the old one must take away its own
    // tiles only.
    old.reset();
    EXPECT_EQ(board->levelTileAt({0, 0})->getParent(), params.tileLayer)
        << "the new level stays on the screen";
}

TEST_F(LevelGame, PlacesInAnyBoardAndInThePicturesOfEight) {
    const struct {
        float size;
        Vec2 cell, window;
        int z;
    } cases[] = {
        {8, {0, 0}, {0, 0}, 10},   {8, {7, 7}, {7, 7}, 10},  {8, {3, 4}, {3, 4}, 25},
        {10, {0, 0}, {0, -1}, 10}, {10, {9, 9}, {7, 8}, 10}, {6, {0, 0}, {1, 1}, 10},
    };
    // A board is centred on the picture of eight: ten cells shift by -1, six by +1. Only x is held
    // within the picture, so {9, 9} becomes {7, 8}.
    for (const auto& [size, cell, window, z] : cases) {
        theme->level.size = {size, size};
        start({});
        EXPECT_EQ(board->bigMpTpos2Mp88(cell), window) << size << " " << cell.x;
        EXPECT_EQ(board->getTileZorder(cell), z) << size << " " << cell.x;
    }
    theme->level.size = {5000, 8};  // the level is damaged
    start({});
    EXPECT_EQ(board->getMapCfg().mapSz.width, 8);
    theme->level.size = {6, 6};
    start({});
    Vec2 cell(9, -4);
    int dx = 0, dy = 0;
    // The cell is moved to the nearest allowed one, and dx and dy take the difference: 9 - 5 = 4
    // and -4 - (-2) = -2. Upwards the limit is -2, not 0.
    EXPECT_EQ(board->getPosInBoardRge(cell, dx, dy), Vec2(5, -2));
    EXPECT_EQ(dx, 4);
    EXPECT_EQ(dy, -2);
}
