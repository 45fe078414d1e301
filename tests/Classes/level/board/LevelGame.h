#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Classes/board/TrayGame.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CDataCenterLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "engine/files/UserStore.h"
#include "support/GamePictures.h"
#include "ui/core/QCoreLayer.h"

class TestTheme : public BlockBaseAni {
public:
    // The same level is returned whatever is asked for, so draw() decides what the next board
    // loads from the theme.
    BlockBaseAni_LevelConfig onGetLevelConfig(const std::string&, int) override { return level; }
    void onPlayEraseSound() override { ++eraseSounds; }
    BlockBaseAni_LevelConfig level;
    int eraseSounds = 0;
};

// Notes what the board tells it.
class TestScreen : public QCoreLayer, public LevelScreen {
public:
    static TestScreen* create() { return engine::createObject<TestScreen>(); }

    QCoreLayer* getScreenLayer() override { return this; }
    void requestShapeRefreshFromStrategy(bool relive) override { told += relive ? "relive " : "deal "; }
    void shapeSystemMsgLevelBegin() override { ++boardsShown; }
    void shapeSystemMsgDealPutShape(sGameInfo& info) override { lastPut = info; }
    void shapeSystemMsgLevelEnd() override { told += "end "; }
    void openSuccessLayer() override { told += "won "; }
    void openFailLayer(bool) override { told += "lost "; }
    void onStartByGuide() override { told += "guided "; }
    void onGuideStart() override { told += "guide "; }
    void onNextGuide() override { told += "next "; }
    void updateScore(int add) override { shownScore += add; }
    engine::Vec2 getGoalPos2World(int) override { return {320, 1100}; }
    void playEraseTip(engine::Vec2 point, int) override { praisedAt = point; }

    // Reports are joined in the order of their arrival, each with a blank after it, so one
    // comparison checks which came, how often and in what order.
    std::string told;
    int shownScore = 0;
    engine::Vec2 praisedAt;
    int boardsShown = 0;  // to the dealing layer, apart from placements
    sGameInfo lastPut;
};

class TestDelegate : public Block3dLevelDelegate {
public:
    void onEvent_blockStart(int level) override { told += "start" + std::to_string(level) + " "; }
    void onEvent_blockFail(int) override { told += "fail "; }
    void onEvent_blockQuit(int) override { told += "quit "; }
    void onEvent_blockReplay(int) override { told += "replay "; }
    // A finish after 12 steps with a score of 340 is noted as "finish12,340 ".
    void onEvent_blockFinish(int, int step, int score) override {
        told += "finish" + std::to_string(step) + "," + std::to_string(score) + " ";
    }
    std::string told;
};

// A level on a plain screen, with touches, and with shapes that the test chooses.
class LevelGame : public TrayGame<CVexaBoardLv> {
protected:
    static constexpr const char* stateKey = "block_gamesave_block3_gametype6";
    using Rows = std::vector<std::string>;
    using Cells = std::vector<engine::Vec2>;

    LevelGame() {
        useGamePictures({"pGame.plist", "UI.plist"});
        // A game or configuration saved by an earlier test would otherwise be loaded here, so both
        // go before the level data is initialised.
        for (const char* key : {stateKey, "block3dLevel_gameCfg"})
            engine::UserStore::getInstance()->remove(key);
        _block3dLevelData()->init();
        *_block3dLevelConfig() = config;

        BlockShapeSystemSetupParams record;
        record.weightFile = "ShapeGenTest_block3dlevel.csv";
        record.statsKey = "level_board_test";
        services.shapeSystem = BlockShapeSystem::create();
        services.shapeSystem->setup(record);
        // The services hold plain pointers to members of this fixture, and the layer points to the
        // services, so none of them may be used once the fixture is gone.
        services.delegate = &delegate;
        services.groupDelegate = &groups;

        layer = TestScreen::create();
        layer->services = &services;
        layer->isTecLevel = layer->isCatOrTecLevel = true;
        layer->skin = blockBaseSkin_Tec::create();
        layer->themeAni = theme;
        screen.scene->addChild(layer);
        params.gameLayer = layer;
        params.levelId = 7;
        // The three layers share size and position, so a point in one of them is the same point in
        // the others.
        for (engine::Node** const node : {&params.tileLayer, &params.flyLayer, &params.effectLayer}) {
            *node = engine::Node::create();
            (*node)->setContentSize({592, 592});
            (*node)->setPosition(24, 400);
            layer->addChild(*node);
        }
        // The places stand at x = 60, 240, 420 and 600. Four are needed for the daily challenge;
        // category levels use three.
        for (int slot = 0; slot < 4; ++slot) {
            engine::Node* const place = engine::Node::create();
            place->setContentSize({100, 100});
            place->setPosition(60 + 180 * static_cast<float>(slot), 150);
            layer->addChild(place);
            params.slotTouchNodes.push_back(place);
        }
        params.shapeLayer = engine::Node::create();
        layer->addChild(params.shapeLayer);
    }
    ~LevelGame() override {
        // The game ends first, while the services, the delegate and the theme that it uses still
        // exist. Members are destroyed only after this body.
        end();
        *_block3dLevelConfig() = config;
    }

