// The player's hand: shapes are picked up, follow the finger, and land on the board or fly back.

#include <algorithm>
#include <utility>

#include "Classes/classic/BuildSettings.h"
#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "ui/compo/CompoTouch.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/debug.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

// Carries one shape at a time from the tray to the board. A touch fills `drag` through
// _shapeBeginMove, moves add up in `drag.point` and refresh the preview, and the end of the touch
// either lands the shape through dealPutShape and placeShape or sends it home through
// _shapeMoveBack. `drag.slot` stays set until the closing animation is done, which keeps a second
// touch from starting, and `drag.ending` makes the handlers ignore the rest of the touch
// meanwhile. The value below stands for "no point yet" and "no cell previewed".
constexpr Vec2 nowhere(-1, -1);

}  // namespace

CVexaShape* CVexaBoard::draggedShape() const {
    return drag.slot < 0 ? nullptr : shapes[static_cast<size_t>(drag.slot)].get();
}

// ---- Touches.

bool CVexaBoard::onTouchBegan(Touch* touch) {
    if (g_bCfg.autoPlay || !touchEnabled || drag.slot != -1 || game.over) return false;
    const int slot = touchedSlot(touch);
    if (slot < 0) return false;

    // This sets `drag.slot`, so it has to come before draggedShape() is used on the next line.
    _shapeBeginMove(slot);
    draggedShape()->upAniCtrl(true, shapeParent->convertToNodeSpace(touch->getLocation()));
    screen->playShouZhiAni("up-down");
    QjCoreAudio::instance()->playEFSound("put2.mp3", -1);

    if (!screen->isUseUniqueTip()) return true;
    if (const auto place = getPutInfo(slot)) {
        g_bCfg.tipShown = 1;
        clearTipInfo();
        showTipPoses(*place);
    }
    return true;
}

// In a guide level only the shape of the present step can be picked up.
int CVexaBoard::touchedSlot(const Touch* touch) const {
    for (int slot = 0; slot < static_cast<int>(shapes.size()); ++slot) {
        const CVexaShape* const shape = shapes[static_cast<size_t>(slot)];
        if (!shape || shape->getStatus() != eShapeInSlot) continue;
        const CompoTouch* const areas = CompoTouch::GetFrom(slotNode(slot));
        if (!areas || !areas->isTouchInArea("TouchArea", touch)) continue;
        // During a guide step the search goes on past a touched shape that is not the expected
        // one, so the touch may end up refused with -1.
        if (guide.running && guide.hasStep() && getNextShapeOpIdx() != slot) continue;
        return slot;
    }
    return -1;
}

void CVexaBoard::onTouchMoved(Touch* touch) {
    CVexaShape* const shape = draggedShape();
    if (!shape || !shape->isLifted() || shape->getStatus() != eShapeDragged || drag.ending) return;
    // The first move starts from where the shape is now. Later moves add to the stored point: from
    // (100, 50), deltas of (3, 4) and (2, 0) lead to (105, 54).
    if (drag.point == nowhere) drag.point = shape->getPosition();
    screen->updateShouZhiMoving(touch->getDelta());
    _shapeMoving(drag.point + touch->getDelta());
    recordPath(shape);
}

void CVexaBoard::onTouchEnded(Touch* /*touch*/) {
    CVexaShape* const shape = draggedShape();
    if (!shape || drag.ending) return;
    shape->upAniCtrl(false, {});
    screen->playShouZhiAni("down-up");
    // A touch that never moved has no point to test, so the shape goes straight back. dealPutShape
    // leaves `drag.ending` unset when it refuses, and the way back takes over from there.
    if (drag.point == nowhere || !dealPutShape(shape, nullptr)) _shapeMoveBack(shape, nullptr);
    screen->moveToNextOpShape();
}

// Never tries to land the shape, even if a landing is previewed. In a replay the event is ignored
// and the drag goes on.
void CVexaBoard::onTouchCancelled(Touch* /*touch*/) {
    CVexaShape* const shape = draggedShape();
    if (isReplayed(logMode) || !shape || drag.ending) return;
    shape->upAniCtrl(false, {});
    _shapeMoveBack(shape, nullptr);
}

// ---- The steps of a drag.

void CVexaBoard::_shapeBeginMove(int slot) {
    CVexaShape* const shape = shapes[static_cast<size_t>(slot)];
    shape->finishEntrance();
    // Replaces the whole state, so nothing of the previous drag survives, such as the `ending`
    // flag that _shapeMoveBack leaves set.
    drag = {.slot = slot, .point = nowhere, .touchBegan = qj::debug::getuSecond(), .preview = {}};
    shape->setShapeStatus(eShapeDragged, true);
    if (log.recording) {
        // The path and its times start together, with the shape's starting position at time 0.
        log.path = {shape->getPosition()};
        log.times = {0};
    }
}

