// The player's hand: shapes are picked up, follow the finger, and land on the board or fly back.

#include <algorithm>
#include <cassert>
#include <utility>

#include "Classes/board/TrayBoard.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/events/Touch.h"
#include "engine/scene/Director.h"
#include "ui/compo/CompoTouch.h"

using namespace engine;

namespace {

constexpr Vec2 nowhere(-1, -1);

}  // namespace

// ---- Touches.

bool TrayBoard::onTouchBegan(Touch* touch) {
    if (isDragging() || !mayPickUp()) return false;
    const int slot = touchedSlot(touch);
    if (slot < 0) return false;
    _shapeBeginMove(slot);
    hand.touch = touch->getId();
    hand.finger = touch->getLocation();
    shapeInHand()->upAniCtrl(true, tray->convertToNodeSpace(touch->getLocation()));
    onFingerDown(touch);
    return true;
}

// Returns the slot whose shape the touch picks up, or -1. While a guide wants a certain shape, only that
// shape can be picked up.
int TrayBoard::touchedSlot(const Touch* touch) const {
    const int wanted = getNextShapeOpIdx();
    for (int slot = 0; slot < static_cast<int>(shapes.size()); ++slot) {
        const TrayShape* const shape = shapeIn(slot);
        if (!shape || shape->getStatus() != eShapeInSlot || (wanted != -1 && wanted != slot)) continue;
        const CompoTouch* const areas = CompoTouch::GetFrom(slotNode(slot));
        if (areas && areas->isTouchInArea("TouchArea", touch)) return slot;
    }
    return -1;
}

bool TrayBoard::isHeldBy(const Touch* touch) const {
    return shapeInHand() && !hand.ending && touch && touch->getId() == hand.touch;
}

// Moves the shape with the finger. Small movements at the beginning are ignored, because fingers tremble, and
// a mere tap would otherwise drop the shape on the board. A shape that is still being lifted catches up with
// the finger as soon as it is up.
void TrayBoard::onTouchMoved(Touch* touch) {
    constexpr float tremble = 12;
    if (!isHeldBy(touch)) return;
    noteSeenPoint();
    const Vec2 finger = touch->getLocation();
    const bool drags = hand.point != nowhere || finger.distance(touch->getStartLocation()) >= tremble;
    if (drags && !shapeInHand()->isLifted()) {
        hand.ahead = touch;
        return;
    }
    const Vec2 way = finger - std::exchange(hand.finger, finger);
    if (!drags) return;
    if (hand.point == nowhere) hand.point = hand.start = shapeInHand()->getPosition();
    trayScreen->updateShouZhiMoving(way);
    _shapeMoving(hand.point + way);
}

void TrayBoard::shapePickedUp() {
    if (hand.ahead) onTouchMoved(hand.ahead);
}

void TrayBoard::onTouchEnded(Touch* touch) {
    if (!isHeldBy(touch)) return;
    undoUnseenMove();
    TrayShape* const shape = shapeInHand();
    shape->upAniCtrl(false, {});
    if (hand.point == nowhere || !dealPutShape(shape, nullptr)) _shapeMoveBack(shape, nullptr);
    onFingerUp();
}

// Notes where the last frame has shown the shape. Called before each move of the finger, of which there may
// be several between two frames.
void TrayBoard::noteSeenPoint() {
    const double now = Director::getInstance()->getTotalTime();
    if (now == hand.time) return;
    const float way = hand.seen == nowhere ? 0 : hand.point.distance(hand.seen);
    hand.seenSpeed = way / static_cast<float>(now - hand.time);
    hand.seen = hand.point;
    hand.time = now;
}

// Moves the shape back to where the last frame has shown it, if a slow finger has moved it by less than 10
// points since then. Otherwise a finger that trembles as it leaves could bring the shape to a cell that the
// player has not seen it over. A quick finger means its whole way.
void TrayBoard::undoUnseenMove() {
    constexpr float tremble = 10, quick = 300;  // points, and points a second
    if (hand.point == nowhere || hand.time != Director::getInstance()->getTotalTime()) return;
    const Vec2 before = hand.seen == nowhere ? hand.start : hand.seen;
    if (hand.seenSpeed < quick && hand.point.distance(before) < tremble) resetShapePos(hand.seen);
}

void TrayBoard::onTouchCancelled(Touch* touch) {
    if (isHeldBy(touch)) dropHand();
}

void TrayBoard::dropHand() {
    if (!shapeInHand() || hand.ending || hand.touch == -1) return;
    shapeInHand()->upAniCtrl(false, {});
    _shapeMoveBack(shapeInHand(), nullptr);
}

// ---- The steps of a drag.

void TrayBoard::_shapeBeginMove(int slot) {
    hand = {.slot = slot};
    TrayShape* const shape = shapeInHand();
    assert(shape);
    shape->finishEntrance();
    shape->setShapeStatus(eShapeDragged, true);
    // The last clear may have made room for the shape. The shapes in the tray have not been told of that yet.
    if (!shape->getCanPut() && isCanPutOfPosArr(shape->getCells())) shape->setCanPut(true);
}

void TrayBoard::_shapeMoving(Vec2 trayPoint) {
    hand.point = trayPoint;
    TrayShape* const shape = shapeInHand();
    const auto landing = findLanding(shape, trayPoint);
    if (shape->previewedCell == nowhere || shape->previewedCell != landing->cell)
        showLanding(shape, *landing);
    shape->setPosition(trayPoint);
    trayScreen->controlFingerHide(true);
}