    // ---- A level is drawn with one letter a tile: "a" to "f" for the colours, "." for none.
    static int typeOf(char letter) {
        switch (letter) {
            case '1':
                return eEleNormal;
            case 'm':
                return eEleMagnet;
            case '*':
                return eEleStar;
            case 'B':
                return eEleTimerBomb;
            case 'C':
                return eEleColorChange;
            case 'D':
                return eEleDice;
            case 'M':
                return eEleMusicBox;
            case 'S':
                return eEleSpecialBlock;
            case 'r':
                return eEleRedGem2;
            case '#':
                return eEleSolid;
            default:
                // The colours must have consecutive values: "c" gives eEleColor1 + 2. Any unknown
                // letter counts as no tile.
                return letter >= 'a' && letter <= 'f' ? eEleColor1 + letter - 'a' : eEleNone;
        }
    }
    void draw(const Rows& drawing) {
        // The drawing replaces the previous one and has no effect on a running board; it is read
        // at the next start. Blank cells are skipped because eEleNone is 0.
        theme->level.tiles.clear();
        for (int y = 0; y < static_cast<int>(drawing.size()); ++y)
            for (int x = 0; x < static_cast<int>(drawing[y].size()); ++x)
                if (const int type = typeOf(drawing[y][x])) theme->level.tiles.push_back({type, x, y});
    }
    Rows rows() const {
        Rows drawing(static_cast<size_t>(board->getMapCfg().mapSz.height));
        board->eachTile([&](engine::Vec2, const CEntity* tile, int line) {
            // Each letter that typeOf() knows has to be listed here too, or its tile is drawn as
            // "?".
            const std::string letters = "1m*BCDMSr#abcdef";
            const auto letter = std::ranges::find_if(
                letters, [&](char one) { return tile && typeOf(one) == tile->getValue(); });
            // Letters are appended, so this relies on eachTile() going through a line from left to
            // right.
            drawing[static_cast<size_t>(line)] += !tile ? '.' : letter == letters.end() ? '?' : *letter;
            return false;
        });
        return drawing;
    }

    void start() {
        // The old game has to end before its board is replaced. A saved game is left alone here,
        // which lets a test resume one.
        end();
        board = new CVexaBoardLv(params);
        // This gives up the reference that came with new; the board member keeps its own.
        board->release();
        layer->addChild(board);
        wait(0.1f);
    }
    void start(const Rows& drawing, const std::vector<int>& shapes = {}) {
        draw(drawing);
        // Without this a saved game could be resumed in place of the drawing.
        CDataJsonSer::_deleteData(stateKey, false);
        start();
        deal(shapes);
    }

    // ---- Shapes, as the dealing layer knows them.
    int shape(const Cells& cells) const {
        // Finds the id by form: the cells of each known shape are moved so that their corner is
        // (0, 0), then compared. The order of the cells counts as well, so they must be given as
        // the catalogue lists them. If nothing fits, the test is marked as failed but goes on with
        // shape 0.
        const BlockShapeSystem& system = *services.shapeSystem;
        for (int id = 0; id < system.getShapeCountGlobal(); ++id) {
            Cells known = system.getShapeTposesGlobal(id);
            const engine::Vec2 corner = cornerOf(known);
            for (engine::Vec2& cell : known) cell -= corner;
            if (known == cells) return id;
        }
        ADD_FAILURE() << "no such shape";
        return 0;
    }
    int dot() const { return shape({{0, 0}}); }
    int pair() const { return shape({{0, 0}, {1, 0}}); }
    void deal(const std::vector<int>& ids) {
        // An empty list leaves the tray as it is, so start() can be used without dealing.
        if (ids.empty()) return;
        // The shapes are handed over first and the deal is reported as finished after that, as the
        // dealing layer would do it; the short wait lets the board act on it.
        board->refreshShapes(ids);
        board->onShapeRefreshEndByStrategy();
        wait(0.05f);
    }

    const engine::Node* placeOf(int slot) const override {
        // at() throws for a slot beyond the four places instead of reading past the end.
        return params.slotTouchNodes.at(static_cast<size_t>(slot));
    }

    // The comma runs _blockShapeslv() first and then copies the configuration. The copy is made
    // before the constructor's body, which puts it into force, and the destructor restores it
    // after a test has changed settings.
    const CbCfgLv config = (_blockShapeslv(), *_block3dLevelConfig());  // with the names of elements
    LevelServices services;
    TestDelegate delegate;
    block3dLevelGroupDelegate groups;
    std::shared_ptr<TestTheme> theme = std::make_shared<TestTheme>();
    // The scene owns the layer through addChild(), so this pointer is not released here.
    TestScreen* layer = nullptr;
    CVexaBoardLvParams params;
};
