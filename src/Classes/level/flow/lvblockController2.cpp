/*
 * Joins the level pages, the board, the theme and the shape system. While loading, it makes the
 * skin, lets the control scene hand over its nodes through bindNode, and then builds the theme
 * from both. After that the scene's messages arrive in onNotify, which finds the method by the
 * message's text, and touches go on to the board if it holds a shape for them. Requests for new
 * shapes go to the shape system, and the answer comes back through a callback. There may be no
 * board at a given moment, so many methods check `board` first.
 */
#include "Classes/level/flow/lvblockController2.h"

#include <cstdlib>
#include <span>

#include "Classes/level/LevelServices.h"
#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/level/skins/BlockBaseAni_Gem.h"
#include "Classes/level/skins/BlockBaseAni_Tec.h"
#include "Classes/level/skins/blockBaseSkin_Gem.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/drawing/LogOnce.h"
#include "sdk/core/KestroFile.h"
#include "ui/compo/CompoDraw.h"
#include "ui/compo/CompoEvent.h"
#include "ui/core/QjLog.h"

using namespace engine;

lvblockController2* lvblockController2::createMainLayer(LevelServices* services) {
    lvblockController2* const screen = create();
    // Set before onLayerDidLoaded, which already takes the skin's name, the scene file and the
    // shape system from it.
    screen->services = services;
    screen->onLayerDidLoaded();
    return screen;
}

// ---- Setting up the screen.

void lvblockController2::onLayerDidLoaded() {
    // The order of these steps matters. makeTheme chooses by the type of the skin, and it uses the
    // nodes that loadControlScene has bound. `gamePage` is also bound there, so the debug buttons
    // can only be added afterwards.
    makeSkin();
    services->shapeSystem->setDelegate(this);
    isTecLevel = isCatOrTecLevel = true;
    loadControlScene();
    makeTheme();
    shownJourney = services->getRootFile();
    if (gamePage && _LibDebug.isEnable()) addDebugButtons(gamePage);
    registerTouchListener();
    CompoEvent::GetOrCreateFrom(this)->addOneListener(CompoEvent::ToBackgroundEvent,
                                                      [this](Node*, CustomEvent*) { onBackground(); });
}

// Called when the app goes to the background, from where it may not come back. Ends a won level at once, even
// if something still flies, and stores the game.
void lvblockController2::onBackground() {
    if (!board) return;
    if (board->isFinished()) board->arriveNow();
    // Checked again, because ending the won level may have taken the board away.
    if (board) board->saveWhenAppTerminate();
}

// Makes the skin that `params.skinName` names. For an unknown name, makes a blockBaseSkin_Tec.
void lvblockController2::makeSkin() {
    const std::string& name = services->params.skinName;
    if (name == "宝石关卡2D皮肤")
        skin = blockBaseSkin_Gem::create();
    else
        skin = blockBaseSkin_Tec::create();
    skin->setSkin(name);
}

// Loads the control scene and runs its function "程序初始化", in which the scene hands its nodes to the
// program: see bindNode.
void lvblockController2::loadControlScene() {
    controlScene = CompoZintra::safeLoadFromZintra<Layer*>(services->params.controlFile);
    // Without the scene no node is bound, and the rest of the setup goes on with empty pointers.
    if (!controlScene) return;
    addChild(controlScene);
    CompoZintra* const logic = CompoZintra::GetOrCreateFrom(controlScene);
    // Registered before "程序初始化" runs, because that function sends its nodes as messages, and they
    // would otherwise reach nobody.
    logic->registerOnNotify([this](auto*, auto*, const std::string& message, const std::string& parameter,
                                   bool, Node* node) { onNotify(message, parameter, node); });
    logic->runFunc("程序初始化", {}, {});
}

void lvblockController2::makeTheme() {
    if (std::dynamic_pointer_cast<blockBaseSkin_Gem>(skin))
        themeAni = BlockBaseAni_Gem::create();
    else
        themeAni = BlockBaseAni_Tec::create();
    // The nodes are taken from the arrays as they are now; a node bound later does not get into
    // these lists.
    themeAni->setParams({.glowNodes = {particleLights.begin(), particleLights.end()},
                         .appearNodes = {covers.begin(), covers.end()},
                         .appearAllNode = guideLight,
                         .screenNode = gamePage});
}

