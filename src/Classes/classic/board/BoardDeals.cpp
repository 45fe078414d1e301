// New shapes: who deals them, and how they come in.

#include <algorithm>

#include "Classes/classic/BuildSettings.h"
#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/GameReports.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/scene/Director.h"
#include "ui/compo/CompoTouch.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

std::vector<int> idsOf(const Deal& records) {
    std::vector<int> ids;
    for (const std::vector<int>& record : records) ids.push_back(record.at(1));
    return ids;
}

}  // namespace

bool CVexaBoard::shouldRefreshShape() const {
    return std::ranges::none_of(shapes, [](const auto& shape) { return shape.get() != nullptr; });
}

bool CVexaBoard::refreshShapesIfNeeded(bool relive, const Deal& forced) {
    return useShapeSystem ? checkRefreshShapesByShapeSystem(relive)
                          : checkRefreshShapesByNormal(relive, forced);
}

// A board with the log of a game deals what that one dealt, as long as there is any.
bool CVexaBoard::dealRecorded() {
    if (logMode == eLogModeNormal) return false;
    const Deal recorded = getRefreshPatterns();
    if (recorded.empty()) return false;
    if (!std::ranges::all_of(recorded, [this](const auto& record) { return isPattern(record); }))
        return false;
    refreshShapes(idsOf(recorded));
    return true;
}

// ---- The dealing layer deals.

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
    ++game.wave;
    awaitsDeal = true;
    if (isReplayed(logMode)) {  // behind the end of its log; a replay never asks
        onDealAnswer(false, {});
    } else {
        screen->requestShapeRefreshFromStrategy(relive);
    }
    return true;
}

void CVexaBoard::onDealAnswer(bool solvable, const std::vector<int>& ids) {
    if (!awaitsDeal || hasLeft) return;
    awaitsDeal = false;
    const bool isDeal = solvable && ids.size() == shapes.size();
    const std::vector<int> dealt = isDeal ? ids : dealWithoutAnswer();
    refreshShapes(dealt);
    Deal records;
    for (const int id : dealt) records.push_back({-1, id});
    recordDeal(records);
    onShapeRefreshEndByStrategy();
}

// Without shapes the game would stand still for ever. One that fits comes first, when there is any.
std::vector<int> CVexaBoard::dealWithoutAnswer() const {
    const int count = screen->getShapeSystem()->getShapeCountGlobal();
    std::vector<int> ids, fitting;
    for (int id = 0; id < count; ++id)
        if (isCanPutOfPosArr(getPattern({-1, id}).cells)) fitting.push_back(id);
    if (!fitting.empty())
        ids.push_back(fitting[static_cast<size_t>(Random::integer(0, static_cast<int>(fitting.size()) - 1))]);
    while (ids.size() < shapes.size()) ids.push_back(Random::integer(0, count - 1));
    return ids;
}

void CVexaBoard::onShapeRefreshEndByStrategy() {
    updateOverFlag();
    checkGameOverLater(clearEndTime, false);
    clearEndTime = 0;
}

// ---- The board deals.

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
    recordDeal(records);
    game.justVideoLooked = 0;
    return true;
}

Deal CVexaBoard::guideDeal() {
    Deal records;
    while (records.size() < shapes.size() && guide.dealt < guide.level.shapes.size())
        records.push_back(guide.level.shapes[guide.dealt++]);
    return records;
}

// ---- After an advertisement or for coins.

void CVexaBoard::relives() {
    if (logMode == eLogModeNormal) g_reports.onEvent_startLevel(g_group, playerLevel, "");
    if (log.recording) log.record->addAOp(std::make_unique<OpRelive>());
    game.over = false;
    ++game.videoLooked;
    rebornCanEraseShapes(false);
    if (!isReplayed(logMode)) dealer.easyDraws = 3;
}

