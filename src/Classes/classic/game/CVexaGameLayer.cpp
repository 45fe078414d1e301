// The beginning of a game, touches, deals and the score.

#include "Classes/classic/game/CVexaGameLayer.h"

#include "Classes/classic/effects/HalvoEffects.h"
#include "Classes/classic/game/RewardOffers.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/player/GameAppController.h"
#include "Classes/classic/replay/CVexaBoardPlayer.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/RewardType.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "_Lib/BuildSettings.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "sdk/bridge/ActivityBridge.h"
#include "sdk/core/KestroFile.h"
#include "sdk/game/GameAds.h"
#include "sdk/game/GameEvents.h"
#include "ui/compo/CompoDraw.h"
#include "ui/compo/CompoEvent.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/CGString.h"
#include "ui/qj/ccb.h"
#include "ui/qj/label.h"
#include "ui/qj/node.h"

using namespace engine;
using json11::Json;

static constexpr char backKeyRests[] = "backKeyRests";

CVexaGameLayer::~CVexaGameLayer() {
    EventDispatcher* const events = Director::getInstance()->getEventDispatcher();
    for (const auto& listener : _listeners) events->removeListener(listener);
    if (_todayRankListener) events->removeListener(_todayRankListener);
}

// ---- What the scene file needs: the functions of its buttons, and its texts.

lumora::ControlSelector CVexaGameLayer::onResolveZUBCCControlSelector(Ref* target, const std::string& name) {
    static const std::map<std::string, void (CVexaGameLayer::*)(Ref*, EventType)> handlers = {
        {"onPause", &CVexaGameLayer::onPause},
        {"onExchangeColor", &CVexaGameLayer::onExchangeColor},
        {"onContinue", &CVexaGameLayer::onContinue},
        {"onRestart", &CVexaGameLayer::onRestart},
        {"onModeExchange", &CVexaGameLayer::onModeExchange},
        {"onRestartOver", &CVexaGameLayer::onRestartOver},
        {"onRank", &CVexaGameLayer::onRank},
        {"onShare", &CVexaGameLayer::onShare},
        {"onReliveOverOk", &CVexaGameLayer::onReliveOverOk},
        {"onReliveClose", &CVexaGameLayer::onReliveClose},
        {"onReliveOk", &CVexaGameLayer::onReliveOk},
        {"onRewardRefresh", &CVexaGameLayer::onRewardRefresh},
        {"onUseTrash", &CVexaGameLayer::onUseTrash},
    };
    if (const auto known = QGameLayer::onResolveZUBCCControlSelector(target, name)) return known;
    const auto found = handlers.find(name);
    if (target != this || found == handlers.end()) return nullptr;
    return static_cast<lumora::ControlSelector>(found->second);
}

void CVexaGameLayer::_initUI() {
    _lbCurScore = getMember<Label>("lbCurScore");
    _lbHighScore = getMember<Label>("lbHighScore");
    _lbCurLvl = getMember<Label>("lbCurLvl");
    buttonSound = g_bCfg.sndButton;
    currentMusic.clear();
    setQjLableStr("lbGameHiScore", CGString::instance()->lString("gLayer.HighScoreGT"));
    setQjNodeVisible("lbHint", false);
}

// ---- The beginning of a game.

void CVexaGameLayer::onLayerDidLoad() {
    QGameLayer::onLayerDidLoad();
    setUpDealing();
    if (_group19.isCurrent) createFeedbackEffects();
    registerTouchListener();
    registerKeyboardListener();
    _modeIdx = g_data->_playModeIdx;
    _registerNotification();
    _initBlockTypeMode();
    loadOfferButton();
    _onStart(false, "");
    makeRoomForNotch();
    if (_LibDebug.isEnable()) addDebugButtons();
    if (_group500.isCurrent) addReplayTools();
}

void CVexaGameLayer::setUpDealing() {
    _shapeSystem = BlockShapeSystem::create();
    _shapeSystem->setup({.delegate = this,
                         .allTemplateId = 9,
                         .timeLimit = 500,
                         .strategyGroupId = g_bCfg.getStategyGroupID(),
                         .weightFile = "ShapeGenTest.csv",
                         .statsKey = "2023_09_07_DataForSolution",
                         .ctrlDataKey = "bs_data_20231115_v1",
                         .strategyDataKey = "bs_strategy_v1"});
}

