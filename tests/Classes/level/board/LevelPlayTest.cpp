// Turns: shapes go onto the board, lines clear, goals count.

#include "Classes/level/board/LevelGame.h"
#include "engine/actions/Moves.h"

using engine::Vec2;

TEST_F(LevelGame, AFullRowClearsAndScores) {
    // Both goals are just reached by one move: the row holds six tiles, and the pair brings 2
    // points for its cells and 10 for the line.
    theme->level.goals = {{"Normal", 6}, {"score", 12}};
    start({"", "111111..", "a"}, {dot(), pair(), dot()});
    ASSERT_TRUE(pickUp(1));
    carryTo({6, 1});
    // Noted before the shape is let go, while it still follows the finger.
    const Vec2 seen = held->getPosition();
    letGo();
    wait(0.2f);
    EXPECT_LT(held->getPosition().distance(seen), 5) << "the shape lands where it was seen";
    EXPECT_EQ(rows()[1], "........");
    EXPECT_EQ(rows()[2], "a.......");
    EXPECT_EQ(board->getScore(), 2 + 10);
    EXPECT_EQ(dealt(), "x.x");
    EXPECT_EQ(layer->lastPut.linesCleared, 1);
    EXPECT_EQ(layer->lastPut.placedSlot, 1);
    EXPECT_EQ(layer->lastPut.levelId, 7);
    // The pair covers x 6 and 7, so its middle is the left edge of the second cell.
    const Vec2 middleOfPair = params.tileLayer->convertToWorldSpace(board->position({7, 1}, eAnchorLeft));
    EXPECT_LT(layer->praisedAt.distance(middleOfPair), 1);

    EXPECT_TRUE(board->isFinished()) << "collected, and on the way to the goal";
    EXPECT_FALSE(pickUp(0));
    EXPECT_EQ(layer->told.find("won"), std::string::npos);
    // The goal's number and the shown score change only when what was collected arrives, and the
    // victory is told after that.
    wait(3);
    EXPECT_EQ(layer->shownScore, 2 + 10);
    EXPECT_EQ(board->getGoals()[0].second, 0);
    EXPECT_TRUE(params.effectLayer->getChildren().empty())
        << "the number that flew to the goal disappears there";
    EXPECT_NE(layer->told.find("won"), std::string::npos);
}

// One text a line: its axis, its side directions, "full" or "magnets", then cells with steps.
TEST_F(LevelGame, WhichLinesClear) {
    const auto describe = [this](const Cells& cells, const std::vector<int>& types) {
        std::string text;
        for (const EraseObjLv& line : board->getEraseStatic(cells, types).lines) {
            text += std::to_string(line.axis) + std::to_string(line.lineIdx) + "/" +
                    std::to_string(line.sideDirA) + "/" + std::to_string(line.sideDirB) +
                    (line.full ? " full" : "") + (line.magnetLine ? " magnets" : "") + ":";
            for (const auto& [cell, step] : line.lineCells) text += std::to_string(step);
            text += ' ';
        }
        return text;
    };
    // Steps count away from the placed cells: with x 3 and 4 placed, each half runs 0 to 3. Where
    // two cleared lines lie side by side, the sides that face each other are -1. The column at x 0
    // has index 7. A magnet line needs a magnet in the row and another one in the shape, but no
    // full row.
    const struct {
        Rows drawing;
        Cells cells;
        std::vector<int> types;
        std::string lines;
    } cases[] = {
        {{"aaa..aaa"}, {{3, 0}, {4, 0}}, {1, 1}, "00/0/2 full:01230123 "},
        {{"aaa..aaa"}, {{3, 0}}, {1}, ""},
        {{"aaaaaaa.", "aaaaaaa."}, {{7, 0}, {7, 1}}, {1, 1}, "00/0/-1 full:01234567 01/-1/2 full:01234567 "},
        {{".aaaaaaa", "a", "a", "a", "a", "a", "a", "a"},
         {{0, 0}},
         {1},
         "00/0/2 full:01234567 17/1/3 full:01234567 "},
        {{"m......."}, {{4, 0}}, {eEleMagnet}, "00/0/2 magnets:01234123 "},
        {{"m......."}, {{4, 0}}, {1}, ""},
    };
    for (const auto& one : cases) {
        start(one.drawing);
        EXPECT_EQ(describe(one.cells, one.types), one.lines) << one.drawing[0];
    }

    start({"m......a", "aaaaaaa."});
    board->levelTileAt({0, 0})->addCoverTile(eEleIce1);
    EXPECT_EQ(describe({{4, 0}}, {eEleMagnet}), "") << "a covered magnet does not pull";
    // The lock stands for a tile on its way. It has to come off again before the next check, or
    // that line would not clear either.
    board->levelTileAt({3, 1})->setLock(true);
    EXPECT_EQ(describe({{7, 1}}, {1}), "") << "one that still flies does not count";
    board->levelTileAt({3, 1})->setLock(false);
    // The hidden tile lets the row count as full but is not among the cells to clear: the steps
    // end at 6, and the 7 for x 0 is missing.
    board->changeTileValue(board->levelTileAt({0, 1}), board->getHiddenValue());
    EXPECT_EQ(describe({{7, 1}}, {1}), "01/0/2 full:0123456 ") << "one that is not seen fills its cell";
}

