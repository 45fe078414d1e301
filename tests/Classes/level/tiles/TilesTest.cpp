// What tiles do when lines go through them, and what their goals count.

#include "Classes/level/data/TileKind.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "Classes/level/tiles/CTileBallBox.h"
#include "Classes/level/tiles/CTileBomb.h"
#include "Classes/level/tiles/CTileCannon.h"
#include "Classes/level/tiles/CTileColorChange.h"
#include "Classes/level/tiles/CTileCover.h"
#include "Classes/level/tiles/CTileDice.h"
#include "Classes/level/tiles/CTileRandom.h"
#include "Classes/level/tiles/TilesGame.h"
#include "Classes/level/tiles/block3dEffect.h"
#include "engine/drawing/Renderer.h"
#include "engine/sound/AudioEngine.h"
#include "skeleton/SkeletonAnimation.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

using engine::Node;
using engine::RefPtr;
using engine::Vec2;

// ---- The way out.

TEST_F(TilesGame, ATechnicalTileBlowsUpInItsColour) {
    lay({{304, 0, 0}, {1, 1, 0}, {2, 2, 0}, {eEleBall, 3, 0}});
    const RefPtr<CVexaTileLv> green = board->levelTileAt({0, 0}), plain = board->levelTileAt({1, 0}),
                              ball = board->levelTileAt({3, 0});
    // The colour of the shape must not win: the tile laid as 304 still has to play "bomb4" below.
    for (CVexaTileLv* const tile : {green.get(), ball.get()}) tile->setInitType(301);  // a red shape came by
    ball->chgStatus(eTileLvCanErase);
    clear({{0, 0}, {1, 0}, {2, 0}, {3, 0}});
    EXPECT_EQ(typeAt({0, 0}), eEleNone);
    EXPECT_EQ(typeAt({2, 0}), eEleSolid) << "nothing clears it";
    // This look falls between two ends: the plain tile and the ball are gone, while the coloured
    // tile stays for its effect and leaves within the next 0.5 s.
    wait(0.3f);
    EXPECT_FALSE(plain->getParent());
    EXPECT_FALSE(ball->getParent()) << "it has no colour";
    EXPECT_TRUE(green->getParent()) << "its effect is played on it";
    EXPECT_FALSE(green->getSprite()->isVisible());
    EXPECT_GT(green->getLocalZOrder(), board->getTileZorder({3, 3})) << "no tile may cover its pieces";
    // The effect was added last, so it is the back child. Its animation manager hangs on it as the
    // user object.
    const Node* const effect = green->getChildren().back();
    const auto* const timelines = dynamic_cast<lumora::ZUBAnimationManager*>(effect->getUserObject());
    ASSERT_TRUE(timelines);
    EXPECT_EQ(timelines->getRunningSequenceName(), "bomb4");
    wait(0.5f);
    EXPECT_FALSE(green->getParent());
}

// Ends when the test says so.
class TestEffect : public block3dEffect {
public:
    // Hands out the one node it owns, so each instance serves a single effect at a time.
    RefPtr<Node> allocOneCoinFromPool() override { return node; }
    // Becomes true only if the very node that was handed out comes back.
    void collectOneCoinToPool(Node* back) override { collected = back == node; }
    // Keeps the parameters and plays nothing, so the effect lasts until the test calls
    // params->onEnd().
    void onRun(const std::shared_ptr<block3dEffectRunParams>& given) override { params = given; }

    RefPtr<Node> node = Node::create();
    std::shared_ptr<block3dEffectRunParams> params;
    bool collected = false;
};

TEST_F(TilesGame, ATileOfTheGemThemeStaysUntilBothItsEffectsHaveEnded) {
    const auto burst = std::make_shared<TestEffect>(), drop = std::make_shared<TestEffect>();
    services.tileEffect = burst;
    services.gemDropEffect = drop;
    useGemSkin();
    lay({{305, 2, 3}});
    const RefPtr<CVexaTileLv> tile = board->levelTileAt({2, 3});
    clear({{2, 3}});
    wait(0.4f);
    // Asserted and not just expected, because the lines below dereference both pointers.
    ASSERT_TRUE(burst->params && drop->params);
    EXPECT_EQ(burst->params->color, 1);
    EXPECT_EQ(burst->params->position, tile->getPosition());
    // The tile hides its own picture but stays in the tree, since the end of both effects is still
    // to come.
    EXPECT_EQ(tile->getSprite()->getOpacity(), 0);
    // The first effect to end gives back its node but must not remove the tile; only the second
    // end does that.
    drop->params->onEnd();
    EXPECT_TRUE(drop->collected);
    EXPECT_TRUE(tile->getParent());
    burst->params->onEnd();
    EXPECT_TRUE(burst->collected);
    EXPECT_FALSE(tile->getParent());
}

// ---- Covers.

TEST_F(TilesGame, ADomeTakesItsHitsAndCountsWhenItBreaks) {
    lay({{301, 0, 0}, {302, 1, 0}}, {{"Ice", 5}});
    CVexaTileLv* const covered = board->levelTileAt({0, 0});
    covered->addCoverTile(eEleIce3);
    board->levelTileAt({1, 0})->addCoverTile(eEleSolid);
    // eEleIce3 takes three hits: the cover is still there before the first, second and third, and
    // gone after the loop.
    for (int hit = 0; hit < 3; ++hit) {
        wait(1.2f);
        EXPECT_TRUE(covered->hasCoverTile());
        clear({{0, 0}, {1, 0}});
    }
    EXPECT_FALSE(covered->hasCoverTile());
    EXPECT_EQ(params.effectLayer->getChildren()[0]->getPosition(), covered->getPosition())
        << "the pieces of the dome fall from its place";
    EXPECT_TRUE(board->levelTileAt({1, 0})->hasCoverTile()) << "a lid stays";
    // The stored number has dropped from 5 to 4 while the shown one waits for the falling pieces.
    // The lid was hit just as often and adds nothing.
    EXPECT_EQ(left(eEleIce1), Left(4, 5));

    // The tile goes before the pieces have fallen: they count all the same.
    clear({{0, 0}});
    EXPECT_EQ(typeAt({0, 0}), eEleNone);
    wait(1.2f);
    EXPECT_EQ(left(eEleIce1), Left(4, 4));
}