void lvblockController2::bindNode(const std::string& name, Node* node) {
    const std::map<std::string, WeakPtr<Node>*> single = {
        {"主页界面", &homePage},        {"游戏界面", &gamePage},         {"结算界面", &resultPage},
        {"关卡界面", &levelPage},       {"关卡点列表", &levelPointList}, {"关卡点列表2", &homePointList},
        {"反馈目标栏", &feedbackGoals}, {"棋盘", &boardParent},          {"操作区", &operationArea},
        {"特效区下层", &lowerEffects},  {"特效区上层", &upperEffects},   {"引导光线", &guideLight}};
    // Kept out of the table below, because this pointer is for a Sprite and not for any Node. It
    // becomes null if the node is of another type.
    if (name == "棋盘图片") {
        boardPicture = dynamic_cast<Sprite*>(node);
        return;
    }
    if (const auto found = single.find(name); found != single.end()) {
        *found->second = node;
        return;
    }

    const std::map<std::string, std::span<WeakPtr<Node>>> numbered = {
        {"Shape", shapeSlots},         {"环绕粒子光", particleLights}, {"盖子", covers},
        {"游戏目标收集物", gameGoals}, {"提示目标收集物", hintGoals},  {"结算目标收集物", resultGoals}};
    // Scene names count from 1 and the arrays from 0: "Shape2" goes to shapeSlots[1]. The whole
    // name has to match, so "Shape0", or a number beyond the array's size, is not bound and ends
    // in the log.
    for (const auto& [stem, nodes] : numbered) {
        for (size_t i = 0; i < nodes.size(); ++i) {
            if (name != stem + std::to_string(i + 1)) continue;
            nodes[i] = node;
            return;
        }
    }
    logOnce("Nobody asks for the node " + name + " of the level pages");
}

// ---- Messages from the scene's trees, such as the player's choices.

void lvblockController2::onNotify(const std::string& message, const std::string& parameter, Node* node) {
    using Screen = lvblockController2;
    static const std::map<std::string, void (Screen::*)()> answers = {
        {"进入主页界面", &Screen::onEnterModeLayer},
        {"进入设置界面", &Screen::onEnterSetLayer},
        {"进入关卡界面", &Screen::onEnterLevelListZintra},
        {"进入经典界面", &Screen::onEnterClassicZintra},
        {"进入游戏界面", &Screen::onEnterGameLayer},
        {"点击隐私政策详情按钮", &Screen::onClickPrivacy},
        {"点击谷歌隐私政策", &Screen::onClickGooglePrivacy},
    };
    // These answers need a level on the board. Without one the message is dropped silently: it is
    // known, so it does not reach the log line at the end.
    static const std::map<std::string, void (Screen::*)()> answersInLevel = {
        {"进入结算界面", &Screen::onEnterResultZintra},
        {"广告播放成功", &Screen::onReliveSuccess},
        {"广告播放失败", &Screen::onReliveFail},
        {"选择不看广告失败", &Screen::onReliveFail},
        {"点击返回按钮", &Screen::onBackToLevelListClick},
        {"点击返回主页按钮", &Screen::onBackToHomeClick},
        {"点击重玩按钮", &Screen::onReplayClick},
        {"点击重玩当前关按钮", &Screen::onReplayCurLevelClick},
        {"点击下一关按钮", &Screen::onNextLevelClick},
    };
    if (const auto found = answers.find(message); found != answers.end()) return (this->*found->second)();
    if (const auto found = answersInLevel.find(message); found != answersInLevel.end()) {
        if (board) (this->*found->second)();
        return;
    }
    if (message == "设置程序节点") return bindNode(parameter, node);
    // The message counts goals from 1, so "3" means index 2.
    if (message == "确立目标收集物到达终点") return updateGoalByIdxNoAni(std::atoi(parameter.c_str()) - 1);
    if (message == "音效打开") return onClickSound(true);
    if (message == "音效关闭") return onClickSound(false);
    if (message == "隐私政策状态为1" || message == "隐私政策状态为0") return services->changePrivacyState();
    logOnce("Nobody answers the message " + message + " of the level pages");
}

// ---- Opening the home page.

void lvblockController2::startWithTwoEntry(bool privacyEnabled) {
    if (homePointList) homePointList->setVisible(true);
    CompoZintra::runFunc(controlScene, "游戏起始", {}, {});
    showPrivacyState(privacyEnabled);
}

void lvblockController2::startWithOneEntry(bool privacyEnabled) {
    // The list is hidden here and shown in startWithTwoEntry, so either start can follow the
    // other.
    if (homePointList) homePointList->setVisible(false);
    CompoZintra::runFunc(homePage, "进入主页界面无旅程", {}, {});
    showPrivacyState(privacyEnabled);
}

void lvblockController2::showPrivacyState(bool enabled) {
    CompoZintra::runFunc(homePage, "更新隐私政策按钮状态图", {}, {{"状态", enabled ? "1" : "0"}});
}