TEST_F(LevelGame, TheShapeShowsWhatItWouldClear) {
    // The dot completes row 1 only. The tile at {0, 2} lies outside the line and shows that its
    // neighbours are left alone.
    start({"", "bcdefab.", "c", ".e"}, {dot(), pair(), dot()});
    ASSERT_TRUE(pickUp(0));
    carryTo({7, 1});
    EXPECT_LOOKS_LIKE(screen, "LineLightsUp");
    // The cells of a shape need not begin at the corner of its own grid, so their corner is added
    // to get the cell on the board.
    EXPECT_EQ(board->getDragShapeTpos() + cornerOf(held->getCells()), Vec2(7, 1));
    EXPECT_TRUE(held->getGhost()->isVisible());
    // chgStatus answers false when the tile has that status already. For an unlit tile the
    // question is a real attempt to change it, so ask with care when adding checks.
    const auto isLit = [this](Vec2 cell) { return !board->levelTileAt(cell)->chgStatus(eTileLvCanErase); };
    EXPECT_TRUE(isLit({0, 1}));
    EXPECT_FALSE(isLit({0, 2}));

    board->onTouchCancelled(touch);
    EXPECT_FALSE(isLit({0, 1}));
    EXPECT_FALSE(pickUp(1)) << "the first one still flies back";
    wait(1);
    EXPECT_TRUE(pickUp(1));
    // The shape was not carried anywhere, so it goes back to its slot.
    letGo();
    wait(1);
    EXPECT_EQ(dealt(), "xxx");
}

TEST_F(LevelGame, AShapeThatIsMovedBackShowsWhereItLandsNow) {
    start({"", "bcdefab.", "c"}, {dot(), dot(), dot()});
    const auto isLit = [this] { return !board->levelTileAt({0, 1})->chgStatus(eTileLvCanErase); };
    ASSERT_TRUE(pickUp(0));
    // The point right after picking up, where the shape is not yet over the board.
    const Vec2 unmoved = board->getCurPt();
    carryTo({7, 2});
    const Vec2 before = board->getCurPt();
    carryTo({7, 1});
    ASSERT_TRUE(isLit());
    // The shape goes back to where it was over {7, 2}. The light in row 1 must go out, and the
    // landing must follow the new place and not the last touch.
    board->resetShapePos(before);
    EXPECT_FALSE(isLit());
    letGo();
    wait(0.2f);
    EXPECT_NE(rows()[2][7], '.');

    ASSERT_TRUE(pickUp(1));
    carryTo({7, 1});
    const Vec2 there = held->getPosition();
    // This point leads to no cell. The shape stays where it is seen, yet it gives up {7, 1}: after
    // letting go it is back in slot 1.
    board->resetShapePos(unmoved);
    EXPECT_EQ(held->getPosition(), there);
    letGo();
    wait(1);
    EXPECT_EQ(dealt(), ".xx");
}

TEST_F(LevelGame, ALineThatWasBrokenMeanwhileTakesItsColoursBack) {
    start({"", "bcdefab."}, {dot(), pair(), dot()});
    ASSERT_TRUE(pickUp(0));
    carryTo({7, 1});
    letGo();
    // The reference keeps the tile alive while the board removes it. This happens between letting
    // go and landing, when the row is lit but not yet cleared.
    const engine::RefPtr<CVexaTileLv> gone = board->levelTileAt({3, 1});  // in a line that a ball has filled
    board->removeTile(gone);
    wait(0.2f);
    EXPECT_NE(rows()[1][7], '.');
    EXPECT_TRUE(board->levelTileAt({0, 1})->chgStatus(eTileLvCanErase)) << "it was not lit";
}

