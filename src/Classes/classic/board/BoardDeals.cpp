// Deals new shapes, and animates how they come into their slots.

#include <algorithm>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/RewardType.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "sdk/game/GameEvents.h"
#include "ui/compo/CompoTouch.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/node.h"

using namespace engine;
using json11::Json;

namespace {

std::vector<int> idsOf(const Deal& records) {
    std::vector<int> ids;
    for (const std::vector<int>& record : records) ids.push_back(record.at(1));
    return ids;
}

// Returns the deal of small shapes that `CbCfg::rebornEraseCfg` names, as a board with these patterns needs
// it. Shapes that the board does not have are left out.
Deal smallShapes(const std::vector<patternItem>& patterns) {
    Deal deal;
    for (const std::vector<int>& record : g_bCfg.rebornEraseCfg) {
        // g_patterns11 always has the order of PATTERNS_1. g_patterns1 may have another one.
        const ShapeGrid& grid = g_patterns11.at(record.at(1)).grid;
        const auto found = std::ranges::find(patterns, grid, &patternItem::grid);
        if (found != patterns.end()) deal.push_back({-1, static_cast<int>(found - patterns.begin())});
    }
    return deal;
}

}  // namespace

bool CVexaBoard::refreshShapesIfNeeded(bool relive, const Deal& forced) {
    return useShapeSystem ? checkRefreshShapesByShapeSystem(relive)
                          : checkRefreshShapesByNormal(relive, forced);
}

// Deals the shapes that come next in the recorded game. Returns false when there are none, as in a normal
// game.
bool CVexaBoard::dealRecorded() {
    if (logMode == eLogModeNormal) return false;
    const Deal recorded = getRefreshPatterns();
    if (recorded.empty()) return false;
    refreshShapes(idsOf(recorded));
    return true;
}

// ---- Deals by the dealing layer.

bool CVexaBoard::checkRefreshShapesByShapeSystem(bool relive) {
    if (isReplayed(logMode))
        screen->showDealState(screen->getShapeSystem()->getHunLuanDuForEditor(getMap().getGidLayer()),
                              getBlankTileCount());
    if (!shouldRefreshShape()) return false;
    if (dealRecorded()) {
        onShapeRefreshEndByStrategy();
        return true;
    }
    game.justVideoLooked = 0;
    awaitsDeal = true;
    if (isReplayed(logMode)) {  // the log has no more deals, and a replay never asks the dealing layer
        onDealAnswer(false, {});
    } else {
        screen->requestShapeRefreshFromStrategy(relive);
    }
    return true;
}

void CVexaBoard::onDealAnswer(bool solvable, const std::vector<int>& ids) {
    if (!awaitsDeal || hasLeft) return;
    awaitsDeal = false;
    ++game.wave;
    const bool isDeal = solvable && ids.size() == shapes.size();
    const std::vector<int> dealt = isDeal ? ids : dealWithoutAnswer();
    refreshShapes(dealt);
    Deal records;
    for (const int id : dealt) records.push_back({-1, id});
    if (log) log->addDeal(records);
    onShapeRefreshEndByStrategy();
    saveWhenAppTerminate();
}

// Returns a deal for the case that the dealing layer has none: without new shapes the game could not go on.
// The first shape of the deal fits on the board, if any shape does.
std::vector<int> CVexaBoard::dealWithoutAnswer() const {
    std::vector<int> known, fitting, ids;
    for (int id = 0; id < screen->getShapeSystem()->getShapeCountGlobal(); ++id) {
        if (!isPattern({-1, id})) continue;
        known.push_back(id);
        if (isCanPutOfPosArr(getPattern({-1, id}).cells)) fitting.push_back(id);
    }
    if (!fitting.empty()) ids.push_back(Random::oneOf(fitting));
    while (!known.empty() && ids.size() < shapes.size()) ids.push_back(Random::oneOf(known));
    return ids;
}

void CVexaBoard::onShapeRefreshEndByStrategy() {
    updateOverFlag();
    checkGameOverLater(clearEndTime, false);
    clearEndTime = 0;
}

// ---- Deals by the board's own rules.

bool CVexaBoard::checkRefreshShapesByNormal(bool relive, const Deal& forced) {
    if (!shouldRefreshShape()) return false;
    if (dealRecorded()) return true;
    Deal records;
    if (guide.running && guide.dealt < guide.level.shapes.size()) {
        records = guideDeal();
    } else if (g_bCfg.dealSolveCheck || relive) {
        records = drawTested(forced);
    } else {
        records = drawFitting(forced);
    }
    refreshShapes(idsOf(records));
    ++game.wave;
    if (log) log->addDeal(records);
    game.justVideoLooked = 0;
    return true;
}

