#pragma once
// The board of the classic mode, with the shapes that are dealt for it.
//
// A placement adds its tiles and a point for each; full lines clear and score; when the last dealt shape is
// used, new ones come. The shapes are drawn into a node of the screen beside the board: "tray" points are
// that node's, "board" points those of the layer the tiles lie in. A pattern record {-1, id} or {-1, id,
// colour} names a shape: by its global id while the dealing layer deals, else by its place in the list of
// patterns.
//
// The class is written in several files, one a subject.

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Classes/classic/base/CBoard.h"
#include "Classes/classic/board/BoardGame.h"
#include "Classes/classic/board/BoardScreen.h"
#include "Classes/classic/board/CVexaShape.h"
#include "Classes/classic/board/CVexaTile.h"
#include "Classes/classic/board/block3dSorb.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/GameModes.h"
#include "Classes/classic/settings/MapCfg.h"
#include "Classes/classic/solver/DealRanking.h"
#include "Classes/classic/solver/ShapeOrders.h"
#include "Classes/dealing/GameRecords.h"
#include "engine/drawing/ClippingNode.h"
#include "engine/events/Touch.h"
#include "ui/core/CDataJsonSer.h"

class CVexaBoard : public CBoard, public CDataJsonSer {
public:
    // Goes on with the stored game, or begins one: when `restart` says so, nothing is stored, or that game is
    // over. Only a normal game is stored; the others begin with `savedState`.
    CVexaBoard(BoardScreen* screen, bool restart, int playerLevel, int boardType, eGameMode gameMode,
               eLogMode logMode, const json11::Json& savedState = {});
    ~CVexaBoard() override;
    void cleanup() override;

    // ---- The game so far.
    const BoardGame& getGame() const { return game; }
    const HighScore& getHigh() const { return high; }
    int getHighScore() const { return high.score; }
    int getWave() const { return game.wave; }
    int getTimeUsed() const;                              // seconds played
    float getLvlUpProgress() const;                       // percent of the way to the next level
    int getPlayerLevel() const { return playerLevel; }    // the number of the player's game, from 1
    int getSpeciesCount() const { return speciesCount; }  // patterns that the board's own dealer may use
    eLogMode getLogMode() const { return logMode; }
    const MapCfg& getLayout() const { return layout; }
    const std::vector<engine::RefPtr<CVexaShape>>& getShapes() const {
        return shapes;
    }  // null: an empty slot
    sGameInfo getGameInfo() const;
    int getBoardTileTotal() const;
    int getBlankTileCount() const;

    // ---- Names in the stores, and in reports.
    std::string getGameProfileKey() const;
    std::string getHighScoreProfileKey() const;
    std::string getLeaderBoardKey() const;
    std::string getLvlType(int kind) const;
    static bool isSkipLevel(int level);  // no debug information is kept for it

    // ---- The stored game.
    json11::Json getStateData() const;
    void saveWhenAppTerminate();  // not in the middle of a guide level, which begins anew

    // ---- Tiles.
    std::pair<CVexaTile*, float> createTile(engine::Vec2 cell, int value, bool animate);  // and its seconds
    void resetBoardTiles2Normal();
    float disappearTileAt(engine::Vec2 cell, int order, eDir dir, float delay);  // the delay with its order's
    void disappearTileNoAniAt(engine::Vec2 cell);
    void removeAllTiles() override;
    engine::Color4 getTileColor(const std::string& name) const;
    std::string getTileImg(const std::string& name) const;
    const std::string& getBkImage() const { return bkImage; }
    const std::string& getShadowImage() const { return shadowImage; }
    void updateBkTilesColor();  // after a change of colours

    // ---- Touches. Only a touch that picked up a shape goes on.
    virtual bool onTouchBegan(engine::Touch* touch);
    void onTouchMoved(engine::Touch* touch);
    void onTouchEnded(engine::Touch* touch);
    void onTouchCancelled(engine::Touch* touch);

    bool isDragging() const { return drag.slot != -1; }

    // ---- The steps of a drag. Replays and the automatic play take them too.
    void _shapeBeginMove(int slot);
    void _shapeMoving(engine::Vec2 trayPoint);
    void _shapeMoveBack(CVexaShape* shape, std::function<void()> done);
    bool dealPutShape(CVexaShape* shape, std::function<void()> done);  // false: it does not fit there
    engine::Vec2 getCurPt() const;          // in the tray; (-1, -1) without a shape in the hand
    engine::Vec2 getDragShapeTpos() const;  // the cell that it would land on, or (-1, -1)
    void resetShapePos(engine::Vec2 trayPoint);
    engine::Vec2 getShapePlayerPos(engine::Vec2 cell) const;  // on the board; about where a player lets go
    engine::Vec2 getArmPutPos(engine::Vec2 a, engine::Vec2 b) const { return a + b; }
    void shapeFollowMove();  // the shapes close up to the left

    // ---- Full lines.
    using EraseObj = ::EraseObj;
    FullLines getEraseStatic(const std::vector<engine::Vec2>& cells) const;
    static bool posInEraseRange(engine::Vec2 cell, const FullLines& lines) { return lines.contains(cell); }

