/*
 * Runs the classic game screen in a 360 by 640 window and plays it through simulated touches and
 * frames. The constructor puts globals, saved keys and the random seed into a known state, then a
 * test stores a position and opens the screen, which loads it. After that press() and put() send
 * touches, wait() lets frames pass, and text(), rows() and isShown() read the outcome. The layer
 * is null until open() has run, so the helpers that reach into the screen need it first. Answers
 * to videos are callbacks that have to be set before the button is pressed.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "Classes/classic/board/CEffectPool.h"
#include "Classes/classic/game/CVexaGameVsLayer.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/RewardType.h"
#include "Classes/classic/solver/PatternSearch.h"
#include "engine/base/EngineConfig.h"
#include "engine/base/Random.h"
#include "engine/files/UserStore.h"
#include "lumora/reader/LayerLoader.h"
#include "players/Screen.h"
#include "support/GamePictures.h"
#include "support/NoAds.h"
#include "support/QuietBoards.h"
#include "support/Screen.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/CGString.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"
#include "ui/qj/node.h"

// The classic screen with its board, a finger that touches it, and advertisements that the test answers for.
class Play : public testing::Test {
protected:
    Play() {
        // Once per process, at the first test. The members are built by then, the screen among
        // them.
        static const bool isReady = prepare();
        EXPECT_TRUE(isReady);
        setCurrentGroup(1);  // the board deals
        g_bCfg = {};
        g_bCfg.autoSolveCheck = false;
        g_bCfg.hintOn = 0;
        removeAds();
        g_rewardType = 4;
        g_guideLvls = guideLevels();
        // Has to follow prepare(), which seeds and draws for itself in the first test alone. From
        // here on, all tests start from the same numbers.
        engine::Random::seed(1);
        engine::UserStore* const store = engine::UserStore::getInstance();
        // Saved games and records outlive a fixture, and open() would go on with the game of an
        // earlier test.
        for (const char* key : {stateKey, highKey, "block_gamesave_blockothr8_modenormal", "block_gameCfg",
                                "block_statCfg", "recordTest"})
            store->remove(key);
        data.init();
        data.setLevel(20 + 1);
        // The game works on the fixture's own objects, so a test can set coins or a level directly
        // and read them back.
        g_data = &data;
        g_stat = &statistics;
    }
    ~Play() override {
        // The layers go while data and statistics, which the globals point to, still exist.
        screen.scene->removeAllChildren();
        g_rewardType = 4;
    }

    void open(bool versus = false) {
        // Set before the load, since ScreenLoader reads it to choose the class of the layer.
        loadsVersus = versus;
        screen.scene->removeAllChildren();
        layer = CompoZintra::safeLoadFromZintra<CVexaGameLayer*>("gameLayer.lumora",
                                                                 qj::ccb::registerNodeLoaderLibrary());
        // The opponent's nodes have to be among the members before onLayerDidLoad() runs.
        if (versus) addOpponentsPlaces();
        layer->onLayerDidLoad();
        screen.scene->addChild(layer);
        wait(1);
    }

    // One text a row, "x" for a tile. Shapes are places in the first mode's list of patterns.
    void openWith(const std::vector<std::string>& rows, const std::vector<int>& shapes, int score = 0) {
        // Rows and cells that are left out stay empty: {"xxxxxxx.", "x"} fills seven tiles of row
        // 0 and one of row 1. The shapes {Dot, BarOf3} become [[-1, 0], [-1, 1]].
        json11::Json::array tiles, dealt;
        for (int y = 0; y < static_cast<int>(rows.size()); ++y)
            for (int x = 0; x < static_cast<int>(rows[y].size()); ++x)
                if (rows[y][x] == 'x')
                    tiles.push_back(json11::Json::object{{"pos", json11::Json::object{{"x", x}, {"y", y}}},
                                                         {"value", 1}});
        for (const int shape : shapes) dealt.push_back(json11::Json::array{-1, shape});
        // Written before open(), because the new layer takes its position from this key.
        CDataJsonSer::_saveData(
            stateKey,
            json11::Json::object{{"armScore", 80}, {"score", score}, {"_board", tiles}, {"_shape", dealt}},
            false);
        open();
    }
    // A single cell fits, and after it nothing does.
    void openAlmostOver(int score = 0) {
        // Free cells touch only in the lower right corner, where no three lie in a line. With the
        // dot at column 7, row 7, which is put(0, {5, 5}), the two bars are left without a place.
        openWith(
            {"x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.x", "x.x.x.x.", ".x.x.x.."},
            {Dot, BarOf3, BarOf3}, score);
    }

    void wait(float seconds) {
        // Rounds up to whole frames: 0.02 seconds show one and 0.05 show two. Zero shows none.
        for (constexpr float frame = 1.0f / 30; seconds > 0; seconds -= frame) screen.show(frame);
    }
    // A replay lasts as long as the recorded moves really took, which depends on the machine's load.
    void waitForReplay(const std::function<bool()>& isOver) {
        // Gives up after 300 seconds without a failure, so the caller has to check the result
        // again.
        for (int second = 0; second < 300 && !isOver(); ++second) wait(1);
    }

    CVexaBoard* board() const { return layer->getBoard(); }
    std::string rows() const {
        std::string text;
        board()->eachTile([&](engine::Vec2 cell, CEntity* tile, int) {
            text += tile ? 'x' : '.';
            if (cell.x == 7) text += '\n';
            return false;
        });
        return text;
    }
    std::string text(const char* member) const {
        const auto* const label = layer->getMember<engine::Label>(member);
        // A missing label gives a text that names it, so a failed comparison tells which one it
        // was, and a test can expect the absence.
        return label ? label->getString() : "no " + std::string(member);
    }
    bool isShown(const char* member) const {
        const engine::Node* const node = layer->getMember(member);
        // A node can be visible itself and still be hidden by a parent.
        return node && node->isVisible() && !qj::node::hasHiddenParents(node);
    }

    // ---- A finger.
    static void touch(engine::TouchPhase phase, engine::Vec2 point, intptr_t id = 0) {
        engine::Director::getInstance()->getView()->touch(phase, id, point);
    }
    void tap(engine::Vec2 point) {
        touch(engine::TouchPhase::Began, point);
        // Frames pass between down and up, so the game sees the finger rest on the button. The
        // whole tap takes about 0.15 seconds, which add to the waits of a test.
        wait(0.05f);
        touch(engine::TouchPhase::Ended, point);
        wait(0.1f);
    }
    void press(const char* button) { tap(screen::middleOf(layer->getMember(button))); }
    static engine::Vec2 fromMiddle(float x, float y) {
        const engine::Size window = engine::Director::getInstance()->getWindowSize();
        return {window.width / 2 + x, window.height / 2 + y};
    }

    // Drags a shape until the corner of its grid is over the cell.
    void put(int slot, engine::Vec2 cell) {
        carry(slot, cell);
        letGo(0.2f);
    }
    void carry(int slot, engine::Vec2 cell) {
        const engine::RefPtr<CVexaShape> shape = board()->getShapes().at(static_cast<size_t>(slot));
        // Leaves carry() alone on failure. put() still goes on to lift the finger.
        ASSERT_TRUE(shape);
        pickUp(slot);
        // Measured after pickUp(), from where the shape hangs under the finger and not from its
        // slot.
        const engine::Vec2 way = screen::middleOver(*board(), cell, *shape) - screen::middleOf(shape);
        // Ten steps of a tenth make the whole way, with one frame after each, so the board follows
        // the drag as it goes.
        for (int step = 0; step < 10; ++step) {
            slide(way.x * 0.1f, way.y * 0.1f);
            wait(0.02f);
        }
    }
    void pickUp(int slot) {
        finger = slotAt(slot);
        touch(engine::TouchPhase::Began, finger);
        wait(0.1f);
    }
    engine::Vec2 slotAt(int slot) const {
        return screen::middleOf(layer->getMember("nShape" + std::to_string(slot)));
    }
    // Moves the finger. No frame shows yet what comes of it.
    void slide(float right, float up = 0) {
        finger += engine::Vec2(right, up);
        touch(engine::TouchPhase::Moved, finger);
    }
    void letGo(float seconds = 0.5f) {
        touch(engine::TouchPhase::Ended, finger);
        wait(seconds);
    }

    enum Pattern { Dot = 0, BarOf3 = 1, Square = 4 };

    // Which answer the next videos give.
    void answerVideos(bool watched) {
        PageAds::current().hasVideo = [](const std::string&) { return true; };
        // Answers at once, inside the press that asked for the video.
        PageAds::current().showVideo = [this, watched](const std::string& page, const AdCallback& rewarded,
                                                       const AdCallback& skipped, const AdCallback&) {
            videos += page + " ";
            watched ? rewarded() : skipped();
        };
    }

    // The next video ends with its reward when the test calls `reward`.
    void videosEndLater(AdCallback& reward) {
        // Called for its hasVideo. Its showVideo is replaced on the next line.
        answerVideos(true);
        PageAds::current().showVideo = [this, &reward](const std::string& page, const AdCallback& rewarded,
                                                       const AdCallback&, const AdCallback&) {
            videos += page + " ";
            reward = rewarded;
        };
    }

    static constexpr const char* stateKey = "block_gamesave_blockothl8_modenormal";
    static constexpr const char* highKey = "block_gamehighscore_blockothl8_modenormal";

    // Declared first and so destroyed last, after the data and the statistics.
    ScreenOf<360, 640> screen;
    CDataCenter data;
    CPlayerStat statistics;
    // Belongs to the scene. The next open() removes it, and pointers into the old screen must not
    // be used after that.
    CVexaGameLayer* layer = nullptr;
    engine::Vec2 finger;  // that carries a shape
    // Page names in the order shown, with a space after each.
    std::string videos;

private:
    // Static because the loader is created once in prepare() and serves the fixtures of all tests.
    static inline bool loadsVersus = false;

    class ScreenLoader : public lumora::LayerLoader {
    public:
        static ScreenLoader* create() { return engine::createObject<ScreenLoader>(); }
        engine::Node* createNode(engine::Node*, lumora::ZUBReader*) override {
            return loadsVersus ? CVexaGameVsLayer::create() : CVexaGameLayer::create();
        }
    };

    void addOpponentsPlaces() {
        const auto add = [this](const char* name, engine::Node* node, const char* like) {
            const engine::Node* const model = layer->getMember(like);
            node->setContentSize(model->getContentSize());
            node->setScale(model->getScale());
            layer->addChild(node);
            // Entered by name, so getMember() finds these nodes like those from the layout file.
            layer->members[name] = node;
        };
        add("lyVsBoard", engine::Node::create(), "lyBoard");
        add("lnVsShape", engine::Node::create(), "lnShape");
        add("lbVsCurScore", engine::Label::createWithBitmapFont("0", "score.fnt"), "lbCurScore");
        for (const char* slot : {"nVsShape0", "nVsShape1", "nVsShape2"})
            add(slot, engine::Node::create(), "nShape0");
    }

    static const std::vector<sGuideLvlCfg>& guideLevels() {
        // Read from the file once. The constructor copies the list back for each test, which
        // undoes changes made by the one before.
        static const std::vector<sGuideLvlCfg> levels = [] {
            g_guideLvls.clear();
            initGudeLvls("board0.json");
            return g_guideLvls;
        }();
        return levels;
    }

    static bool prepare() {
        using namespace engine;
        EngineConfig::setIgnoreCCBPath(true);
        EngineConfig::setAutoAddSingleImage2Cache(true);
        useGamePictures({"pGame.plist", "tecVexa_menuLayer.plist"});
        const qj::ccb::NodeLoaders loaders = {{"QCoreLayer", createObject<QCoreLayerLoader>()},
                                              {"CVexaGameLayer", ScreenLoader::create()}};
        qj::ccb::registerNodeLoaderLibrary(loaders);
        CompoZintra::registerNodeLoaderLibrary(loaders);
        CGString::instance()->setUpLoc("loc.plist");
        Random::seed(3);  // some patterns draw their colours
        g_shapeAlg = 1;
        initShapes();
        init_patterns();
        t7_init();
        g_efxPool = new CEffectPool;
        return true;
    }
};