Deal CVexaBoard::guideDeal() {
    Deal records;
    while (records.size() < shapes.size() && guide.dealt < guide.level.shapes.size())
        records.push_back(guide.level.shapes[guide.dealt++]);
    return records;
}

// ---- New shapes for an advertisement or for coins.

void CVexaBoard::relives() {
    // Reports a new beginning only if the game's end has been reported, too.
    if (endCounts && logMode == eLogModeNormal) onEvent_startLevel(g_group, playerLevel, "");
    if (log) log->addRelive();
    game.over = endCounts = false;
    // If the game has only just ended, the game-over page is still to come.
    for (const char* const timer : {"tilesAniDelay", "overDelay"}) unschedule(timer);
    ++game.videoLooked;
    rebornCanEraseShapes(false);
    if (!isReplayed(logMode)) easyDraws = 3;
}

void CVexaBoard::rebornCanEraseShapes(bool trash) {
    for (CVexaShape* const shape : getShapes())
        // Switches off the light in the shape's slot. The slot's next shape switches it on again.
        if (shape) shape->ctrlShapeCircleVisible(false, true);
    removeAllShapes();
    refreshShapesIfNeeded(true, g_rewardType == eRewardRefreshSmall ? smallShapes(patterns) : Deal());
    if (!useShapeSystem) endIfNoneFits();
    if (trash) {
        ++game.trashUsed;
    } else {
        game.justVideoLooked = 1;
        ++game.videoLooked;
    }
    saveWhenAppTerminate();
}

// ---- Shapes in their slots.

Node* CVexaBoard::slotNode(int slot) const {
    const char* const stem = logMode == eLogModeVsOpponent ? "nVsShape" : "nShape";
    return layer()->getMember(stem + std::to_string(slot));
}

void CVexaBoard::refreshShapes(const std::vector<int>& ids) {
    QjCoreAudio::instance()->playEFSound(g_bCfg.sndAppear, -1);
    removeAllShapes();
    const int count = static_cast<int>(std::min(ids.size(), shapes.size()));
    for (int slot = 0; slot < count; ++slot) createShape(slot, {-1, ids[slot]}, slot);
    checkSolveInfoAndAutoPlay(ids);
}

void CVexaBoard::createShape(int slot, const std::vector<int>& pattern, int type) {
    Node* const place = slotNode(slot);
    CompoTouch::GetOrCreateFrom(place)->addTouchArea("TouchArea", [place] {
        const Size size = place->getContentSize();
        Node* const area = Node::create();
        area->setContentSize(size * 1.6f);
        area->setAnchorPoint({0.5f, 0.5f});
        area->setPosition(size.width / 2, size.height / 2);
        return area;
    });

    auto* const glow = layer()->getMember<QCoreLayer>("ccbShapeGuang" + std::to_string(slot));
    const Vec2 middle = qj::node::posAtNode(place, {0.5f, 0.5f}, false);
    auto* const shape = new CVexaShape(this, pattern, middle, boardScale, glow, slot);
    shape->autorelease();
    tray->addChild(shape);
    shapes[slot] = shape;
    if (type == -1) {
        shape->ctrlShapeCircleVisible(true, false);
        return;
    }
    screen->palyShapeAppearEfx(slot);
    shape->showCircleLater(0.6f);
    letShapeIn(shape, middle, type);
}