    // Clears what the last placement has filled, scores, and asks for new shapes. Score and effects start
    // from the point in the world; tiles leave after the delay.
    void checkErases(engine::Vec2 worldPoint, float baseDelay);

    struct Gain {
        bool levelUp = false;
        int score = 0;
        bool flag = false;
    };
    Gain addScoreKernal(int add, bool flag);
    void updateScoreUI(const Gain& gain);
    void doubleDebugScore() { debugScoreFactor *= 2; }  // for developers
    int getDebugScoreFactor() const { return debugScoreFactor; }

    void showFlashBig();  // a light runs over the tiles
    void stopFlashBig();

    // ---- New shapes. Both do nothing and give false while a shape is left.
    bool checkRefreshShapesByShapeSystem(bool relive);
    bool checkRefreshShapesByNormal(bool relive, const Deal& forced);
    bool shouldRefreshShape() const;

    // The dealing layer's answer, with global ids. One that this board does not wait for is dropped; in place
    // of one without shapes the board deals by itself.
    void onDealAnswer(bool solvable, const std::vector<int>& ids);
    void refreshShapes(const std::vector<int>& ids);
    void onShapeRefreshEndByStrategy();

    void relives();
    void rebornCanEraseShapes(bool trash);
    void removeAllShapes();
    void removeShapeByIdx(int slot);
    void createShape(int slot, const std::vector<int>& pattern, int type);  // -1: without its entrance

    struct PatternShape {
        std::vector<engine::Vec2> cells;
        int color = 1;
    };
    PatternShape getPattern(const std::vector<int>& record) const;
    virtual Deal getRefreshPatterns();

    // ---- Where shapes fit. A placement is a shape's cells with the board's cell for the top left of its
    // grid.
    using PutInfo = std::pair<std::vector<engine::Vec2>, engine::Vec2>;
    std::vector<PutInfo> getPutInfoArr(bool all) const;  // else two at most
    bool isCanPutOfPosArr(const std::vector<engine::Vec2>& cells) const;
    std::vector<bool> getShapesCanPutInfo() const;  // by slot
    void checkShapesCanPut();                       // shapes without a place are dimmed
    bool beShapePatternsCanSolve(const Deal& records, int* solves, int* eraseCount, int* maxErase,
                                 int unused) const;

    // ---- Hints: the only place of a shape lights up.
    std::optional<PutInfo> getPutInfo(int slot) const;
    struct FewPlaces {
        PutInfo last;
        int count = 0;  // 3 for more
    };
    FewPlaces getPutTwoMutexInfo(int slot) const;
    void showTipPoses(const PutInfo& place);
    void clearTipInfo();
    void ctrlTipLayerVisible(bool visible);
    void setDragShapeVisibleAfterCanPut(bool visible);

    // ---- Guide levels.
    void startGuideByCfg(const sGuideLvlCfg& level);
    int getNextShapeOpIdx() const;             // the slot to play from; -1 at the end
    engine::Vec2 getNextShapeArmTpos() const;  // and the cell to play to
    void gotoNextShapeOp() { ++guide.step; }
    void onNextGuide(float delay);
    bool isGuiding() const { return guide.running; }
    bool isNormalMode() const { return gameMode == eGameModeNormal; }

    // ---- The end.
    void checkGameOver(bool countStep);
    void gameOver(int kind);
    void endByDebug();  // as if no shape fitted
    void onLvlFinish(CVexaBoardFailReason reason);
    void onLvlFinishByRelive(CVexaBoardFailReason reason);
    virtual void checkedGameWillOver() {}  // a replay goes on here after a relive
    virtual void openOver(float delay, const std::string& key);
    void playTilesOver();
    void playTilesRelive();

    // ---- The log of a recorded game.
    bool isRecording() const { return log.recording; }
    Record* getRecord() const { return log.record.get(); }
    void saveRecordDataTest() const;  // for the screen that plays against a record

    // ---- The solver. An empty list of shapes stands for those dealt now.
    std::vector<sSolveInfo> getSolves(const std::vector<CVexaShape2>& shapes, int unused,
                                      bool threaded) const;
    bool curBoardCanSolve(std::vector<CVexaShape2> shapes, int* solves, int* eraseCount, int* maxErase,
                          int unused) const;
    Deal getPatternsByLvl(int level, int* candidates);
    Deal getHardEasyPatterns(int tries, int rank, int* candidates, bool easy, int unused);
    Deal getMaxTilePattern(int draws);
    Deal getMaxTilesPatterns(int draws, int unused);
    void analysisCurBoard();
    std::vector<PutInfo> getABestPutInfo() const;
    bool autoPutCurShapes();

protected:
    BoardScreen* const screen;
    const int playerLevel;
    const int boardType;
    const eGameMode gameMode;
    const eLogMode logMode;

    MapCfg layout;
    const std::vector<patternItem>& patterns;  // of the board type
    bool useShapeSystem = false;               // the dealing layer deals
    int speciesCount = 0;
    float boardScale = 1;  // also that of a shape in the hand
    float shapeScale = 1;  // of a shape in its slot