TEST_F(TilesGame, ALineThroughALargeTileHitsItsGlassOnce) {
    lay({{eEleMusicBox, 0, 1}}, {{"Ice", 1}, {"music", 9}});
    // Two layers of glass tell the cases apart: if the column hit once per cell, its two cells
    // would use up both layers with the first line.
    board->levelTileAt({0, 1})->addCoverTile(eEleIce2);
    const auto clearColumn = [this] { clear({{0, 0}, {0, 1}}); };
    clearColumn();
    EXPECT_TRUE(board->levelTileAt({0, 1})->hasCoverTile());
    clearColumn();
    EXPECT_FALSE(board->levelTileAt({0, 1})->hasCoverTile());
    EXPECT_EQ(left(eEleMusicBox).first, 9) << "the glass has kept both lines off";
    clearColumn();
    // The third line is the first to reach the music box itself, so the goal goes from 9 to 8.
    EXPECT_EQ(left(eEleMusicBox).first, 8);
}

TEST_F(TilesGame, GlassIsAsLargeAsTheTileBelow) {
    lay({{eEleMusicBox, 0, 1}, {302, 4, 0}});
    const auto sizeOver = [this](Vec2 cell) {
        CVexaTileLv* const covered = board->levelTileAt(cell);
        covered->addCoverTile(eEleIce1);
        return covered->getCoverTile()->getChildren().front()->getScale();
    };
    // The music box is two cells wide and the 302 is one, hence the factor of 2 between the scales
    // of their glass.
    EXPECT_EQ(sizeOver({0, 1}), 2 * sizeOver({4, 0}));
}

// ---- Flights to the goal.

TEST_F(TilesGame, CollectiblesCountAtOnceAndAreShownWhenTheyArrive) {
    struct Case {
        int type;
        std::string goal;
    };
    for (const auto& [type, goal] : {Case{eEleStar, "Star"},
                                     {eEleMagnet, "Magnet"},
                                     {eEleTimerBomb, "TimerBomb"},
                                     {eEleSpecialBlock, "SpecialBlock"},
                                     {eEleRedGem2, "ball1"},
                                     {eEleBlueGem2, "ball5"},
                                     {eEleBall, "ball"},
                                     {eEleBallBox, "ball"},
                                     {eEleMail, "mail"},
                                     {eEleMusicBox, "music"},
                                     {eEleBirdNest, "bird"},
                                     {eEleFlowerEat, "flowerEat"}}) {
        // Every round starts a level of its own with a goal of 9, so nothing carries over from the
        // type before.
        lay({{type, 3, 4}}, {{goal, 9}});
        const RefPtr<CVexaTileLv> collected = board->levelTileAt({3, 4});
        // The colour of the shape must not change which goal counts: eEleBlueGem2 still has to
        // count for "ball5".
        collected->setInitType(eEleColor1);  // a red shape fills its line
        clear({{3, 4}});
        // Left holds the stored number first and the shown one second. The line lowers the first
        // to 8 at once, and the second follows after the flight.
        EXPECT_EQ(left(type), Left(8, 9)) << goal;
        wait(3);
        EXPECT_EQ(left(type), Left(8, 8)) << goal;
        EXPECT_TRUE(params.effectLayer->getChildren().empty()) << goal << " disappears at the goal";
        // Some types, such as eEleMail, stay on the board after a line. The check therefore ties
        // being in the tree to still holding the cell, whichever of the two applies.
        EXPECT_EQ(collected->getParent() == nullptr, typeAt({3, 4}) == eEleNone)
            << goal << " is seen only as long as it is on the board";
    }
}

TEST_F(TilesGame, WhatIsCollectedFliesFromItsTileToItsGoal) {
    for (const auto& [type, goal] : {std::pair(eEleMail, "mail"), {eEleRedGem2, "ball1"}}) {
        lay({{type, 3, 4}}, {{goal, 9}});
        const Vec2 tile = qj::node::nodePos2WorldPos(board->levelTileAt({3, 4}));
        clear({{3, 4}});
        // The RefPtr keeps the flyer alive after it is taken off the effect layer, as its position
        // is read once more after the loop.
        const RefPtr<Node> flyer = params.effectLayer->getChildren()[0]->getChildren()[0];
        EXPECT_TRUE(flyer->getParent()->isVisible()) << "no frame is without it";
        wait(1.0f / 60);
        // One frame into the flight it must still be near its tile; a start from some other place
        // would show here.
        EXPECT_LT(qj::node::nodePos2WorldPos(flyer).distance(tile), 20);
        while (left(type).second == 9) wait(1.0f / 60);
        EXPECT_LT(qj::node::nodePos2WorldPos(flyer).distance(layer->getGoalPos2World(0)), 20);
    }
}

TEST_F(TilesGame, StarsPearlsAndNotesFlyToTheirGoalAboveAllTiles) {
    for (const auto& [type, goal] :
         {std::pair(eEleStar, "Star"), {eEleBallBox, "ball"}, {eEleMusicBox, "music"}}) {
        lay({{type, 3, 4}}, {{goal, 9}});
        clear({{3, 4}});
        float distance = 0;  // from the goal to the nearest thing above the tiles, just before it arrives
        // 300 frames are five seconds. A collectible that never counts thus ends the loop and
        // cannot hang the test.
        for (int frame = 0; frame < 300 && left(type).second == 9; ++frame) {
            // Starts afresh in each frame, so the value left at the end belongs to the last frame
            // before the arrival. With nothing on the effect layer it stays at 1000 and the check
            // fails.
            distance = 1000;
            params.effectLayer->forEachDescendant([&](Node* node) {
                distance =
                    std::min(distance, qj::node::nodePos2WorldPos(node).distance(layer->getGoalPos2World(0)));
                return false;
            });
            // Time moves on after the measurement. When the shown number drops during this wait,
            // the distance still describes the frame before.
            wait(1.0f / 60);
        }
        EXPECT_LT(distance, 20) << goal;
    }
}

