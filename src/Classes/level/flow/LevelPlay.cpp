// Playing a level: its start, its result or another try, and the way out.

#include <algorithm>
#include <utility>

#include "Classes/level/LevelServices.h"
#include "Classes/level/data/sceneNames.h"
#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/level/flow/lvblockController2.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "engine/scene/Application.h"
#include "engine/services/Log.h"
#include "sdk/KestroSdk.h"
#include "sdk/game/GameAds.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

// ---- The start.

void lvblockController2::onEnterGameLayer() {
    showBannerAd(true);
    reliveUsed = false;
    removeBoard();
    if (!canPlay()) {
        CompoZintra::runFunc(controlScene, "返回关卡界面", {}, {});
        return;
    }
    onStart();
    setGoalTexts();

    CompoZintra* const page = CompoZintra::GetOrCreateFrom(gamePage);
    if (!page) return;
    const Texts goals = {{"目标类型", goalTypeText}, {"目标数量", goalCountText}};
    page->setCoderVar("关卡数", std::to_string(board->getLevel()));
    shareScorePercentage();
    page->runFunc("更新设置按钮引导状态", {}, {{"红点状态", "0"}});
    page->runFunc("更新回到主页按钮引导状态", {}, {{"红点状态", "0"}});
    page->runFunc("更新提示目标栏", {}, withGoalTexts());
    page->runFunc("初始化_分数进度条", {}, {{"当前分数", currentScoreText}, {"目标分数", goalScoreText}});
    page->runFunc("更新游戏目标栏", {}, goals);
    showSoundSwitch(QjCoreAudio::instance()->isEffectsOn());
    page->runFunc("重置按钮状态", {}, {});
    page->runFunc("初始化目标确立动画坐标位置", {}, goals);
    themeAni->onPlayEnterSound();
}

// Returns whether the scene has all nodes of the board, and the level has goals. Parts may be missing after
// an update or on a damaged disk.
bool lvblockController2::canPlay() const {
    const auto isThere = [](const auto& node) { return node.get() != nullptr; };
    const int level = levelToPlay();
    if (!boardParent || !operationArea || !lowerEffects || !upperEffects ||
        !std::ranges::all_of(shapeSlots, isThere)) {
        engine::log("level: %s does not name all nodes of the board", services->params.controlFile.c_str());
        return false;
    }
    const std::string journey = services->getRootFile();
    if (themeAni->onGetLevelConfig(journey, level).goals.empty()) {
        engine::log("level: %s has no goals for level %d", journey.c_str(), level);
        return false;
    }
    return true;
}

// Returns the current level, or the last one when all are finished.
int lvblockController2::levelToPlay() const {
    // getNowLevelID may begin the next journey, so it is called before getLevelCount.
    const int level = services->getNowLevelID();
    return std::clamp(level, 1, std::max(1, progress().getLevelCount()));
}

// Removes the board, and everything that still flies over it.
void lvblockController2::removeBoard() {
    if (board) board->removeFromParent();
    board = nullptr;
}

void lvblockController2::onStart() {
    removeBoard();
    onGuideFinish();  // ends the guide of a level that was left halfway
    CVexaBoardLvParams params;
    params.gameLayer = this;
    params.tileLayer = boardParent;
    params.boardBk = boardPicture;
    params.slotTouchNodes = {shapeSlots.begin(), shapeSlots.end()};
    params.shapeLayer = operationArea;
    params.flyLayer = lowerEffects;
    params.effectLayer = upperEffects;
    params.levelId = levelToPlay();
    params.levelFile = services->getNowLevelFile();
    params.rootFile = playedJourney = services->getRootFile();
    params.replay = std::exchange(replayFlag, false);
    params.nextLevel = std::exchange(nextLevelFlag, false);
    params.skipGuide = std::exchange(guideFlag, false);
    // Resets the lights of the slots. This comes before the new board, because a stored game lights its slots
    // as soon as the board is made.
    resetShapeGuang();
    board = new CVexaBoardLv(params);
    board->release();
    addChild(board);
    createTargets();
}

lvblockController2::Texts lvblockController2::withGoalTexts() const {
    return {{"目标类型", goalTypeText}, {"目标数量", goalCountText}, {"目标分数", goalScoreText}};
}

// ---- The end of a level.

void lvblockController2::onGoalsReached() {
    CompoZintra::runFunc(gamePage, "收集完成", {}, {});
}