// Dice leap and balls are shot while the player holds a shape still.
TEST_F(LevelGame, AShapeLandsWhereItIsShownAlsoWhenATileTakesItsPlace) {
    start({}, {pair(), pair(), dot()});
    ASSERT_TRUE(pickUp(0));
    carryTo({3, 3});
    // A little to the right, so that {4, 3} is the next place once {3, 3} is taken.
    touch->moveTo(touch->getLocation() + Vec2(25, 0));
    board->onTouchMoved(touch);
    board->createTile({3, 3}, eEleBall, false);
    // The finger does not move here, so the board has to find the new place without a touch event.
    wait(0.05f);
    const Vec2 shown = board->getDragShapeTpos() + cornerOf(held->getCells());
    letGo();
    wait(0.2f);
    EXPECT_EQ(shown, Vec2(4, 3));
    EXPECT_NE(rows()[3][5], '.');

    ASSERT_TRUE(pickUp(1));
    carryTo({3, 6});
    letGo();
    // This time the cell is taken after letting go. The shape must land whole or not at all, so it
    // returns to slot 1.
    board->createTile({3, 6}, eEleBall, false);
    wait(1);
    EXPECT_EQ(rows()[6][4], '.') << "half a shape";
    EXPECT_EQ(dealt(), ".xx");
}

TEST_F(LevelGame, AShapeThatDoesNotFitFliesBack) {
    start({"", "", "..a"}, {pair(), dot(), dot()});
    // The shape is away from its home, unseen and moving when it is picked up. It must become
    // visible, follow the finger and later fly to its home, not to where it was caught.
    board->getShapes()[0]->setPosition({0, 0});
    board->getShapes()[0]->setVisible(false);
    board->getShapes()[0]->runAction(engine::MoveBy::create(0.5f, {0, 111}));  // it is still coming in
    // The first place is half taken by the tile at {2, 2}, the second sticks out on the right, and
    // the third lies above the board.
    for (const Vec2 cell : {Vec2(1, 2), Vec2(7, 5), Vec2(0, -7)}) {
        ASSERT_TRUE(pickUp(0));
        EXPECT_TRUE(held->isVisible());
        carryTo(cell);
        EXPECT_EQ(held->getPosition(), board->getCurPt()) << "the shape stays above the finger";
        letGo();
        wait(1);
        EXPECT_EQ(dealt(), "xxx");
        EXPECT_EQ(held->getPosition(), held->getHome());
    }
    put(0, {0, 2});
    EXPECT_EQ(rows()[2].substr(0, 2), std::string(2, rows()[2][0])) << "and then it fits";
    EXPECT_EQ(dealt(), ".xx");
}

TEST_F(LevelGame, CoversAndLargeTilesTakeHits) {
    theme->level.goals = {{"music", 9}};
    // The box is drawn at {2, 1} but also fills cells in the row above, as the next check shows.
    start({"", "aaMa....", "aa.a....", "aaa.aaaa", "..a....", "..a....", "..a....", "..a...."},
          {dot(), dot(), dot()});
    EXPECT_EQ(rows()[0][2], 'M');
    board->levelTileAt({0, 3})->addCoverTile(eEleIce2);
    // This fills row 3. The covered tile is hit but stays, while the others go, the one in column
    // 2 among them.
    put(0, {3, 3});
    EXPECT_EQ(rows()[3], "a.......");
    // Column 2 now lacks the cells of rows 2 and 3. With both filled it is complete, the box
    // making up its two upper cells. The box stays after the hit.
    put(1, {2, 2});
    put(2, {2, 3});
    EXPECT_EQ(rows()[3], "a.......") << "the column has gone";
    EXPECT_EQ(rows()[0].substr(0, 4), "..MM");
    EXPECT_EQ(board->getNum2Goal(eEleMusicBox, true), 8) << "one hit for two cells of one column";
}

TEST_F(LevelGame, ABombTakesItsNeighboursAlong) {
    start({"Ba.....", "aaa....", "..a....."}, {dot(), dot(), dot()});
    // The bomb lasts for five placements. The dots go side by side into row 6 and never fill it,
    // so no line clears and the bomb goes off by itself. The tiles in column 2 are too far away to
    // be taken along.
    for (int turn = 0; turn < 5; ++turn) {
        EXPECT_EQ(rows()[0][0], 'B');
        deal({dot(), dot(), dot()});
        put(0, {static_cast<float>(turn), 6});
    }
    EXPECT_EQ(rows()[0], "........");
    EXPECT_EQ(rows()[1], "..a.....");
    EXPECT_EQ(rows()[2], "..a.....");
}

// A star comes into a shape for as long as stars are missing. A gem brings its colour.
TEST_F(LevelGame, ShapesBringWhatIsToBeCollected) {
    const struct {
        std::string goal;
        int element, color;
    } cases[] = {{"ball3", eElePinkGem2, eEleColor6}, {"ball", eEleBall, 0}, {"mail", 0, 0}};
    // The pair has two cells: one for the wanted element and one for the main colour. For "mail"
    // nothing is added, so both cells have the main colour; the element 0 then checks that no cell
    // is without a type.
    for (const auto& [goal, element, color] : cases) {
        theme->level.goals = {{goal, 5}};
        start({}, {pair(), dot(), dot()});
        const std::vector<int>& types = board->getShapes()[0]->getTypeArr();
        EXPECT_EQ(std::ranges::count(types, element), element ? 1 : 0) << goal;
        const int main = board->getShapes()[0]->getMainTileType();
        EXPECT_EQ(std::ranges::count(types, main), element ? 1 : 2) << goal;
        EXPECT_TRUE(color ? main == color : main >= eEleColor1) << "every cell has a tile";
    }
}