TEST_F(TilesGame, ACollectibleThatNobodyWantsJustGoes) {
    // The two stars compete for a goal of 1. The "ball" goal stays open, so that filling the other
    // two does not finish the level.
    lay({{eEleStar, 0, 0}, {eEleStar, 1, 0}, {eEleMail, 2, 0}}, {{"Star", 1}, {"mail", 1}, {"ball", 5}});
    const RefPtr<CVexaTileLv> second = board->levelTileAt({1, 0});
    clear({{0, 0}, {1, 0}, {2, 0}});
    clear({{2, 0}});
    EXPECT_EQ(params.effectLayer->getChildren().size(), 1)
        << "only one lightning bolt flies, since the goal needs no more";
    EXPECT_FALSE(second->getParent());
    // The first star has brought the stored number to 0, and the second does not push it below.
    // The shown number is still 1 because the bolt is on its way.
    EXPECT_EQ(left(eEleStar), Left(0, 1));
    EXPECT_EQ(typeAt({2, 0}), eEleMail);
}

// The player has filled the cell again. After lightning the old tile stays for most of a second, and then
// bursts.
TEST_F(TilesGame, ANewTileCoversTheOneThatStillLeavesItsCell) {
    struct Case {
        int type, row;
        std::string goal;
        int lines;            // that clear the tile
        float before, after;  // the seconds until the new tile comes, and from then until the look at it
    };
    for (const auto& [type, row, goal, lines, before, after] :
         {Case{eEleStar, 2, "Magnet", 1, 0, 0.4f},
          {eEleStar, 2, "Star", 1, 0, 0.4f},
          {eEleBirdNest, 3, "bird", 4, 0, 0.4f},  // its balls have flown by then
          {eEleColor1, 2, "Star", 1, 0, 0.8f},
          {eEleColor1, 2, "Star", 1, 0.75f, 0.05f}}) {
        // The nest is laid at row 3 but, being two cells high, also fills row 2. All cases can
        // therefore be cleared through {1, 2}, the cell the new tile takes.
        lay({{type, 1, row}}, {{goal, 9}});
        for (int line = 0; line < lines; ++line) {
            // A new set for each line: with a shared one the nest would count as already hit after
            // the first, and its four balls would not all leave.
            std::set<const CVexaTileLv*> hits;
            board->disappearTileAt({1, 2}, 0, true, hits);
        }
        // The last two cases both look 0.8 s after the line. In one the new tile has been there
        // all the time, in the other it came 0.05 s ago.
        wait(before);
        const Node* const tile = board->createTile({1, 2}, eEleColor4, false);
        ASSERT_TRUE(tile) << type;
        // Turns a world position into a pixel of the screen picture, which is 360 wide for 640
        // units: x = 320 becomes 180.
        const Vec2 middle = qj::node::nodePos2WorldPos(tile) * (360.0f / 640);
        const auto look = [&] { return screen.at(static_cast<int>(middle.x), static_cast<int>(middle.y)); };
        wait(after);
        // The colour seen now, while the old tile may still be leaving, is compared with the one 3
        // s later, when only the new tile is left. A difference means the old tile showed through.
        const engine::Color3 seen = look();
        wait(3);
        EXPECT_EQ(seen, look()) << type << " with the goal " << goal << " after " << before << " s";
    }
}

// ---- Special tiles.

TEST_F(TilesGame, ABombCountsDownAndTakesItsNeighboursAlong) {
    // The second bomb and the 301 at {2, 2} touch the first bomb at its corners, so they go with
    // it. The tile at {0, 0} is out of reach.
    lay({{eEleTimerBomb, 3, 3}, {eEleTimerBomb, 4, 4}, {301, 2, 2}, {301, 0, 0}}, {{"TimerBomb", 9}});
    auto* const bomb = tile<CTileBomb>({3, 3});
    // A new bomb lasts five steps: the first four show 4, 3, 2 and 1 and return false, and the
    // fifth returns true.
    for (int turns = 4; turns > 0; --turns) {
        EXPECT_FALSE(bomb->bombStepDec());
        EXPECT_TRUE(screen::findText(std::to_string(turns))) << "the bomb tells how many turns are left";
    }
    EXPECT_TRUE(bomb->bombStepDec());
    // Holds the bomb beyond its removal from the board, as its order and its parent are checked
    // afterwards.
    const RefPtr<CVexaTileLv> exploded = bomb;
    board->dealBombAtTpos({3, 3});
    for (const Vec2 cell : {Vec2(3, 3), Vec2(4, 4), Vec2(2, 2)}) EXPECT_EQ(typeAt(cell), eEleNone);
    EXPECT_EQ(typeAt({0, 0}), 301);
    EXPECT_GT(exploded->getLocalZOrder(), board->getTileZorder({4, 4})) << "no tile may cover the explosion";
    wait(2);
    EXPECT_FALSE(exploded->getParent());
    // Bombs that explode do not count for the goal, neither the one set off nor the one it took
    // along.
    EXPECT_EQ(left(eEleTimerBomb), Left(9, 9));
}

TEST_F(TilesGame, LightningRunsFromMagnetToMagnet) {
    lay({{eEleMagnet, 3, 6}, {eEleColor1, 3, 5}}, {{"Magnet", 9}});
    // The sprite is held because its tile is about to burst, and its visibility is read after the
    // shape has been put down.
    const RefPtr<Node> between = board->levelTileAt({3, 5})->getSprite();
    deal({dot(), dot(), dot()});
    // The dot brings a magnet for the goal, and column 3 then has one at row 3 and one at row 6.
    put(0, {3, 3});
    EXPECT_TRUE(between->isVisible()) << "tiles burst after the lightning";
    // The flashes are expected in order at rows 3, 4, 5 and 6. Each match moves on by one, so 7 at
    // the end means that four were found.
    float row = 3;
    for (const Node* const flash : params.effectLayer->getChildren()) {
        if (flash->getRotation() != 90) continue;  // a magnet on its way
        const Vec2 place = qj::node::nodePos2WorldPos(flash->getChildren()[0]);
        const Vec2 cell = params.effectLayer->convertToWorldSpace(board->position({3, row}, eAnchorCenter));
        EXPECT_LT(place.distance(cell), 1) << row;
        ++row;
    }
    EXPECT_EQ(row, 7);
    EXPECT_EQ(theme->eraseSounds, 0) << "the magnets are still there";
    wait(0.7f);
    EXPECT_EQ(theme->eraseSounds, 1);
}

