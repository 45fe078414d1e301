#include "Classes/classic/game/CVexaGameLayer.h"

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/game/TecVexaDirector.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

lumora::ControlSelector CVexaGameLayer::onResolveZUBCCControlSelector(Ref* target, const std::string& name) {
    if (const auto known = QGameLayer::onResolveZUBCCControlSelector(target, name)) return known;
    if (target != this) return nullptr;
    if (name == "onPause") return static_cast<lumora::ControlSelector>(&CVexaGameLayer::onPause);
    if (name == "onModeExchange")
        return static_cast<lumora::ControlSelector>(&CVexaGameLayer::onModeExchange);
    return nullptr;
}

void CVexaGameLayer::_initUI() {
    buttonSound = g_bCfg.sndButton;
}

void CVexaGameLayer::onLayerDidLoad() {
    QGameLayer::onLayerDidLoad();
    shapeSystem = BlockShapeSystem::create();
    shapeSystem->setup({.delegate = this,
                        .strategyGroupId = g_bCfg.getStategyGroupID(),
                        .weightFile = "ShapeGenTest.csv",
                        .statsKey = "2023_09_07_DataForSolution",
                        .ctrlDataKey = "bs_data_20231115_v1",
                        .strategyDataKey = "bs_strategy_v1"});
    registerTouchListener();
    startGame(false);
}

void CVexaGameLayer::startGame(bool restart) {
    playAnimation("come");
    playAnimationOther(getMember<QCoreLayer>("boardEfx"), "come");
    if (board) board->removeFromParent();
    const ModeCfg* const mode = g_data->getCurModeCfg();
    board = new CVexaBoard(this, restart, g_data->getLevel(), mode->boardType,
                           static_cast<eGameMode>(mode->playMode), eLogModeNormal);
    board->release();
    addChild(board);
    updateScore(false, 0, false);
}

// ---- Touches.

bool CVexaGameLayer::onTouchBegan(Touch* touch, Event* /*event*/) {
    return board->onTouchBegan(touch);
}

void CVexaGameLayer::onTouchMoved(Touch* touch, Event* /*event*/) {
    board->onTouchMoved(touch);
}

void CVexaGameLayer::onTouchEnded(Touch* touch, Event* /*event*/) {
    board->onTouchEnded(touch);
}

void CVexaGameLayer::onTouchCancelled(Touch* touch, Event* /*event*/) {
    board->onTouchCancelled(touch);
}

// ---- For the board.

void CVexaGameLayer::requestShapeRefreshFromStrategy(bool relive) {
    shapeSystem->refreshBy(
        relive, [asked = WeakPtr<CVexaBoard>(board)](bool solvable, const SubThreadReturn& answer) {
            if (asked) asked->onDealAnswer(solvable, answer.shapeIds);
        });
}

void CVexaGameLayer::shapeSystemMsgLevelBegin() {
    shapeSystem->onLevelBegin(board->getGameInfo());
}

int CVexaGameLayer::shapeSystemMsgDealPutShape(sGameInfo& info) {
    return shapeSystem->dealPutShape(info);
}

void CVexaGameLayer::updateScore(bool /*levelUp*/, int /*score*/, bool /*animate*/) {
    getMember<Label>("lbCurScore")->setString(std::to_string(board->getGame().score));
    getMember<Label>("lbHighScore")->setString(std::to_string(board->getHighScore()));
}

void CVexaGameLayer::playScorePluseAni(bool scored) {
    if (scored) playAnimation("defen");
}

void CVexaGameLayer::playEraseTip() {
    playAnimationOther(getMember<QCoreLayer>("eraseEfx"), "zhendong");
}

void CVexaGameLayer::palyShapeAppearEfx(int slot) {
    playAnimationOther(getMember<QCoreLayer>("ccbShapeDi" + std::to_string(slot)), "donghua");
    playAnimationOther(getMember<QCoreLayer>("ccbShapeGuangXian"), "dongtai");
}

void CVexaGameLayer::openOver() {
    board->playTilesOver();
    const auto again = [this](float) { startGame(true); };
    scheduleOnce(again, 1.5f, "again");
}

// ---- Buttons.

void CVexaGameLayer::onModeExchange(Ref* /*sender*/, Control::EventType /*event*/) {
    _playBtnEfx();
}

void CVexaGameLayer::onPause(Ref* /*sender*/, Control::EventType /*event*/) {
    _playBtnEfx();
    if (!pauseMenu) {
        pauseMenu = CompoZintra::loadWithOneNotify("pauseLayer1.lumora");
        if (!pauseMenu) return;
        addChild(pauseMenu);
        CompoZintra::GetOrCreateFrom(pauseMenu)->registerOnNotify(
            [this](auto*, auto*, const std::string& key, const std::string&, bool, Node*) { onChoice(key); });
    }
    const std::string sound = QjCoreAudio::instance()->isEffectsOn() ? "1" : "0";
    CompoZintra::runFunc(pauseMenu, "进入设置界面", {}, {});
    CompoZintra::runFunc(pauseMenu, "更新音效按钮开关状态", {}, {{"开关状态", sound}});
}

void CVexaGameLayer::onChoice(const std::string& choice) {
    QjCoreAudio* const audio = QjCoreAudio::instance();
    if (choice == "音效打开" || choice == "音效关闭") {
        if (audio->isEffectsOn() != (choice == "音效打开")) audio->switchEFSound();
    }
    _playBtnEfx();
    if (choice == "点击重玩按钮") startGame(true);
    if (choice == "点击返回主页按钮") {
        Director::getInstance()->replaceScene(_tecVexaDirector()->getBlock3dLevelScene(true));
    }
}
