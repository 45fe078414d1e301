// Shapes in the player's hand, and what they do to the board.

#include "Classes/classic/board/Game.h"
#include "Classes/classic/settings/RewardType.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sound/AudioEngine.h"

using engine::Vec2;
using Rows = std::vector<std::string>;

// The shape is let go about 16 points off its cell, and must still land with its top left at
// column 2, row 3. It covers nine cells there and scores one point for each.
TEST_F(Game, AShapeIsDraggedOntoTheBoardAndScoresItsCells) {
    resume(state({}, {LargeSquare, Dot, Dot}));
    ASSERT_TRUE(pickUp(0));
    carryTo({2, 3}, {10, -12});
    EXPECT_LOOKS_LIKE(screen, "InTheHand");
    EXPECT_FALSE(board->onTouchBegan(touch)) << "one shape is in the hand";
    letGo();
    wait(0.15f);

    EXPECT_EQ(board->getGame().score, 9);
    EXPECT_EQ(layer->scoreChanges, 1);
    EXPECT_EQ(dealt(), ".xx");
    // The tile's value is read from the board, because the test does not fix it. The three rows
    // must then agree with it and all others be empty.
    const std::string line = ".." + std::string(3, rows()[3][2]) + "...", empty = "........";
    EXPECT_EQ(rows(), (Rows{empty, empty, empty, line, line, line, empty, empty}));
}

TEST_F(Game, AShapeIsHeardWhenItIsTakenAndWhenItLands) {
    std::string heard;
    // Notes the name and hands it on unchanged, so the sound is chosen as usual. The hook refers
    // to a local string and is taken off before the test returns.
    engine::AudioEngine::setFileNameHook([&](const std::string& file) { return heard += file + " ", file; });
    resume(state({}, {Dot, Dot, Dot}));
    put(0, {2, 3});
    engine::AudioEngine::setFileNameHook(nullptr);
    EXPECT_EQ(heard, "put2.mp3 put1.mp3 ");
}

// Rows at the top and a column: one dot clears two lines at once.
TEST_F(Game, FullLinesClearAndScoreTogether) {
    resume(state(
        {"1111.111", "2...3..2", "2...3..2", "2...3..2", "2...3..2", "2...3..2", "2...3..2", "2...3..2"},
        {Dot, Dot, Dot}));
    ASSERT_TRUE(pickUp(1));
    // Cell {4, 0} is the gap in the top row and also the top of the fourth column from the right,
    // which is full below it.
    carryTo({4, 0}, {4, 6});
    EXPECT_LOOKS_LIKE(screen, "AboutToClear");
    letGo();
    wait(0.1f);
    const std::string rest = "2......2";
    EXPECT_EQ(rows(), (Rows{"........", rest, rest, rest, rest, rest, rest, rest}));
    EXPECT_EQ(board->getGame().combo, 1);
    EXPECT_EQ(board->getGame().eraseCnt[2], 1);

    // One point for the dot and 30 for two lines at once, more than twice the 10 that a single
    // line brings. The score has them at once, but the layer hears of them only when they arrive.
    EXPECT_EQ(board->getGame().score, 31);
    EXPECT_EQ(layer->scoreChanges, 1) << "the points for the lines are on their way";
    wait(0.3f);
    EXPECT_LOOKS_LIKE(screen, "Clearing");
    wait(1);
    EXPECT_EQ(layer->scoreChanges, 2);

    // A placement that clears nothing ends the combo.
    put(0, {1, 5});
    EXPECT_EQ(board->getGame().combo, 0);
}

TEST_F(Game, SparksFlyAtEveryClear) {
    resume(state({"1111.111", "2222.222"}, {Dot, Dot, Dot}));
    // The second clear checks that sparks still come after the first has used them. The pause at
    // the end of each turn keeps the two clears apart.
    for (const int row : {0, 1}) {
        put(row, {4, static_cast<float>(row)});
        wait(0.1f);
        int sparks = 0;
        for (const auto* system : engine::ParticleSystem::getAllParticleSystems())
            sparks += system->getParticleCount();
        EXPECT_GT(sparks, 0) << row;
        wait(1);
    }
}

TEST_F(Game, ALightRunsOverTheTilesNowAndThen) {
    // Set before the game begins. The light is then looked for at about 1, 2.5 and 3.5 seconds:
    // dark, lit and dark again.
    g_bCfg.hintInterval = 2;
    resume(state({"1111.111"}, {Dot, Dot, Dot}));  // takes the first second
    const auto isLit = [this] {
        return std::ranges::any_of(board->getGameLayer()->getChildren(), [](const engine::Node* node) {
            // Other children give a null pointer and are passed over before their own children are
            // asked for.
            return dynamic_cast<const engine::ClippingNode*>(node) &&
                   node->getChildren().front()->isVisible();
        });
    };
    EXPECT_FALSE(isLit());
    wait(1.5f);
    EXPECT_TRUE(isLit());
    wait(1);
    EXPECT_FALSE(isLit());
}

