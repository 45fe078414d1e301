#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/dealing/BlockShapeDelegate.h"
#include "engine/base/Handler.h"
#include "engine/drawing/DrawNode.h"
#include "engine/labels/Label.h"
#include "engine/widgets/ControlButton.h"
#include "ui/core/QGameLayer.h"

// The classic mode's screen: it holds the board, gets the shapes for it, shows the score, and leads through
// pauses, guide levels, offers and the end of a game.
class CVexaGameLayer : public QGameLayer, public BoardScreen, public BlockShapeDelegate {
public:
    using EventType = engine::Control::EventType;

    static CVexaGameLayer* create() { return engine::createObject<CVexaGameLayer>(); }
    ~CVexaGameLayer() override;

    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* target,
                                                          const std::string& name) override;
    void onLayerDidLoad() override;

    // Goes on with the stored game, or begins a new one with `restart`. If `replay` is the text of a recorded
    // game, that game is shown instead.
    void _onStart(bool restart, const std::string& replay) override;
    CVexaBoard* getBoard() const { return _board.get(); }

    engine::Handler<void()> openHomePage;  // opens the home page; set by whoever opens this screen

    // ---- Input.

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void onTouchCancelled(engine::Touch* touch, engine::Event* event) override;
    void onKeyReleased(engine::KeyCode code, engine::Event* event) override;

    // ---- Dealing.

    QCoreLayer* getScreenLayer() override { return this; }
    BlockShapeSystem* getShapeSystem() override { return _shapeSystem.get(); }
    bool useShapeSystem() const override { return _showsDealtGame || BoardScreen::useShapeSystem(); }
    void requestShapeRefreshFromStrategy(bool relive) override;
    void shapeSystemMsgLevelBegin() override;
    void shapeSystemMsgLevelEnd();
    int shapeSystemMsgDealPutShape(sGameInfo& info) override;
    bool isUseUniqueTip() const override { return _useUniqueTip; }
    void on10ScoreAverage(int average) override;
    void onZintraLog(const std::string& line) override;
    int getFirstLaunchSec() override;
    bool maxLevelGreaterThan(int level) override;
    int getLucky() override;

    // ---- Score.

    void updateScore() override;
    void playScorePluseAni(bool scored) override;

    // ---- Pause menu and the small buttons.

    void onPause(engine::Ref* sender, EventType event);
    void onContinue(engine::Ref* sender, EventType event);
    void onRestart(engine::Ref* sender, EventType event);
    void onModeExchange(engine::Ref* sender, EventType event);
    void onExchangeColor(engine::Ref* /*sender*/, EventType /*event*/) {}
    void onRank(engine::Ref* sender, EventType event);
    // Opens the stored game again, now counted as the player's first game. If none is stored, the guide
    // levels begin anew.
    void onHelp(engine::Ref* sender, EventType event);
    void onClickRestart();
    void onClickContinue();
    void onClickBackToHome();
    void onClickPrivacy();
    void onClickSound(bool on);
    bool isEnableChallenge() const;  // returns whether the level mode is open to this player
    void _openPause();
    void _closePauseLayer(const Callback& closed);
    // Despite its name, opens the pause menu if the game is paused but the menu is closed.
    void _closePausePop();
    void _onRestartPop();
    void _ctrlGamePause(bool pause) override;  // pauses the board, or lets it go on
    void _updateEfxControlBtnImg() override;
    void _updateModeBtn();
    void _updateColorBtn();

    // ---- The end of a game.

    void prepareOver() override;
    void openOver() override;
    bool willShowRelive(int level) const;
    bool isReachReliveADLimit() override;
    void onReliveOk(engine::Ref* sender, EventType event);
    void onReliveClose(engine::Ref* sender, EventType event);
    void onReliveOverOk(engine::Ref* sender, EventType event);
    void onRestartOver(engine::Ref* sender, EventType event);
    void onShare(engine::Ref* sender, EventType event);

    // ---- The share of today's players whom the score beats.

    void reportTodayScore() override;
    // Takes the server's answer: the share of today's players whom the score beats.
    void takeTodayRank(const std::string& answer);
    // Shows which share of today's players the score beats. Returns false while this share is not known.
    bool _refreshTodayRankInfo();
    void _enterTodayRank();
    void _outTodayRank();

    // ---- New shapes for a watched video or for coins.

    bool _isRewardAdLoaded(const std::string& page, int limit) const;
    void shouldShowBlockRefreshVAd() override;
    void shouldShowBlockRefreshDieVAd() override;
    void shouldShowGiftCoinVAd();
    void disappearVideoAdBtn(Callback gone) override;
    void onRewardRefresh(engine::Ref* sender, EventType event);
    void onUseTrash(engine::Ref* sender, EventType event);
    void updateTrashInfo();
    void updateCoin(bool animated);
    void openGiftLayer();
    // Tells the screen, a moment later, that the video of the ad page `page` has closed.
    void postMessageAdClose(const std::string& page);
    // Tells the screen, a moment later, that a video for the ad page `page` is ready.
    void postMessageAdHave(const std::string& page);
    void registerQxIconAd();
    void onRestartLvl() override { _onRestartKernal(true); }
    void _onRestartKernal(bool restart) { _onStart(restart, ""); }

    // ---- Guide levels.

    void onGuideStart() override;
    void onNextGuide() override;
    void onGuideFinish() override;
    void controlFingerHide(bool hide) override;
    void tmpHideTeachLayer() override;
    bool beGuideOver() const;

    // ---- Effects around the shapes, and the picture of a finger that points at a shape.

    void palyShapeAppearEfx(int slot) override;
    void playEraseTip() override;
    void resetShapeGuang();
    void playShouZhiAni(const std::string& timeline) override;
    void updateShouZhiMoving(engine::Vec2 delta) override;
    void moveToNextOpShape() override;
    engine::Node* getEffectAnchor(const std::string& name) override;
    std::shared_ptr<LibEffect> getFeedbackEffect(int number) override;

    // ---- For developers.

    void showDealState(int chaosDegree, int blankCount) override;
    void addDebugButtons();

