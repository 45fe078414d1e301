// What the skins answer for elements, and how the perspective looks at a board.

#include "Classes/level/data/TileKind.h"
#include "Classes/level/skins/blockBaseSkin_Gem.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/particles/ParticleEmitter.h"
#include "support/QuietBoards.h"
#include "support/Screen.h"

using engine::Vec2;

// Compares what the skins of two themes, tec and gem, answer for an element: picture names,
// scales, effect colours, nodes and, for the perspective, offsets and shadows. A skin object keeps
// the board size and the skin name set last, so a test sets what its answers depend on before it
// asks. The fixture starts each test with an 8 by 8 board and a flat skin; the name below switches
// either object to the perspective.
constexpr const char* view3D = "木头3D皮肤";

struct Skins : testing::Test {
    Skins() {
        for (blockBaseSkin* const skin :
             {static_cast<blockBaseSkin*>(tec.get()), static_cast<blockBaseSkin*>(gem.get())})
            skin->setBoardSize({8, 8});
        tec->setSkin("科技关卡2D皮肤");
        gem->setSkin("宝石关卡2D皮肤");
        engine::FileUtils::getInstance()->addSearchPath("res");
        for (const char* sheet : {"pGame.plist", "tecVexa_menuLayer.plist", "UI.plist"})
            engine::SpriteFrameCache::getInstance()->addSheet(sheet);
    }

    Screen screen;
    const std::shared_ptr<blockBaseSkin_Tec> tec = blockBaseSkin_Tec::create();
    const std::shared_ptr<blockBaseSkin_Gem> gem = blockBaseSkin_Gem::create();
};

TEST_F(Skins, ChoosePicturesByStatusAndElement) {
    struct Case {
        blockBaseSkin* skin;
        const char* name;
        const std::string& status;
        int type;
        const char* picture;
    };
    // An empty string stands for no picture: tec has none for Select or for type 99. In the
    // perspective, type 2 has solid.png while Normal but none for CanErase.
    const Case cases[] = {
        {tec.get(), "科技关卡2D皮肤", blockBaseSkin::Normal, 33, "0orth6.png"},
        {tec.get(), "科技关卡2D皮肤", blockBaseSkin::CanErase, 304, "0orth4.png"},
        {tec.get(), "科技关卡2D皮肤", blockBaseSkin::Grey, 304, "科技关卡版_灰图.png"},
        {tec.get(), "科技关卡2D皮肤", blockBaseSkin::Select, 304, ""},
        {tec.get(), "科技关卡2D皮肤", blockBaseSkin::Normal, 99, ""},
        {gem.get(), "宝石关卡2D皮肤", blockBaseSkin::Normal, 301, "borth7.png"},
        {gem.get(), "宝石关卡2D皮肤", blockBaseSkin::Grey, 301, "orthg.png"},
        {tec.get(), view3D, blockBaseSkin::Normal, 1, "orth27.png"},
        {tec.get(), view3D, blockBaseSkin::Normal, 2, "solid.png"},
        {tec.get(), view3D, blockBaseSkin::CanErase, 2, ""},
        {gem.get(), view3D, blockBaseSkin::Grey, 2, "orthg.png"},
    };
    for (const Case& one : cases) {
        // Each row names its skin, since a row before it may have switched the same object.
        one.skin->setSkin(one.name);
        EXPECT_EQ(one.skin->getBoardTileImageWithColor({2, 3}, one.status, one.type, 1), one.picture)
            << one.name << " " << one.status << " " << one.type;
    }
}

// Every picture that an element can have on a flat board is there.
TEST_F(Skins, HaveTheirPictures) {
    for (blockBaseSkin* const skin :
         {static_cast<blockBaseSkin*>(tec.get()), static_cast<blockBaseSkin*>(gem.get())}) {
        for (const TileKind& kind : tileKinds()) {
            if (kind.picture.empty() || kind.type == eEleScore) continue;
            EXPECT_TRUE(blockBaseSkin::getSpriteFrameU(skin->getShapeImageWithColor({}, kind.type, 1)))
                << kind.type;
        }
        for (const std::string& picture : {skin->getBkImage(), skin->getHintImage(), skin->getShadowImage(),
                                           skin->getBoardTileImageWithColor({}, blockBaseSkin::Grey, 1, 1)})
            EXPECT_TRUE(blockBaseSkin::getSpriteFrameU(picture)) << picture;
    }
}

