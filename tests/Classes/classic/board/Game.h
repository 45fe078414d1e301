/*
 * Gives a test a classic board on a recording screen. The fixture's constructor empties the stored
 * game and the shared settings, points the globals at its own data and loads the screen; after
 * that a test calls start() or resume() to get a board. resume() writes a saved game first, so
 * that the board which start() builds begins from it. state() turns rows of text into such a save,
 * and rows() reads the board back in the same notation. Deals come from a static queue, and the
 * screen counts or writes down several of the calls it gets.
 */
#pragma once

#include <cstdlib>
#include <string>
#include <vector>

#include "Classes/board/TrayGame.h"
#include "Classes/classic/board/CEffectPool.h"
#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "_Lib/LibEffect.h"
#include "engine/base/EngineConfig.h"
#include "engine/base/Random.h"
#include "engine/files/UserStore.h"
#include "lumora/reader/LayerLoader.h"
#include "support/GamePictures.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/core/QGameLayer.h"
#include "ui/qj/ccb.h"

// Patterns of the board's own dealer, by their places in its list.
enum Pattern {
    BarOf5 = 0,
    TallOf5 = 1,
    TallOf4 = 2,
    BarOf4 = 3,
    BarOf3 = 4,
    Square = 16,
    LargeSquare = 17,
    Dot = 18
};

// Notes what the board tells it.
class TestScreen : public QGameLayer, public BoardScreen {
public:
    static TestScreen* create() { return engine::createObject<TestScreen>(); }

    QCoreLayer* getScreenLayer() override { return this; }
    BlockShapeSystem* getShapeSystem() override { return shapeSystem.get(); }
    void requestShapeRefreshFromStrategy(bool) override { ++requests; }
    void shapeSystemMsgLevelBegin() override {}
    int shapeSystemMsgDealPutShape(sGameInfo&) override { return 0; }
    void updateScore() override { ++scoreChanges; }
    void openOver() override { ++overs; }
    void onGuideStart() override { told += "start "; }
    void onNextGuide() override { told += "next "; }
    void onGuideFinish() override { told += "finish "; }
    void _onStart(bool, const std::string&) override { told += "new game "; }
    bool isUseUniqueTip() const override { return true; }
    engine::Node* getEffectAnchor(const std::string&) override { return this; }
    std::shared_ptr<LibEffect> getFeedbackEffect(int) override { return effect; }

    std::shared_ptr<BlockShapeSystem> shapeSystem;
    std::shared_ptr<LibEffect> effect;  // answers all clears
    int requests = 0, overs = 0, scoreChanges = 0;
    // Calls in the order they came, each with a space after it, such as "start next finish ".
    std::string told;
};

// Deals what is put into `deals`, then single cells.
class TestBoard : public CVexaBoard {
public:
    using CVexaBoard::CVexaBoard;
    // Takes one deal from the front of the queue. With {{17, 17, 17}} queued, the first call deals
    // three large squares and the second, finding the queue empty, three dots.
    Deal getRefreshPatterns() override {
        Deal deal;
        const std::vector<int> ids = deals.empty() ? std::vector<int>(3, Dot) : deals.front();
        if (!deals.empty()) deals.erase(deals.begin());
        for (const int id : ids) deal.push_back({-1, id});
        return deal;
    }
    // Static, so the queue outlives both board and test; the fixture's constructor has to clear
    // it.
    static inline std::vector<std::vector<int>> deals;
    using CVexaBoard::tipLayer;
};

// A classic board on the game's own screen, with touches, and deals that the test chooses.
class Game : public TrayGame<TestBoard> {
protected:
    Game() {
        // A static local, so the preparation runs for the first test of the process and later
        // tests reuse its result.
        static const bool isReady = prepare();
        EXPECT_TRUE(isReady);
        setCurrentGroup(1);
        // The settings are global too. A test may change them freely, since the next one starts
        // from the defaults.
        g_bCfg = {};
        g_bCfg.autoSolveCheck = false;
        // Tiles fall and sparks fly the same way in every order of the tests.
        engine::Random::seed(3);
        // Seeding comes after prepare(), which draws random numbers itself in the first test;
        // otherwise that test would go on from a different point than the later ones.
        std::srand(3);
        g_guideLvls.clear();
        TestBoard::deals.clear();
        engine::UserStore* const store = engine::UserStore::getInstance();
        // Has to happen before data and statistics are loaded below, or they could pick up what an
        // earlier test stored.
        for (const char* key : {stateKey, highKey, "block_gameCfg", "block_statCfg"}) store->remove(key);
        data.init();
        statistics.loadData();
        g_data = &data;
        g_stat = &statistics;
        g_efxPool = &effects;
        layer = qj::ccb::safeLoadFromCCB<TestScreen*>("gameLayer.lumora");
        screen.scene->addChild(layer);
        layer->playAnimation("come");
    }
    ~Game() override { end(); }