// Makes the feedback effects. The scene's visual logic names the nodes on which they are shown.
void CVexaGameLayer::createFeedbackEffects() {
    _effects = {HalvoEffect::create(),  HalvoEffect2::create(), HalvoEffect3::create(),
                HalvoEffect4::create(), HalvoEffect5::create(), HalvoEffect6::create()};
    for (const auto& effect : _effects) {
        effect->poolLimit = effect == _effects.back() ? 3 : 2;
        if (Node* const node = effect->onCreateOne()) effect->heldObjects.pushBack(node);
    }
    CompoZintra::GetOrCreateFrom(this)->registerOnNotify(
        [this](auto*, auto*, const std::string& key, const std::string& name, bool, Node* node) {
            if (key == "设置程序节点") _programNodes[name] = node;
        });
    CompoZintra::runFunc(this, "程序初始化", {}, {});
}

Node* CVexaGameLayer::getEffectAnchor(const std::string& name) {
    const auto found = _programNodes.find(name);
    return found == _programNodes.end() ? nullptr : found->second.get();
}

std::shared_ptr<LibEffect> CVexaGameLayer::getFeedbackEffect(int number) {
    return _effects.at(number - 1);
}

void CVexaGameLayer::_registerNotification() {
    stopRequestGameLaunchAD();
    CompoEvent::GetOrCreateFrom(this)->addOneListener(CompoEvent::ToBackgroundEvent, [this](auto*, auto*) {
        if (_board) _board->saveWhenAppTerminate();
        restBackKey();
    });

    const auto dataOf = [](const CustomEvent* event) -> const Json& {
        return *static_cast<const Json*>(event->getUserData());
    };
    listen("GiftVideoAdCloseCallBack",
           [this, dataOf](CustomEvent* event) { onAdClosed(dataOf(event)["pos"].string_value()); });
    listen("GiftAdHaveCallBack",
           [this, dataOf](CustomEvent* event) { onAdReady(dataOf(event)["pos"].string_value()); });
}

void CVexaGameLayer::listen(const std::string& event, CustomListener::Callback callback) {
    _listeners.emplace_back(
        Director::getInstance()->getEventDispatcher()->addCustomListener(event, std::move(callback)));
}

void CVexaGameLayer::_initBlockTypeMode() {
    if (_modeIdx != g_data->_playModeIdx) {
        g_data->_playModeIdx = _modeIdx;
        g_data->saveData();
        g_data->loadPlayingModeInfo();
    }
    const ModeCfg* const mode = g_data->getCurModeCfg();
    _boardType = mode->boardType;
    _playMode = mode->playMode;
}

void CVexaGameLayer::loadOfferButton() {
    const std::string& file = getRewardOffer(g_rewardType).buttonFile;
    Node* const place = getMember("lnReward");
    if (!file.empty() && place) {
        _videoAdBtnLayer = dynamic_cast<QCoreLayer*>(qj::ccb::loadFromCCB(file, this));
        if (_videoAdBtnLayer) place->addChild(_videoAdBtnLayer);
    }
    setQjNodeVisible("lnCoinInfo", g_rewardType == eRewardGiftCoin);
}

void CVexaGameLayer::makeRoomForNotch() {
    const float notch = Director::getInstance()->getWindowSize().height * getSafeAeraTopPercent();
    const auto move = [this](const char* member, float way) {
        if (Node* const node = getMember(member)) node->setPositionY(node->getPositionY() + way);
    };
    move("lnTopUi", -notch);
    move("lnShapeAll", notch / 2);
}

void CVexaGameLayer::_onStart(bool restart, const std::string& replay) {
    const bool barIsShown = _board && !_board->getGame().over;
    leaveOldGame();
    _tipModeKnown = false;
    _useUniqueTip = false;
    setQjNodeVisible("lbAlgType", false);
    // A recorded game may have written something else there.
    setQjLableStr("lbGameScore", CGString::instance()->lString("gLayer.CurScoreGT"));
    playAnimation("come");
    if (barIsShown) keepBar();
    if (restart) playAnimationOther(getMember<QCoreLayer>("boardEfx"), "come");

    // The old board leaves the screen first, since it clears the nodes that the new board draws into. The old
    // board is kept until the end of this function, because it may be in the middle of a call.
    const RefPtr<CVexaBoard> previous = std::exchange(_board, nullptr);
    if (previous) previous->removeFromParent();
    resetShapeGuang();
    _ctrlMusic(true, "", 0.3f);

    _showsDealtGame = false;
    if (replay.empty()) {
        showBoard(_board, new CVexaBoard(this, restart, g_data->getLevel(), _boardType,
                                         static_cast<eGameMode>(_playMode), eLogModeNormal));
    } else {
        showBoard(_board, new CVexaBoardPlayer(this, readLog(replay), eLogModeReplay));
    }

    if (_teachLayer && !hasGuideStep()) _teachLayer->setVisible(false);
    setQjNodeVisible("lnBest", !_board->isGuiding());  // guide levels have no best score
    showBoardButtons(beGuideOver());
    _lbHighScore->setString(qj::label::number2dotstring(_board->getHighScore()));
    _lbCurScore->setString(restart ? "0" : qj::label::number2dotstring(_board->getGame().score));
    updateScore();
    // A resumed game's new record may have been celebrated already.
    _scorePulsePlayed = _board->getGame().recordPraised;

    askForRating();
    if (g_rewardType == eRewardRefreshAlways || g_rewardType == eRewardRefreshSmall)
        shouldShowBlockRefreshVAd();
    if (g_rewardType == eRewardGiftCoin) {
        shouldShowGiftCoinVAd();
        updateTrashInfo();
    }
    updateSettingsBadge();
}

