// The pages between levels: the home page, which shows a few levels, and the level list, which shows all.
//
// On both pages a level point stands for each level. The points have their own scene file with visual logic.
// The game remembers which level was the current one when either page last showed its points. Levels that the
// player has won since then light up one after another.

#include "Classes/level/LevelServices.h"
#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/level/flow/lvblockController2.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "_Lib/LibThen.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/TextureCache.h"
#include "sdk/game/GameAds.h"
#include "ui/core/CGString.h"

using namespace engine;

MirvaneDirector& lvblockController2::progress() const {
    return *services->mirvane;
}

// ---- Pictures. They are decoded while the player looks at the home page, which leads to the level list and
// also straight into a level.

std::vector<std::string> lvblockController2::getPictures() const {
    return {"journeyRoad.png", "UI.png", "target_ziti.png", skin->getBkImage(), "mechanisms.png"};
}

lvblockController2::~lvblockController2() {
    if (!skin) return;
    for (const std::string& picture : getPictures())
        if (Texture* const texture = TextureCache::getInstance()->find(picture)) texture->letPixelsGo();
}

// ---- The pages.

void lvblockController2::onEnterModeLayer() {
    if (services->params.twoEntry)
        for (const std::string& picture : getPictures())
            TextureCache::getInstance()->loadAsync(picture, nullptr);
    removeBoard();
    showBannerAd(true);
    refreshHomePage();
    constexpr float interval = 60;
    if (homePage) {
        homePage->schedule([this](float) { refreshHomePage(); }, interval, "onEnterModeLayer");
        homePage->schedule([this](float) { lookForNewJourney(); }, "lookForNewJourney");
    }
    onEnterLevelListZintraInMainLayer();
}

void lvblockController2::refreshHomePage() {
    const bool isListKnown = progress()._clickEnterListTask;
    const LibTime left = progress().getDeltaBy7();
    const bool isLastHour = left.day == 0 && left.hour == 0;
    const std::string time =
        isLastHour ? CGString::instance()->lString("journey.minutesLeft", std::max(left.minute, 1))
                   : CGString::instance()->lString("journey.timeLeft", left.day, left.hour);
    CompoZintra::runFunc(homePage, "更新主页状态", {}, {});
    CompoZintra::runFunc(homePage, "更新旅行活动状态", {},
                         {{"时效", time}, {"红点状态", isListKnown ? "0" : "1"}});
    if (levelPage && levelPage->isVisible()) showTimeToNextLevels();
}

// Begins the next journey if the seven days have ended. Renews the open page if its journey is not the
// present one.
void lvblockController2::lookForNewJourney() {
    progress().getDeltaBy7();
    if (shownJourney == progress().getRootFile()) return;
    shownJourney = progress().getRootFile();
    if (board) {  // the pages behind the level are renewed when the player goes back to them
        showResultButtons();
        CompoZintra::runFunc(gamePage, "更新重玩按钮", {}, {{"关卡数", std::to_string(levelToPlay())}});
        return;
    }
    if (levelPage && levelPage->isVisible()) return onEnterLevelListZintra();
    refreshHomePage();
    onEnterLevelListZintraInMainLayer();
}

void lvblockController2::onEnterLevelListZintraInMainLayer() {
    fillPlaces(homePlaces, homePointList);
    showProgress(homePlaces);
}

void lvblockController2::onEnterLevelListZintra() {
    removeBoard();
    showBannerAd(false);
    progress()._clickEnterListTask = true;
    const int level = progress().getNowLevelID();
    std::string state = "关卡未全部完成";
    if (progress().isAllFinish())
        state = progress().isFirstFinish() ? "完成全部关卡首次进入" : "关卡全部完成";
    progress().setFirstFinish();
    CompoZintra::runFunc(levelPage, "更新关卡状态", {},
                         {{"关卡状态", state}, {"当前关卡数", std::to_string(level)}});
    showTimeToNextLevels();
    fillPlaces(levelPlaces, levelPointList);
    showProgress(levelPlaces);
}

// When all levels are finished, shows in how many days the next levels come.
void lvblockController2::showTimeToNextLevels() {
    if (!progress().isAllFinish()) return;
    const auto hours = progress().getHoursToNextLevels();
    CompoZintra::runFunc(levelPage, "更新下一旅程", {},
                         {{"天数", hours ? std::to_string((*hours + 12) / 24) : ""}});
}

void lvblockController2::onEnterSetLayer() {
    if (board) board->dropHand();
    progress()._clickSetTask = true;
}

void lvblockController2::onEnterClassicZintra() {
    services->onPlayClassic();
}

// ---- Level points.

void lvblockController2::fillPlaces(Places& places, const Node* list) {
    if (places.empty() && list) places.assign(list->getChildren().begin(), list->getChildren().end());
}

void lvblockController2::showProgress(const Places& places) const {
    const int now = progress().getNowLevelID();
    if (StartAniID == 0) StartAniID = now;
    if (StartAniID >= now) return focusAt(now, places);

    focusAt(StartAniID, places);
    const int last = std::min({now, progress().getLevelCount(), static_cast<int>(places.size())});
    for (int level = StartAniID; level <= last; ++level) {
        Node* const place = places[level - 1];
        constexpr float pause = 0.4f;
        LibThen(place, "")
            .then(static_cast<float>(level - StartAniID) * pause)
            .then([place, level, now] {
                updatePoint(place, level, now);
                return 0.0f;
            })
            .exe();
    }
    StartAniID = now;
}

namespace {

constexpr const char* pointName = "关卡点";

// Shows the state of a level point. The point of the current level is drawn over its neighbours.
void showPoint(Node* place, int level, bool isDone, bool isCurrent, bool animated) {
    place->setLocalZOrder(isCurrent ? 1 : 0);
    if (Node* const point = place->getChildByName(pointName))
        CompoZintra::runFunc(point, "关卡点状态",
                             {{"完成状态", isDone}, {"是否进行时", isCurrent}, {"是否做动画", animated}},
                             {{"关卡数", std::to_string(level)}});
}

}  // namespace

void lvblockController2::updatePoint(Node* place, int level, int current) {
    const bool isDone = level < current;
    showPoint(place, level, isDone, !isDone, isDone);
}

// Shows all level points, without animation, as they are while `level` is the current level.
void lvblockController2::focusAt(int level, const Places& places) const {
    if (places.empty()) return;
    const Size size = places.front()->getContentSize();
    int number = 0;
    for (Node* const place : places) {
        ++number;
        if (!place->getChildByName(pointName)) {
            Node* const point = CompoZintra::loadWithOneNotify(services->params.levelPointFile);
            if (!point) return;
            point->setName(pointName);
            point->setPosition(size.width / 2, size.height / 2);
            place->addChild(point);
        }
        showPoint(place, number, number < level, number == level, false);
    }
}