// A ball that lands clears a line, but only a placed shape ends a turn.
TEST_F(TilesGame, BallsThatLandAreNoTurns) {
    Tiles tiles = {{eEleCannon, 0, 0}, {eEleTimerBomb, 3, 7}, {eEleBallBox, 4, 7}};
    // With the cannon in column 0 and these in columns 1 to 6, row 0 lacks column 7, where the dot
    // goes. The full row makes the cannon shoot.
    for (int x = 1; x < 7; ++x) tiles.push_back({301, x, 0});
    tiles.push_back({eEleTimerBomb, 5, 7});
    lay(tiles, {{"ball", 5}});
    board->levelTileAt({5, 7})->addCoverTile(eEleIce3);
    deal({dot(), dot(), dot()});
    // Taken before the only shape is placed. The open bomb must end exactly one lower, although a
    // ball has landed as well.
    const int before = board->levelTileAt({3, 7})->getPhase();
    put(0, {7, 0});
    wait(2);
    ASSERT_EQ(board->manger<CTileBallManger>()->getTileCnt(), 1);
    EXPECT_EQ(board->levelTileAt({3, 7})->getPhase(), before - 1);
    EXPECT_EQ(board->levelTileAt({5, 7})->getPhase(), before) << "it lies under glass";
    EXPECT_EQ(board->levelTileAt({4, 7})->getPhase(), 2) << "closed";
    // The step number must not count the landing either, so it is read after the wait for the
    // ball.
    EXPECT_EQ(board->getStateData()["step"].int_value(), 2);
}

TEST_F(TilesGame, WhatChangesTurnByTurnGoesOnAfterARestart) {
    // Not sorted by column: the cannon at {5, 0} comes fourth and the dice at {4, 0} last. The
    // list of expected phases below follows this order.
    const Cells cells = {{0, 0}, {1, 0}, {2, 0}, {5, 0}, {3, 0}, {4, 0}};
    theme->level.blockColors = {eEleGreen, eEleRed};
    lay({{eEleTimerBomb, 0, 0},
         {eEleBallBox, 1, 0},
         {eEleColorChange, 2, 0},
         {eEleColorChange, 3, 0},
         {eEleDice, 4, 0},
         {eEleCannon, 5, 0}},
        {{"TimerBomb", 9}});
    board->levelTileAt(cells[0])->addCoverTile(eEleIce3);
    // One hit takes the eEleIce3 cover from 3 to 2, which is what the glass must still have after
    // the restart.
    board->levelTileAt(cells[0])->dealCoverBeatWhenErase(1);
    tile<CTileBomb>(cells[0])->setPhase(1);
    tile<CTileBallBox>(cells[1])->switchStatus();
    tile<CTileColorChange>(cells[2])->setPhase(eEleRed);
    tile<CTileCannon>(cells[3])->change2Close();
    tile<CTileDice>(cells[5])->setPhase(6);
    const auto phases = [&] {
        std::vector<int> list;
        for (const Vec2 cell : cells) list.push_back(board->levelTileAt(cell)->getPhase());
        return list;
    };
    // The fifth entry belongs to the second prism, which was never switched: having no colour yet
    // must survive the restart too.
    const std::vector<int> before = {1, 2, eEleRed, 2, eEleNone, 6};
    EXPECT_EQ(phases(), before);
    board->saveWhenAppTerminate();
    // Called without lay(), which would delete the state that has just been saved.
    start();
    EXPECT_EQ(phases(), before);
    const CTileCover* const glass = board->levelTileAt(cells[0])->getCoverTile();
    ASSERT_TRUE(glass);
    EXPECT_EQ(glass->getHP(), 2) << "it had a crack";
}

// The program is killed while the player thinks about the next move.
TEST_F(TilesGame, APrismKeepsTheColourOfTheLastTurn) {
    // With a single colour to choose from, the prism can only turn green, so the result does not
    // depend on chance.
    theme->level.blockColors = {eEleGreen};
    lay({{eEleColorChange, 5, 5}}, {{"Green", 5}});
    deal({dot(), dot(), dot()});
    put(0, {7, 7});
    wait(1);
    // No saveWhenAppTerminate() comes before this: what the turn itself has stored must already
    // contain the new colour.
    start();
    EXPECT_EQ(board->levelTileAt({5, 5})->getPhase(), eEleGreen);
}

TEST_F(TilesGame, AChangingTileCountsForItsColour) {
    lay({{eEleColorChange, 0, 0}, {eEleColorChange, 1, 0}}, {{"Green", 5}});
    auto* const changed = tile<CTileColorChange>({0, 0});
    changed->setColorTypeArr({eEleGreen});
    changed->switchStatus();
    wait(0.5f);
    // The colour is kept apart from the type: the tile counts for eEleGreen but still reports
    // itself as eEleColorChange.
    EXPECT_EQ(changed->getValue(), eEleColorChange);
    clear({{0, 0}, {1, 0}});
    EXPECT_EQ(left(eEleGreen), Left(4, 5)) << "the other one has no colour yet";
}

// A goal of a colour that never comes could not be reached.
TEST_F(TilesGame, APrismTakesAllItsColoursInTheLongRun) {
    theme->level.blockColors = {eEleGreen, eEleRed, eEleBlue};
    lay({{eEleColorChange, 0, 0}});
    auto* const prism = tile<CTileColorChange>({0, 0});
    std::set<int> seen;
    // Ends as soon as all three colours have come, and after 50 turns at the latest, so a missing
    // colour fails the test without hanging it.
    for (int turn = 0; turn < 50 && seen.size() < 3; ++turn) {
        prism->switchStatus();
        wait(0.5f);
        seen.insert(prism->getPhase());
    }
    EXPECT_EQ(seen.size(), 3u);
}