// Shows or hides the buttons for the pause menu and for the next mode. Both do nothing while a guide level
// shows a move.
void CVexaGameLayer::showBoardButtons(bool shown) {
    setQjNodeVisible("btnPause", shown);
    // The mode button stays hidden if the dealing layer deals. All modes are alike then, and the button would
    // only begin the same game anew, with its guide levels.
    setQjNodeVisible("btnMode", shown && !g_bCfg.useShapeSystem());
}

std::unique_ptr<Record> CVexaGameLayer::readLog(const std::string& text) {
    std::unique_ptr<Record> log = Record::create(text);
    _showsDealtGame = CVexaBoardRecord::isDealtByLayer(*log);
    return log;
}

// Keeps the top bar in its place when a new game begins directly after another one.
void CVexaGameLayer::keepBar() {
    Node* const bar = getMember("lnBar");
    if (!bar) return;
    bar->stopAllActions();
    bar->setPosition(0, 0);
    bar->setOpacity(255);
}

void CVexaGameLayer::showBoard(RefPtr<CVexaBoard>& place, CVexaBoard* board) {
    place = board;
    board->release();
    addChild(board);
}

// Asks for a rating at the start of every tenth game, but not when such a game is resumed. The two numbers
// differ then: `getPlayerLevel` returns that of the resumed game, `getLevel` that of the next one.
void CVexaGameLayer::askForRating() {
    const int level = g_data->getLevel();
    if (level % 10 == 0 && _board->getPlayerLevel() == level && !_group500.isCurrent) openRatingLayer();
}

void CVexaGameLayer::updateSettingsBadge() {
    const bool hasNews = g_bCfg.useBlock3dLevel() && g_data->isClickHomeTask();
    CompoZintra::runFunc(this, "更新设置按钮红点状态", {}, {{"红点状态", hasNews ? "有" : "无"}});
}

// ---- Input. Only the touch that holds a shape moves it. All other fingers are ignored. When the pause menu
// opens, the shape flies back, and its finger is ignored from then on.

bool CVexaGameLayer::onTouchBegan(Touch* touch, Event* /*event*/) {
    // The board refuses some touches, for example that of a second finger while the first one drags a shape.
    if (!_board->onTouchBegan(touch)) return false;
    CompoDraw* const way = CompoDraw::GetOrCreateFrom(this);
    way->clear();
    way->addBeginPoint(touch->getLocation());
    fadeGuideDark();
    return true;
}

void CVexaGameLayer::onTouchMoved(Touch* touch, Event* /*event*/) {
    if (!_board->isHeldBy(touch)) return;
    _board->onTouchMoved(touch);
    CompoDraw::GetOrCreateFrom(this)->addDragPoint(touch->getLocation(), _board->getCurPt(),
                                                   _board->getDragShapeTpos());
}

void CVexaGameLayer::onTouchEnded(Touch* touch, Event* /*event*/) {
    if (!_board->isHeldBy(touch)) return;
    CompoDraw::GetOrCreateFrom(this)->judgeMissSlideForVexa(
        [this](Vec2 before) { _board->undoSlip(before); });
    _board->onTouchEnded(touch);
}

void CVexaGameLayer::onTouchCancelled(Touch* touch, Event* /*event*/) {
    _board->onTouchCancelled(touch);
}

// The back key closes the page over the board, and brings an ad if there is none.
void CVexaGameLayer::onKeyReleased(KeyCode code, Event* /*event*/) {
    if (code != KeyCode::Back || isScheduled(backKeyRests)) return;
    restBackKey();
    if (!closePageAbove() && !_board->isGuiding()) showAdReturnIsButtonValid("7");
}

void CVexaGameLayer::restBackKey(float seconds) {
    scheduleOnce([](float) {}, seconds, backKeyRests);
}

