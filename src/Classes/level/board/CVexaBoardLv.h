#pragma once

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

// What a board is made with. Only the board may use the tile, fly and effect layers: when it ends, it removes
// all that is in them.
struct CVexaBoardLvParams {
    LevelScreen* gameLayer = nullptr;
    engine::Node* tileLayer = nullptr;
    engine::Sprite* boardBk = nullptr;
    std::vector<engine::Node*> slotTouchNodes;  // for each slot, the node that the player touches
    engine::Node* shapeLayer = nullptr;
    engine::Node* flyLayer = nullptr;     // holds tiles that fly onto the board
    engine::Node* effectLayer = nullptr;  // holds tiles that leave the board, and effects
    std::string levelFile;
    std::string rootFile;  // the file that lists the levels of the journey
    int levelId = 4;
    bool replay = false;     // the level begins anew, even if a stored game could go on
    bool nextLevel = false;  // the level begins anew as well, because the player has won the one before
    bool skipGuide = true;
};

// The board of a level, with its goals and the shapes that are dealt for it. Levels come from
// block3dLevelHelper or from the theme. A level that the player leaves is stored, and goes on when it is
// opened again.
//
// When a shape is placed, its cells become tiles, full lines are cleared, and special tiles react. Then the
// next turn begins, or the level ends. A shape is named by {-1, shape id}. Shapes are drawn in the shape
// layer, tiles in the tile layer.
class CVexaBoardLv : public CBoardNN, public CDataJsonSer {
public:
    using EraseObj = EraseObjLv;

    explicit CVexaBoardLv(const CVexaBoardLvParams& params);
    ~CVexaBoardLv() override;
    void cleanup() override;

    // ---- What tiles and shapes need of the board.

    LevelScreen* getScreen() const { return _gameLayer; }
    const LevelServices& getServices() const { return *_gameLayer->services; }
    // Returns the screen's theme. If the screen has none, returns a theme that does nothing.
    BlockBaseAni& getTheme() const;
    blockBaseSkin& getSkin() const { return *_gameLayer->skin; }
    engine::Node* getEffectLayer() const { return _effectLayer; }
    const MapCfgLv& getMapCfg() const { return _mapCfg; }
    int getHiddenValue() const { return _mapCfg.startTileValue; }  // the value of invisible tiles
    // The shape in each slot; null: the slot is empty.
    std::vector<CVexaShapeLv*> getShapes() const { return shapesAs<CVexaShapeLv>(); }

    // ---- The level, the score and the state of the game.

    std::string getLevelFile() const { return _levelFileName; }
    int getLevel() const { return _level; }
    int getScore() const { return score; }
    int getHighScore() const { return _highScore; }
    int getHighLvlFromHighScore() const;
    bool isNewRecord() const { return newRecord; }
    bool isOver() const { return over; }        // whether the level is lost
    bool isFinished() const { return finish; }  // whether all goals are reached
    bool isGuiding() const { return _lvlCfg.guideRead != 0; }
    int getWave() const { return _wave; }
    int getTimeUsed() const;  // seconds played, including the time in the background
    // Returns for how many seconds this board has been running. It stands still while a house ad is shown.
    double getAge() const { return _age; }
    int getBlankTileCount() const;
    int getBoardTileTotal() const { return tilesNum(); }
    sGameInfo getGameInfo() const;
    float getLvlUpProgress() const;  // how much of the way to the next score level is done, in percent

    // ---- The stored game. The program may be killed at any moment, so the game is stored after each change.
    // Tiles that are just being cleared are left out. A victory or defeat is stored only after it was
    // reported: if the program is killed before, the level ends once more when it is opened. Guide levels are
    // not stored.

    json11::Json getStateData() const;
    void saveWhenAppTerminate();
    // Stores the game in the next frame, once for all tiles that have changed by then.
    void saveSoon();

    // ---- Tiles.

    // Makes a tile on the board. Returns null when the type has no tile, or when the cell is taken or outside
    // the board. `params` is the initial state of some kinds of tiles.
    CVexaTileLv* createTile(engine::Vec2 cell, int type, bool animated,
                            const std::vector<int>& params = {0, 1, 2, 3});
    CVexaTileLv* createMyBlockTile(engine::Vec2 cell, const std::string& elementName);
    CVexaTileLv* levelTileAt(engine::Vec2 cell) const { return static_cast<CVexaTileLv*>(tileAt(cell)); }
    void insertTile(CEntity* tile, engine::Vec2 unused = {-1, -1}) override;
    void removeTile(CEntity* tile) override;
    // Returns the list of all tiles of this type, or null for a type that has no list.
    CSameTileManger* mangerOf(int type) const;
    template <class Manger>
    Manger* manger() const {
        return static_cast<Manger*>(mangerOf(Manger::type));
    }
    void resetBoardTiles2Normal() override;
    // The drawing order of a tile in this cell; higher for cells nearer to the middle.
    int getTileZorder(engine::Vec2 cell) const;
    std::string getTileImg(engine::Vec2 cell, int type, eTileStatusLv status) const;
    std::string getTileImgShape(engine::Vec2 cell, int type, eTileStatusLv status) const;
    void updateAroundTileSplitShadow(const CVexaTileLv* tile);
    engine::Node* playEfxAtTpos(const std::string& file, const std::string& animation, engine::Vec2 cell,
                                bool onEffectLayer, std::function<void()> done);
    void shakeAni(engine::Vec2 cell, eDir dir, int strength);

