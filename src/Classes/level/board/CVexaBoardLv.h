#pragma once
// The board of a level, with its goals and the shapes that are dealt for it.
//
// Levels come from block3dLevelHelper in level/data, or from the theme. A placement adds its tiles; full
// lines clear, score and count for the goals; special tiles react; then the next turn begins, or the level
// ends. A level that was left is stored and goes on when it is opened again.
//
// A shape is named by {-1, shape id}. Shapes are drawn among the nodes of the shape layer, tiles among those
// of the tile layer.
//
// The class is written in several files, one a subject.

#include <functional>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "Classes/dealing/GameRecords.h"
#include "Classes/level/board/CBoardNN.h"
#include "Classes/level/board/CVexaShapeLv.h"
#include "Classes/level/board/ErasePreview.h"
#include "Classes/level/board/LevelScreen.h"
#include "Classes/level/data/MapCfgLv.h"
#include "Classes/level/data/sLvlCfgLv.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "Classes/level/tiles/CVexaTileLv.h"
#include "Classes/shapes/blockShapeslv.h"
#include "engine/base/WeakPtr.h"
#include "ui/core/CDataJsonSer.h"

// A board has the tile, fly and effect layers to itself, and leaves them empty.
struct CVexaBoardLvParams {
    LevelScreen* gameLayer = nullptr;
    engine::Node* tileLayer = nullptr;
    engine::Sprite* boardBk = nullptr;
    std::vector<engine::Node*> slotTouchNodes;  // one for each shape
    engine::Node* shapeLayer = nullptr;
    engine::Node* flyLayer = nullptr;     // for tiles on their way onto the board
    engine::Node* effectLayer = nullptr;  // for those on their way off, and for effects
    std::string levelFile;
    std::string rootFile;  // the theme's levels
    int levelId = 4;
    // The stored game is not wanted.
    bool replay = false;
    bool nextLevel = false;
    bool skipGuide = true;
};

class CVexaBoardLv : public CBoardNN, public CDataJsonSer {
public:
    using EraseObj = EraseObjLv;

    explicit CVexaBoardLv(const CVexaBoardLvParams& params);
    ~CVexaBoardLv() override;
    void cleanup() override;

    // ---- What tiles and shapes find here.
    LevelScreen* getScreen() const { return _gameLayer; }
    const LevelServices& getServices() const { return *_gameLayer->services; }
    BlockBaseAni& getTheme() const;  // a silent one when the screen has none
    blockBaseSkin& getSkin() const { return *_gameLayer->skin; }
    engine::Node* getEffectLayer() const { return _effectLayer; }
    const MapCfgLv& getMapCfg() const { return _mapCfg; }
    int getHiddenValue() const { return _mapCfg.startTileValue; }  // of tiles that are not seen
    std::vector<CVexaShapeLv*> getShapes() const { return shapesAs<CVexaShapeLv>(); }  // null: an empty slot

    // ---- The game so far.
    std::string getLevelFile() const { return _levelFileName; }
    int getLevel() const { return _level; }
    int getScore() const { return score; }
    int getHighScore() const { return _highScore; }
    int getHighLvlFromHighScore() const;
    bool isNewRecord() const { return newRecord; }
    bool isOver() const { return over; }        // no dealt shape fits
    bool isFinished() const { return finish; }  // everything was collected
    bool isGuiding() const { return _lvlCfg.guideRead != 0; }
    int getWave() const { return _wave; }
    int getTimeUsed() const;  // seconds
    int getBlankTileCount() const;
    int getBoardTileTotal() const { return tilesNum(); }
    sGameInfo getGameInfo() const;
    float getLvlUpProgress() const;  // percent

    // ---- The stored game. A guide level is not stored. The program may be killed at any moment, so all
    // others are stored whenever they have changed: as they are once the last placement's lines are gone. A
    // level is won or lost there when that has been counted; until then it goes on to its end.
    json11::Json getStateData() const;
    void saveWhenAppTerminate();
    void saveSoon();  // for tiles that change after the turn, often several at once

    // ---- Tiles.
    // Null for a type that has no tile, and on a cell that is taken. The parameters are what some tiles begin
    // with.
    CVexaTileLv* createTile(engine::Vec2 cell, int type, bool animated,
                            const std::vector<int>& params = {0, 1, 2, 3});
    CVexaTileLv* createMyBlockTile(engine::Vec2 cell, const std::string& elementName);
    CVexaTileLv* levelTileAt(engine::Vec2 cell) const { return static_cast<CVexaTileLv*>(tileAt(cell)); }
    void insertTile(CEntity* tile, engine::Vec2 unused = {-1, -1}) override;
    void removeTile(CEntity* tile) override;
    CSameTileManger* mangerOf(int type) const;  // of the tiles of that type; null for some
    template <class Manger>
    Manger* manger() const {
        return static_cast<Manger*>(mangerOf(Manger::type));
    }
    void resetBoardTiles2Normal() override;
    int getTileZorder(engine::Vec2 cell) const;  // higher towards the middle
    std::string getTileImg(engine::Vec2 cell, int type, eTileStatusLv status) const;
    std::string getTileImgShape(engine::Vec2 cell, int type, eTileStatusLv status) const;
    void updateAroundTileSplitShadow(const CVexaTileLv* tile);
    engine::Node* playEfxAtTpos(const std::string& file, const std::string& animation, engine::Vec2 cell,
                                bool onEffectLayer, std::function<void()> done);
    void shakeAni(engine::Vec2 cell, eDir dir, int strength);