TEST_F(TilesGame, ShapesBringTilesForColours) {
    lay({}, {{"Green", 5}});
    deal({dot()});
    EXPECT_EQ(board->getShapes()[0]->getTypeArr(), std::vector<int>{eEleColorChange});
    const engine::Node* const tile = board->getShapes()[0]->getChildren().front();
    EXPECT_EQ(tile->getChildren().front()->getScale(), 1) << "it leaves nothing of the tile's own picture";
    // A shape that fits nowhere is faded, and the prism's picture must fade with the tile under
    // it.
    board->getShapes()[0]->setCanPut(false);
    EXPECT_LT(tile->getChildren().front()->getOpacity(), 128) << "the tile's grey is seen";
    const auto* const box =
        dynamic_cast<const engine::Sprite*>(board->getShapes()[0]->getGhost()->getChildren().front());
    ASSERT_TRUE(box);
    EXPECT_EQ(box->getSpriteFrame(), qj::sprite::getSpriteFrameU("ColorChange_Any.png"))
        << "its shadow is no green one";
}

TEST_F(TilesGame, WhereAGemWillLandItsTileIsSeenToo) {
    lay({}, {{"ball1", 5}});
    deal({dot()});
    engine::Node* const box = board->getShapes()[0]->getGhost()->getChildren().front();
    EXPECT_TRUE(dynamic_cast<const engine::Sprite*>(box));
    EXPECT_EQ(box->getChildren().size(), 1) << "the gem";
    // Walks through everything below the box, so a gem made of several nodes has to be pale in
    // each of them.
    box->forEachDescendant([](const Node* part) {
        EXPECT_LT(part->getDisplayedOpacity(), 255) << "the gem is as pale as its tile";
        return false;
    });
}

TEST_F(TilesGame, ARandomTileLeavesAnother) {
    // A list with one name makes the outcome certain.
    theme->level.randomTypes = {"Dice"};
    lay({{eEleRandom, 0, 0}});
    clear({{0, 0}});
    EXPECT_EQ(typeAt({0, 0}), eEleDice);

    theme->level.randomTypes.clear();  // the level leaves the choice to the game
    lay({{eEleRandom, 0, 0}});
    // With an empty list the tile falls back on names of its own. Each of them has to be one from
    // which the board can make a tile.
    for (const std::string& name : tile<CTileRandom>({0, 0})->getRandomTypesVec())
        EXPECT_TRUE(board->createMyBlockTile(board->getABlankTpos(), name)) << name;
}

// ---- Mechanisms.

TEST_F(TilesGame, AClosedPearlBoxIgnoresLines) {
    lay({{eEleBallBoxClosed, 0, 0}}, {{"ball", 9}});
    clear({{0, 0}});
    // The closed box is no separate type once it lies on the board: laid as eEleBallBoxClosed, it
    // reports eEleBallBox and keeps being closed as its state.
    EXPECT_EQ(typeAt({0, 0}), eEleBallBox);
    tile<CTileBallBox>({0, 0})->switchStatus();
    clear({{0, 0}});
    EXPECT_EQ(typeAt({0, 0}), eEleNone);
}

TEST_F(TilesGame, OneFlowerATurnEatsANeighbour) {
    // Each flower has a neighbour it can eat, {1, 0} for the first and {5, 6} for the second, so
    // two meals in one turn would show as a count of 4.
    lay({{eEleFlowerEat, 0, 0}, {1, 1, 0}, {eEleFlowerEat, 5, 5}, {303, 5, 6}, {2, 4, 5}, {31, 6, 5}});
    CTileFlowerEatManger* const flowers = board->manger<CTileFlowerEatManger>();
    flowers->setCanEat(0);  // one was cleared
    flowers->checkEatTile();
    wait(0.5f);
    EXPECT_EQ(flowers->getTileCnt(), 2);
    flowers->setCanEat(1);
    flowers->checkEatTile();
    wait(0.5f);
    EXPECT_EQ(flowers->getTileCnt(), 3);

    // What a flower is about to eat can be cleared before.
    flowers->checkEatTile();
    // One of these cells became a flower in the turn before and the other holds the next prey.
    // Clearing both takes the count from 3 to 2, and the meal already begun must not add a flower
    // in the emptied cell.
    clear({{1, 0}, {5, 6}});
    wait(0.5f);
    EXPECT_EQ(flowers->getTileCnt(), 2);
}

TEST_F(TilesGame, AFlowerFromTheHandStaysInFullBloom) {
    lay({});
    deal({dot(), dot(), dot()});
    // Puts the flower into the shape in the hand, so it reaches the board by being placed and not
    // by being laid.
    board->getShapes()[0]->createARandomElement(eEleFlowerEat);
    put(0, {3, 3});
    ASSERT_EQ(typeAt({3, 3}), eEleFlowerEat);
    auto* const bloom =
        dynamic_cast<spine::SkeletonAnimation*>(board->levelTileAt({3, 3})->getChildren().front());
    ASSERT_TRUE(bloom);
    const std::vector<engine::Vertex>& leaves = bloom->getDrawnSlots().front().vertices;
    // Guards the indices used in the next line.
    ASSERT_EQ(leaves.size(), 4u);
    // Corners 0 and 2 lie opposite each other, so their distance in x is the drawn width. A flower
    // that started again from a bud would be narrower.
    EXPECT_GT(std::abs(leaves[0].position.x - leaves[2].position.x), 60);
}

