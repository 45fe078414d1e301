// What a level makes of the player's hand.

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "engine/events/Touch.h"

using namespace engine;

Node* CVexaBoardLv::slotNode(int slot) const {
    return _params.slotTouchNodes[static_cast<size_t>(slot)];
}

bool CVexaBoardLv::mayPickUp() const {
    // An index of -1 means that the guide has no next move, so nothing has to wait for it.
    const bool waitsForGuide = getNextShapeOpIdx() != -1 && !_guideStepReady;
    return !waitsForGuide && !finish && !over;
}

void CVexaBoardLv::onFingerDown(Touch* touch) {
    _gameLayer->playShouZhiTouchBegin(touch);
    getTheme().onPlayPutUpSound();
}

void CVexaBoardLv::onFingerUp() {
    _gameLayer->playShouZhiTouchEnd();
}

void CVexaBoardLv::onTouchMoved(Touch* touch) {
    CBoardNN::onTouchMoved(touch);
    if (getCurPt() != Vec2(-1, -1)) ctrlTipLayerVisible(false);
}

void CVexaBoardLv::onTouchEnded(Touch* touch) {
    // The base class ends a drag and also handles a null touch, so the code below has a touch to
    // read. Without a drag, the touch was a tap, which shakes the tile under it.
    if (isDragging() || !touch) return CBoardNN::onTouchEnded(touch);
    const auto [cell, tile] = touchAt(touch);
    if (tile) static_cast<CVexaTileLv*>(tile)->tileShake(cell);
}

// ---- Where it would land.

std::pair<bool, bool> CVexaBoardLv::isShapeCanPutAt2(const std::vector<Vec2>& offsets, Vec2 cell) const {
    // The first result tells whether each cell of the shape has a valid place, the second whether
    // the shape can also be put there. The second check runs only if the first succeeds.
    const bool isNear = std::ranges::all_of(offsets, [&](Vec2 offset) { return beValidLoc(cell + offset); });
    return {isNear, isNear && isShapeCanPutAt(offsets, cell)};
}

void CVexaBoardLv::shapePickedUp() {
    auto* const shape = static_cast<CVexaShapeLv*>(shapeInHand());
    if (!shape) return;
    const Vec2 cell = getPutTposOfShape(shape, tray->convertToWorldSpace(shape->getPosition()))[2];
    // The empty preview colours the shape as one that clears no line.
    if (isShapeCanPutAt2(shape->getPosArr(), cell).first) shape->updateShapeColorCanPut({}, cell);
}

// There are three outcomes: a shape with a cell at an invalid place shows no landing, one that is
// blocked shows its ghost but marks no tiles, and one that fits also marks the tiles it would
// clear.
void CVexaBoardLv::showLanding(TrayShape* held, const block3dSorbInfo& landing) {
    const auto [isNear, fits] = isShapeCanPutAt2(landing.cells, landing.cell);
    if (!isNear) return hideLanding();
    auto* const shape = static_cast<CVexaShapeLv*>(held);
    showGhost(shape, landing, fits);
    ErasePreview lines;
    if (fits) {
        lines = getEraseStatic(landing.covered(), shape->getTypeArr());
        forEachTile([&](Vec2 cell, CVexaTileLv* tile) {
            tile->setInitType(shape->getMainTileType());
            // Tiles outside the lines are set back to normal here, which removes the marks of the
            // previous landing.
            tile->chgStatus(lines.contains(cell) ? eTileLvCanErase : eTileLvNormal);
        });
    } else {
        resetBoardTiles2Normal();
    }
    shape->updateShapeColorCanPut(lines, landing.cell);
}

// ---- Letting go.

void CVexaBoardLv::onLetGo(TrayShape* shape, bool lands, float /*seconds*/) {
    if (lands) return getTheme().onPlayPutDownSound();
    ctrlTipLayerVisible(true);
    shape->ctrlShapeCircleVisible(true, false);
}

// Records the move before anything else, since `endTurn` passes the slot and the cell on to the
// dealing layer. Cells and types share one order, so index i means the same tile in both.
void CVexaBoardLv::placeShape(TrayShape* held, const block3dSorbInfo& landing) {
    _lastPutShapeId = held->getSlot();
    _lastPutTpos = landing.cell;
    _lastPutCells = landing.covered();
    _lastPutTypes = static_cast<CVexaShapeLv*>(held)->getTypeArr();
    const ErasePreview lines = getEraseStatic(_lastPutCells, _lastPutTypes);
    Vec2 sum;
    float clearing = 0;
    for (size_t i = 0; i < _lastPutCells.size(); ++i) {
        const Vec2 cell = _lastPutCells[i];
        CVexaTileLv* const tile = createTile(cell, _lastPutTypes[i], true);
        // Only cells in cleared lines count towards the centre, even if no tile was created there.
        if (!lines.contains(cell)) continue;
        if (tile) tile->chgStatus(eTileLvCanErase);
        sum += position(cell, eAnchorCenter);
        ++clearing;
    }
    // The centre is the mean position: x values of 100, 140 and 180 add up to 420, and a third of
    // that is 140. If nothing is cleared, the old centre stays and no division by zero occurs.
    if (clearing > 0) _eraseCentre = _tileLayer->convertToWorldSpace(sum * (1 / clearing));

    // Each cell earns one point, so a shape of four cells adds 4 to the score goal and to the
    // score.
    const int points = static_cast<int>(_lastPutCells.size());
    goalAchieved(eEleScore, points, true);
    _gameLayer->updateScore(addScoreKernal(points, false).levelUp, points, false);
    _gameLayer->tmpHideTeachLayer();
    getAppearGoalElement(false);
    checkErases();
}