TEST_F(Game, ASlotStaysDarkWhileItsShapeIsInTheHand) {
    // The rows below the top leave at most three free cells side by side, so the bar of five fits
    // only once the dot has cleared the top row. That happens while the bar is held, and its slot
    // may light up only after it is back.
    Rows tiles(8, "...2...2");
    tiles[0] = "1111.111";
    resume(state(tiles, {Dot, BarOf5, Dot}));
    const engine::Node* const light = layer->getMember("ccbShapeGuang1")->getChildren().front();
    put(0, {4, 0});
    ASSERT_TRUE(pickUp(1));
    wait(1);  // by now the row has gone, and the bar fits
    EXPECT_EQ(light->getOpacity(), 0);
    letGo();
    wait(1);
    EXPECT_GT(light->getOpacity(), 0);
}

TEST_F(Game, AShapeIsGreyOnlyWhileItFitsNowhere) {
    Rows tiles(8, "...2...2");
    tiles[0] = "1111.111";
    resume(state(tiles, {Dot, BarOf5, Dot}));
    EXPECT_FALSE(board->getShapes()[1]->getCanPut());
    put(0, {4, 0});
    wait(2);  // by now the row has gone, and its points have arrived
    EXPECT_LOOKS_LIKE(screen, "RoomAgain");
}

TEST_F(Game, PointsThatFlyFromAnOuterColumnStayOnTheScreen) {
    for (const int column : {0, 7}) {
        Rows tiles(8, "........");
        for (std::string& row : tiles) row[static_cast<size_t>(column)] = '1';
        tiles[4] = "........";
        resume(state(tiles, {Dot, Dot, Dot}));
        put(0, {static_cast<float>(column), 4});
        const engine::Node* const above = layer->getChildren().back();
        ASSERT_EQ(above->getChildrenCount(), 1u);
        // Looks again every 0.05 seconds until the points have gone, so the whole flight is
        // checked and not just its ends.
        for (; above->getChildrenCount() > 0; wait(0.05f)) {
            const engine::Rect points = above->getChildren().front()->getBoundingBox();
            EXPECT_GE(points.getMinX(), 0);
            EXPECT_LE(points.getMaxX(), layer->getContentSize().width);
        }
    }
}

TEST_F(Game, AShapeWithoutAPlaceFliesBack) {
    resume(state({"........", "..1....."}, {Square, Dot, Dot}));
    ASSERT_TRUE(pickUp(0));
    const Vec2 home = held->getHome();

    // Within 20 points of a place it snaps there, else it goes home.
    carryTo({1, 1}, {-30, 0});
    // The board tells where the shape's grid begins, so its first cell has to be added. The
    // square's starts at {2, 2}, and a grid at {-2, -1} therefore means the cell {0, 1}. At {1, 1}
    // the square would have covered the tile in column 2.
    EXPECT_EQ(board->getDragShapeTpos() + held->getCells()[0], Vec2(0, 1));
    // Here the square would cover the tile at {2, 1}, and no free place is near enough to snap to.
    carryTo({1, 0});
    letGo();
    wait(0.5f);
    EXPECT_EQ(held->getPosition(), home);
    EXPECT_EQ(held->getStatus(), eShapeInSlot);
    EXPECT_EQ(rows()[1], "..1.....");

    ASSERT_TRUE(pickUp(0)) << "it can be picked up again";
    touch->moveTo(touch->getLocation() + Vec2(1, 2));
    board->onTouchMoved(touch);
    letGo();
    wait(0.5f);
    EXPECT_EQ(board->getGame().score, 0) << "a tap places nothing, though the finger trembles";
}

// The second finger's touch ends with a call, or the screen is covered.
TEST_F(Game, ACancelledDragLeavesNoPreview) {
    resume(state({"1111.111"}, {Dot, Dot, Dot}));
    ASSERT_TRUE(pickUp(0));
    // Over the gap, where the dot would complete the row, so there is a preview to take back.
    carryTo({4, 0});
    board->onTouchCancelled(touch);
    wait(0.5f);
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_LOOKS_LIKE(screen, "Cancelled");
}

