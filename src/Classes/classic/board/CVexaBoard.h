#pragma once
// The board of the classic mode, with the shapes that are dealt for it.
//
// A placement adds its tiles and a point for each; full lines clear and score; when the last dealt shape is
// used, new ones come.
//
// The class is written in several files, one a subject.

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Classes/classic/board/BoardFeedback.h"
#include "Classes/classic/board/BoardLog.h"
#include "Classes/classic/board/CVexaTile.h"
#include "Classes/classic/board/DealerBoard.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/GameModes.h"
#include "Classes/dealing/GameRecords.h"
#include "engine/drawing/ClippingNode.h"
#include "ui/core/CDataJsonSer.h"

class CVexaBoard : public DealerBoard, public CDataJsonSer {
public:
    // Goes on with the stored game, or begins one: when `restart` says so, nothing is stored, or that game is
    // over. Only a normal game is stored; the others begin with `savedState`.
    CVexaBoard(BoardScreen* screen, bool restart, int playerLevel, int boardType, eGameMode gameMode,
               eLogMode logMode, const json11::Json& savedState = {});
    ~CVexaBoard() override;
    void cleanup() override;

    // ---- The game so far.
    int getHighScore() const { return high.score; }
    int getWave() const { return game.wave; }
    int getTimeUsed() const;                            // seconds played
    float getLvlUpProgress() const;                     // percent of the way to the next level
    int getPlayerLevel() const { return playerLevel; }  // the number of the player's game, from 1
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
    // The program may be killed at any moment, so the game is stored whenever it has changed: as it is once
    // the last placement's lines are gone. It is over there when its end has been counted; until then a lost
    // game goes on to its end.
    json11::Json getStateData() const;
    void saveWhenAppTerminate();  // not in the middle of a guide level, which begins anew

    // ---- Tiles.
    std::pair<CVexaTile*, float> createTile(engine::Vec2 cell, int value, bool animate);  // and its seconds
    void resetBoardTiles2Normal() override;
    float disappearTileAt(engine::Vec2 cell, int order, eDir dir, float delay);  // the delay with its order's
    void disappearTileNoAniAt(engine::Vec2 cell);
    void removeAllTiles() override;
    engine::Color4 getTileColor(const std::string& name) const;
    std::string getTileImg(const std::string& name) const;
    const std::string& getBkImage() const { return bkImage; }
    const std::string& getShadowImage() const { return shadowImage; }
    void updateBkTilesColor();  // after a change of colours
    int getPlacedColor() const { return placed.color; }
    float getShapeScale() const { return shapeScale; }  // in its slot

    // ---- The hand, with what the screen and the log make of it.
    void onTouchMoved(engine::Touch* touch) override;
    void _shapeBeginMove(int slot) override;
    void recordShapeMove(const TrayShape* shape, int result);
    void shapeFollowMove();  // the shapes close up to the left

    // ---- Full lines, once some cells are filled. They may hold tiles already.
    using EraseObj = ::EraseObj;
    FullLines getEraseStatic(const std::vector<engine::Vec2>& filled) const;
    static bool posInEraseRange(engine::Vec2 cell, const FullLines& lines) { return lines.contains(cell); }

    // Clears what the last placement has filled, scores, and asks for new shapes. Score and effects start
    // from the point in the world; tiles leave after the delay.
    void checkErases(engine::Vec2 worldPoint, float baseDelay);

    void addScoreKernal(int add);
    void updateScoreUI() { screen->updateScore(); }
    void onScoreArrived();  // points that flew to the screen's score
    void pause() override;  // the flying points, too
    void resume() override;
    void doubleDebugScore() { debugScoreFactor *= 2; }  // for developers
    int getDebugScoreFactor() const { return debugScoreFactor; }

    void showFlashBig();  // a light runs over the tiles
    void stopFlashBig();

    // ---- New shapes. Both do nothing and give false while a shape is left.
    bool checkRefreshShapesByShapeSystem(bool relive);
    bool checkRefreshShapesByNormal(bool relive, const Deal& forced);

    // The dealing layer's answer, with global ids. One that this board does not wait for is dropped; in place
    // of one without shapes the board deals by itself.
    void onDealAnswer(bool solvable, const std::vector<int>& ids);
    void refreshShapes(const std::vector<int>& ids);
    void onShapeRefreshEndByStrategy();

    void relives();
    void rebornCanEraseShapes(bool trash);
    void createShape(int slot, const std::vector<int>& pattern, int type);  // -1: without its entrance

    // ---- Hints: the only place of a shape lights up.
    std::optional<Placement> getPutInfo(int slot) const;
    struct FewPlaces {
        Placement last;
        int count = 0;  // 3 for more
    };
    FewPlaces getPutTwoMutexInfo(int slot) const;
    void setDragShapeVisibleAfterCanPut(bool visible);

    // ---- Guide levels.
    void startGuideByCfg(const sGuideLvlCfg& level);
    void onNextGuide(float delay);
    bool isGuiding() const { return guide.running; }
    bool isNormalMode() const { return gameMode == eGameModeNormal; }