    // ---- Geometry.

    bool beValidLoc(engine::Vec2 cell) const;  // whether a cell is on the board or up to 4 cells beside it
    engine::Vec2 getPosInBoardRge(engine::Vec2& cell, int& dx, int& dy) const;
    engine::Vec2 bigMpTpos2Mp88(engine::Vec2 cell) const;
    int getBoardTileValue(engine::Vec2& cell) const;

    // ---- Goals. There are two counts of what is left of a goal. The stored count (`save` is true) changes
    // at once, the shown one (`save` is false) when the collected item has reached the goal's picture.
    // Element types with the same name share a goal.

    // Returns the name of each goal, and how much the player must still collect according to the screen.
    const std::vector<std::pair<std::string, int>>& getGoals() const { return _lvlCfg.goals; }
    int getIdxOfGoal(int type) const;  // the index in getGoals of the goal that the type counts for; -1: none
    bool hasGoalOfType(int type) const { return getIdxOfGoal(type) >= 0; }
    // With `save`, returns how much of the type's goal is still to be collected. Without it, returns the
    // whole amount of the goal.
    int getNum2Goal(int type, bool save) const;
    // Subtracts a collected amount from what is left of the type's goal. There are two counts of that: if
    // `save` is true, the stored one changes, otherwise the shown one. Returns true when the changed count
    // has reached 0, or when the type has no goal.
    bool goalAchieved(int type, int amount, bool save);
    bool checkGameFinished(bool save) const;
    // Returns where the screen shows the type's goal, as a point of the tile layer. Returns `fallback` if the
    // type has no goal.
    engine::Vec2 getGoalPosition(int type, engine::Vec2 fallback) const;
    engine::Vec2 getGoalWorldPosition(int type, engine::Vec2 fallback) const;
    void play_achievedTargetGoalCount_ani(int type, int amount, engine::Vec2 worldPoint);
    int getProgressTotal() const;  // how much of all goals together is collected, in percent

    // ---- Touches: the player picks up, drags and drops a shape.

    // Picks up the touched shape. If no shape is touched, shakes the touched tile.
    bool onTouchBegan(engine::Touch* touch) override;
    void onTouchMoved(engine::Touch* touch) override;
    // Drops the held shape. If no shape is held, shakes the touched tile.
    void onTouchEnded(engine::Touch* touch) override;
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

    // ---- What happens after a placement: lines are cleared, and special tiles react.

    void checkErases();
    // Hits the tile in this cell. Returns the seconds until the tile disappears, if the hit removes it.
    // `hits` collects the tiles that a line has hit, so that the line hits a large tile only once. Pass an
    // empty set for each new line.
    float disappearTileAt(engine::Vec2 cell, int step, bool magnetLine, std::set<const CVexaTileLv*>& hits);
    // Announces a tile that flies onto the board. The level waits for such tiles before it ends, but only a
    // few seconds.
    void addOverCheckLock() { ++_pendingFlights; }
    void dropOverCheckLock() { --_pendingFlights; }  // ends the wait for a tile that will not arrive
    void dealTileArrivedAndCheckErase(CVexaTileLv* tile);
    void dealBallArrived(CVexaTileLv* ball);
    void dealDiceArrived(CVexaTileLv* dice);
    bool beCurBoardBallEnough() const;
    engine::Vec2 getABlankTpos() const;  // a random empty cell; (-1, -1) on a full board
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

    // ---- The end of the level. After each turn the board waits, at most a few seconds, until no tile and no
    // collected item is flying any more. Then it decides whether the level is won, lost or goes on.

    void checkGameOver(float seconds);
    void gameOver();
    // Decides at once whether the level has ended, without waiting for flying tiles and items.
    void arriveNow();
    void leave();
    virtual void openOver(float delay, const std::string& key);
    void playTilesOver();
    void onLvlFinish();
    void onLvlFailed();
    void onLvlQuit();
    void onLvlReplay();
    void quickFinishForDebug();

private:
    // ---- Construction.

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

    // ---- The stored game.

    bool isStateWanted(const json11::Json& state) const;
    // Returns whether the stored game has goals of the same names as the level, in the same order.
    bool hasSameGoals(const json11::Json& state) const;
    void startFromStateData(const json11::Json& state);
    void landStoredTiles();
    void restorePhases(const json11::Json& state) const;
    void restoreShape(int slot, const json11::Json& stored);

    // ---- Tiles.

    void forEachTile(const std::function<void(engine::Vec2 cell, CVexaTileLv* tile)>& visitor) const;
    void showLandingSoon();

