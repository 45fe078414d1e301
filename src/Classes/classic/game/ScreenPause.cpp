// The pause menu, and the buttons that stand beside the board.

#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CStyle.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "sdk/KestroSdk.h"
#include "sdk/bridge/ActivityBridge.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/button.h"
#include "ui/qj/sprite.h"

using namespace engine;

static constexpr int aboveScores = 1001;  // the pause menu's z order: above the points that fly to the score

// ---- Opening the pause menu.

bool CVexaGameLayer::hasGuideStep() const {
    return _board->isGuiding() && _board->getNextShapeOpIdx() != -1;
}

// Returns whether the player may leave the board now: not while a guide level shows a move, and not when the
// game-over page is about to open. Testers get no game-over page, so they may also leave a game that is over.
bool CVexaGameLayer::mayLeaveBoard() const {
    return beGuideOver() && (!_board->getGame().over || _group500.isCurrent);
}

void CVexaGameLayer::onPause(Ref* /*sender*/, EventType /*event*/) {
    if (_pauseOpen || !mayLeaveBoard()) return;
    _playBtnEfx();
    _openPause();
}

void CVexaGameLayer::_openPause() {
    _board->saveRecordDataTest();
    if (!_pauseLayer) loadPauseMenu();
    if (!_pauseLayer) return;
    _board->dropHand();
    _ctrlGamePause(true);
    _pauseOpen = true;

    const auto flag = [](bool on) { return on ? "1" : "0"; };
    const std::string sound = flag(QjCoreAudio::instance()->isEffectsOn());
    const bool hasPrivacy = KestroSdk::getInstance()->isPrivacySettingsButtonEnabled();
    CompoZintra::runFunc(_pauseLayer, "进入设置界面", {},
                         {{"是否开启旅程", isEnableChallenge() ? "开启旅程" : "未开启旅程"},
                          {"红点状态", flag(g_data->isClickHomeTask())},
                          {"开关状态", sound}});
    CompoZintra::runFunc(_pauseLayer, "隐私政策显示隐藏", {}, {{"是否显示", hasPrivacy ? "是" : "否"}});
    CompoZintra::runFunc(_pauseLayer, "更新音效按钮开关状态", {}, {{"开关状态", sound}});
}

// Pauses the board or lets it go on. The board is paused while the pause menu is open, so that the game
// cannot end behind the menu.
void CVexaGameLayer::_ctrlGamePause(bool pause) {
    _gamePaused = pause;
    if (pause) {
        _board->pause();
    } else {
        _board->resume();
    }
}

void CVexaGameLayer::loadPauseMenu() {
    _pauseLayer = CompoZintra::loadWithOneNotify("pauseLayer1.lumora");
    if (!_pauseLayer) return;
    addChild(_pauseLayer, aboveScores);
    CompoZintra::GetOrCreateFrom(_pauseLayer)
        ->registerOnNotify([this](auto*, auto*, const std::string& key, const std::string&, bool, Node*) {
            onPauseChoice(key);
        });
}

void CVexaGameLayer::onPauseChoice(const std::string& choice) {
    if (choice == "音效打开") onClickSound(true);
    if (choice == "音效关闭") onClickSound(false);
    if (choice == "点击重玩按钮") onClickRestart();
    if (choice == "点击关闭按钮") onClickContinue();
    if (choice == "点击返回主页按钮") onClickBackToHome();
    if (choice == "点击隐私政策按钮") onClickPrivacy();
}

bool CVexaGameLayer::isEnableChallenge() const {
    return g_bCfg.useBlock3dLevel() && _shapeSystem->getFront5Score() > 0;
}

// ---- What the buttons of the pause menu do.

void CVexaGameLayer::onClickContinue() {
    _playBtnEfx();
    _pauseOpen = false;
    _ctrlGamePause(false);
}

void CVexaGameLayer::onContinue(Ref* /*sender*/, EventType /*event*/) {
    onClickContinue();
}

void CVexaGameLayer::onClickRestart() {
    if (g_bCfg.useShapeSystem()) shapeSystemMsgLevelEnd();
    onRestart(nullptr, Control::TouchUpInside);
}

void CVexaGameLayer::onRestart(Ref* /*sender*/, EventType /*event*/) {
    _playBtnEfx();
    if (_board) _board->onLvlFinish(eFailLeft);
    _pauseOpen = false;
    _onStart(true, "");
}

void CVexaGameLayer::onClickBackToHome() {
    if (_board) {
        _board->saveWhenAppTerminate();
        _board->onLvlFinish(eFailLeft);
    }
    g_data->finishClickHomeTask();
    openHomePage();
}

void CVexaGameLayer::onClickPrivacy() {
    _playBtnEfx();
    KestroSdk::getInstance()->showGDPRPrivacySettings();
}

void CVexaGameLayer::onClickSound(bool on) {
    QjCoreAudio* const audio = QjCoreAudio::instance();
    if (audio->isEffectsOn() != on) audio->switchEFSound();
    _playBtnEfx();
}

void CVexaGameLayer::_closePauseLayer(const Callback& closed) {
    _pauseOpen = false;
    closed();
}

void CVexaGameLayer::_closePausePop() {
    if (!_gamePaused || _pauseOpen || !mayLeaveBoard()) return;
    _playBtnEfx();
    _openPause();
}

void CVexaGameLayer::_onRestartPop() {
    _closePausePop();
    _onStart(true, "");
}

// ---- Buttons outside the pause menu.

// Switches to the next mode. Each mode keeps its own game.
void CVexaGameLayer::onModeExchange(Ref* /*sender*/, EventType /*event*/) {
    if (!mayLeaveBoard()) return;
    _playBtnEfx();
    _pauseOpen = false;
    _ctrlGamePause(false);
    _board->saveWhenAppTerminate();
    g_data->saveData();
    _modeIdx = (g_data->_playModeIdx + 1) % static_cast<int>(g_data->_modeCfgs.size());
    _initBlockTypeMode();
    _updateModeBtn();
    _onStart(false, "");
}

void CVexaGameLayer::onHelp(Ref* /*sender*/, EventType /*event*/) {
    _board->saveWhenAppTerminate();
    g_data->setLevel(1);
    _playBtnEfx();
    _pauseOpen = false;
    _onStart(false, "");
}

void CVexaGameLayer::onRank(Ref* /*sender*/, EventType /*event*/) {
    _playBtnEfx();
    ShowHighScore(_board->getHighScore(), _board->getLeaderBoardKey());
}

void CVexaGameLayer::_updateModeBtn() {
    if (auto* const button = getMember<ControlButton>("btnMode"))
        qj::button::setControlButtonImgName(button, g_data->getCurModeCfg()->icon);
}

void CVexaGameLayer::_updateEfxControlBtnImg() {
    auto* const button = getMember<ControlButton>("btnEffect");
    if (!button) return;
    const std::string stem = QjCoreAudio::instance()->isEffectsOn() ? "btnEffect" : "btnEffectOff";
    SpriteFrame* const normal = qj::sprite::getSpriteFrameU(stem + "_1.png");
    qj::button::setControlButtonImg(button, normal, qj::sprite::getSpriteFrameU(stem + "_2.png"), normal);
}

void CVexaGameLayer::_updateColorBtn() {
    if (!_btnColor) return;
    const auto style = static_cast<size_t>(g_data->getColorStyle());
    qj::button::setControlButtonImgName(_btnColor, g_style.styleButtonImages.at(style));
}