protected:
    void _initUI() override;
    void setInput(bool on);
    void keepBar();
    void showBoardButtons(bool shown);
    // Reads the log of a recorded game that the screen is about to show.
    std::unique_ptr<Record> readLog(const std::string& text);
    void showBoard(engine::RefPtr<CVexaBoard>& place, CVexaBoard* board);

    engine::RefPtr<CVexaBoard> _board;
    engine::WeakPtr<engine::Label> _lbCurScore, _lbHighScore;
    bool _scorePulsePlayed = false;  // whether the present game's new best score has been celebrated

private:
    // ---- The beginning of a game.

    void setUpDealing();
    void createFeedbackEffects();
    void _registerNotification();
    void listen(const std::string& event, engine::CustomListener::Callback callback);
    void onAdClosed(const std::string& page);
    void onAdReady(const std::string& page);
    void _initBlockTypeMode();
    void loadOfferButton();
    void makeRoomForNotch();
    void askForRating();
    void updateSettingsBadge();
    bool closePageAbove();
    // Makes the back key do nothing for a moment, since fingers press it twice, and once more as an ad
    // closes. The seconds do not pass while an ad covers the game.
    void restBackKey(float seconds = 0.5f);

    // ---- Pause menu.

    bool mayLeaveBoard() const;
    void loadPauseMenu();
    void onPauseChoice(const std::string& choice);
    bool hasGuideStep() const;  // returns whether a guide level shows the player a move now

    // ---- The end of a game.

    void leaveOldGame();
    void _openReliveLayer();
    void _closeReliveLayer(Callback closed);
    void endReliveOffer();
    void _openOverPreKernal();
    void _openOverKernal();
    void _closeOverLayer(Callback closed);
    void _gameOverReliveKernal();
    void leaveOverPage();
    void presentCoins();
    void fillOverLayer();
    void hideOverLayerWhileHeld();
    std::string overTimeline(const std::string& direction) const;

    // ---- Offers of new shapes and of coins.

    bool isOfferAvailable() const;
    void showOfferButton(Callback shown);
    void dealForVideo();
    void postLater(const std::string& event, const json11::Json& data);
    // Returns a function that calls `callback` only while this screen exists: a video may end after the
    // screen has gone.
    Callback whileHere(Callback callback);

    // ---- Guide levels.

    void loadTeachLayer();
    bool isTeaching() const;
    void fadeGuideDark();
    const CVexaShape* guidedShape() const;
    void cutGuideHoles();
    void playGuideLoops();

    void addReplayTools();

    engine::WeakPtr<engine::Label> _lbCurLvl;
    // The screen's event listeners, which are removed together with the screen.
    std::vector<engine::RefPtr<engine::EventListener>> _listeners;

    int _modeIdx = 0;
    int _boardType = 0;
    int _playMode = eGameModeNormal;

    std::shared_ptr<BlockShapeSystem> _shapeSystem;
    bool _showsDealtGame = false;  // whether a recorded game is shown for which the dealing layer dealt
    bool _tipModeKnown = false;
    bool _useUniqueTip = false;
    // The feedback effects; null except for players of group 19.
    std::array<std::shared_ptr<LibEffect>, 6> _effects;
    // Nodes by the names that the scene's visual logic gives them.
    std::map<std::string, engine::WeakPtr<engine::Node>> _programNodes;

    engine::WeakPtr<engine::Node> _pauseLayer;
    bool _pauseOpen = false;
    bool _gamePaused = false;
    // Always null: this screen has no button for the colour style.
    engine::WeakPtr<engine::ControlButton> _btnColor;

    // The offer to go on, and the game-over page; null while not shown.
    engine::WeakPtr<QCoreLayer> _reliveLayer, _overLayer;
    bool _reliveBusy = false;    // whether the player has accepted the offer to go on
    bool _overReliveOn = false;  // whether the game-over page lets the player go on after a video
    bool _overGiftMode = false;  // whether the game-over page gives coins
    // Share of today's players that the score beats, in percent; -1: not known yet.
    double _todayRankValue = 0;
    engine::EventListener* _todayRankListener = nullptr;

    engine::WeakPtr<QCoreLayer> _videoAdBtnLayer;
    bool _videoAdBtnShown = false;
    float _adMessageDelay = 1;  // seconds by which messages from the ads are delayed

    // Shows the steps of the guide levels. Null before the first step and after the last one.
    engine::WeakPtr<QCoreLayer> _teachLayer;
    engine::WeakPtr<engine::Node> _spFinger, _spFingerDi;
    engine::WeakPtr<engine::DrawNode> _guideStencil, _guideDraw;
    engine::WeakPtr<engine::Node> _guideDark;
    engine::WeakPtr<QCoreLayer> _fingerHint;  // always null: this screen shows no picture of a finger

    // For replays: how badly the shapes fit on the board after the last placement, and the number of empty
    // cells.
    int _chaosDegree = 0, _blankCount = 0;
};
