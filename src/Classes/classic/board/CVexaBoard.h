#pragma once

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

// The board of the classic mode, with the shapes that are dealt for it. Each tile of a placed shape earns a
// point. Full lines are cleared and earn more. When the last dealt shape has been placed, new ones come.
class CVexaBoard : public DealerBoard, public CDataJsonSer {
public:
    // Goes on with a game: in the normal log mode with the stored one, in other log modes with `savedState`.
    // Begins a new game if `restart` is true, or if the old game is missing or over.
    CVexaBoard(BoardScreen* screen, bool restart, int playerLevel, int boardType, eGameMode gameMode,
               eLogMode logMode, const json11::Json& savedState = {});
    ~CVexaBoard() override;
    void cleanup() override;

    // ---- The game so far.

    int getHighScore() const { return high.score; }
    int getWave() const { return game.wave; }
    int getTimeUsed() const;         // seconds played, including the time in the background
    float getLvlUpProgress() const;  // percent of the way to the next level
    int getPlayerLevel() const { return playerLevel; }  // which game of the player this is: 1 for the first
    sGameInfo getGameInfo() const;
    int getBoardTileTotal() const;
    int getBlankTileCount() const;

    // ---- Names under which a game is stored and reported.

    std::string getGameProfileKey() const;
    std::string getHighScoreProfileKey() const;
    // Returns an empty text if there is no leaderboard for the board's type and mode. A recorded game may
    // have any mode.
    std::string getLeaderBoardKey() const;
    std::string getLvlType(int kind) const;
    // Returns whether no debug information is reported for the player's game with this number.
    static bool isSkipLevel(int level);

    // ---- The stored game.

    // Returns the game as it is to be stored. Tiles that the last placement clears are left out, even if they
    // are still seen. A lost game is marked as over only once the player's statistics count it. If the
    // program is killed before that, the game ends again after the next start.
    json11::Json getStateData() const;
    // Stores the game, unless it is a replay or a game against a recorded one. Called after each change,
    // because the program may be killed at any moment. In the middle of a guide level nothing is stored, so
    // that the level begins anew.
    void saveWhenAppTerminate();

    // ---- Tiles.

    // Puts a new tile into the cell. Returns the tile and the seconds until it has grown to its full size.
    std::pair<CVexaTile*, float> createTile(engine::Vec2 cell, int value, bool animate);
    void resetBoardTiles2Normal() override;
    // Lets the tile in this cell disappear. Returns the seconds until it begins to do so: `delay` plus the
    // wait for its turn (`order`).
    float disappearTileAt(engine::Vec2 cell, int order, eDir dir, float delay);
    void disappearTileNoAniAt(engine::Vec2 cell);
    void removeAllTiles() override;
    engine::Color4 getTileColor(const std::string& name) const;
    std::string getTileImg(const std::string& name) const;
    const std::string& getBkImage() const { return bkImage; }
    const std::string& getShadowImage() const { return shadowImage; }
    void updateBkTilesColor();  // paints tiles and shapes anew after a change of colours
    int getPlacedColor() const { return placed.color; }
    float getShapeScale() const { return shapeScale; }  // the scale of a shape in its slot

    // ---- The shape in the hand.

    void onTouchMoved(engine::Touch* touch) override;
    void _shapeBeginMove(int slot) override;
    // Adds the move to the log, if the game is recorded. `result` is 0 when the shape flies back, else 1.
    void recordShapeMove(const TrayShape* shape, int result);
    void shapeFollowMove();  // moves the shapes to the left, into empty slots

    // ---- Full lines.

    using EraseObj = ::EraseObj;
    // Returns the lines that are full once these cells are filled. The cells may already hold tiles.
    FullLines getEraseStatic(const std::vector<engine::Vec2>& filled) const;
    static bool posInEraseRange(engine::Vec2 cell, const FullLines& lines) { return lines.contains(cell); }

    // Clears the lines that the last placement completed, adds the points, and asks for new shapes if the
    // tray is empty. The effects start from `worldPoint`, a point in the world. The tiles begin to leave
    // after `baseDelay` seconds.
    void checkErases(engine::Vec2 worldPoint, float baseDelay);

    void addScoreKernal(int add);
    void updateScoreUI() { screen->updateScore(); }
    void onScoreArrived();  // called when points that fly to the screen's score arrive there
    void pause() override;  // pauses the board, and the points that fly to the score
    void resume() override;
    void doubleDebugScore() { debugScoreFactor *= 2; }  // for developers: doubles all points from now on
    int getDebugScoreFactor() const { return debugScoreFactor; }

    void showFlashBig();  // lets a beam of light pass over the tiles
    void stopFlashBig();

    // ---- New shapes.

    // Asks the dealing layer for new shapes. Returns false, without asking, while the tray still holds a
    // shape.
    bool checkRefreshShapesByShapeSystem(bool relive);
    // Deals new shapes by the board's own rules, or the deal `forced` if that is not empty. Does nothing and
    // returns false while the tray still holds a shape.
    bool checkRefreshShapesByNormal(bool relive, const Deal& forced);

    // Takes the dealing layer's answer: global ids of shapes. An answer that this board does not wait for is
    // ignored. If the answer is not a complete deal, the board deals by itself.
    void onDealAnswer(bool solvable, const std::vector<int>& ids);
    void refreshShapes(const std::vector<int>& ids);
    void onShapeRefreshEndByStrategy();