    // ---- Geometry.
    bool beValidLoc(engine::Vec2 cell) const;  // on the map or up to 4 cells beside it
    engine::Vec2 getPosInBoardRge(engine::Vec2& cell, int& dx, int& dy) const;
    engine::Vec2 bigMpTpos2Mp88(engine::Vec2 cell) const;
    int getBoardTileValue(engine::Vec2& cell) const;

    // ---- Goals. An amount that flies to the goal counts twice: `save` at once, in what is stored, and
    // without it on arrival, in what is shown. Element types of one name share a goal.
    const std::vector<std::pair<std::string, int>>& getGoals() const { return _lvlCfg.goals; }  // as shown
    int getIdxOfGoal(int type) const;                                                           // or -1
    bool hasGoalOfType(int type) const { return getIdxOfGoal(type) >= 0; }
    int getNum2Goal(int type, bool save) const;          // what is left of it; without `save`, the whole
    bool goalAchieved(int type, int amount, bool save);  // true: nothing is left of it
    bool checkGameFinished(bool save) const;
    engine::Vec2 getGoalPosition(int type, engine::Vec2 fallback) const;  // in the tile layer
    engine::Vec2 getGoalWorldPosition(int type, engine::Vec2 fallback) const;
    void play_achievedTargetGoalCount_ani(int type, int amount, engine::Vec2 worldPoint);
    int getProgressTotal() const;  // percent

    // ---- The hand.
    bool onTouchBegan(engine::Touch* touch) override;  // a touched tile answers at once
    void onTouchMoved(engine::Touch* touch) override;
    void onTouchEnded(engine::Touch* touch) override;  // without a shape in the hand it shakes a tile
    void shapePickedUp() override;
    void operationFinish() { hand = {}; }

    // ---- Where shapes land.
    std::pair<bool, bool> isShapeCanPutAt2(const std::vector<engine::Vec2>& offsets, engine::Vec2 cell) const;
    ErasePreview getEraseStatic(const std::vector<engine::Vec2>& cells, const std::vector<int>& types) const {
        return findErasePreview(*this, cells, types);
    }
    static bool posInEraseRange(engine::Vec2 cell, const ErasePreview& preview) {
        return preview.contains(cell);
    }

    // ---- Clears, after a placement. A tile that flies onto the board announces itself; until it arrives,
    // the level does not end.
    void checkErases();
    // The seconds until it goes. Who calls for a whole line gives the same `hits` for all its cells.
    float disappearTileAt(engine::Vec2 cell, int step, bool magnetLine, std::set<const CVexaTileLv*>& hits);
    void addOverCheckLock() { ++_pendingFlights; }
    void dropOverCheckLock() { --_pendingFlights; }  // the tile will not arrive
    void dealTileArrivedAndCheckErase(CVexaTileLv* tile);
    void dealBallArrived(CVexaTileLv* ball);
    void dealDiceArrived(CVexaTileLv* dice);
    bool beCurBoardBallEnough() const;
    engine::Vec2 getABlankTpos() const;  // (-1, -1) on a full board
    void dealBombAtTpos(engine::Vec2 cell);
    void updateFlowerEatGoal();
    void dealMultiEraseAddCoin(int lines);
    void checkCreateMagnet();
    void addScoreKernal(int add);

    // ---- New shapes.
    void refreshShapes(const std::vector<int>& ids);
    void onShapeRefreshEndByStrategy();
    bool checkRefreshShapesByNormal();
    bool checkRefreshShapesByShapeSystem(bool relive);
    void onRelive();
    std::vector<engine::Vec2> getPatternTposes(const std::vector<int>& shapeSpec) const;
    virtual std::vector<std::vector<int>> getRefreshPatterns();

    // ---- Guide levels.
    void onNextGuide(float delay);
    engine::Vec2 getBlocksTopestWorldPos() const;

    // ---- The end. Once all that a turn has sent on its way is there, the level is won, lost, or goes on.
    void checkGameOver(float seconds);
    void gameOver();
    void arriveNow();  // nothing is waited for any longer
    void leave();
    virtual void openOver(float delay, const std::string& key);
    void playTilesOver();
    void onLvlFinish();
    void onLvlFailed();
    void onLvlQuit();
    void onLvlReplay();
    void quickFinishForDebug();

private:
    // Construction.
    void readLevel();
    void scaleGoals();
    void initLayout();
    void leaveScreen();
    void startFromLvlData();
    void startGuide();
    void startTishi();
    void createLvlSpecies();
    void onLvlBegin();
    bool reportsLevel() const;