void CVexaBoard::letShapeIn(CVexaShape* shape, Vec2 slotMiddle, int type) {
    const Vec2 home = shape->getHome();
    const Size size = shape->getContentSize(), window = Director::getInstance()->getWindowSize();
    const float scale = shape->getScale(), seconds = g_bCfg.shapeCreateTime;
    switch (logMode == eLogModeVsOpponent ? 3 : g_bCfg.shapeAppearType) {
        case 0: {  // the shapes come from the left, from below and from the right
            const Vec2 starts[] = {
                {-size.width, home.y}, {home.x, -size.height}, {window.width + size.width, home.y}};
            shape->setPosition(starts[type]);
            return shape->runEntrance(EaseBackOut::create(MoveTo::create(seconds, home)));
        }
        case 1:  // all shapes come from the right
            shape->setPosition(window.width + slotMiddle.x, slotMiddle.y);
            return shape->runEntrance(MoveTo::create(seconds, home));
        case 2:  // the shapes come from below and grow on the way
            shape->setPosition(home.x, -size.height);
            shape->setScale(0.1f);
            return shape->runEntrance(
                Spawn::create(MoveTo::create(seconds, home), ScaleTo::create(seconds, scale)));
        case 3:
            shape->setScale(0.01f);
            return shape->runEntrance(EaseBackOut::create(ScaleTo::create(seconds, scale)));
        case 4: {  // the shapes rise from behind the tray's lower edge
            constexpr float depth = 111, wait = 1.0f / 3, rise = 0.4f;
            Node* const edge = layer()->getMember("spDi");
            edge->setVisible(true);
            qj::node::runActionNew(edge, Sequence::create(DelayTime::create(wait + rise), Hide::create()));
            shape->setPosition(home - Vec2(0, depth));
            // Hides the shape until it rises. Otherwise half of it would be seen above the edge.
            shape->setVisible(false);
            return shape->runEntrance(Sequence::create(
                {DelayTime::create(wait), Show::create(), EaseBackOut::create(MoveTo::create(rise, home))}));
        }
        default:
            return;
    }
}

void CVexaBoard::shapeFollowMove() {
    int free = 0;
    for (int slot = 0; slot < static_cast<int>(shapes.size()); ++slot) {
        auto* const shape = static_cast<CVexaShape*>(shapeIn(slot));
        if (!shape) continue;
        if (free < slot) {
            std::swap(shapes[free], shapes[slot]);
            shape->takeSlot(free, qj::node::posAtNode(slotNode(free), {0.5f, 0.5f}, false));
            shape->runAction(MoveTo::create(g_bCfg.shapeFollowTime, shape->getHome()));
        }
        ++free;
    }
}

// ---- For developers: what the solver thinks of a deal, files about every deal, and a board that plays by
// itself.

void CVexaBoard::checkSolveInfoAndAutoPlay(const std::vector<int>& ids) {
    if (!g_bCfg.autoSolveCheck) return;
    Deal records;
    for (const int id : ids) records.push_back({-1, id});
    int solves = 0, eraseCount = 0, maxErase = 0;
    beShapePatternsCanSolve(records, &solves, &eraseCount, &maxErase, 1);
    if (auto* const hint = layer()->getMember<Label>("lbHint"))
        hint->setString(format("solves:%d, eraseCnt:%d maxErase:%d", solves, eraseCount, maxErase));
    const std::string state = format("波%d-空%d", game.wave, getBlankTileCount());
    auto* const stateLabel = layer()->getMember<Label>("lbVideoType");
    if (!useShapeSystem && stateLabel) stateLabel->setString(state);

    if (!g_bCfg.dumpWaveFiles) return;
    waveDump.boards.push_back(getMap().getGidLayer());
    waveDump.shapes.push_back(ids);
    checkShapesCanPut();
    touchEnabled = false;
    const std::string picture =
        format("关%d-%s-波%d-%s-解(%d-%d-%d)%s.jpg", playerLevel, startStamp.c_str(), game.wave,
               state.c_str(), solves, eraseCount, maxErase, solves < 50 ? "<<<<<" : "");
    scheduleOnce([this, picture, solves](float) { playDealByItself(picture, solves); }, 1,
                 "autoPutCurShapes");
}

void CVexaBoard::playDealByItself(const std::string& picture, int solves) {
    Director::getInstance()->getRenderer()->capture(picture, nullptr);
    if (g_bCfg.autoPlay) {
        if (solves == 0) saveWaveDbgFile();
        const auto restart = [this](float) {
            onLvlFinish(eFailNoRoom);
            screen->onRestartLvl();
        };
        if (!autoPutCurShapes()) scheduleOnce(restart, 5, "onRestart");
    }
    touchEnabled = true;
}

void CVexaBoard::saveWaveDbgFile() const {
    if (!g_bCfg.dumpWaveFiles) return;
    const Json dump =
        Json::object{{"waves", game.wave}, {"mapInds", waveDump.boards}, {"shapes", waveDump.shapes}};
    FileUtils* const files = FileUtils::getInstance();
    const std::string name = format("关%d-%s.json", playerLevel, startStamp.c_str());
    files->writeText(dump.dump(), files->writablePath() + name);
}