void lvblockController2::openSuccessLayer() {
    const auto& goals = board->getGoals();
    for (size_t i = 0; i < std::min(goals.size(), resultGoals.size()); ++i)
        CompoZintra::runFunc(
            feedbackGoals, "更新收集物", {},
            {{"目标编号", std::to_string(i + 1)}, {"收集物类型", sceneNameOf(goals[i].first)}});
    board->saveWhenAppTerminate();
    CompoZintra::runFunc(gamePage, "游戏结束_成功", {}, withGoalTexts());
    board->onLvlFinish();
    board->dropHand();
}

// Offers another try if one is left and a video for it is loaded. The level is lost when there is no such
// offer, when the player turns it down, or when the video fails.
void lvblockController2::openFailLayer(bool /*noShapesLeft*/) {
    board->saveWhenAppTerminate();
    CompoZintra::runFunc(gamePage, "游戏结束_失败页面", {{"展示复活广告", !reliveUsed}}, {});
    board->dropHand();
}

void lvblockController2::onReliveSuccess() {
    reliveUsed = services->params.singleRelive;
    board->onRelive();
}

void lvblockController2::onReliveFail() {
    reliveUsed = services->params.singleRelive;
    board->onLvlFailed();
}

void lvblockController2::onEnterResultZintra() {
    const auto goals = board->getGoals();
    for (size_t i = 0; i < std::min(goals.size(), resultGoals.size()); ++i) {
        const auto& [name, count] = goals[i];
        CompoZintra::runFunc(resultGoals[i], "初始化_目标物", {}, {{"目标类型", sceneNameOf(name)}});
        showGoal(resultGoals[i], count == 0 ? "完成状态" : "常态", count);
    }

    const bool isWon = board->isFinished();
    const char* const victory = isWon ? "是" : "否";
    CompoZintra::runFunc(resultPage, "更新关卡完成状态", {}, {{"关卡是否胜利", victory}});
    showResultButtons();
    CompoZintra::runFunc(resultPage, "更新结算目标栏", {},
                         {{"是否胜利", victory},
                          {"目标类型", goalTypeText},
                          {"目标数量", goalCountText},
                          {"结算分数", std::to_string(getScoreReached())},
                          {"目标分数", std::to_string(board->getNum2Goal(eEleScore, false))}});
}

// Shows the buttons that fit the result. A lost level can be tried again as long as its journey lasts.
void lvblockController2::showResultButtons() {
    const bool isOver = playedJourney != services->getRootFile();
    const char* buttons = board->isFinished() || isOver ? "胜利" : "失败";
    if (progress().isAllFinish()) buttons = "关卡全部完成";
    CompoZintra::runFunc(resultPage, "更新按钮状态", {}, {{"按钮状态", buttons}});
}

// ---- Leaving the level.

void lvblockController2::leaveLevel() {
    board->leave();
    if (!board->isFinished() && !board->isOver()) board->onLvlQuit();
    board->saveWhenAppTerminate();
    services->delegate->onAD_blockFail();
}

void lvblockController2::onBackToLevelListClick() {
    leaveLevel();
}

void lvblockController2::onBackToHomeClick() {
    progress()._clickBackToHomeTask = true;
    leaveLevel();
}

void lvblockController2::onReplayClick() {
    board->onLvlReplay();
    board->leave();
    onReplayCurLevelClick();
}

void lvblockController2::onReplayCurLevelClick() {
    replayFlag = true;
    services->delegate->onAD_blockFail();
}

void lvblockController2::onNextLevelClick() {
    nextLevelFlag = true;
    services->delegate->onAD_blockSuccess();
}

// ---- Sound and privacy settings.

void lvblockController2::onClickSound(bool on) {
    QjCoreAudio* const audio = QjCoreAudio::instance();
    if (audio->isEffectsOn() != on) audio->switchEFSound();
    showSoundSwitch(on);
}

void lvblockController2::showSoundSwitch(bool on) {
    CompoZintra::runFunc(gamePage, "更新音效按钮开关状态", {}, {{"开关状态", on ? "1" : "0"}});
}

void lvblockController2::onClickPrivacy() {
    KestroSdk::getInstance()->showGDPRPrivacySettings();
}

void lvblockController2::onClickGooglePrivacy() {
    Application::getInstance()->openURL(services->params.privacyUrl);
}