// Both before the first one has grown into a flower.
TEST_F(TilesGame, AFlowerHasTwoMealsInARow) {
    lay({{eEleFlowerEat, 5, 5}, {eEleColor3, 5, 6}, {eEleColor3, 5, 4}});
    CTileFlowerEatManger* const flowers = board->manger<CTileFlowerEatManger>();
    for (int meal = 0; meal < 2; ++meal) {
        flowers->checkEatTile();
        // Shorter than a flower takes to grow, so the second meal starts while the first is still
        // under way. One flower and two meals make 3.
        wait(0.1f);
    }
    wait(0.3f);
    EXPECT_EQ(flowers->getTileCnt(), 3);
    start();
    EXPECT_EQ(board->manger<CTileFlowerEatManger>()->getTileCnt(), 3) << "also after a kill";
}

TEST_F(TilesGame, ACannonShootsUntilThereAreEnoughBalls) {
    lay({{eEleCannon, 0, 0}}, {{"ball", 2}});
    const CTileBallManger* const balls = board->manger<CTileBallManger>();
    clear({{0, 0}});
    EXPECT_EQ(params.effectLayer->getChildren()[0]->getPosition(), board->levelTileAt({0, 0})->getPosition())
        << "the smoke rises from the cannon";
    ASSERT_EQ(balls->getTileCnt(), 1);
    EXPECT_TRUE(balls->getTiles()[0]->getLock()) << "it is still flying";
    // The ball already holds its cell while it flies, but a line through that cell must not take
    // it as long as it is locked.
    clear({balls->getTiles()[0]->getCell()});
    ASSERT_EQ(balls->getTileCnt(), 1) << "lightning and bombs spare it until it has landed";
    wait(2);
    const CVexaTileLv* const landed = balls->getTiles()[0];
    EXPECT_FALSE(landed->getLock());
    EXPECT_EQ(landed->getPosition(), board->position(landed->getCell(), eAnchorCenter));
    // Three more lines could bring three more balls, but the goal is 2 and one ball is there, so
    // just one is added.
    for (int line = 0; line < 3; ++line) clear({{0, 0}});
    EXPECT_EQ(balls->getTileCnt(), 2);

    // The program is killed while the last one flies.
    board->saveWhenAppTerminate();
    // Phase 1 is open and 2 is closed. The last ball is still in the air when the state is saved,
    // and the restart treats it as landed.
    EXPECT_EQ(board->levelTileAt({0, 0})->getPhase(), 1);
    start();
    EXPECT_EQ(board->levelTileAt({0, 0})->getPhase(), 2) << "closed";
}

TEST_F(TilesGame, CannonsCloseWhenShapesBringTheLastBall) {
    lay({{eEleCannon, 0, 0}, {eEleBall, 5, 5}}, {{"ball", 1}});
    deal({dot(), dot(), dot()});
    put(0, {3, 3});
    // Checked without a wait: the ball on the board covers the goal of 1, and the end of the turn
    // is enough to close the cannon.
    EXPECT_EQ(board->levelTileAt({0, 0})->getPhase(), 2);
}

TEST_F(TilesGame, ACannonStaysOpenWhileItsLastBallFlies) {
    lay({{eEleCannon, 0, 0}}, {{"ball", 1}});
    deal({dot(), dot(), dot()});
    ASSERT_TRUE(pickUp(0));
    carryTo({3, 3});
    // The cannon shoots while the shape is still held, so that letGo() ends a turn in the middle
    // of the ball's flight.
    clear({{0, 0}});
    letGo();
    wait(0.2f);
    EXPECT_EQ(board->levelTileAt({0, 0})->getPhase(), 1);
    wait(1);
    EXPECT_EQ(board->levelTileAt({0, 0})->getPhase(), 2);
}

