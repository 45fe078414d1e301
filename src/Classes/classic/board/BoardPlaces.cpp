// Where shapes fit, and the hint for a shape that fits in one place only.

#include <algorithm>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "ui/qj/sprite.h"

using engine::Vec2;

bool CVexaBoard::isCanPutOfPosArr(const std::vector<Vec2>& cells) const {
    // Accepting the first place ends the search, so this costs less than listing the places.
    return forEachPlace(cells, layout.shapeGridSz, [](Vec2) { return true; });
}

// Without `all`, the search stops at two places, which may belong to different shapes. That is
// enough to tell none, one and several apart.
std::vector<CVexaBoard::PutInfo> CVexaBoard::getPutInfoArr(bool all) const {
    std::vector<PutInfo> places;
    const auto note = [&](const CVexaShape& shape) {
        return forEachPlace(shape.getCells(), layout.shapeGridSz, [&](Vec2 cell) {
            places.emplace_back(shape.getCells(), cell);
            return !all && places.size() >= 2;
        });
    };
    for (const auto& shape : shapes)
        if (shape && note(*shape)) break;
    return places;
}

std::vector<bool> CVexaBoard::getShapesCanPutInfo() const {
    std::vector<bool> fits;
    // An empty slot gives false rather than being skipped, so that the indexes stay those of the
    // slots.
    for (const auto& shape : shapes) fits.push_back(shape && isCanPutOfPosArr(shape->getCells()));
    return fits;
}

void CVexaBoard::checkShapesCanPut() {
    const std::vector<bool> fits = getShapesCanPutInfo();
    for (size_t slot = 0; slot < shapes.size(); ++slot)
        if (shapes[slot]) shapes[slot]->setPlaceable(fits[slot]);
}

bool CVexaBoard::beShapePatternsCanSolve(const Deal& records, int* solves, int* eraseCount, int* maxErase,
                                         int unused) const {
    std::vector<CVexaShape2> candidates;
    for (const std::vector<int>& record : records) candidates.push_back({record, getPattern(record).cells});
    return curBoardCanSolve(std::move(candidates), solves, eraseCount, maxErase, unused);
}

// ---- Hints.

std::optional<CVexaBoard::PutInfo> CVexaBoard::getPutInfo(int slot) const {
    const FewPlaces places = getPutTwoMutexInfo(slot);
    // A count of 1 means that `last` is the only place. With none or several there is nothing
    // definite to hint at.
    if (places.count != 1) return std::nullopt;
    return places.last;
}

CVexaBoard::FewPlaces CVexaBoard::getPutTwoMutexInfo(int slot) const {
    FewPlaces found;
    const CVexaShape* const shape = shapes[static_cast<size_t>(slot)];
    if (!shape) return found;
    forEachPlace(shape->getCells(), layout.shapeGridSz, [&](Vec2 cell) {
        found.last = {shape->getCells(), cell};
        // Stops at the third place, so a count of 3 means three or more: a shape with ten places
        // also gives 3.
        return ++found.count == 3;
    });
    return found;
}

void CVexaBoard::showTipPoses(const PutInfo& place) {
    // The caller must switch `tipShown` on first, or no lights are added.
    if (!g_bCfg.tipShown) return;
    for (const Vec2 cell : place.first) {
        engine::Sprite* const light = qj::sprite::getSpriteU(hintImage);
        // The shape's cells are offsets from the place: cell (1, 0) of a shape placed at (3, 4)
        // lights up (4, 4). Lights of an earlier hint stay until `clearTipInfo`.
        light->setPosition(position(place.second + cell, eAnchorCenter));
        tipLayer->addChild(light);
    }
    tipLayer->setVisible(true);
}

void CVexaBoard::clearTipInfo() {
    // Does not depend on `tipShown`, so lights are removed even after hints were switched off.
    tipLayer->removeAllChildren();
}

void CVexaBoard::ctrlTipLayerVisible(bool visible) {
    if (g_bCfg.tipShown) tipLayer->setVisible(visible);
}

void CVexaBoard::setDragShapeVisibleAfterCanPut(bool visible) {
    const CVexaShape* const shape = draggedShape();
    if (shape && shape->getGhost() && shape->getGhost()->isVisible()) shape->getGhost()->setVisible(visible);
}