TEST_F(Skins, TheTechnicalThemeShowsAShapeInTheHandAsLargeAsOnTheBoard) {
    EXPECT_EQ(tec->getTileScaleForShapeSelect(eEleNormal), tec->getTileScaleForBoard(eEleNormal));
}

TEST_F(Skins, KnowTheirColours) {
    EXPECT_EQ(tec->getEffectColorWithColor(1, 301), 0);
    EXPECT_EQ(gem->getEffectColorWithColor(1, 301), 7);
    tec->setSkin("宝石2D皮肤2");
    EXPECT_EQ(tec->getEffectColorWithColor(1, 2), 4);
    EXPECT_EQ(tec->getEffectColorWithColor(2, 3), 3);

    EXPECT_EQ(gem->getTileShadowScale({}, blockBaseSkin::Select, 1, 1), 2);
    EXPECT_EQ(gem->getTileShadowScale({}, blockBaseSkin::CanErase, 1, 1), 1);
    EXPECT_EQ(gem->getYinfuScaleOnShape(1), 0.5f);
    // The order matters: the scale found for 1 is kept and also answers for 31.
    EXPECT_EQ(gem->getYinfuScaleOnShape(31), 0.5f) << "the first answer holds";
}

TEST_F(Skins, BuildScenesForCollectiblesGoalsAndEffects) {
    EXPECT_TRUE(tec->getTileZintra({}, blockBaseSkin::Normal, 31));
    EXPECT_TRUE(dynamic_cast<engine::Sprite*>(tec->getTileZintra({}, blockBaseSkin::Normal, 302)));
    EXPECT_FALSE(tec->getTileZintra({}, blockBaseSkin::Normal, 1));
    EXPECT_TRUE(gem->getTileZintra({}, blockBaseSkin::Normal, 1));
    // gem adds a node to type 1 while it is Normal, but not while it can be erased; tec adds none
    // to it even when Normal.
    EXPECT_FALSE(gem->getTileZintra({}, blockBaseSkin::CanErase, 1));
    EXPECT_TRUE(tec->getGoalNode("ball3"));
    // An unknown name still gives a node, so a caller cannot tell from null that a goal is
    // missing.
    EXPECT_TRUE(gem->getGoalNode("no such goal"));

    const engine::Node* const effect = tec->getTeXiaoNode(307);
    ASSERT_TRUE(effect);
    const auto* const particles =
        dynamic_cast<engine::ParticleEmitter*>(effect->getChildByTag(1)->getChildren().front());
    ASSERT_TRUE(particles);
    // The channel is a float from 0 to 1: 0xD3 is 211, and 211 / 255 is about 0.827.
    EXPECT_NEAR(particles->startColor.b, 0xD3 / 255.0, 0.001);
}

// A goal that the scenes do not know by its name would look like a crown, and such a gem would not be seen.
TEST_F(Skins, ScenesKnowEachGoalAndGem) {
    const auto* const crown = engine::SpriteFrameCache::getInstance()->find("SpecialBlock.png");
    for (const TileKind& kind : tileKinds()) {
        if (!kind.brings) continue;
        const engine::Node* const goal = tec->getGoalNode(std::string(kind.name));
        const auto* const picture =
            dynamic_cast<engine::Sprite*>(goal->getChildren().front()->getChildren().front());
        ASSERT_TRUE(picture);
        // Compares two truths, so it fails both for a goal that wrongly shows the crown and for
        // eEleSpecialBlock without it.
        EXPECT_EQ(picture->getSpriteFrame() == crown, kind.type == eEleSpecialBlock) << kind.name;
        if (!kind.color) continue;
        const engine::Node* const gem = tec->getTileZintra({}, blockBaseSkin::Normal, kind.type);
        EXPECT_TRUE(gem->getChildren().front()->isVisible()) << kind.sceneName;
    }
}