    // The stored game.
    bool isStateWanted(const json11::Json& state) const;
    bool hasSameGoals(const json11::Json& state) const;  // else the level has been changed since
    void startFromStateData(const json11::Json& state);
    void landStoredTiles();
    void restorePhases(const json11::Json& state) const;
    void restoreShape(int slot, const json11::Json& stored);

    // Tiles.
    void forEachTile(const std::function<void(engine::Vec2 cell, CVexaTileLv* tile)>& visitor) const;
    void showLandingSoon();

    // Goals.
    struct GoalCandidates;
    GoalCandidates findGoalCandidates() const;
    int getAppearGoalElement() const;        // for a shape of the dealing layer; 0 for none
    int getAppearGoalElement(bool forDeal);  // for one of the board's; else a special tile may appear
    bool doesSpecialTileAppear(bool anyPresent);
    bool areStoredGoalsShown() const;
    void showStoredGoals();

    // Deals.
    void createShape(CVexaShapeLvParams params);
    void createGuideShpae(int slot, size_t entry);
    void dealGuideShapes();
    void checkGuideStep();
    void startDealing(bool isStored);
    bool isDieLeaving() const;
    void dealOnceLeft(float seconds);
    void showNewShapes();
    std::vector<std::vector<int>> takeDealList();
    bool showOnlyPlace();  // if there is just one

    // The hand.
    engine::Node* slotNode(int slot) const override;
    bool mayPickUp() const override;
    void onFingerDown(engine::Touch* touch) override;
    void onFingerUp() override;
    void showLanding(TrayShape* held, const block3dSorbInfo& landing) override;
    void showClearing(const ErasePreview& lines, const CVexaShapeLv* shape);
    void onLetGo(TrayShape* shape, bool lands, float seconds) override;
    void placeShape(TrayShape* held, const block3dSorbInfo& landing) override;
    bool showsTips() const override;
    std::string getHintImage() const override;

    // Clears.
    struct Cleared {
        int lines = 0;
        float delay = 0;  // until the last tile goes
        int normalTiles = 0;
    };
    Cleared clearFullLines(const std::vector<engine::Vec2>& cells, const std::vector<int>& types);
    Cleared eraseLines(const ErasePreview& preview);
    void landTiles(const std::vector<engine::Vec2>& cells, const std::vector<int>& types);
    void playMagnetLine(const EraseObj& line);
    void letTilesReact();
    void closeCannons();  // when there are enough balls
    void _addScoreFlowLabel(engine::Vec2 worldPoint, int add, int lines);
    bool changeANormalTileToBomb();
    void createASpecialTileToBlankPos();

    // The end.
    void waitForFlights();
    void endTurn(float delay, int lines);
    void onCheckEraseEndByShapeSystem(float delay);
    void onCheckEraseEndByNormal(float delay, int lines);
    void goOn(float seconds);
    void decideEnd(float seconds);
    void countEnd();
    bool isStuck() const;  // no dealt shape fits
    void showSuccess();
    void autoTishi(float seconds);

    CVexaBoardLvParams _params;
    LevelScreen* _gameLayer;
    engine::WeakPtr<engine::Node> _tileLayer, _flyLayer, _effectLayer;
    bool _hasLeft = false;  // nothing of the board is left on the screen

    // ---- The level.
    int _level;
    std::string _levelFileName;
    sLvlCfgLv _lvlCfg;        // what is played; its goals as they are shown
    sLvlCfgLv _lvlCfgOrigin;  // as the level began
    sLvlCfgLv _lvlCfgState;   // its goals as they are stored
    MapCfgLv _mapCfg;
    float _layerScale = 1;  // also that of a shape in the hand
    TileMangers _tileManagers;
    const std::vector<patternItemLv>& _patterns;

    // ---- The game in numbers, by their names in the stored game.
    int lvl = 1;        // reached by the score
    int lastScore = 0;  // that level began above it
    int armScore;       // the next one begins above it
    int score = 0;
    int step = 0;  // turns
    bool over = false, finish = false, newRecord = false;

    int _wave = 0;           // deals of the dealing layer
    int64_t _startTime = 0;  // milliseconds; moved back by the time played before
    int _highScore = 0;
    int _specialCountdown = -1;  // placements until a special tile; -1: not drawn

    // ---- Deals.
    std::vector<std::vector<int>> _dealList;
    size_t _dealListIdx = 0;
    int _species = 0;                      // patterns in play
    std::map<int, int> _dealGoalElements;  // in the shapes of this deal, by element type

    bool _guideStepReady = false;

    // ---- The last placement, and its clears.
    std::vector<engine::Vec2> _lastPutCells;
    std::vector<int> _lastPutTypes;
    int _lastPutShapeId = 0;
    engine::Vec2 _lastPutTpos;
    engine::Vec2 _eraseCentre;  // in the world
    int _comboCount = 0;        // turns in a row that cleared lines
    int _pendingFlights = 0;
    float _patience = 0;      // seconds that are still waited for what is on its way
    bool _hasEnded = false;   // won, lost or left: nothing ends the level again
    bool _endCounts = false;  // the victory or defeat is reported
};
