#include "Classes/classic/board/CVexaShape.h"

#include <algorithm>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace {

// Pictures of tiles are drawn at twice their size.
constexpr float tileSpriteScale = 0.5f;

constexpr int entranceTag = 1;

}  // namespace

CVexaShape::CVexaShape(CVexaBoard* onBoard, const std::vector<int>& record, Vec2 slotPosition,
                       float scaleInHand, QCoreLayer* slotLight, int inSlot)
    : board(onBoard), slot(inSlot), dragScale(scaleInHand), glowLayer(slotLight) {
    createPattern(record);
    setAnchorPoint({0.5f, 0.5f});

    MapCfg layout = board->getLayout();
    layout.mapSz = layout.shapeGridSz;
    layout.mapOffset = {};
    layout.containerSz = {};
    map.setUpWithUserMap(layout);
    setContentSize({static_cast<float>(map.getMapWidthPx()), static_cast<float>(map.getMapHeightPx())});

    takeSlot(slot, slotPosition);
    setPosition(home);
    createTiles();
    setScale(board->shapeScale);
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
}

void CVexaShape::createPattern(const std::vector<int>& record) {
    pattern = record;
    CVexaBoard::PatternShape shape = board->getPattern(record);
    cells = std::move(shape.cells);
    color = shape.color;
}

Vec2 CVexaShape::getCenterPointOffset() const {
    const Size grid = map.getMapSz(), tile = map.getTileSz();
    int minX = static_cast<int>(grid.width), minY = static_cast<int>(grid.height), maxX = 0, maxY = 0;
    for (const Vec2 cell : cells) {
        minX = std::min(minX, static_cast<int>(cell.x));
        maxX = std::max(maxX, static_cast<int>(cell.x));
        minY = std::min(minY, static_cast<int>(cell.y));
        maxY = std::max(maxY, static_cast<int>(cell.y));
    }
    const int right = static_cast<int>(grid.width) - 1 - maxX,
              bottom = static_cast<int>(grid.height) - 1 - maxY;
    return {tile.width * static_cast<float>(right - minX) / 2,
            tile.height * static_cast<float>(minY - bottom) / 2};
}

// ---- Sprites.

void CVexaShape::createTiles() {
    for (const Vec2 cell : cells) createATile(cell, color);

    if (g_bCfg.shapeGhost) {
        ghost = createShapeBatchNode([](Sprite* sprite, Vec2) {
            sprite->setOpacity(g_bCfg.grayOpacity);
            sprite->setScale(tileSpriteScale);
        });
        ghost->setAnchorPoint({0.5f, 0.5f});
    }
    if (g_bCfg.shapeShadow) {
        Node* const shadow = createTilesShadowBatchNode([](Sprite*, Vec2) {});
        shadow->setAnchorPoint({0.5f, 0.5f});
        shadow->setPosition(getContentSize().width / 2, getContentSize().height / 2);
        shadow->setCascadeOpacityEnabled(true);
        addChild(shadow, -1);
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
    Node* const node = Node::create();
    node->setContentSize(getContentSize());
    for (const Vec2 cell : cells) {
        Sprite* const sprite = createSmallBlock(cell, color);
        node->addChild(sprite);
        visitor(sprite, cell);
        ghostSprites.push_back(sprite);
    }
    return node;
}

Node* CVexaShape::createTilesShadowBatchNode(const SpriteVisitor& visitor) {
    Node* const node = Node::create();
    node->setContentSize(getContentSize());
    for (const Vec2 cell : cells) {
        Sprite* const sprite = qj::sprite::getSpriteU(board->getShadowImage());
        if (!sprite) continue;  // hexagons have no shadow
        sprite->setPosition(map.positionAtAnchor(cell, eAnchorCenter));
        node->addChild(sprite);
        visitor(sprite, cell);
        shadowSprites.push_back(sprite);
    }
    return node;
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
    if (g_bCfg.shapeCenterOffset) home += getCenterPointOffset() * board->shapeScale;
}

void CVexaShape::runEntrance(Action* entrance) {
    entrance->setTag(entranceTag);
    runAction(entrance);
}

void CVexaShape::finishEntrance() {
    if (getActionsByTag(entranceTag).empty()) return;
    stopActionByTag(entranceTag);
    setPosition(home);
    setScale(board->shapeScale);
}

void CVexaShape::setShapeStatus(eShapeStatus newStatus, bool animated) {
    status = newStatus;
    const bool inSlot = status == eShapeInSlot;
    const float scale = inSlot ? board->shapeScale : dragScale;
    const float share = inSlot ? 1 : g_bCfg.tileScale;
    if (ghost) ghost->removeFromParent();
    if (inSlot) {
        previewedCell = {-1, -1};
    } else if (ghost) {
        board->getGameLayer()->addChild(ghost);
        ghost->setVisible(false);
    }

    const float seconds = animated ? g_bCfg.shapeStatusTime : 0;
    const auto scaleTo = [seconds](Node* node, float target) {
        if (seconds > 0) {
            node->runAction(ScaleTo::create(seconds, target));
        } else {
            node->setScale(target);
        }
    };
    scaleTo(this, scale);
    for (Sprite* const tile : tiles) scaleTo(tile, tileSpriteScale * share);
    for (Sprite* const shadow : shadowSprites) scaleTo(shadow, share);
}

void CVexaShape::upAniCtrl(bool up, Vec2 touch) {
    setLocalZOrder(up ? 1 : 0);
    if (liftAction) stopAction(liftAction);
    liftAction.reset();
    if (!up) return;

    ctrlShapeCircleVisible(false, false);
    lifted = false;
    const Vec2 above(getPositionX(), touch.y + getContentSize().height * 2 / 3);
    liftAction = Sequence::create(MoveTo::create(g_bCfg.shapeUpTime, above),
                                  CallFunc::create([this] { lifted = true; }));
    runAction(liftAction);
}

std::string CVexaShape::circleKey() const {
    return "ctrlShapeCircleVisible" + std::to_string(slot);
}

void CVexaShape::ctrlShapeCircleVisible(bool visible, bool force) {
    unschedule(circleKey());
    if ((!force && !placeable) || circleVisible == visible) return;
    circleVisible = visible;
    if (glowLayer) glowLayer->playAnimation(visible ? "xiaoguo_in" : "xiaoguo_out");
}

void CVexaShape::showCircleLater(float seconds) {
    scheduleOnce([this](float) { ctrlShapeCircleVisible(true, false); }, seconds, circleKey());
}

void CVexaShape::setPlaceable(bool fits) {
    if (placeable == fits) return;
    placeable = fits;
    const int opacity = fits ? 255 : g_bCfg.unplaceableOpacity;
    runAction(FadeTo::create(g_bCfg.unplaceableFadeTime, static_cast<uint8_t>(opacity)));
    ctrlShapeCircleVisible(fits, true);
    updateTilesCanPut(fits);
}

// ---- Looks.

void CVexaShape::updateShapeColorCanPut(const FullLines& lines, Vec2 cell) {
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
    updateShapeColorCanPut({}, {});
}

void CVexaShape::updateTilesCanPut(bool fits) {
    const std::string picture =
        board->getTileImg(fits ? std::to_string(color) : g_bCfg.tileStateSuffix["gray"]);
    for (const auto* const sprites : {&tiles, &ghostSprites})
        for (Sprite* const sprite : *sprites) qj::sprite::setSpriteU(sprite, picture);
}

void CVexaShape::updateColorCustom() {
    for (const auto* const sprites : {&tiles, &ghostSprites})
        for (Sprite* const sprite : *sprites) paint(sprite, std::to_string(color));
}
