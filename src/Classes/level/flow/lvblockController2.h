#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "ui/compo/CompoZintra.h"

class MirvaneDirector;

// The level mode's one screen: the pages of a scene file, and the board of the level that is played. The
// scene's behaviour trees open and close the pages, and tell this class what the player has chosen. It runs
// functions of the trees to show the state of the game. Messages and functions are named as in the scene
// file.
class lvblockController2 : public CVexaGameLayerLv {
public:
    // Makes the screen. `services->params` must be set before.
    static lvblockController2* createMainLayer(LevelServices* services);
    static lvblockController2* create() { return engine::createObject<lvblockController2>(); }
    ~lvblockController2() override;

    void onLayerDidLoaded();

    // ---- Opening the home page: with the journey and the classic game, or with the classic game alone.

    void startWithTwoEntry(bool privacyEnabled);
    void startWithOneEntry(bool privacyEnabled);
    void showPrivacy(bool show);

    // ---- Home page and level list.

    void onEnterModeLayer();
    void onEnterLevelListZintraInMainLayer();
    void onEnterLevelListZintra();
    void onEnterSetLayer();
    void onEnterClassicZintra();

    // ---- Playing a level.

    void onEnterGameLayer();
    void onStart();  // makes a new board for the current level
    void onEnterResultZintra();
    void onReliveSuccess();
    void onReliveFail();
    void onBackToLevelListClick();
    void onBackToHomeClick();
    void onReplayClick();          // called when the player restarts the level while playing it
    void onReplayCurLevelClick();  // called when the player restarts a level that has ended
    void onNextLevelClick();
    void onClickSound(bool on);
    void onClickPrivacy();
    void onClickGooglePrivacy();

    // ---- Touches, which the screen passes on to the board.

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;

    // ---- Functions that the board calls.

    void onGoalsReached() override;
    void openSuccessLayer() override;
    void openFailLayer(bool noShapesLeft) override;
    void requestShapeRefreshFromStrategy(bool relive) override;
    void shapeSystemMsgLevelBegin() override;
    void shapeSystemMsgDealPutShape(sGameInfo& info) override;
    void shapeSystemMsgLevelEnd() override;

    void updateGoalByIdx(int goal) override;
    // Called at the start of a level, when a goal's picture has flown to its place above the board. Shows how
    // much of the goal is left.
    void updateGoalByIdxNoAni(int goal);
    engine::Vec2 getGoalPos2World(int goal) override;
    void updateScore(int add) override;

    void playEraseTip(engine::Vec2 position, int lines) override;
    void playShapeAppearEfx(int slot) override;
    void resetShapeGuang() override;
    void controlGuangShow(int slot, bool show) override;
    void onShapeAppear(const std::vector<CVexaShapeLv*>& shapes) override;
    engine::Node* getCovers(int slot) override;

    // ---- Guide levels.

    void onGuideStart() override;
    void onStartByGuide() override;

    // ---- Functions that the dealing layer calls.

    int getFirstLaunchSec() override;
    bool maxLevelGreaterThan(int level) override;
    void onZintraLog(const std::string& line) override;

    // The current level when the level points were last shown. 0: they were not shown yet.
    static inline int StartAniID = 0;

private:
    using Flags = CompoZintra::Flags;
    using Texts = CompoZintra::Texts;
    using Places = std::vector<engine::RefPtr<engine::Node>>;

    // ---- Setting up the screen.

    void makeSkin();
    void loadControlScene();
    void makeTheme();
    void onBackground();
    void addDebugButtons(engine::Node* node);
    void onNotify(const std::string& message, const std::string& parameter, engine::Node* node);
    void bindNode(const std::string& name, engine::Node* node);
    void showPrivacyState(bool enabled);

    // ---- Pictures that only this screen shows.

    std::vector<std::string> getPictures() const;

    // ---- Level points.

    MirvaneDirector& progress() const;
    void refreshHomePage();
    void lookForNewJourney();
    void showTimeToNextLevels();
    static void fillPlaces(Places& places, const engine::Node* list);
    void showProgress(const Places& places) const;
    void focusAt(int level, const Places& places) const;
    static void updatePoint(engine::Node* place, int level, int current);

    // ---- Goals.

    void setGoalTexts();
    void createTargets();
    engine::Node* createGoal(const std::string& name, int count) const;
    void updateGoal(int goal, bool arrived);
    static void showGoal(engine::Node* goal, const std::string& state, int count);
    Texts withGoalTexts() const;
    int getScoreReached() const;  // how many points towards the score goal the player has
    void shareScorePercentage() const;
    void rollScore();

    // ---- A level and its end.

    bool canPlay() const;
    int levelToPlay() const;
    void removeBoard();
    void showResultButtons();
    void showSoundSwitch(bool on);
    void leaveLevel();

    // ---- How the next board is made.

    bool nextLevelFlag = false, replayFlag = false, guideFlag = false;

    bool reliveUsed = false;  // whether the player can no longer get another try in this level
    std::string goalTypeText, goalCountText, goalScoreText, currentScoreText;
    Places levelPlaces, homePlaces;  // the nodes that the level points are added to
    std::string shownJourney;        // the journey that the pages show
    std::string playedJourney;       // the journey of the level on the board

    // ---- Nodes of the control scene, which bindNode sets.

    template <size_t Count>
    using Nodes = std::array<engine::WeakPtr<engine::Node>, Count>;
    engine::WeakPtr<engine::Node> controlScene, homePage, levelPage, gamePage, resultPage;
    engine::WeakPtr<engine::Node> levelPointList, homePointList;
    engine::WeakPtr<engine::Node> boardParent, operationArea, lowerEffects, upperEffects;
    engine::WeakPtr<engine::Sprite> boardPicture;
    engine::WeakPtr<engine::Node> feedbackGoals, guideLight;
    Nodes<3> shapeSlots, particleLights, covers;
    Nodes<5> gameGoals, hintGoals, resultGoals;
};
