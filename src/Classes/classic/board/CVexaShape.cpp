/*
 * Builds a dealt shape from tile sprites and restyles it as it rests in a slot, is held in the
 * hand or cannot be placed. The constructor turns the pattern record into cells and a colour,
 * works out the resting position and then creates the sprites. Later repaints go through the
 * sprite lists by index, where entry i belongs to cells[i], so the order of these lists must not
 * change.
 */
#include "Classes/classic/board/CVexaShape.h"

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/actions/Looks.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace {

// The pictures of tiles are twice as large as the tiles.
constexpr float tileSpriteScale = 0.5f;

// Marks the entrance action, so that finishEntrance() can stop it without stopping the shape's
// other actions, such as the fade in setCanPut().
constexpr int entranceTag = 1;

}  // namespace

CVexaShape::CVexaShape(CVexaBoard* onBoard, const std::vector<int>& record, Vec2 slotPosition,
                       float scaleInHand, QCoreLayer* slotLight, int inSlot)
    : TrayShape(onBoard, onBoard->getLayout(), onBoard->getLayout().shapeGridSz, inSlot),
      board(onBoard),
      dragScale(scaleInHand),
      glowLayer(slotLight) {
    // The order matters: createTiles() reads cells and color, and setPosition() reads the home
    // that takeSlot() sets.
    createPattern(record);
    takeSlot(slot, slotPosition);
    setPosition(home);
    createTiles();
    setScale(board->getShapeScale());
}

void CVexaShape::createPattern(const std::vector<int>& record) {
    pattern = record;
    CVexaBoard::PatternShape shape = board->getPattern(record);
    cells = std::move(shape.cells);
    color = shape.color;
}

// ---- Sprites.

void CVexaShape::createTiles() {
    for (const Vec2 cell : cells) createATile(cell, color);

    if (g_bCfg.shapeGhost) {
        ghost = createShapeBatchNode([](Sprite* sprite, Vec2) {
            sprite->setOpacity(g_bCfg.grayOpacity);
            sprite->setScale(tileSpriteScale);
        });
    }
    if (g_bCfg.shapeShadow) {
        Node* const shadow = createTilesShadowBatchNode([](Sprite*, Vec2) {});
        shadow->setCascadeOpacityEnabled(true);
        qj::node::addNode2Center(this, shadow, -1);
    }
}

void CVexaShape::createATile(Vec2 cell, int tileColor) {
    Sprite* const tile = createSmallBlock(cell, tileColor);
    tile->setScale(tileSpriteScale);
    addChild(tile);
    tiles.push_back(tile);
}

Sprite* CVexaShape::createSmallBlock(Vec2 cell, int tileColor) const {
    const std::string name = std::to_string(tileColor);
    Sprite* const block =
        qj::sprite::getSpriteU(g_bCfg.customColor ? board->getBkImage() : board->getTileImg(name));
    if (g_bCfg.customColor) qj::sprite::spSetColor4b(block, board->getTileColor(name));
    block->setPosition(map.positionAtAnchor(cell, eAnchorCenter));
    return block;
}

Node* CVexaShape::createShapeBatchNode(const SpriteVisitor& visitor) {
    for (const Vec2 cell : cells) {
        Sprite* const sprite = createSmallBlock(cell, color);
        visitor(sprite, cell);
        // The list stays filled for later repaints. A second call would add to it and pass the
        // first call's sprites to createNodeOf() again.
        ghostSprites.push_back(sprite);
    }
    return createNodeOf(ghostSprites);
}

std::string CVexaShape::getShadowPicture() const {
    return board->getShadowImage();
}

void CVexaShape::paint(Sprite* sprite, const std::string& colorName) const {
    if (g_bCfg.customColor) {
        qj::sprite::spSetColor4b(sprite, board->getTileColor(colorName));
    } else {
        qj::sprite::setSpriteU(sprite, board->getTileImg(colorName));
    }
}

// ---- In the slot and in the hand.