void lvblockController2::showPrivacy(bool show) {
    CompoZintra::runFunc(gamePage, "隐私政策显示隐藏", {}, {{"是否显示", show ? "是" : "否"}});
}

// ---- Touches. A finger may slip as it lets go: that does not move the shape. A page may take the shape from
// a finger. That finger can still rest on the screen while another finger drags a shape.

bool lvblockController2::onTouchBegan(Touch* touch, Event* /*event*/) {
    // Only the touch that picks up a shape clears the recorded way of the finger. Any other touch may be a
    // second finger, while the first one still drags.
    if (!board || !board->onTouchBegan(touch)) return false;
    CompoDraw* const way = CompoDraw::GetOrCreateFrom(this);
    way->clear();
    way->addBeginPoint(touch->getLocation());
    return true;
}

void lvblockController2::onTouchMoved(Touch* touch, Event* /*event*/) {
    // Leaves out a second finger, and a finger whose shape a page has taken away. Neither may move
    // the shape or add to the recorded way.
    if (!board || !board->isHeldBy(touch)) return;
    board->onTouchMoved(touch);
    // Recorded after the board has moved the shape, so that the point is stored with the shape's
    // new place and not the one before.
    CompoDraw::GetOrCreateFrom(this)->addDragPoint(touch->getLocation(), board->getCurPt(),
                                                   board->getDragShapeTpos());
}

void lvblockController2::onTouchEnded(Touch* touch, Event* /*event*/) {
    if (!board || !board->isHeldBy(touch)) return;
    // Comes before the board ends the touch, so that a slip is taken back while the shape is still
    // held.
    CompoDraw::GetOrCreateFrom(this)->judgeMissSlideForVexa([this](Vec2 before) { board->undoSlip(before); });
    board->onTouchEnded(touch);
}

// ---- The dealing layer. It is also told how often the level was lost.

void lvblockController2::requestShapeRefreshFromStrategy(bool relive) {
    if (!board || !board->shouldRefreshShape()) return;
    const auto system = services->shapeSystem;
    // The answer may come after the level has ended. The callback therefore holds the board only
    // weakly: if that board is gone, the answer is dropped, and it cannot reach the board of
    // another level.
    system->refreshBy(
        relive, [asked = WeakPtr<CVexaBoardLv>(board.get())](bool solved, const SubThreadReturn& answer) {
            if (!asked) return;
            if (solved && !answer.shapeIds.empty()) asked->refreshShapes(answer.shapeIds);
            // Told even when no shapes were found, so that the board learns in either case that
            // its request is over.
            asked->onShapeRefreshEndByStrategy();
        });
}

void lvblockController2::shapeSystemMsgLevelBegin() {
    if (!board) return;
    sGameInfo info = board->getGameInfo();
    // Filled in here, because the counts are kept with the player's progress. A level that is not
    // in the list gets 0.
    info.replayCount = progress().getReplayCount(board->getLevel());
    services->shapeSystem->onLevelBegin(info);
}

void lvblockController2::shapeSystemMsgDealPutShape(sGameInfo& info) {
    // Writes into the caller's own `info`, which is then passed on. Needs a board, since the
    // level's number comes from it.
    info.replayCount = progress().getReplayCount(board->getLevel());
    services->shapeSystem->dealPutShape(info);
}

void lvblockController2::shapeSystemMsgLevelEnd() {
    services->shapeSystem->onLevelEnd();
}

int lvblockController2::getFirstLaunchSec() {
    return KestroFile::getInstance()->getFirstLaunchSec();
}

bool lvblockController2::maxLevelGreaterThan(int level) {
    // Strictly greater: if the highest level is 20, the answer is true for 19 and false for 20.
    return level < KestroFile::getInstance()->getMaxLevel();
}

void lvblockController2::onZintraLog(const std::string& line) {
    g_log.visualLog(line);
}

// ---- Effects that the theme plays.

void lvblockController2::playEraseTip(Vec2 position, int lines) {
    if (lines > 0) themeAni->onPlayEraseTip(position, lines);
}

// This and the calls below need the theme that makeTheme sets while the screen loads.
void lvblockController2::playShapeAppearEfx(int slot) {
    themeAni->playShapeAppearEfx(slot);
}

void lvblockController2::resetShapeGuang() {
    themeAni->resetShapeGuang();
}

void lvblockController2::controlGuangShow(int slot, bool show) {
    themeAni->controlGuangShow(slot, show);
}

void lvblockController2::onShapeAppear(const std::vector<CVexaShapeLv*>& shapes) {
    // The theme gets a list of its own with the same pointers; the shapes themselves are not
    // copied.
    themeAni->onAppearByMove({shapes.begin(), shapes.end()});
}