    // One text a row, a digit for a tile of that colour. Shapes are pattern numbers.
    static json11::Json state(const std::vector<std::string>& rows, const std::vector<int>& shapes) {
        // The row's index becomes y and the character's index x: "..3" as the first row gives one
        // tile at x 2, y 0 with the value 3. A '.' adds no tile.
        json11::Json::array tiles, dealt;
        for (int y = 0; y < static_cast<int>(rows.size()); ++y)
            for (int x = 0; x < static_cast<int>(rows[y].size()); ++x)
                if (rows[y][x] != '.')
                    tiles.push_back(json11::Json::object{{"pos", json11::Json::object{{"x", x}, {"y", y}}},
                                                         {"value", rows[y][x] - '0'}});
        for (const int shape : shapes) dealt.push_back(json11::Json::array{-1, shape});
        return json11::Json::object{{"armScore", 80}, {"_board", tiles}, {"_shape", dealt}};
    }

    void start(int level = 5, eLogMode use = eLogModeNormal, const json11::Json& begin = {}) {
        // A test may start several boards in a row, so the one before is ended first.
        end();
        board = new TestBoard(layer, false, level, 4, eGameModeNormal, use, begin);
        board->release();
        layer->addChild(board);
        wait(1);
    }
    void resume(const json11::Json& stored) {
        // The save must be written before start() builds the board; `begin` stays empty on this
        // way.
        CDataJsonSer::_saveData(stateKey, stored, false);
        start();
    }
    // Until this is called, getShapeSystem() answers null. The group needs no cleaning up, as the
    // constructor sets it back to 1 for the next test.
    void useDealingLayer() {
        setCurrentGroup(13);
        layer->shapeSystem = BlockShapeSystem::create();
        layer->shapeSystem->setup({.delegate = nullptr,
                                   .weightFile = "ShapeGenTest.csv",
                                   .statsKey = "test_stats",
                                   .ctrlDataKey = "test_ctrl",
                                   .strategyDataKey = "test_strategy"});
    }
    const engine::Node* placeOf(int slot) const override {
        return layer->getMember("nShape" + std::to_string(slot));
    }

    std::vector<std::string> rows() const {
        std::vector<std::string> text(8);
        board->eachTile([&](engine::Vec2, CEntity* tile, int line) {
            // Uses the notation of state(): a tile of value 3 becomes '3', an empty cell '.'.
            // Values above 9 would run past the digits.
            text[static_cast<size_t>(line)] += tile ? static_cast<char>('0' + tile->getValue()) : '.';
            return false;
        });
        return text;
    }

    // resume() writes under this key and the constructor removes it, so it must be the one the
    // board reads for this mode.
    static constexpr const char* stateKey = "block_gamesave_blockothr8_modenormal";
    static constexpr const char* highKey = "block_gamehighscore_blockothr8_modenormal";

    CDataCenter data;
    CPlayerStat statistics;
    CEffectPool effects;
    TestScreen* layer = nullptr;

private:
    // Puts a TestScreen where the layout names the game's layer class, which is what lets the
    // constructor load the layout as TestScreen*.
    class ScreenLoader : public lumora::LayerLoader {
    public:
        static ScreenLoader* create() { return engine::createObject<ScreenLoader>(); }
        engine::Node* createNode(engine::Node*, lumora::ZUBReader*) override { return TestScreen::create(); }
    };

    // The order matters: the pictures are loaded before one of their frames is looked up, and the
    // generator is seeded before the patterns draw from it.
    static bool prepare() {
        using namespace engine;
        EngineConfig::setIgnoreCCBPath(true);
        EngineConfig::setAutoAddSingleImage2Cache(true);
        useGamePictures({"pGame.plist", "tecVexa_menuLayer.plist"});
        // As after the first tile that lies on a board, so that tests look the same in every order.
        SpriteFrameCache::getInstance()->find("0orth1.png")->getTexture()->setNearest();
        qj::ccb::registerNodeLoaderLibrary(
            {{"QCoreLayer", createObject<QCoreLayerLoader>()}, {"CVexaGameLayer", ScreenLoader::create()}});
        initShapes();
        Random::seed(3);  // some patterns draw their colours
        init_patterns();
        t7_init();
        return true;
    }
};