// A page opens over the board while a finger holds a shape.
TEST_F(Game, WhateverCoversTheBoardTakesTheShapeOutOfTheHand) {
    resume(state({}, {Dot, Square, Dot}));
    ASSERT_TRUE(pickUp(0));
    carryTo({4, 0});
    // The finger still rests on the screen and lifts only afterwards. That end must find no shape
    // in the hand, or the dot would land after all.
    board->dropHand();
    letGo();
    wait(0.5f);
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_EQ(held->getPosition(), held->getHome());

    // This touch never picked anything up. Its move and its end, which come while another finger
    // holds the square, must neither drag nor drop it.
    const engine::RefPtr<engine::Touch> old(new engine::Touch(1, {}));
    old->release();
    ASSERT_TRUE(pickUp(1));
    old->moveTo({100, 100});
    board->onTouchMoved(old);
    board->onTouchEnded(old);
    carryTo({2, 2});
    letGo();
    wait(0.15f);
    EXPECT_EQ(dealt(), "x.x") << "a finger that still rests on the screen changes nothing";
    EXPECT_NE(rows()[2][2], '.');
}

TEST_F(Game, NewShapesComeOnceAllAreUsed) {
    TestBoard::deals = {{Dot, Dot, Dot}, {BarOf5, Square, TallOf4}};
    start();
    put(0, {0, 0});
    put(1, {1, 0});
    EXPECT_EQ(dealt(), "..x");
    EXPECT_EQ(board->getWave(), 1);
    put(2, {2, 0});
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_EQ(board->getShapes()[1]->getPattern(), (std::vector<int>{-1, Square}));

    // Picked up while it still comes in, a shape is seen, and goes back to its slot all the same.
    const Vec2 home = board->getShapes()[0]->getHome();
    EXPECT_FALSE(board->getShapes()[0]->isVisible()) << "half of it stands above the tray's edge";
    ASSERT_TRUE(pickUp(0));
    EXPECT_TRUE(board->getShapes()[0]->isVisible());
    letGo();
    wait(1);
    EXPECT_EQ(board->getShapes()[0]->getPosition(), home);
}

TEST_F(Game, SmallShapesForAVideoAreSmallAlsoInTheSecondMode) {
    // The reward type is global and is read while the shapes are made, so it is set just before
    // the call and put back right after.
    g_rewardType = eRewardRefreshSmall;
    start();
    board->rebornCanEraseShapes(false);
    g_rewardType = eRewardRelive;
    for (const CVexaShape* const shape : board->getShapes()) EXPECT_EQ(shape->getCells().size(), 1u);
}

// The square fits only the hole of two by two at {1, 1}. Picking it up marks these four cells, and
// the marks must go as soon as it is let go, whether it flies back or lands.
TEST_F(Game, AShapeWithASinglePlaceShowsIt) {
    resume(state(
        {"11111111", "1..11111", "1..11111", "11111111", "11111111", "11111111", "1111111.", "11111111"},
        {Square, Dot, BarOf5}));
    ASSERT_TRUE(pickUp(0));
    EXPECT_LOOKS_LIKE(screen, "Hint");
    EXPECT_EQ(board->getPutTwoMutexInfo(1).count, 3);
    EXPECT_FALSE(board->getPutInfo(2));

    EXPECT_EQ(board->tipLayer->getChildrenCount(), 4u);
    letGo();
    EXPECT_EQ(board->tipLayer->getChildrenCount(), 0u) << "it flies back";
    wait(1);
    put(0, {1, 1});
    EXPECT_EQ(board->tipLayer->getChildrenCount(), 0u)
        << "the shape has landed, and its place is no longer shown";
}

// The cells of rows 5, 1 and 3 come mixed, column by column, and the lines are found in that
// order. Row 1 is the highest and has a side above, row 5 the lowest with one below, and row 3
// between them has none, which is written as -1.
TEST_F(Game, TheOutermostLinesOfAKindHaveSides) {
    start();
    std::vector<Vec2> filled;
    for (float i = 0; i < 8; ++i)
        for (const float row : {5, 1, 3}) filled.push_back({i, row});
    std::vector<std::array<int, 3>> found;
    for (const EraseObj& line : board->getEraseStatic(filled).lines)
        found.push_back({line.lineIdx, line.sideDirA, line.sideDirB});
    EXPECT_EQ(found, (std::vector<std::array<int, 3>>{{5, -1, eDirDown}, {1, eDirUp, -1}, {3, -1, -1}}));
    EXPECT_TRUE(board->getEraseStatic({{-1, 0}, {0, 8}}).lines.empty()) << "beside the board";
}