    // ---- Goals.

    struct GoalCandidates;
    GoalCandidates findGoalCandidates() const;
    // Chooses the element that a shape from the dealing layer brings for a goal. Returns its type, or 0 for
    // none.
    int getAppearGoalElement() const;
    // With `forDeal`, returns the type of the goal element that a new shape brings, or 0 for none. This is
    // used for shapes that the board itself deals. Without `forDeal`, may put a special tile on the board,
    // and returns 0.
    int getAppearGoalElement(bool forDeal);
    bool doesSpecialTileAppear(bool anyPresent);
    bool areStoredGoalsShown() const;
    void showStoredGoals();

    // ---- Deals.

    void createShape(CVexaShapeLvParams params);
    void createGuideShpae(int slot, size_t entry);
    void dealGuideShapes();
    void checkGuideStep();
    void startDealing(bool isStored);
    bool isDieLeaving() const;
    void dealOnceLeft(float seconds);
    void showNewShapes();
    std::vector<std::vector<int>> takeDealList();
    // If there is only one place where any of the dealt shapes fits, shows that place and returns true.
    bool showOnlyPlace();

    // ---- Touches: the player picks up, drags and drops a shape.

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

    // ---- Clearing lines.

    struct Cleared {
        int lines = 0;
        float delay = 0;  // seconds until the last tile disappears
        int normalTiles = 0;
    };
    Cleared clearFullLines(const std::vector<engine::Vec2>& cells, const std::vector<int>& types);
    Cleared eraseLines(const ErasePreview& preview);
    void landTiles(const std::vector<engine::Vec2>& cells, const std::vector<int>& types);
    void playMagnetLine(const EraseObj& line);
    void letTilesReact();
    void closeCannons();  // closes all cannons if the board has enough balls for the goal
    void _addScoreFlowLabel(engine::Vec2 worldPoint, int add, int lines);
    bool changeANormalTileToBomb();
    void createASpecialTileToBlankPos();

    // ---- The end of a turn, and of the level.

    void waitForFlights();
    void endTurn(float delay, int lines);
    void onCheckEraseEndByShapeSystem(float delay);
    void onCheckEraseEndByNormal(float delay, int lines);
    void goOn(float seconds);
    void decideEnd(float seconds);
    void countEnd();
    bool isStuck() const;  // true when the player cannot place any shape, and no new ones come
    void showSuccess();
    void autoTishi(float seconds);

    CVexaBoardLvParams _params;
    LevelScreen* _gameLayer;
    engine::WeakPtr<engine::Node> _tileLayer, _flyLayer, _effectLayer;
    bool _hasLeft = false;  // the board has already taken everything off the screen

    // ---- The level.

    int _level;
    std::string _levelFileName;
    sLvlCfgLv _lvlCfg;        // the level; its goals hold the amounts that the screen shows as left
    sLvlCfgLv _lvlCfgOrigin;  // the level as it began
    // The level; its goals already leave out collected items that are still flying.
    sLvlCfgLv _lvlCfgState;
    MapCfgLv _mapCfg;
    float _layerScale = 1;  // the scale of the board, and of a shape that is dragged
    TileMangers _tileManagers;
    const std::vector<patternItemLv>& _patterns;

    // ---- The state of the game. These names are also used in the stored game.

    int lvl = 1;        // the score level that the player has reached
    int lastScore = 0;  // the score at which the present score level began
    int armScore;       // the score above which the next score level begins
    int score = 0;
    int step = 0;  // number of turns so far; a deal that comes after the end of a turn counts as a turn
    bool over = false, finish = false, newRecord = false;

    int _wave = 0;  // how many times the dealing layer has answered a request for shapes
    // The moment, in milliseconds since 1970, from which the time played is counted.
    int64_t _startTime = 0;
    double _age = 0;
    int _highScore = 0;
    int _specialCountdown = -1;  // placements until a special tile comes; -1: the number is not chosen yet

    // ---- Deals.

    std::vector<std::vector<int>> _dealList;
    size_t _dealListIdx = 0;
    int _species = 0;                      // from how many shapes of the catalogue the board chooses
    std::map<int, int> _dealGoalElements;  // how many elements of each type the board's last deal has brought

    bool _guideStepReady = false;

    // ---- The last placement, and the end of the turn.

    std::vector<engine::Vec2> _lastPutCells;
    std::vector<int> _lastPutTypes;
    int _lastPutShapeId = 0;
    engine::Vec2 _lastPutTpos;
    // The middle of the new tiles that completed the last cleared lines, as a point of the world.
    engine::Vec2 _eraseCentre;
    int _comboCount = 0;      // turns in a row that cleared lines
    int _pendingFlights = 0;  // tiles that are on their way onto the board
    float _patience = 0;      // for how many more seconds the level waits for flying tiles before it ends
    bool _hasEnded = false;   // the level was won, lost or left, and cannot end again
    bool _endCounts = false;  // the victory or defeat is final, and is stored
};
