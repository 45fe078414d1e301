// The player's hand: shapes are picked up, follow the finger, and land on the board or fly back.

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "_Lib/LibThen.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/compo/CompoTouch.h"

using namespace engine;

namespace {

constexpr Vec2 nowhere(-1, -1);

}  // namespace

CVexaShapeLv* CVexaBoardLv::draggedShape() const {
    return _dragShapeIdx < 0 ? nullptr : _shapes[static_cast<size_t>(_dragShapeIdx)].get();
}

Vec2 CVexaBoardLv::getCurPt() const {
    return draggedShape() ? _dragPos : nowhere;
}

Vec2 CVexaBoardLv::getDragShapeTpos() const {
    const CVexaShapeLv* const shape = draggedShape();
    return shape ? shape->previewedCell : nowhere;
}

void CVexaBoardLv::resetShapePos(Vec2 point) {
    CVexaShapeLv* const shape = draggedShape();
    if (!shape || _dragEnding) return;
    _dragPos = point;
    shape->setPosition(point);
}

// ---- Touches.

bool CVexaBoardLv::onTouchBegan(Touch* touch) {
    const bool waitsForGuide = getNextShapeOpIdx() != -1 && !_guideStepReady;
    if (waitsForGuide || finish || over || _dragShapeIdx != -1) return false;
    const int slot = touchedSlot(touch);
    if (slot < 0) return false;

    _dragShapeIdx = slot;
    _dragEnding = false;
    _dragPos = nowhere;
    _previewShown = false;
    _erasePreview = {};
    CVexaShapeLv* const shape = draggedShape();
    shape->finishEntrance();
    _dragHomePos = shape->getPosition();
    shape->setShapeStatus(eShapeLvPicked, true);
    shape->upAniCtrl(true, _shapeLayer->convertToNodeSpace(touch->getLocation()));
    _gameLayer->playShouZhiTouchBegin(touch);
    getTheme().onPlayPutUpSound();
    return true;
}

// While a guide wants a certain shape, only that one can be picked up.
int CVexaBoardLv::touchedSlot(const Touch* touch) const {
    const int wanted = getNextShapeOpIdx();
    for (int slot = 0; slot < static_cast<int>(_shapes.size()); ++slot) {
        const CVexaShapeLv* const shape = _shapes[static_cast<size_t>(slot)];
        if (!shape || shape->getStatus() != eShapeLvInSlot || (wanted != -1 && wanted != slot)) continue;
        const CompoTouch* const areas =
            CompoTouch::GetFrom(_params.slotTouchNodes[static_cast<size_t>(slot)]);
        if (areas && areas->isTouchInArea("TouchArea", touch)) return slot;
    }
    return -1;
}

void CVexaBoardLv::onTouchMoved(Touch* touch) {
    CVexaShapeLv* const shape = draggedShape();
    if (!shape || _dragEnding || !shape->isLiftEnded()) return;
    if (_dragPos == nowhere) {
        ctrlTipLayerVisible(false);
        _dragPos = shape->getPosition();
    }
    _dragPos += touch->getDelta();
    _gameLayer->updateShouZhiMoving(touch->getDelta());
    const auto landing = findLanding(shape);
    if (shape->previewedCell == nowhere || shape->previewedCell != landing->cell)
        showLanding(shape, *landing);
    shape->setPosition(_dragPos);
    _gameLayer->controlFingerHide(true);
}

void CVexaBoardLv::onTouchEnded(Touch* touch) {
    CVexaShapeLv* const shape = draggedShape();
    if (shape && !_dragEnding) {
        shape->upAniCtrl(false, {});
        _gameLayer->playShouZhiTouchEnd();
        if (_dragPos == nowhere || !dealPutShape(shape)) _shapeMoveBack(shape);
    } else if (!shape && touch) {
        const auto [cell, tile] = touchAt(touch);
        if (tile) static_cast<CVexaTileLv*>(tile)->tileShake(cell);
    }
}

void CVexaBoardLv::onTouchCancelled(Touch* /*touch*/) {
    CVexaShapeLv* const shape = draggedShape();
    if (!shape || _dragEnding) return;
    shape->upAniCtrl(false, {});
    _shapeMoveBack(shape);
}

// ---- Where it would land.

std::shared_ptr<block3dSorbInfo> CVexaBoardLv::findLanding(const CVexaShapeLv* shape) const {
    return block3dSorb::checkSorb(
        shape->getPosArr(), _dragPos,
        [this](const std::vector<Vec2>& offsets, Vec2 cell) { return isShapeCanPutAt(offsets, cell); },
        [this, shape](Vec2 point) {
            return getPutTposOfShape(shape, _shapeLayer->convertToWorldSpace(point));
        });
}

std::pair<bool, bool> CVexaBoardLv::isShapeCanPutAt2(const std::vector<Vec2>& offsets, Vec2 cell) const {
    const bool isNear = std::ranges::all_of(offsets, [&](Vec2 offset) { return beValidLoc(cell + offset); });
    return {isNear, isNear && isShapeCanPutAt(offsets, cell)};
}