    BoardGame game;
    HighScore high;
    BoardDrag drag;
    BoardPlacement placed;  // the last one
    BoardGuide guide;
    BoardDealer dealer;
    BoardLog log;
    BoardFeedback feedback;
    std::vector<engine::RefPtr<CVexaShape>> shapes;

private:
    friend class CVexaShape;
    friend class CVexaTile;

    // Construction.
    void cachePatterns() const;
    void initTipLayer();
    void initFlashClip();
    void createBeginTiles();
    void startFromStateData(const json11::Json& state);
    void startNewGame();
    void startDealing();
    void leaveScreen();
    void loadHighScore();
    void saveHighScore() const;
    void startTishi();
    void onLvlBegin();
    QCoreLayer* layer() const { return screen->getScreenLayer(); }
    engine::Node* slotNode(int slot) const;
    int validTileValue(int value) const;  // a random one in place of a wrong one
    void forEachVexaTile(const std::function<void(CVexaTile* tile)>& visitor) const;
    std::string colorInHand(const std::string& name) const;
    bool isPattern(const std::vector<int>& record) const;
    int getHighLvlFromHighScore() const;
    void createLvlSpecies();

    // Guide levels and the end.
    void dealGuideShapes();
    bool isLastGuideLevel() const;
    void checkNextGuide();
    CPlayerStat::sLvlStat getStatistics() const;
    void reportFinish() const;
    void reportDebugInfo() const;
    void reportEarlyGames();
    void markHighScores() const;

    // Drags.
    CVexaShape* draggedShape() const;
    int touchedSlot(const engine::Touch* touch) const;
    std::shared_ptr<block3dSorbInfo> findLanding(const CVexaShape* shape, engine::Vec2 trayPoint) const;
    void showLanding(CVexaShape* shape, const block3dSorbInfo& landing);
    void hideLanding(CVexaShape* shape);
    void showClearing(const FullLines& full);
    engine::Vec2 middleOfClear(const FullLines& full) const;
    engine::Vec2 trayPointOf(engine::Vec2 boardPoint) const;
    void placeShape(CVexaShape* shape, engine::Vec2 cell);
    void recordShapeMove(const CVexaShape* shape, int result);
    void recordDeal(const Deal& records);
    void startLog(bool restart, const json11::Json& state);
    void recordPath(const CVexaShape* shape);

    // Clears.
    float removeLines(const FullLines& lines, float baseDelay);
    int scoreOfLines(int lines);
    int withDebugFactor(int score) const { return score * debugScoreFactor; }
    void onCheckEraseEndByNormal(float& endTime, int lines);
    void onCheckEraseEndByShapeSystem(float endTime);
    void updateOverFlag();
    void endIfNoneFits();
    void checkGameOverLater(float delay, bool countStep);
    void _addScoreFlowLabel(engine::Vec2 worldPoint, int add);
    void showScoreArrived(const Gain& gain);
    void shakeAni(engine::Vec2 cell, eDir dir, int order);
    void autoTishi(float seconds);
    void showFeedback(int score, engine::Vec2 worldPoint, const std::vector<EraseObj>& cleared);
    bool countFeedbackCombo(bool cleared);

    // Deals.
    struct Draw {
        Deal deal;
        int level = 0;
        int candidates = 0;
    };
    Draw getRefreshPatternsNew(const Deal& forced);
    Draw drawByLevel(int level);
    std::vector<int> getPatternIdx();
    std::vector<int> getPatternIdxQueue();
    Deal drawTested(const Deal& forced);
    Deal drawFitting(const Deal& forced);
    Deal guideDeal();
    bool dealRecorded();
    bool refreshShapesIfNeeded(bool relive, const Deal& forced);
    std::vector<int> dealWithoutAnswer() const;
    void checkSolveInfoAndAutoPlay(const std::vector<int>& ids);
    void playDealByItself(const std::string& pictureName, int solves);
    void saveWaveDbgFile() const;
    void letShapeIn(CVexaShape* shape, engine::Vec2 slotMiddle, int type);

    std::string startStamp;     // seconds since 1970; names files for developers
    int64_t startTime = 0;      // milliseconds; moved back by the time played before
    int64_t lastClearTime = 0;  // milliseconds; 0 until lines were cleared
    float clearEndTime = 0;     // seconds that the last clear still plays, for the deal that follows it
    bool awaitsDeal = false;    // from the dealing layer
    bool hasLeft = false;       // nothing of the board is left on the screen
    bool touchEnabled = true;   // off while the board plays by itself
    int debugScoreFactor = 1;
    std::string gameKey, highScoreKey;
    std::string bkImage, hintImage, shadowImage;

    engine::Node* shapeParent = nullptr;  // the screen's
    engine::Node* tipLayer = nullptr;
    engine::Node* flashClip = nullptr;
    engine::Sprite* flashLight = nullptr;
    engine::DrawNode* flashStencil = nullptr;
    std::vector<engine::Sprite*> hintSprites;

    struct WaveDump {
        std::vector<std::vector<std::vector<int>>> boards;
        std::vector<std::vector<int>> shapes;
    };
    WaveDump waveDump;
};