void CVexaBoard::_shapeMoving(Vec2 trayPoint) {
    drag.point = trayPoint;
    CVexaShape* const shape = draggedShape();
    const auto landing = findLanding(shape, trayPoint);
    // The lines that would clear are worked out again only when the landing cell changes. While
    // the shape hovers over the same cell, just its position is updated.
    if (shape->previewedCell == nowhere || shape->previewedCell != landing->cell) {
        if (landing->found) {
            showLanding(shape, *landing);
        } else if (drag.previewing) {
            hideLanding(shape);
        }
    }
    shape->setPosition(trayPoint);
    screen->controlFingerHide(true);
}

void CVexaBoard::showLanding(CVexaShape* shape, const block3dSorbInfo& landing) {
    shape->previewedCell = landing.cell;
    if (Node* const ghost = shape->getGhost()) {
        ghost->setVisible(true);
        ghost->setPosition(landing.snapped);
    }
    std::vector<Vec2> cells;
    // The shape's cells are offsets from the landing cell: offset (1, 0) at cell (3, 4) gives (4,
    // 4).
    for (const Vec2 cell : landing.cells) cells.push_back(landing.cell + cell);
    drag.preview = getEraseStatic(cells);
    drag.previewing = true;
    showClearing(drag.preview);
    shape->updateShapeColorCanPut(drag.preview, landing.cell);
}

// Sets every tile one way or the other, so marks from an earlier preview vanish without a separate
// reset.
void CVexaBoard::showClearing(const FullLines& full) {
    forEachVexaTile([&full](CVexaTile* tile) {
        tile->chgStatus(full.contains(tile->getCell()) ? eTileSelected : eTileNormal);
    });
}

void CVexaBoard::hideLanding(CVexaShape* shape) {
    shape->previewedCell = nowhere;
    if (Node* const ghost = shape->getGhost()) ghost->setVisible(false);
    resetBoardTiles2Normal();
    shape->updateShapeColorNormal();
    drag.previewing = false;
    drag.preview = {};
}

void CVexaBoard::_shapeMoveBack(CVexaShape* shape, std::function<void()> done) {
    // Set first, so that further touch events cannot move or land the shape while it flies.
    drag.ending = true;
    recordShapeMove(shape, 0);
    clearTipInfo();
    if (drag.previewing) hideLanding(shape);
    shape->setShapeStatus(eShapeInSlot, true);

    // The speed is constant, so the time grows with the distance: 600 units at a speed of 2000
    // take 0.3 seconds, and 300 ms are added to the log.
    const float seconds = shape->getHome().distance(shape->getPosition()) / g_bCfg.shapeBackSpeed;
    log.lastOperation += static_cast<int>(seconds * 1000);
    const auto arrive = [this, shape, done = std::move(done)] {
        // Only now can a new touch pick up a shape. The slot is freed before `done` runs, so
        // `done` already finds no drag in progress.
        drag.slot = -1;
        screen->controlFingerHide(false);
        shape->ctrlShapeCircleVisible(true, false);
        if (done) done();
    };
    shape->runAction(Sequence::create(MoveTo::create(seconds, shape->getHome()), CallFunc::create(arrive)));
}

// Returns false, without calling `done`, if the shape cannot land; the caller must then send it
// back. On true the shape is only on its way: the tiles appear in placeShape, after the animation.
bool CVexaBoard::dealPutShape(CVexaShape* shape, std::function<void()> done) {
    const auto landing = findLanding(shape, drag.point);
    const bool scripted = isNormalMode() && guide.running && guide.hasStep();
    // A guide step accepts just its own target cell, even if the shape would fit elsewhere.
    if (scripted && landing->cell != getNextShapeArmTpos()) {
        resetBoardTiles2Normal();
        shape->updateShapeColorNormal();
        return false;
    }
    if (!landing->found) return false;

    drag.ending = true;
    recordShapeMove(shape, 1);
    log.lastOperation += static_cast<int>(g_bCfg.shapeFollowTime * 1000);
    stopFlashBig();
    constexpr int refreshOffer = 2;
    if (g_rewardType == refreshOffer) screen->disappearVideoAdBtn(nullptr);

    const auto land = [this, shape, cell = landing->cell, done = std::move(done)] {
        // Keeps the board alive until the callback ends, whatever the calls below release.
        const RefPtr<CVexaBoard> kept(this);
        placeShape(shape, cell);
        screen->tmpHideTeachLayer();
        if (done) done();
    };
    // The snapped point belongs to the board, but the shape moves in the tray's coordinates.
    const Vec2 target = trayPointOf(landing->snapped);
    shape->runAction(
        Sequence::create(MoveTo::create(g_bCfg.shapeFollowTime, target), CallFunc::create(land)));
    QjCoreAudio::instance()->playEFSound(g_bCfg.sndPut, -1);
    return true;
}