void TrayBoard::_shapeMoveBack(TrayShape* shape, std::function<void()> done) {
    hand.ending = true;
    const float seconds = shape->getHome().distance(shape->getPosition()) / pace.backSpeed;
    onLetGo(shape, false, seconds);
    hideLanding();
    shape->setShapeStatus(eShapeInSlot, true);
    const auto arrive = [this, shape, done = std::move(done)] {
        hand = {};
        trayScreen->controlFingerHide(false);
        shape->ctrlShapeCircleVisible(true, false);
        shape->onBackInSlot();
        if (done) done();
    };
    shape->runAction(Sequence::create(MoveTo::create(seconds, shape->getHome()), CallFunc::create(arrive)));
}

bool TrayBoard::dealPutShape(TrayShape* shape, std::function<void()> done) {
    const auto landing = findLanding(shape, hand.point);
    if (!landing->found) return false;
    hand.ending = true;
    onLetGo(shape, true, pace.landTime);
    const auto land = [this, shape, landing, done = std::move(done)] {
        // If a tile has taken one of the cells while the shape was on its way there, the shape flies back.
        if (!isShapeCanPutAt(landing->cells, landing->cell)) return _shapeMoveBack(shape, done);
        const RefPtr<TrayBoard> kept(this);
        const RefPtr<TrayShape> keptShape(shape);
        hand = {};
        removeShapeByIdx(shape->getSlot());
        clearTipInfo();
        placeShape(shape, *landing);
        if (done) done();
    };
    const Vec2 target = tray->convertToNodeSpace(getGameLayer()->convertToWorldSpace(landing->snapped));
    shape->runAction(Sequence::create(MoveTo::create(pace.landTime, target), CallFunc::create(land)));
    return true;
}

bool TrayBoard::mayLandAt(Vec2 cell) const {
    return getNextShapeOpIdx() == -1 || cell == getNextShapeArmTpos();
}

// ---- Where the shape would land.

std::shared_ptr<block3dSorbInfo> TrayBoard::findLanding(const TrayShape* shape, Vec2 trayPoint) const {
    const auto landing = block3dSorb::checkSorb(
        shape->getCells(), trayPoint,
        [this](const std::vector<Vec2>& cells, Vec2 cell) {
            return isShapeCanPutAt(cells, cell) && mayLandAt(cell);
        },
        [this, shape](Vec2 point) { return getPutTposOfShape(shape, tray->convertToWorldSpace(point)); });
    if (landing->found || !isFingerOnGuidedCells(shape)) return landing;
    const Vec2 way = position(getNextShapeArmTpos(), eAnchorCenter) - position(landing->cell, eAnchorCenter);
    const Vec2 guided = getGameLayer()->convertToWorldSpace(landing->snapped + way);
    return std::make_shared<block3dSorbInfo>(
        block3dSorbInfo{getPutTposOfShape(shape, guided), shape->getCells(), true});
}

// Returns whether the finger is within a cell's width of the cells that the guide outlines. Players who copy
// the guide's hand bring their finger there, although the shape hangs above the finger.
bool TrayBoard::isFingerOnGuidedCells(const TrayShape* shape) const {
    const Vec2 target = getNextShapeArmTpos();
    if (hand.touch == -1 || getNextShapeOpIdx() == -1 || !isShapeCanPutAt(shape->getCells(), target))
        return false;
    const Vec2 finger = getGameLayer()->convertToNodeSpace(hand.finger);
    return std::ranges::any_of(shape->getCells(), [&](Vec2 offset) {
        return finger.distance(position(target + offset, eAnchorCenter)) < getMap().getTileSz().width;
    });
}

void TrayBoard::showGhost(TrayShape* shape, const block3dSorbInfo& landing, bool fits) {
    hand.previewing = true;
    shape->previewedCell = landing.cell;
    if (!shape->getGhost()) return;
    shape->getGhost()->setVisible(fits);
    shape->getGhost()->setPosition(landing.snapped);
}

void TrayBoard::hideLanding() {
    if (!hand.previewing) return;
    hand.previewing = false;
    TrayShape* const shape = shapeInHand();
    shape->previewedCell = nowhere;
    if (shape->getGhost()) shape->getGhost()->setVisible(false);
    resetBoardTiles2Normal();
    shape->updateShapeColorNormal();
}

void TrayBoard::showLandingAnew() {
    if (!hand.previewing || hand.ending) return;
    showLanding(shapeInHand(), *findLanding(shapeInHand(), hand.point));
}

Vec2 TrayBoard::getCurPt() const {
    return shapeInHand() ? hand.point : nowhere;
}

Vec2 TrayBoard::getDragShapeTpos() const {
    return shapeInHand() ? shapeInHand()->previewedCell : nowhere;
}

void TrayBoard::resetShapePos(Vec2 trayPoint) {
    if (!shapeInHand() || hand.ending) return;
    hand.seen = trayPoint;  // so that undoUnseenMove does not move the shape once more
    if (trayPoint != nowhere) {
        hand.finger += trayPoint - hand.point;
        return _shapeMoving(trayPoint);
    }
    hand.point = nowhere;  // makes onTouchEnded send the shape back to its slot
}

// Moves the shape back to `before` if the finger slipped a little (10 to 100 points) as it left the screen.
// undoUnseenMove handles a shorter way, and a longer one was a throw. If `before` is `nowhere`, the touch was
// a mere tap: a shape within 40 points of where the drag began returns to its slot.
void TrayBoard::undoSlip(Vec2 before) {
    const bool isTap = before == nowhere;
    const float shortest = isTap ? 0 : 10, longest = isTap ? 40 : 100;
    const float way = hand.point.distance(isTap ? hand.start : before);
    if (way >= shortest && way <= longest) resetShapePos(before);
}