    // Lets a game that was over go on with new shapes.
    void relives();
    // Replaces all shapes by new ones. `trash` tells how the player paid: true for coins, false for a watched
    // video.
    void rebornCanEraseShapes(bool trash);
    // Puts a new shape into the slot: at once if `type` is -1, otherwise with an animation.
    void createShape(int slot, const std::vector<int>& pattern, int type);

    // ---- Hints: if a shape fits in only one place, that place lights up.

    // Returns the place where the slot's shape fits, if there is exactly one.
    std::optional<Placement> getPutInfo(int slot) const;
    struct FewPlaces {
        Placement last;
        int count = 0;  // number of places where the shape fits; 3 means 3 or more
    };
    FewPlaces getPutTwoMutexInfo(int slot) const;
    void setDragShapeVisibleAfterCanPut(bool visible);

    // ---- Guide levels.

    void startGuideByCfg(const sGuideLvlCfg& level);
    void onNextGuide(float delay);
    bool isGuiding() const { return guide.running; }
    bool isNormalMode() const { return gameMode == eGameModeNormal; }

    // ---- The end of a game.

    void checkGameOver();
    void gameOver(int kind);
    void endByDebug();  // ends the game as if no shape fitted, unless it is over already
    // Counts the game as played and reports its end. Called when a guide level is done, when no shape fits,
    // and when the player leaves the game. The game may still go on: after a video, or when the player comes
    // back. Does nothing while a recorded game is shown.
    void onLvlFinish(CVexaBoardFailReason reason);
    // Reports the end of a game that has been counted already. Called when no shape fits and the game cannot
    // go on after another video.
    void onLvlFinishByRelive(CVexaBoardFailReason reason);
    // Called when the game is about to end. A replay goes on here if the recorded game went on after a video.
    virtual void checkedGameWillOver() {}
    virtual void openOver(float delay, const std::string& key);
    void playTilesOver();
    void playTilesRelive();

    // ---- The log of a recorded game.

    const Record* getRecord() const { return log ? &log->record : nullptr; }
    void saveRecordDataTest() const;  // stores the log as the recorded game for CVexaGameVsLayer

protected:
    int playerLevel;
    const int boardType;
    const eGameMode gameMode;
    const eLogMode logMode;

private:
    // ---- Construction.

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
    // Returns the value, or a random colour if no tile can have this value.
    int validTileValue(int value) const;
    void forEachVexaTile(const std::function<void(CVexaTile* tile)>& visitor) const;
    std::string colorInHand(const std::string& name) const;
    int getHighLvlFromHighScore() const;

    // ---- Guide levels, and the end of a game.

    void dealGuideShapes();
    bool isLastGuideLevel() const;
    void checkNextGuide();
    CPlayerStat::sLvlStat getStatistics() const;
    void reportFinish() const;
    void reportDebugInfo() const;
    void reportEarlyGames();
    void markHighScores() const;

    // ---- Touches and landing shapes.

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

    // ---- Clearing full lines.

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

    // ---- Deals.

    Deal guideDeal();
    bool dealRecorded();
    bool refreshShapesIfNeeded(bool relive, const Deal& forced);
    std::vector<int> dealWithoutAnswer() const;
    void letShapeIn(CVexaShape* shape, engine::Vec2 slotMiddle, int type);
    void checkSolveInfoAndAutoPlay(const std::vector<int>& ids);
    void playDealByItself(const std::string& pictureName, int solves);
    void saveWaveDbgFile() const;

    float boardScale = 1;  // the scale of the board, and of a shape in the hand
    float shapeScale = 1;  // the scale of a shape in its slot
    BoardPlacement placed;
    BoardGuide guide;
    std::optional<BoardLog> log;  // the log of this game; empty unless the game is recorded
    BoardFeedback feedback;

    // When the board was made, in seconds since 1970; part of the names of files for developers.
    std::string startStamp;
    // When the game began, in milliseconds. When a game is resumed, the time that the player was away is
    // added.
    int64_t startTime = 0;
    int64_t lastClearTime = 0;  // when lines were last cleared, in milliseconds; 0: not yet
    // Seconds that the effects of the last placement take. When the dealing layer has dealt new shapes, the
    // board waits this long before it checks for the end of the game.
    float clearEndTime = 0;
    bool awaitsDeal = false;   // whether the board waits for an answer of the dealing layer
    bool stepIsDue = false;    // whether the next check for the end of the game adds 1 to `game.step`
    bool endCounts = false;    // whether the game's end is in the player's statistics
    bool hasLeft = false;      // whether the board has taken everything off the screen
    bool touchEnabled = true;  // whether the player may pick up shapes; off while the board plays by itself
    int debugScoreFactor = 1;
    std::string gameKey, highScoreKey;
    std::string bkImage, hintImage, shadowImage;

    engine::RefPtr<engine::Node> flyLayer;  // lies over the screen and holds the points that fly to the score
    engine::Node* flashClip = nullptr;
    engine::Sprite* flashLight = nullptr;
    engine::DrawNode* flashStencil = nullptr;

    struct WaveDump {
        std::vector<std::vector<std::vector<int>>> boards;
        std::vector<std::vector<int>> shapes;
    };
    WaveDump waveDump;
};