// The shape's cells become tiles.
void CVexaBoard::placeShape(CVexaShape* shape, Vec2 cell) {
    // The shape is still read after it has been removed from its slot, so a reference is held
    // here.
    const RefPtr<CVexaShape> kept(shape);
    drag = {};
    removeShapeByIdx(shape->getSlot());
    clearTipInfo();

    placed = {.cells = {}, .cell = cell, .color = shape->getShapeColor(), .slot = shape->getSlot()};
    for (const Vec2 offset : shape->getCells()) placed.cells.push_back(cell + offset);
    float growSeconds = 0;
    for (const Vec2 target : placed.cells) growSeconds = createTile(target, placed.color, true).second;
    // Comes after the tiles are created, so the lines are judged with the new cells on the board.
    const FullLines full = getEraseStatic(placed.cells);
    showClearing(full);

    const Gain gain = addScoreKernal(withDebugFactor(static_cast<int>(placed.cells.size())), false);
    updateScoreUI(gain);
    checkErases(middleOfClear(full), growSeconds);
}

// In the world: the middle of the placed cells that complete lines.
Vec2 CVexaBoard::middleOfClear(const FullLines& full) const {
    Vec2 sum;
    float count = 0;
    for (const Vec2 cell : placed.cells) {
        if (!full.contains(cell)) continue;
        sum += position(cell, eAnchorCenter);
        ++count;
    }
    return count > 0 ? getGameLayer()->convertToWorldSpace(sum * (1 / count)) : Vec2();
}

// ---- Places.

// Tray and board have scales and places of their own; they meet in the world.
Vec2 CVexaBoard::trayPointOf(Vec2 boardPoint) const {
    return shapeParent->convertToNodeSpace(getGameLayer()->convertToWorldSpace(boardPoint));
}

// The two callbacks let the search test a cell for room and turn a tray point into a cell. Callers
// read the result without a null check and look at `found` to learn whether there is a place.
std::shared_ptr<block3dSorbInfo> CVexaBoard::findLanding(const CVexaShape* shape, Vec2 trayPoint) const {
    return block3dSorb::checkSorb(
        shape->getCells(), trayPoint,
        [this](const std::vector<Vec2>& cells, Vec2 cell) { return isShapeCanPutAt(cells, cell); },
        [this, shape](Vec2 point) {
            return getPutTposOfShape(shape, shapeParent->convertToWorldSpace(point));
        });
}

Vec2 CVexaBoard::getCurPt() const {
    return drag.slot < 0 ? nowhere : drag.point;
}

Vec2 CVexaBoard::getDragShapeTpos() const {
    const CVexaShape* const shape = draggedShape();
    return shape ? shape->previewedCell : nowhere;
}

void CVexaBoard::resetShapePos(Vec2 trayPoint) {
    CVexaShape* const shape = draggedShape();
    if (!shape || drag.ending) return;
    // The stored point must change along with the shape, or the next move would continue from the
    // old place.
    drag.point = trayPoint;
    shape->setPosition(trayPoint);
}

Vec2 CVexaBoard::getShapePlayerPos(Vec2 cell) const {
    const Size tile = layout.tileSz, grid = layout.shapeGridSz;
    // Goes right and down from the top left corner, hence the negative height: a 5 by 5 grid of
    // 40-unit tiles gives (100, -100).
    const Vec2 toMiddle(grid.width * tile.width / 2, -grid.height * tile.height / 2);
    const Vec2 off(Random::real() * tile.width / 4, Random::real() * tile.height / 4);
    return position(cell, eAnchorTopLeft) + toMiddle + off;
}

// Closes gaps in the tray and keeps the order: empty, A, B becomes A, B, empty. Shapes with no gap
// before them stay where they are.
void CVexaBoard::shapeFollowMove() {
    size_t free = 0;
    for (size_t slot = 0; slot < shapes.size(); ++slot) {
        if (!shapes[slot]) continue;
        if (free < slot) {
            std::swap(shapes[free], shapes[slot]);
            const int slotBefore = static_cast<int>(free);
            CVexaShape* const shape = shapes[free];
            // The shape takes its new slot first, because the move below heads for its home.
            shape->takeSlot(slotBefore, qj::node::posAtNode(slotNode(slotBefore), {0.5f, 0.5f}, false));
            shape->runAction(MoveTo::create(g_bCfg.shapeFollowTime, shape->getHome()));
        }
        ++free;
    }
}