    // ---- The end.
    void checkGameOver();
    void gameOver(int kind);
    void endByDebug();  // as if no shape fitted
    void onLvlFinish(CVexaBoardFailReason reason);
    void onLvlFinishByRelive(CVexaBoardFailReason reason);
    virtual void checkedGameWillOver() {}  // a replay goes on here after a relive
    virtual void openOver(float delay, const std::string& key);
    void playTilesOver();
    void playTilesRelive();

    // ---- The log of a recorded game.
    const Record* getRecord() const { return log ? &log->record : nullptr; }
    void saveRecordDataTest() const;  // for the screen that plays against a record

protected:
    int playerLevel;
    const int boardType;
    const eGameMode gameMode;
    const eLogMode logMode;

private:
    // Construction.
    void cachePatterns() const;
    void initFlashClip();
    void createBeginTiles();
    void startLog(bool restart, const json11::Json& state);
    void startFromStateData(const json11::Json& state);
    void startNewGame();
    void startDealing();
    void leaveScreen();
    void loadHighScore();
    void saveHighScore();
    void startTishi();
    void onLvlBegin();
    int validTileValue(int value) const;  // a random one in place of a wrong one
    void forEachVexaTile(const std::function<void(CVexaTile* tile)>& visitor) const;
    std::string colorInHand(const std::string& name) const;
    int getHighLvlFromHighScore() const;

    // Guide levels and the end.
    void dealGuideShapes();
    bool isLastGuideLevel() const;
    void checkNextGuide();
    CPlayerStat::sLvlStat getStatistics() const;
    void reportFinish() const;
    void reportDebugInfo() const;
    void reportEarlyGames();
    void markHighScores() const;

    // The hand.
    engine::Node* slotNode(int slot) const override;
    bool mayPickUp() const override;
    bool mayLandAt(engine::Vec2 cell) const override;
    void onFingerDown(engine::Touch* touch) override;
    void onFingerUp() override;
    void showLanding(TrayShape* shape, const block3dSorbInfo& landing) override;
    void onLetGo(TrayShape* shape, bool lands, float seconds) override;
    void placeShape(TrayShape* shape, const block3dSorbInfo& landing) override;
    bool showsTips() const override;
    std::string getHintImage() const override { return hintImage; }
    void showClearing(const FullLines& full);
    engine::Vec2 middleOfClear() const;

    // Clears.
    float removeLines(const FullLines& lines, float baseDelay);
    void countClear(int lines);
    int withDebugFactor(int score) const { return score * debugScoreFactor; }
    void onCheckEraseEndByNormal(float& endTime, int lines);
    void onCheckEraseEndByShapeSystem(float endTime);
    void updateOverFlag();
    void endIfNoneFits();
    void checkGameOverLater(float delay, bool countStep);
    float _addScoreFlowLabel(engine::Vec2 worldPoint, int add);
    void shakeAni(engine::Vec2 cell, eDir dir, int order);
    void autoTishi(float seconds);

    // Deals.
    Deal guideDeal();
    bool dealRecorded();
    bool refreshShapesIfNeeded(bool relive, const Deal& forced);
    std::vector<int> dealWithoutAnswer() const;
    void letShapeIn(CVexaShape* shape, engine::Vec2 slotMiddle, int type);
    void checkSolveInfoAndAutoPlay(const std::vector<int>& ids);
    void playDealByItself(const std::string& pictureName, int solves);
    void saveWaveDbgFile() const;

    float boardScale = 1;  // also that of a shape in the hand
    float shapeScale = 1;
    BoardPlacement placed;
    BoardGuide guide;
    std::optional<BoardLog> log;  // of a game that is recorded
    BoardFeedback feedback;

    std::string startStamp;     // seconds since 1970; names files for developers
    int64_t startTime = 0;      // milliseconds; moved back by the time played before
    int64_t lastClearTime = 0;  // milliseconds; 0 until lines were cleared
    float clearEndTime = 0;     // seconds that the last clear still plays, for the deal that follows it
    bool awaitsDeal = false;    // from the dealing layer
    bool stepIsDue = false;     // with the next check for the end of the game
    bool endCounts = false;     // the game's end is in the player's statistics
    bool hasLeft = false;       // nothing of the board is left on the screen
    bool touchEnabled = true;   // off while the board plays by itself
    int debugScoreFactor = 1;
    std::string gameKey, highScoreKey;
    std::string bkImage, hintImage, shadowImage;

    engine::RefPtr<engine::Node> flyLayer;  // over the screen, for points on their way to the score
    engine::Node* flashClip = nullptr;
    engine::Sprite* flashLight = nullptr;
    engine::DrawNode* flashStencil = nullptr;

    struct WaveDump {
        std::vector<std::vector<std::vector<int>>> boards;
        std::vector<std::vector<int>> shapes;
    };
    WaveDump waveDump;
};