// ---- The perspective.

TEST_F(Skins, AWindowOfEightColumnsShowsAnyBoard) {
    struct Case {
        float size;
        Vec2 cell, window;
    };
    // The map is moved by (8 - size) / 2, which is 1 for a size of 6 and -1 for 10, and then x
    // alone is held within 0 to 7: (9, 9) on 10 becomes (8, 8) and then (7, 8). With a size of 8
    // the y of 9 passes unchanged.
    for (const auto& [size, cell, window] :
         {Case{6, {0, 0}, {1, 1}}, {8, {7, 9}, {7, 9}}, {10, {0, 0}, {0, -1}}, {10, {9, 9}, {7, 8}}}) {
        tec->setBoardSize({size, size});
        EXPECT_EQ(tec->bigMpTpos2Mp88(cell), window) << size;
    }
    tec->setBoardSize({6, 6});
    EXPECT_EQ(tec->getSplitShdaowOffsetByAnyMap({0, 0}, 1), Vec2()) << "flat boards do not lean";
    tec->setSkin(view3D);
    // Cell and board are the same as above; only the skin differs, so the offset comes from the
    // perspective.
    EXPECT_EQ(tec->getSplitShdaowOffsetByAnyMap({0, 0}, 1), Vec2(-8, 8));
    tec->setBoardSize({8, 8});
    EXPECT_EQ(tec->getBoardTileValue({0, 0}), 1);
    // Column 9 is off the board, and the answer stays at 64, the number of cells, instead of
    // running past it.
    EXPECT_EQ(tec->getBoardTileValue({9, 7}), 64);
    EXPECT_EQ(blockBaseSkin::getPosInBoardRge({-1, -3}, {8, 8}), Vec2(0, -2));
}

TEST_F(Skins, ShadowsFollowTheNeighbours) {
    gem->setSkin(view3D);
    engine::SpriteFrameCache* const cache = engine::SpriteFrameCache::getInstance();
    engine::SpriteFrame* const any = cache->find("orth1.png");
    struct Case {
        Vec2 cell;
        std::vector<eDir> neighbours;
        std::string shadow;
    };
    // On the rim, column 0 ends in L, column 7 in R, and row 7 has numbers of its own. Inside, no
    // neighbour gives shadow_6, a single one shadow_7 with the letter of its side, and Left
    // together with Down or Right gives shadow_5.
    for (const auto& [cell, neighbours, shadow] : {Case{{0, 2}, {eDirRight}, "shadow_1_L.png"},
                                                   {{7, 2}, {}, "shadow_2_R.png"},
                                                   {{0, 7}, {}, "shadow_4_L.png"},
                                                   {{3, 7}, {}, "shadow_3.png"},
                                                   {{3, 3}, {}, "shadow_6.png"},
                                                   {{3, 3}, {eDirDownLeft}, "shadow_7_L.png"},
                                                   {{3, 3}, {eDirRight}, "shadow_7_R.png"},
                                                   {{3, 3}, {eDirLeft, eDirDown}, "shadow_5.png"},
                                                   {{3, 3}, {eDirLeft, eDirRight}, "shadow_5.png"}}) {
        // A new frame is registered under the expected name, so that comparing pointers tells
        // which name was asked for; the shadow pictures themselves need not be loaded.
        engine::SpriteFrame* const frame = engine::SpriteFrame::create(any->getTexture());
        cache->add(frame, shadow);
        engine::Sprite* const sprite = engine::Sprite::create();
        gem->updateTileShadow(sprite, cell, [&, &neighbours = neighbours](eDir dir) {
            return std::ranges::find(neighbours, dir) != neighbours.end();
        });
        EXPECT_EQ(sprite->getSpriteFrame(), frame) << shadow;
        // Has to go again, as shadow_5.png is expected twice and the second case must find its own
        // frame.
        cache->remove(shadow);
    }
}