void CVexaBoard::rebornCanEraseShapes(bool trash) {
    removeAllShapes();
    constexpr int smallShapesOffer = 9;
    refreshShapesIfNeeded(true, g_rewardType == smallShapesOffer ? g_bCfg.rebornEraseCfg : Deal());
    if (!useShapeSystem) endIfNoneFits();
    if (trash) {
        ++game.trashUsed;
    } else {
        game.justVideoLooked = 1;
        ++game.videoLooked;
    }
}

// ---- Shapes in their slots.

Node* CVexaBoard::slotNode(int slot) const {
    const char* const stem = logMode == eLogModeVsOpponent ? "nVsShape" : "nShape";
    return layer()->getMember(stem + std::to_string(slot));
}

void CVexaBoard::removeShapeByIdx(int slot) {
    const RefPtr<CVexaShape> shape = std::exchange(shapes[static_cast<size_t>(slot)], nullptr);
    if (!shape) return;
    if (drag.slot == slot) {
        if (drag.previewing) resetBoardTiles2Normal();
        drag = {};
    }
    if (Node* const ghost = shape->getGhost()) ghost->removeFromParent();
    shape->removeFromParent();
}

void CVexaBoard::removeAllShapes() {
    for (int slot = 0; slot < static_cast<int>(shapes.size()); ++slot) removeShapeByIdx(slot);
}

void CVexaBoard::refreshShapes(const std::vector<int>& ids) {
    QjCoreAudio::instance()->playEFSound(g_bCfg.sndAppear, -1);
    removeAllShapes();
    const int count = static_cast<int>(std::min(ids.size(), shapes.size()));
    for (int slot = 0; slot < count; ++slot) createShape(slot, {-1, ids[static_cast<size_t>(slot)]}, slot);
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
    shapeParent->addChild(shape);
    shapes[static_cast<size_t>(slot)] = shape;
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
        case 0: {  // each from its side
            const Vec2 starts[] = {
                {-size.width, home.y}, {home.x, -size.height}, {window.width + size.width, home.y}};
            shape->setPosition(starts[type]);
            return shape->runEntrance(EaseBackOut::create(MoveTo::create(seconds, home)));
        }
        case 1:  // all from the right
            shape->setPosition(window.width + slotMiddle.x, slotMiddle.y);
            return shape->runEntrance(MoveTo::create(seconds, home));
        case 2:  // growing, from below
            shape->setPosition(home.x, -size.height);
            shape->setScale(0.1f);
            return shape->runEntrance(
                Spawn::create(MoveTo::create(seconds, home), ScaleTo::create(seconds, scale)));
        case 3:
            shape->setScale(0.01f);
            return shape->runEntrance(EaseBackOut::create(ScaleTo::create(seconds, scale)));
        case 4: {  // from behind the lower edge of the tray
            constexpr float depth = 111, wait = 1.0f / 3, rise = 0.4f;
            Node* const edge = layer()->getMember("spDi");
            edge->setVisible(true);
            qj::node::runActionNew(edge, Sequence::create(DelayTime::create(wait + rise), Hide::create()));
            shape->setPosition(home - Vec2(0, depth));
            return shape->runEntrance(
                Sequence::create(DelayTime::create(wait), EaseBackOut::create(MoveTo::create(rise, home))));
        }
        default:
            return;
    }
}

// ---- What a record stands for.

bool CVexaBoard::isPattern(const std::vector<int>& record) const {
    const int count =
        useShapeSystem ? screen->getShapeSystem()->getShapeCountGlobal() : static_cast<int>(patterns.size());
    return record.size() > 1 && record[1] >= 0 && record[1] < count;
}

CVexaBoard::PatternShape CVexaBoard::getPattern(const std::vector<int>& record) const {
    const int id = record.at(1);
    if (useShapeSystem) {
        const BlockShapeSystem* const system = screen->getShapeSystem();
        return {system->getShapeTposesGlobal(id), system->getShapeColorGlobal(id)};
    }
    const patternItem& pattern = patterns.at(static_cast<size_t>(id));
    return {pattern.cells, record.size() > 2 ? record[2] : pattern.colour};
}