// Up to a fifth more tiles come than the goals need. Goals of several colours share the tiles that change
// their colour.
TEST_F(LevelGame, ShapesBringTilesForAGoalOnlyUntilThereAreEnough) {
    // Five stars allow six tiles, so five on the board still call for one more and six do not.
    // With four collected one is missing, and two tiles are enough. Red and blue together want
    // six, more than the five tiles in the row.
    const struct {
        std::vector<std::pair<std::string, int>> goals;
        int collected;
        std::string row;
        bool more;
    } cases[] = {{{{"Star", 5}}, 0, "*****", true},
                 {{{"Star", 5}}, 0, "******", false},
                 {{{"Star", 5}}, 4, "**", false},
                 {{{"Red", 5}, {"Blue", 1}}, 0, "CCCCC", true}};
    for (const auto& [goals, collected, row, more] : cases) {
        theme->level.goals = goals;
        start({row});
        board->goalAchieved(typeOf(row[0]), collected, true);
        deal({dot()});
        EXPECT_EQ(board->getShapes()[0]->getTypeArr()[0] == typeOf(row[0]), more) << row;
    }
}

// The die may take the only cell where a shape would fit.
TEST_F(LevelGame, ShapesAreChosenForTheBoardAfterALeap) {
    theme->level.goals = {{"Dice", 99}};
    for (const bool isLeft : {false, true}) {
        // One shape is all there is, so placing it uses up the deal and new shapes are needed
        // while the die leaps.
        start({"D111111."}, {dot()});
        const CVexaTileLv* const die = board->levelTileAt({0, 0});
        layer->told.clear();
        layer->boardsShown = 0;
        put(0, {7, 0});
        EXPECT_EQ(layer->told, "");
        if (isLeft) board->leave();
        // Waits two seconds at most and stops as soon as the layer hears something. On a board
        // that was left it runs to the end.
        for (int frame = 0; frame < 120 && layer->told.empty(); ++frame) wait(1.0f / 60);
        EXPECT_NE(die->getCell(), Vec2(0, 0)) << "it has chosen another";
        EXPECT_EQ(layer->told, isLeft ? "" : "deal ");
        EXPECT_EQ(layer->boardsShown, isLeft ? 0 : 1);
    }
}

// The dice leaps into the only empty cell, which fills the last column.
TEST_F(LevelGame, ADiceThatFillsALineClearsIt) {
    theme->level.goals = {{"Dice", 99}};
    // The leap empties {0, 0}, so the top row does not become full; it is the last column that
    // must clear without any placement.
    start({"Daaaaaa.", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa"});
    std::set<const CVexaTileLv*> hits;
    board->disappearTileAt({0, 0}, 0, false, hits);
    wait(1.5f);
    EXPECT_GT(board->getScore(), 0);
}

// Balls have their cells from the moment when they are shot.
TEST_F(LevelGame, ShapesDoNotWaitForBallsToLand) {
    start({"1111111."}, {dot()});
    // The lock is not released in this test, so the request for shapes has to come in spite of it.
    board->addOverCheckLock();
    layer->told.clear();
    put(0, {7, 0});
    EXPECT_EQ(layer->told, "deal ");
}

TEST_F(LevelGame, TheBoardDealsWhenTheDealingLayerDoesNot) {
    // One cell is empty, at {7, 7}, so a shape fits only if it is a single cell.
    start({"aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaaa", "aaaaaaa."});
    EXPECT_EQ(layer->told, "deal ");
    // The layer has dealt nothing when it reports the end of its dealing, so the board has to fill
    // all the slots itself.
    board->onShapeRefreshEndByStrategy();
    EXPECT_EQ(dealt(), "xxx");
    EXPECT_FALSE(board->getPutInfoArr(false).empty()) << "one of them fits";
    EXPECT_FALSE(board->isOver());

    board->onRelive();
    EXPECT_EQ(layer->told, "deal relive ");
    EXPECT_EQ(layer->boardsShown, 2) << "tiles may have moved since the last placement";
    // The revival empties the slots and asks again. The wave goes up only when the next dealing
    // ends, not with the request.
    EXPECT_EQ(dealt(), "...");
    EXPECT_EQ(board->getGameInfo().wave, 1);
    board->onShapeRefreshEndByStrategy();
    EXPECT_EQ(board->getGameInfo().wave, 2);
}
