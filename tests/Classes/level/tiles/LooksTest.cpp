// What the tiles of both themes look like.

#include "Classes/level/tiles/CSameTileManger.h"
#include "Classes/level/tiles/CTileBomb.h"
#include "Classes/level/tiles/TilesGame.h"
#include "Classes/level/tiles/block3dGemDropEffect.h"

using engine::Vec2;

class TileLooks : public TilesGame {
protected:
    TileLooks() {
        // A fixed seed makes the numbers from engine::Random repeat from run to run, which a
        // comparison with stored pictures needs.
        engine::Random::seed(3);
        params.boardBk = engine::Sprite::create("board.png");
        params.boardBk->setPosition(320, 696);
        // The order -1 draws the board's picture below the layer's children of order 0.
        layer->addChild(params.boardBk, -1);
    }
    void layAll() {
        lay({{301, 0, 0}, {302, 1, 0}, {303, 2, 0}, {304, 3, 0}, {305, 4, 0}, {306, 5, 0}, {1, 6, 0},
             {2, 7, 0},   {3, 0, 1},   {4, 1, 1},   {20, 2, 1},  {21, 3, 1},  {22, 4, 1},  {23, 5, 1},
             {204, 6, 1}, {37, 7, 1},  {31, 0, 2},  {32, 1, 2},  {33, 2, 2},  {34, 3, 2},  {35, 4, 2},
             {15, 5, 2},  {16, 6, 2},  {17, 7, 2},  {18, 0, 3},  {19, 1, 3},  {7, 2, 4},   {13, 4, 4},
             {301, 0, 5}, {302, 1, 5}, {31, 2, 5},  {304, 3, 5}});
        // Row 5 holds one tile for each cover: column 0 gets eEleIce1 and column 3 gets eEleSolid.
        // The covers come after lay(), because they are added to tiles that already lie on the
        // board.
        const int covers[] = {eEleIce1, eEleIce2, eEleIce3, eEleSolid};
        for (int x = 0; x < 4; ++x) board->levelTileAt({static_cast<float>(x), 5})->addCoverTile(covers[x]);
        wait(1);
    }
};

TEST_F(TileLooks, AllTilesOfTheTechnicalTheme) {
    layAll();
    EXPECT_LOOKS_LIKE(screen, "technical");
}

TEST_F(TileLooks, AllTilesOfTheGemTheme) {
    // Replaces the skin set by the TilesGame constructor, and does so before layAll() starts the
    // level.
    useGemSkin();
    layAll();
    EXPECT_LOOKS_LIKE(screen, "gems");
}

// What lines through them set free is on its way. One bomb has three turns left, the other none.
TEST_F(TileLooks, TilesAtWork) {
    lay({{15, 0, 2},
         {7, 1, 4},
         {13, 4, 4},
         {37, 6, 1},
         {20, 7, 2},
         {16, 0, 6},
         {19, 7, 6},
         {18, 4, 6},
         {1, 5, 6},
         {21, 0, 0},
         {21, 2, 1}},
        {{"ball", 9}, {"music", 9}, {"bird", 9}, {"mail", 9}, {"Star", 9}, {"Dice", 9}});
    wait(1);
    board->manger<CTileFlowerEatManger>()->checkEatTile();
    for (int turn = 0; turn < 2; ++turn) tile<CTileBomb>({0, 0})->bombStepDec();
    // The step that uses up the last turn returns true, so the empty loop runs this bomb down
    // before it is set off.
    while (!tile<CTileBomb>({2, 1})->bombStepDec()) {
    }
    board->dealBombAtTpos({2, 1});
    for (const Vec2 cell :
         {Vec2(0, 2), Vec2(1, 4), Vec2(4, 4), Vec2(6, 1), Vec2(7, 2), Vec2(0, 6), Vec2(7, 6)})
        clear({cell});
    wait(0.2f);
    EXPECT_LOOKS_LIKE(screen, "work");
}

// ---- A turn: the shape in the hand lights its line up, and the line goes.

class TurnLooks : public TileLooks {
protected:
    void holdShape() {
        lay({{301, 0, 3},
             {302, 1, 3},
             {31, 2, 3},
             {304, 3, 3},
             {305, 4, 3},
             {306, 5, 3},
             {303, 2, 4},
             {20, 3, 4},
             {301, 6, 4}},
            {{"ball1", 5}, {"ball4", 5}, {"Star", 5}});
        deal({pair(), shape({{0, 0}, {0, 1}, {1, 1}}), dot()});
        // On failure the assertion leaves holdShape() but not the test that called it.
        ASSERT_TRUE(pickUp(0));
        // Row 3 is filled in columns 0 to 5, so the pair from slot 0 completes it with columns 6
        // and 7.
        carryTo({6, 3});
    }
};

TEST_F(TurnLooks, TechnicalTurn) {
    holdShape();
    EXPECT_LOOKS_LIKE(screen, "technicalHand");
    std::srand(1);  // sparks
    letGo();
    wait(0.3f);
    EXPECT_LOOKS_LIKE(screen, "technicalClear");
}

TEST_F(TurnLooks, GemTurn) {
    useGemSkin();
    holdShape();
    EXPECT_LOOKS_LIKE(screen, "gemHand");
    // The effects are set before letGo(), since the line that goes there is what plays them.
    services.tileEffect = block3dEffect::create();
    services.gemDropEffect = block3dGemDropEffect::create();
    services.gemDropEffect->onCache();
    std::srand(1);  // sparks
    letGo();
    wait(0.6f);
    EXPECT_LOOKS_LIKE(screen, "gemClear");
}