// The ball may still fill a line, which makes room.
TEST_F(TilesGame, NoLevelIsLostWhileABallFlies) {
    const int square = shape({{0, 0}, {1, 0}, {0, 1}, {1, 1}});
    // Row 0 lacks only its two ends, and in each other row no two free cells are side by side. A 2
    // x 2 square therefore fits nowhere, even after row 0 has gone.
    start({".aaaaaa.", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a.", ".a.a.a.a", "a.a.a.a."},
          {dot(), square, square});
    board->createTile({0, 0}, eEleCannon, false);
    // Forgets what the layer was told during the start, so the checks below see only what follows
    // the move.
    layer->told.clear();
    put(0, {7, 0});
    const CTileBallManger* const balls = board->manger<CTileBallManger>();
    ASSERT_EQ(balls->getTileCnt(), 1);
    const RefPtr<CVexaTileLv> ball = balls->getTiles()[0];
    // Gives the ball at most 180 frames, which is three seconds, to land.
    for (int frame = 0; frame < 180 && ball->getLock(); ++frame) wait(1.0f / 60);
    EXPECT_EQ(layer->told, "");
    wait(0.2f);
    EXPECT_EQ(layer->told, "lost ");
}

TEST_F(TilesGame, WhatFliesWhenTheProgramIsKilledHasLandedAfterwards) {
    Tiles tiles = {{eEleCannon, 0, 0}};
    // Numbers the cells row by row, 8 to a row: cell 1 is {1, 0} and cell 62 is {6, 7}. With the
    // cannon on cell 0, only cell 63 at {7, 7} stays free.
    for (int cell = 1; cell < 63; ++cell) tiles.push_back({eEleColor1, cell % 8, cell / 8});
    lay(tiles, {{"ball", 5}});
    clear({{0, 0}});
    ASSERT_EQ(typeAt({7, 7}), eEleBall) << "the only free cell";
    board->saveWhenAppTerminate();
    start();
    EXPECT_EQ(typeAt({0, 7}), eEleNone) << "the ball's row";
    // Row 6 was laid full and is still there in column 0: only the lines through the landed ball
    // are cleared, not every full line on the board.
    EXPECT_EQ(typeAt({0, 6}), eEleColor1);
}

TEST_F(TilesGame, ADiceGivesItsPointsAndLeapsAway) {
    engine::Random::seed(1);
    // The "Star" goal is never met, so the level goes on when the dice has given all its points.
    lay({{eEleDice, 0, 0}, {301, 7, 7}}, {{"Dice", 20}, {"Star", 1}});
    const RefPtr<CTileDice> dice = tile<CTileDice>({0, 0});
    clear({{0, 0}});
    clear({{0, 0}});  // the column, after the row
    const int points = 20 - left(eEleDice).first;
    // Both lines pass through the dice before it leaps, so they count the same face twice. The sum
    // is even and at least 2.
    EXPECT_TRUE(points >= 2 && points % 2 == 0) << points;
    wait(3);
    EXPECT_EQ(left(eEleDice), Left(20 - points, 20 - points));
    // The board must know the dice at its new cell, and the next check wants its picture in the
    // middle of that cell.
    EXPECT_EQ(board->levelTileAt(dice->getCell()), dice.get());
    EXPECT_EQ(dice->getPosition(), board->position(dice->getCell(), eAnchorCenter));

    while (typeAt(dice->getCell()) == eEleDice) clear({dice->getCell()});
    wait(1);
    EXPECT_EQ(left(eEleDice), Left(0, 0));
    EXPECT_FALSE(dice->getParent());
}

// A row and a column are cleared through the dice at once, before its leap or after it.
TEST_F(TilesGame, TheLastPointsOfADiceEndTheLevelAtOnce) {
    for (const int linesBefore : {1, 2}) {
        lay({{eEleDice, 0, 0}}, {{"Dice", 3}});
        const RefPtr<CTileDice> dice = tile<CTileDice>({0, 0});
        layer->told.clear();
        // Three lines at one point each add up to the goal of 3, whether the leap comes after the
        // first line or after the second.
        for (int line = 0; line < 3; ++line) {
            if (line == linesBefore) wait(1.2f);
            // Sets the face to 1 before each line, since a leap may have changed it.
            dice->setPhase(1);
            // The cell is asked for anew each time, because the dice may have leapt.
            clear({dice->getCell()});
        }
        wait(1);
        EXPECT_NE(layer->told.find("won"), std::string::npos) << linesBefore << " lines before the leap";
    }
}

TEST_F(TilesGame, EachMechanismHasItsOwnSound) {
    lay({{eEleBallBox, 0, 0},
         {eEleCannon, 2, 0},
         {eEleMusicBox, 4, 1},
         {eEleFlowerEat, 0, 6},
         {eEleColor1, 0, 7}},
        {{"ball", 9}});
    std::string heard;
    // Notes the name of each sound file and passes it on unchanged.
    engine::AudioEngine::setFileNameHook([&heard](const std::string& file) { return heard = file; });
    std::set<std::string> known;
    const auto hearsNew = [&] {
        wait(0.5f);
        // Taking the name out empties it for the next check. The insertion succeeds only for a
        // file not heard before, so silence and a repeated sound both fail.
        return !heard.empty() && known.insert(std::exchange(heard, "")).second;
    };
    auto* const box = tile<CTileBallBox>({0, 0});
    box->switchStatus();
    EXPECT_TRUE(hearsNew()) << "a box closes";
    box->switchStatus();
    EXPECT_TRUE(hearsNew()) << "a box opens";
    clear({{0, 0}});
    EXPECT_TRUE(hearsNew()) << "a pearl leaves its box";
    clear({{2, 0}});
    EXPECT_TRUE(hearsNew()) << "a cannon shoots";
    clear({{4, 1}});
    EXPECT_TRUE(hearsNew()) << "a record plays";
    board->manger<CTileFlowerEatManger>()->checkEatTile();
    EXPECT_TRUE(hearsNew()) << "a flower eats";
    clear({{0, 6}});
    EXPECT_TRUE(hearsNew()) << "a flower withers";
    auto* const bomb =
        static_cast<CTileBomb*>(board->createTile(board->getABlankTpos(), eEleTimerBomb, false));
    // Creating the bomb is what makes this sound; the count that follows has to end in yet another
    // one.
    EXPECT_TRUE(hearsNew()) << "a bomb comes";
    while (!bomb->bombStepDec()) continue;
    EXPECT_TRUE(hearsNew()) << "a bomb explodes";
    // The hook refers to a local string, so it has to go before the test returns.
    engine::AudioEngine::setFileNameHook(nullptr);
}

// ---- Large tiles.

TEST_F(TilesGame, ANestGivesItsBallsInOrder) {
    lay({}, {{"bird", 9}});
    // The list names the balls the nest still holds, here two, which leave from the front.
    CVexaTileLv* const nest = board->createTile({3, 3}, eEleBirdNest, false, {1, 3});
    EXPECT_EQ(nest->serialize()["sublist"].dump(), "[1, 3]");
    EXPECT_EQ(std::ranges::count_if(nest->getChildren()[0]->getChildren(), &Node::isVisible), 1 + 2)
        << "the nest itself, and what is left in it";
    clear({{3, 3}, {4, 3}});  // two of its cells, one line
    EXPECT_EQ(nest->serialize()["sublist"].dump(), "[3]");
    // Keeps the nest alive until the end of the test, where its parent is read after it has left
    // the board.
    const RefPtr<CVexaTileLv> kept = nest;
    clear({{3, 2}});
    // The nest fills four cells, and all of them become free with its last ball, although it is
    // still seen.
    EXPECT_EQ(typeAt({4, 2}), eEleNone);
    EXPECT_TRUE(nest->getParent()) << "until the ball has arrived";
    wait(2);
    EXPECT_FALSE(nest->getParent());
    EXPECT_TRUE(params.effectLayer->getChildren().empty());
    EXPECT_EQ(left(eEleBirdNest), Left(7, 7));
}

// ---- What all tiles share.

// Returns in which share of the frames the board is drawn. It is drawn anew whenever something moves, up to
// sixty times a second, which empties the phone's battery.
static float shareDrawn() {
    engine::Director* const director = engine::Director::getInstance();
    constexpr int frames = 240;  // 24 seconds: whole rounds of all movements
    int drawn = 0;
    for (int frame = 0; frame < frames; ++frame) {
        // Steps of 0.1 s cover a long time in few frames.
        director->runFrame(0.1f);
        // A frame in which nothing has changed makes no draw calls, so it adds 0.
        drawn += director->getRenderer()->getDrawCalls() > 0;
    }
    return static_cast<float>(drawn) / frames;
}

TEST_F(TilesGame, TilesRestMostOfTheTime) {
    for (const TileKind& kind : tileKinds()) {
        // Kinds without a function that makes them cannot be laid.
        if (!kind.make || kind.type == eEleMusicBox) continue;  // a record that stands still looks broken
        lay({{kind.type, 1, 3}});
        EXPECT_LT(shareDrawn(), 0.4f) << kind.type;
    }
}

TEST_F(TilesGame, FlowersRestTogetherWheneverTheyCame) {
    // Pauses or resumes every node of the scene one by one, so time kept by the nodes stands still
    // while the engine's goes on.
    const auto setStopped = [this](bool stopped) {
        screen.scene->forEachDescendant([stopped](Node* node) {
            stopped ? node->pause() : node->resume();
            return false;
        });
    };
    lay({{eEleFlowerEat, 0, 1}});
    for (const float column : {2.0f, 4.0f, 6.0f}) {
        // The flowers come at different times and live through different numbers of pauses, three
        // for the first and one for the last. If each kept its own time, their movements would
        // drift apart and the board would seldom rest.
        wait(1.7f);
        board->createTile({column, 1}, eEleFlowerEat, false);
        setStopped(true);  // as below a house ad
        wait(1.1f);
        setStopped(false);
    }
    wait(1);
    EXPECT_LT(shareDrawn(), 0.4f);
}

TEST_F(TilesGame, RegistriesKnowTheTilesOfOneBoard) {
    lay({{eEleStar, 0, 0}, {eEleStar, 1, 0}, {eEleStar, 2, 0}, {eEleMagnet, 3, 0}});
    CTileStarManger* const stars = board->manger<CTileStarManger>();
    board->moveTileInstant(board->levelTileAt({2, 0}), {2, 5});
    // A move changes the tile's cell but must neither drop it from its registry nor enter it
    // twice.
    EXPECT_EQ(stars->getTileCnt(), 3);
    // A registry refuses tiles of another kind.
    EXPECT_FALSE(stars->registerTile(board->levelTileAt({3, 0})));
    CVexaTileLv* const middle = board->levelTileAt({1, 0});
    EXPECT_TRUE(stars->removeTile(middle));
    // Removing a tile again reports false and leaves the others in place.
    EXPECT_FALSE(stars->removeTile(middle));
    EXPECT_EQ(stars->getTiles(), (std::vector{board->levelTileAt({0, 0}), board->levelTileAt({2, 5})}));
}

// Shapes bring tiles for a goal only until the board has enough of them.
TEST_F(TilesGame, EachKindOfTileIsCountedByItself) {
    lay({});
    for (const TileKind& kind : tileKinds()) {
        if (!kind.makeManger) continue;
        // The tiles of earlier rounds stay on the board, so a registry shared by two kinds would
        // list more than the new tile.
        CVexaTileLv* const tile = board->createTile(board->getABlankTpos(), kind.type, false);
        EXPECT_EQ(board->mangerOf(kind.type)->getTiles(), std::vector{tile}) << kind.type;
    }
}

TEST_F(TilesGame, APushedTileComesBack) {
    lay({{301, 3, 3}});
    CVexaTileLv* const tile = board->levelTileAt({3, 3});
    const Vec2 place = tile->getPosition();
    tile->shakeAni(0, eDirUpLeft, 8, 0.1f);
    // Looks in the middle of the push, when the tile is away from its place.
    wait(0.06f);
    EXPECT_EQ(tile->getPositionX(), place.x);
    EXPECT_GT(tile->getPositionY(), place.y + 5);
    // Starts while the tile is still displaced. If it took the present position for the resting
    // place, the tile would end up beside its cell.
    tile->tileShake({3, 3});
    wait(0.4f);
    EXPECT_NEAR(tile->getPosition().distance(place), 0, 0.01f);
    EXPECT_NEAR(tile->getScale(), 1, 0.001f);
    EXPECT_NEAR(tile->getRotation(), 0, 0.001f);
}

TEST_F(TilesGame, ATouchedTileWobbles) {
    lay({{301, 3, 3}});
    deal({dot(), dot(), dot()});
    CVexaTileLv* const tile = board->levelTileAt({3, 3});
    // A second finger, apart from the touch that carries shapes, and right on the tile.
    engine::Touch finger(1, params.tileLayer->convertToWorldSpace(tile->getPosition()));
    const auto wobbles = [&] {
        EXPECT_FALSE(board->onTouchBegan(&finger)) << "it picks up nothing";
        wait(0.1f);
        return tile->getRotation() != 0;
    };
    EXPECT_TRUE(wobbles());
    // Lets the wobble end, so that a rotation found later comes from a new one.
    wait(0.2f);
    tile->setLock(true);
    EXPECT_FALSE(wobbles()) << "it is still in the air";
    tile->setLock(false);
    ASSERT_TRUE(pickUp(0));
    EXPECT_FALSE(wobbles()) << "the other hand is busy";
    // Brings the held shape over the tile that wobbled before, then lets go there.
    touch->moveTo(finger.getLocation());
    board->onTouchMoved(touch);
    letGo();
    wait(0.1f);
    EXPECT_EQ(tile->getRotation(), 0) << "the finger has only brought a shape";
}

TEST_F(TilesGame, AHighlightedTileShowsTheColourOfTheShape) {
    lay({{301, 0, 0}});
    CVexaTileLv* const tile = board->levelTileAt({0, 0});
    const auto frame = [tile] { return tile->getSprite()->getSpriteFrame()->getName(); };
    // The tile is a 301 and the shape a 304: the highlight borrows the picture of the shape, and
    // the normal status returns to the tile's own.
    tile->setInitType(304);
    EXPECT_TRUE(tile->chgStatus(eTileLvCanErase));
    // Setting the same status again reports that nothing has changed.
    EXPECT_FALSE(tile->chgStatus(eTileLvCanErase));
    EXPECT_EQ(frame(), "0orth4.png");
    EXPECT_TRUE(tile->chgStatus(eTileLvNormal));
    EXPECT_EQ(frame(), "0orth1.png");
}
