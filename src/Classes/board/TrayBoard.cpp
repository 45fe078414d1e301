// The slots of the tray, the search for places where shapes fit, and the animation at the end of a game.

#include "Classes/board/TrayBoard.h"

#include <algorithm>
#include <cassert>
#include <utility>

#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "ui/qj/sprite.h"

using namespace engine;

void TrayBoard::initTray(TrayScreen* onScreen, Node* shapeParent, int slots, HandPace shapesPace) {
    trayScreen = onScreen;
    tray = shapeParent;
    pace = shapesPace;
    shapes.resize(slots);
    tipLayer = Node::create();
    getGameLayer()->addChild(tipLayer);
}

// ---- Slots.

bool TrayBoard::shouldRefreshShape() const {
    // Also true while there are no slots at all.
    return std::ranges::none_of(shapes, [](const auto& shape) { return shape.get() != nullptr; });
}

void TrayBoard::removeAllShapes() {
    for (int slot = 0; slot < static_cast<int>(shapes.size()); ++slot) removeShapeByIdx(slot);
}

void TrayBoard::removeShapeByIdx(int slot) {
    assert(slot >= 0 && slot < std::ssize(shapes));
    // The slot is emptied first, and this reference keeps the shape alive until removeSelf has
    // returned. Removing from an empty slot does nothing.
    const RefPtr<TrayShape> shape = std::exchange(shapes[slot], nullptr);
    if (!shape) return;
    if (hand.slot == slot) {
        // Must come before the hand is cleared, since that also forgets that a preview is showing.
        // A landing shape skips this branch: dealPutShape empties the hand before it calls this
        // method.
        if (hand.previewing) resetBoardTiles2Normal();
        hand = {};
    }
    shape->removeSelf();
}

void TrayBoard::removeCurShape() {
    if (isDragging()) removeShapeByIdx(hand.slot);
}

bool TrayBoard::containsIdxArr(const std::vector<std::vector<int>>& records, const std::vector<int>& record) {
    return std::ranges::find(records, record) != records.end();
}

// ---- Where shapes fit.

bool TrayBoard::isCanPutOfPosArr(const std::vector<Vec2>& cells) const {
    // Accepting whatever place comes first ends the search there, as one place is enough.
    return forEachPlace(cells, [](Vec2) { return true; });
}

std::vector<TrayBoard::Placement> TrayBoard::getPutInfoArr(bool all) const {
    std::vector<Placement> places;
    const auto note = [&](const std::vector<Vec2>& cells) {
        return forEachPlace(cells, [&](Vec2 cell) {
            places.push_back({cells, cell});
            // The count runs across shapes: if the first shape fits in one place only, the next
            // shape can supply the second. Two slots with equal shapes give equal entries, which
            // are both kept.
            return !all && places.size() >= 2;
        });
    };
    for (const auto& shape : shapes)
        if (shape && note(shape->getCells())) break;
    return places;
}

// Empty slots and shapes that fit nowhere have no entry, so callers must test for the key, as
// checkShapesCanPut does.
std::map<int, int> TrayBoard::getShapesCanPutInfo() const {
    std::map<int, int> fitting;
    for (const auto& shape : shapes)
        if (shape && isCanPutOfPosArr(shape->getCells())) fitting[shape->getSlot()] = 1;
    return fitting;
}

void TrayBoard::checkShapesCanPut() {
    const std::map<int, int> fitting = getShapesCanPutInfo();
    for (const auto& shape : shapes)
        if (shape) shape->setCanPut(fitting.contains(shape->getSlot()));
}

// ---- Hints.

void TrayBoard::showTipPoses(const Placement& place) {
    // Boards without hints leave here, before the old hints are cleared.
    if (!showsTips()) return;
    clearTipInfo();
    for (const Vec2 offset : place.cells) {
        Sprite* const light = qj::sprite::getSpriteU(getHintImage());
        if (!light) return;
        light->setPosition(position(place.cell + offset, eAnchorCenter));
        tipLayer->addChild(light);
    }
    // ctrlTipLayerVisible may have hidden the layer since the last hint.
    tipLayer->setVisible(true);
}

void TrayBoard::clearTipInfo() {
    // The layer exists only after initTray. Its visibility stays as it is.
    tipLayer->removeAllChildren();
}

void TrayBoard::ctrlTipLayerVisible(bool visible) {
    if (showsTips()) tipLayer->setVisible(visible);
}

// ---- Guide levels.

int TrayBoard::getNextShapeOpIdx() const {
    // gotoNextShapeOp counts on without a limit, so a finished guide ends up here with -1, which
    // frees all slots.
    return guideSteps.next < guideSteps.slots.size() ? guideSteps.slots[guideSteps.next] : -1;
}

Vec2 TrayBoard::getNextShapeArmTpos() const {
    // The guide may list fewer cells than slots. With 3 slots and 1 cell, the second step names a
    // slot but no cell.
    const bool isKnown = guideSteps.next < std::min(guideSteps.slots.size(), guideSteps.cells.size());
    return isKnown ? guideSteps.cells[guideSteps.next] : Vec2();
}

// ---- The end of a game.

void TrayBoard::playTilesEnd(int kind, int dir, int hiddenValue) {
    const auto dieLater = [](CEntity* tile, float delay) {
        tile->scheduleOnce([tile](float waited) { tile->playDieAni(waited); }, delay, "playDieAni");
    };
    if (kind == 1) {
        float delay = 0;
        for (const auto& shape : shapes) {
            // Empty slots add no delay. Three shapes start at 0, 0.5 and 1 second, and the last is
            // black after 2 seconds.
            if (!shape) continue;
            shape->runAction(Sequence::create(DelayTime::create(delay), TintTo::create(1, 0, 0, 0)));
            delay += 0.5f;
        }
    } else if (kind == 2) {
        constexpr float pause = 0.08f;
        int lineBefore = -1;
        float delay = -pause;
        const auto die = [&](Vec2, CEntity* tile, int line) {
            // Leaving before the line is noted means that a line without tiles costs no pause.
            if (!tile) return false;
            if (std::exchange(lineBefore, line) != line) delay += pause;
            dieLater(tile, delay);
            return false;
        };
        // The random number is cast to a direction, so each value between these two must be one
        // that eachTile can handle.
        eachTile(die, static_cast<eDir>(dir == -1 ? Random::integer(eDirUp, eDirDownRight) : dir));
    } else if (kind == 3) {
        for (CEntity* const tile : tilesArr()) tile->playDieAni(1);
    } else if (kind == 4) {  // the tiles turn grey one by one, within a second
        const std::vector<CEntity*> tiles =
            tilesArr(true, [hiddenValue](const CEntity* tile) { return tile->getValue() == hiddenValue; });
        // Four tiles wait 0, 0.25, 0.5 and 0.75 seconds. With no tiles the loop does not run, so
        // nothing is divided by zero.
        for (size_t i = 0; i < tiles.size(); ++i)
            dieLater(tiles[i], static_cast<float>(i) / static_cast<float>(tiles.size()));
    }
}