// Closes the pause menu, the offer to go on or the rating page, as the page's own button does. Returns false
// when none of them is open.
bool CVexaGameLayer::closePageAbove() {
    if (_pauseOpen) {
        CompoZintra::GetOrCreateFrom(_pauseLayer)->pressButton("goOn");
    } else if (_reliveLayer) {
        // While the page closes, touches are off, and the back key does nothing either.
        if (interactive) onReliveClose(nullptr, Control::TouchUpInside);
    } else if (ratePopup) {
        onRateCloseClick(nullptr, Control::TouchUpInside);
    } else {
        return false;
    }
    return true;
}

// Switches touches on or off for the whole screen, popups included.
void CVexaGameLayer::setInput(bool on) {
    qj::node::setNodeUserEnable(this, on);
    interactive = on;
}

// ---- Dealing.

void CVexaGameLayer::requestShapeRefreshFromStrategy(bool relive) {
    if (!_board || !_board->shouldRefreshShape()) return;
    _shapeSystem->refreshBy(
        relive, [this, asked = WeakPtr<CVexaBoard>(_board)](bool solvable, const SubThreadReturn& answer) {
            if (!asked) return;
            if (!_tipModeKnown) {
                _useUniqueTip = _shapeSystem->isUseUniqueTipByStrategy();
                _tipModeKnown = true;
            }
            asked->onDealAnswer(solvable, answer.shapeIds);
        });
}

void CVexaGameLayer::shapeSystemMsgLevelBegin() {
    _shapeSystem->onLevelBegin(_board->getGameInfo());
}

void CVexaGameLayer::shapeSystemMsgLevelEnd() {
    _shapeSystem->onLevelEnd();
}

int CVexaGameLayer::shapeSystemMsgDealPutShape(sGameInfo& info) {
    return _shapeSystem->dealPutShape(info);
}

void CVexaGameLayer::on10ScoreAverage(int average) {
    onEvent_customInt3("最近10关平均分", average);
}

void CVexaGameLayer::onZintraLog(const std::string& line) {
    _LibDebug.visualLog(line);
}

int CVexaGameLayer::getFirstLaunchSec() {
    return KestroFile::getInstance()->getFirstLaunchSec();
}

// Returns whether the player has begun more than `level` games after the three guide levels. While a game
// that was left is resumed, `getMaxLevel` also counts the next game, which is subtracted here.
bool CVexaGameLayer::maxLevelGreaterThan(int level) {
    const bool isCounted = _board->getPlayerLevel() < g_data->getLevel();
    return level < KestroFile::getInstance()->getMaxLevel() - isCounted - 3;
}

int CVexaGameLayer::getLucky() {
    return GAC::GameAppController::getInstance()->getData()->takeLucky();
}

// ---- Score.

void CVexaGameLayer::updateScore() {
    if (!_board) return;
    const BoardGame& game = _board->getGame();
    qj::label::labelNumPulseAction(_lbCurScore, game.score, 0.3f, "", "", "", true, 0, nullptr);
    qj::label::labelNumPulseAction(_lbHighScore, _board->getHighScore(), 0.3f, "", "", "", true, 0, nullptr);
    if (g_release) {
        for (const char* label : {"lbCurLvl", "lbVideoType", "lbHint"}) setQjNodeVisible(label, false);
    } else if (!g_bCfg.useShapeSystem() && _lbCurLvl) {
        _lbCurLvl->setString(format("BT:%d AS:%d Lvl:%d Spe:%d", _boardType, game.armScore, game.level,
                                    _board->getSpeciesCount()));
    }
    updateCoin(false);
}

// Plays an animation when points arrive at the score. The first new best score of a game has an animation of
// its own, which further points do not interrupt. Nothing is played once the game-over page is open.
void CVexaGameLayer::playScorePluseAni(bool scored) {
    if (!scored || _overLayer) return;
    if (animationManager && animationManager->getRunningSequenceName() == "labelPulse") return;
    const BoardGame& game = _board->getGame();
    if (!game.newRecord || _scorePulsePlayed) return playAnimation("defen");
    if (!game.over) playAnimation("labelPulse");
    _scorePulsePlayed = true;
}

// ---- Effects around the shapes.

void CVexaGameLayer::palyShapeAppearEfx(int slot) {
    playAnimationOther(getMember<QCoreLayer>("ccbShapeDi" + std::to_string(slot)), "donghua");
    playAnimationOther(getMember<QCoreLayer>("ccbShapeGuangXian"), "dongtai");
}

void CVexaGameLayer::playEraseTip() {
    playAnimationOther(getMember<QCoreLayer>("eraseEfx"), "zhendong");
}

void CVexaGameLayer::resetShapeGuang() {
    for (const char* glow : {"ccbShapeGuang0", "ccbShapeGuang1", "ccbShapeGuang2"})
        playAnimationOther(getMember<QCoreLayer>(glow), "xiaoguo_changtai");
}