void CVexaShape::takeSlot(int newSlot, Vec2 slotPosition) {
    slot = newSlot;
    home = slotPosition;
    // The offset is multiplied by the scale in the slot, since the shape is drawn at that scale
    // there. Only home changes; moving the node is left to the caller.
    if (g_bCfg.shapeCenterOffset) home += getCenterPointOffset() * board->getShapeScale();
}

void CVexaShape::runEntrance(Action* entrance) {
    entrance->setTag(entranceTag);
    runAction(entrance);
}

void CVexaShape::finishEntrance() {
    if (getActionsByTag(entranceTag).empty()) return;
    stopActionByTag(entranceTag);
    // An entrance that is cut short can leave the shape hidden, out of place or at another scale,
    // so the resting state is set outright.
    setVisible(true);
    setPosition(home);
    setScale(board->getShapeScale());
}

void CVexaShape::setShapeStatus(eShapeStatus newStatus, bool animated) {
    TrayShape::setShapeStatus(newStatus, animated);
    const bool inSlot = newStatus == eShapeInSlot;
    // In the hand the tiles shrink within their cells. With a tileScale of 0.9 the last two
    // arguments below become 0.45 and 0.9, the scales that updateShapeColorCanPut() gives to plain
    // tiles and shadows.
    const float share = inSlot ? 1 : g_bCfg.tileScale;
    scaleTo(animated ? g_bCfg.shapeStatusTime : 0, inSlot ? board->getShapeScale() : dragScale,
            tileSpriteScale * share, share);
}

void CVexaShape::showCircle(bool visible) {
    if (glowLayer) glowLayer->playAnimation(visible ? "xiaoguo_in" : "xiaoguo_out");
}

void CVexaShape::setCanPut(bool fits) {
    // Keeps repeated calls with the same answer from starting another fade and glow.
    if (canPut == fits) return;
    canPut = fits;
    const int opacity = fits ? 255 : g_bCfg.unplaceableOpacity;
    runAction(FadeTo::create(g_bCfg.unplaceableFadeTime, static_cast<uint8_t>(opacity)));
    ctrlShapeCircleVisible(fits, true);
    updateTilesCanPut(fits);
}

// ---- Colours of the shape.

void CVexaShape::updateShapeColorCanPut(const FullLines& lines, Vec2 cell) {
    // Cell i of the shape lies on the board at cell + cells[i]: with cell (2, 3) and cells[i] (1,
    // 0), the lookup is for (3, 3).
    const auto stands = [&](size_t i) { return g_bCfg.useStateImages && lines.contains(cell + cells[i]); };
    for (const auto* const sprites : {&tiles, &ghostSprites}) {
        for (size_t i = 0; i < sprites->size(); ++i) {
            Sprite* const sprite = (*sprites)[i];
            paint(sprite, stands(i) ? g_bCfg.tileStateSuffix["select"] : std::to_string(color));
            sprite->setScale(tileSpriteScale * (stands(i) ? 1 : g_bCfg.tileScale));
        }
    }
    for (size_t i = 0; i < shadowSprites.size(); ++i)
        shadowSprites[i]->setScale(stands(i) ? 1 : g_bCfg.tileScale);
    for (Sprite* const sprite : ghostSprites) sprite->setOpacity(g_bCfg.grayOpacity);
}

void CVexaShape::updateShapeColorNormal() {
    // Without lines no cell stands out, so the sprites get their plain colour and tileScale, which
    // is the size for the hand and not for the slot.
    updateShapeColorCanPut({}, {});
}

void CVexaShape::updateTilesCanPut(bool fits) {
    const std::string usual =
        g_bCfg.customColor ? board->getBkImage() : board->getTileImg(std::to_string(color));
    const std::string picture = fits ? usual : board->getTileImg(g_bCfg.tileStateSuffix["gray"]);
    for (const auto* const sprites : {&tiles, &ghostSprites})
        for (Sprite* const sprite : *sprites) qj::sprite::setSpriteU(sprite, picture);
}

void CVexaShape::updateColorCustom() {
    for (const auto* const sprites : {&tiles, &ghostSprites})
        for (Sprite* const sprite : *sprites) paint(sprite, std::to_string(color));
}
