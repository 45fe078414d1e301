/*
 * Holds what a dealt shape needs in its slot and in the hand: a small grid of its own, tile
 * shadows, a ghost on the board and the light in its slot. Derived classes supply pictures and
 * looks. upAniCtrl raises the shape and tells the board once it is up, while setShapeStatus hangs
 * the ghost on the game layer or takes it off. The ghost is no child of the shape, so it has to be
 * removed separately.
 */
#include "Classes/board/TrayShape.h"

#include <algorithm>

#include "Classes/board/TrayBoard.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace {

void scaleNode(Node* node, float seconds, float scale) {
    if (seconds > 0) {
        node->runAction(ScaleTo::create(seconds, scale));
    } else {
        node->setScale(scale);
    }
}

}  // namespace

// The map data comes in by value, so fitting it to the shape's small grid leaves the caller's copy
// as it was.
TrayShape::TrayShape(TrayBoard* board, MapCfgKernal boardMap, Size grid, int inSlot)
    : slot(inSlot), trayBoard(board) {
    boardMap.mapSz = grid;
    boardMap.mapOffset = {};
    boardMap.containerSz = {};
    map.setUpWithUserMap(boardMap);
    setContentSize({static_cast<float>(map.getMapWidthPx()), static_cast<float>(map.getMapHeightPx())});
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
}

TrayShape::~TrayShape() {
    if (ghost) ghost->removeFromParent();
}

// Cells in columns 1 and 2 of a grid 5 wide give left 1 and right 5 - 1 - 2 = 2.
TrayShape::Margins TrayShape::getMargins() const {
    const int width = static_cast<int>(map.getMapSz().width),
              height = static_cast<int>(map.getMapSz().height);
    int minX = width, minY = height, maxX = 0, maxY = 0;
    for (const Vec2 cell : cells) {
        minX = std::min(minX, static_cast<int>(cell.x));
        maxX = std::max(maxX, static_cast<int>(cell.x));
        minY = std::min(minY, static_cast<int>(cell.y));
        maxY = std::max(maxY, static_cast<int>(cell.y));
    }
    return {.left = minX, .right = width - 1 - maxX, .top = minY, .bottom = height - 1 - maxY};
}

// With left 1 and right 2, x is half a tile to the right. For y, top comes first because rows
// count downwards while y grows upwards.
Vec2 TrayShape::getCenterPointOffset() const {
    const Margins free = getMargins();
    const Size tile = map.getTileSz();
    return {tile.width * static_cast<float>(free.right - free.left) / 2,
            tile.height * static_cast<float>(free.top - free.bottom) / 2};
}

// ---- Sprites.

Sprite* TrayShape::spriteOf(const std::string& picture) {
    // An empty sprite instead of null keeps the lists at one sprite for each cell.
    Sprite* const sprite = qj::sprite::getSpriteU(picture);
    return sprite ? sprite : Sprite::create();
}

Node* TrayShape::createNodeOf(const std::vector<Sprite*>& sprites) const {
    Node* const node = Node::create();
    node->setContentSize(getContentSize());
    node->setAnchorPoint({0.5f, 0.5f});
    for (Sprite* const sprite : sprites) node->addChild(sprite);
    return node;
}

Node* TrayShape::createTilesShadowBatchNode(const SpriteVisitor& visitor) {
    shadowSprites.clear();
    const std::string picture = getShadowPicture();
    for (const Vec2 cell : cells) {
        Sprite* const sprite = spriteOf(picture);
        sprite->setPosition(map.positionAtAnchor(cell, eAnchorCenter));
        // The position is already set here, so the visitor can still change it.
        visitor(sprite, cell);
        shadowSprites.push_back(sprite);
    }
    return createNodeOf(shadowSprites);
}

void TrayShape::scaleTo(float seconds, float shapeScale, float tileScale, float shadowScale) {
    scaleNode(this, seconds, shapeScale);
    for (Sprite* const tile : tiles) scaleNode(tile, seconds, tileScale);
    updateTilesShadowScale(seconds, shadowScale);
}

void TrayShape::updateTilesShadowScale(float seconds, float scale) {
    for (Sprite* const shadow : shadowSprites) scaleNode(shadow, seconds, scale);
}

// ---- In the slot and in the hand.

void TrayShape::setShapeStatus(eShapeStatus newStatus, bool /*animated*/) {
    status = newStatus;
    // Detaching first means that the ghost has no parent when it is added below, even if the shape
    // was already being dragged. The RefPtr keeps it alive in between.
    if (ghost) ghost->removeFromParent();
    if (status == eShapeInSlot) {
        previewedCell = {-1, -1};
    } else if (ghost) {
        trayBoard->getGameLayer()->addChild(ghost);
        ghost->setVisible(false);
    }
}

void TrayShape::upAniCtrl(bool up, Vec2 touch) {
    setLocalZOrder(up ? 1 : 0);
    // A lift that is still running must not reach its end, or it would report a shape as picked up
    // after it was let go of.
    if (liftAction) stopAction(liftAction);
    liftAction.reset();
    if (!up) return;

    ctrlShapeCircleVisible(false, false);
    lifted = false;
    // Only the height changes. For a shape 300 high and a touch at y = 100, the middle goes to
    // 300, so at scale 1 the lower edge is 50 above the finger.
    const Vec2 above(getPositionX(), touch.y + getContentSize().height * 2 / 3);
    const auto end = [this] {
        lifted = true;
        trayBoard->shapePickedUp();
    };
    liftAction =
        Sequence::create(MoveTo::create(trayBoard->getPace().liftTime, above), CallFunc::create(end));
    runAction(liftAction);
}

void TrayShape::removeShadow() {
    if (ghost) ghost->removeFromParent();
    ghost.reset();
    // These are plain pointers to the ghost's sprites, which may be gone once the ghost is
    // released.
    ghostSprites.clear();
}

void TrayShape::removeSelf() {
    removeShadow();
    // This comes last because it may release the last reference to the shape.
    removeFromParent();
}

// ---- The light in the shape's slot.

std::string TrayShape::circleKey() const {
    return "ctrlShapeCircleVisible" + std::to_string(slot);
}

void TrayShape::ctrlShapeCircleVisible(bool visible, bool force) {
    // Each call cancels a pending showCircleLater, even if the light then stays as it is.
    unschedule(circleKey());
    if ((!force && !canPut) || circleVisible == visible) return;
    // A shape may begin to fit while it is in the hand. The light in its slot then stays off until the shape
    // is back.
    if (force && visible && status == eShapeDragged) return;
    circleVisible = visible;
    showCircle(visible);
}

void TrayShape::showCircleLater(float seconds) {
    // Whether the shape fits is tested when the time is up, not when this is scheduled.
    scheduleOnce([this](float) { ctrlShapeCircleVisible(true, false); }, seconds, circleKey());
}