void CVexaBoardLv::shapePickedUp() {
    CVexaShapeLv* const shape = draggedShape();
    if (!shape) return;
    const Vec2 point = _shapeLayer->convertToWorldSpace(shape->getPosition());
    const Vec2 cell = getPutTposOfShape(shape, point)[2];
    if (isShapeCanPutAt2(shape->getPosArr(), cell).first) shape->updateShapeColorCanPut({}, cell);
}

void CVexaBoardLv::showLanding(CVexaShapeLv* shape, const block3dSorbInfo& landing) {
    const auto [isNear, fits] = isShapeCanPutAt2(landing.cells, landing.cell);
    if (!isNear) {
        if (_previewShown) hideLanding(shape);
        return;
    }
    shape->previewedCell = landing.cell;
    shape->ctrlShadowVisible(fits);
    _erasePreview = {};
    if (fits) {
        shape->getShadow()->setPosition(landing.snapped);
        std::vector<Vec2> cells;
        for (const Vec2 offset : landing.cells) cells.push_back(landing.cell + offset);
        _erasePreview = getEraseStatic(cells, shape->getTypeArr());
        forEachTile([&](Vec2 cell, CVexaTileLv* tile) {
            tile->setInitType(shape->getMainTileType());
            tile->chgStatus(_erasePreview.contains(cell) ? eTileLvCanErase : eTileLvNormal);
        });
    } else {
        resetBoardTiles2Normal();
    }
    shape->updateShapeColorCanPut(_erasePreview, landing.cell);
    _previewShown = true;
}

void CVexaBoardLv::hideLanding(CVexaShapeLv* shape) {
    shape->previewedCell = nowhere;
    shape->ctrlShadowVisible(false);
    resetBoardTiles2Normal();
    shape->updateShapeColorNormal();
    _previewShown = false;
    _erasePreview = {};
}

// ---- Letting go.

bool CVexaBoardLv::dealPutShape(CVexaShapeLv* shape) {
    const auto landing = findLanding(shape);
    if (getNextShapeOpIdx() != -1 && landing->cell != getNextShapeArmTpos()) return false;
    if (!landing->found) return false;

    _dragEnding = true;
    LibThen(shape, "")
        .then([shape, way = landing->displacement] {
            const float seconds = _block3dLevelConfig()->putMoveTime;
            shape->runAction(MoveBy::create(seconds, way));
            return seconds;
        })
        .then([this, shape, cell = landing->cell] {
            placeShape(shape, cell);
            return 0.0f;
        })
        .exe();
    getTheme().onPlayPutDownSound();
    return true;
}

void CVexaBoardLv::placeShape(CVexaShapeLv* shape, Vec2 cell) {
    const RefPtr<CVexaShapeLv> kept = shape;
    _lastPutShapeId = shape->getShapeIdx();
    _lastPutTpos = cell;
    _shapes[static_cast<size_t>(_lastPutShapeId)].reset();
    shape->removeSelf();
    _dragShapeIdx = -1;
    clearTipInfo();

    _lastPutCells.clear();
    _lastPutTypes = shape->getTypeArr();
    Vec2 sum;
    float clearing = 0;
    for (size_t i = 0; i < _lastPutTypes.size(); ++i) {
        const Vec2 target = cell + shape->getPosArr()[i];
        _lastPutCells.push_back(target);
        CVexaTileLv* const tile = createTile(target, _lastPutTypes[i], true);
        if (!_erasePreview.contains(target)) continue;
        if (tile) tile->chgStatus(eTileLvCanErase);
        sum += position(target, eAnchorCenter);
        ++clearing;
    }
    if (clearing > 0) _eraseCentre = _tileLayer->convertToWorldSpace(sum * (1 / clearing));

    const int points = static_cast<int>(_lastPutCells.size());
    _gameLayer->updateScore(addScoreKernal(points, false).levelUp, points, false);
    _gameLayer->tmpHideTeachLayer();
    getAppearGoalElement(false);
    checkErases();
}

void CVexaBoardLv::_shapeMoveBack(CVexaShapeLv* shape) {
    _dragEnding = true;
    ctrlTipLayerVisible(true);
    if (_previewShown) hideLanding(shape);
    shape->ctrlShapeCircleVisible(true, false);
    shape->setShapeStatus(eShapeLvInSlot, true);

    const float seconds = _dragHomePos.distance(shape->getPosition()) / _block3dLevelConfig()->shapeBackSpeed;
    const auto arrive = [this, shape] {
        _dragShapeIdx = -1;
        _gameLayer->controlFingerHide(false);
        shape->updateShapeColorNormal();
    };
    shape->runAction(
        Sequence::create(MoveTo::create(seconds, shape->getSlotPosition()), CallFunc::create(arrive)));
}
