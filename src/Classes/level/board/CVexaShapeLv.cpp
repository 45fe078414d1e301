/*
 * Builds and draws one dealt shape: a sprite for each cell, elements on top of some tiles, black
 * shadows if the skin has them, and a half-transparent ghost. The constructor turns pattern ids
 * into cells and cells into sprites. Later calls restyle these sprites for the slot, for the hand
 * or for a place on the board, and change2OtherPattern builds them anew. The cells, their types,
 * the tiles, the elements and the falling speeds are matched by index, so they must change
 * together. Pictures, scales and drawing order come from the board and its skin.
 */
#include "Classes/level/board/CVexaShapeLv.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "engine/actions/Animate.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

using namespace engine;
using json11::Json;

namespace {

// About half of the full 255. createShapeBatchNode sets it, and showShadowBox sets it again when
// the shape is restyled.
constexpr uint8_t shadowOpacity = 128;

// Returns whether an element of this type is drawn on top of a tile of the shape, not in place of the tile.
bool liesOnTile(int type) {
    // createATile takes a gem's node from the skin and makes a plain sprite for the other three.
    // eEleColorChange is not listed, because updateColorCustom draws it in its own way.
    return isGem(type) || type == eEleMagnet || type == eEleRandom || type == eEleStar;
}

}  // namespace

// Needs a type in tileTypeArr for each cell of the pattern, because createTiles reads both by the
// same index. The order of the steps matters: createTiles needs the cells and margins from
// createPattern, and updateColorCustom changes sprites that createTiles has made.
CVexaShapeLv::CVexaShapeLv(const CVexaShapeLvParams& params)
    : TrayShape(params.board, params.board->getMapCfg(), params.board->getMapCfg().maxShapeSize, params.slot),
      _board(params.board),
      _tileTypeArr(params.tileTypeArr),
      _mainTileType(params.mainTileType),
      _pickedScale(params.pickedScale) {
    setName("CVexaShapeLv");
    createPattern(params.patternIdxArr);
    home = params.slotPosition;
    dealShapePosAdjust();
    createTiles();
    setShapeStatus(eShapeInSlot, false);
    updateColorCustom();
}

// Asks the board each time and keeps no copy, so the shape uses whatever skin the screen has at
// that moment.
blockBaseSkin& CVexaShapeLv::skin() const {
    return _board->getSkin();
}

// ---- The shape's cells.

void CVexaShapeLv::createPattern(const std::vector<int>& patternIdxArr) {
    _patternIdxArr = patternIdxArr;
    cells = _board->getPatternTposes(patternIdxArr);
    _margins = getMargins();
    // Marks the shape's cells with 1 and the other cells with -1. hasTileAtDir relies on this when
    // it tests for a value above 0.
    map.travelAtDir(eDirLeft, [this](Vec2 cell, int) {
        map.setTileGidAt(cell, std::ranges::find(cells, cell) == cells.end() ? -1 : 1);
        return false;
    });
}

// A neighbour outside the shape's own map counts as empty, so the cells at its rim need no special
// case.
bool CVexaShapeLv::hasTileAtDir(Vec2 cell, eDir dir) const {
    const Vec2 neighbour = map.tposAtTpos(cell, dir);
    return map.beValidLoc(neighbour) && map.tileGidAt(neighbour) > 0;
}

// Removes the old sprites before the lists that point to them are filled again. The shape keeps
// its slot and home position.
void CVexaShapeLv::change2OtherPattern(const std::vector<int>& patternIdxArr) {
    for (Sprite* const tile : tiles) tile->removeFromParent();
    if (_shadowLayer) _shadowLayer->removeFromParent();
    removeShadow();
    createPattern(patternIdxArr);
    // Keeps the types by index and fills up with the main type. With 3 types and a new pattern of
    // 5 cells, the last two cells get _mainTileType; with 5 types and 3 cells, the last two types
    // are dropped.
    _tileTypeArr.resize(cells.size(), _mainTileType);
    createTiles();
}

// Adds the offset to home itself, so a second call for the same home would move the shape twice.
void CVexaShapeLv::dealShapePosAdjust() {
    if (_block3dLevelConfig()->shapePosAdjust) home += getCenterPointOffset() * skin().getShapeNormalScale();
    setPosition(home);
}

// Returns the board cell whose picture this cell of the shape shows while the shape is in its slot. In slot 0
// the shape looks as if it lay at the left edge of the board, in slot 2 at the right edge, and in the slots 1
// and 3 between them.
Vec2 CVexaShapeLv::virtualCell(Vec2 cell) const {
    // The columns added to a cell, by slot. On a board 8 rows high and with a bottom margin of 1,
    // the rows added are 8 - 3 + 1 = 6, so cell (1, 0) in slot 1 shows the picture of board cell
    // (3, 6).
    const int column = slot == 0 ? -_margins.left : slot == 1 ? 2 : slot == 2 ? 3 + _margins.right : 3;
    const int row = static_cast<int>(_board->getMapCfg().mapSz.height) - 3 + _margins.bottom;
    return cell + Vec2(static_cast<float>(column), static_cast<float>(row));
}

// ---- Sprites.

void CVexaShapeLv::createTiles() {
    tiles.clear();
    _elements.clear();
    for (size_t i = 0; i < cells.size(); ++i) createATile(cells[i], _tileTypeArr[i]);
    // One falling speed for each cell; dropAndRemoveAni writes it by index, so the list must have
    // its full size beforehand.
    _drops.assign(cells.size(), {});
    ghost = createShapeBatchNode();

    _shadowLayer = nullptr;
    shadowSprites.clear();
    // Without black shadows, shadowSprites stays empty and _shadowLayer null. showTileShadow then
    // returns at its bounds check, and loops over the shadows do nothing.
    if (!skin().hasBlackShadow()) return;
    _shadowLayer = createTilesShadowBatchNode([](Sprite*, Vec2) {});
    qj::node::addNode2Center(this, _shadowLayer, -1000);
}

void CVexaShapeLv::createATile(Vec2 cell, int type) {
    Sprite* const tile = createSmallBlock(cell, type);
    // Replaces the scale that createSmallBlock chose for the type, so tiles with elements are as
    // large as normal ones. The ghost's boxes keep the scale of their type.
    tile->setScale(getTileNormalScale(eEleNormal));
    addChild(tile, tile->getLocalZOrder());
    tiles.push_back(tile);

    Node* element = nullptr;
    if (isGem(type)) {
        element = skin().getTileZintra({}, blockBaseSkin::Normal, type);
    } else if (liesOnTile(type)) {
        element = spriteOf(_board->getTileImgShape(virtualCell(cell), type, eTileLvNormal));
    }
    if (element) {
        qj::node::addNode2Center(tile, element, 10);
        element->setScale(skin().getYinfuScaleOnShape(type));
    }
    // Added even when it is null, so that _elements[i] still belongs to tiles[i]. The tile owns
    // the element as its child; the list only points to it.
    _elements.push_back(element);
}

// Uses two cells: the virtual board cell decides the picture and the drawing order, the shape's
// own cell decides the position.
Sprite* CVexaShapeLv::createSmallBlock(Vec2 cell, int type) const {
    const Vec2 shownAt = virtualCell(cell);
    Sprite* const block = spriteOf(_board->getTileImgShape(shownAt, type, eTileLvNormal));
    block->setLocalZOrder(_board->getTileZorder(shownAt));
    block->setPosition(map.positionAtAnchor(cell, eAnchorCenter));
    block->setScale(getTileNormalScale(type));
    return block;
}

// Only appends to ghostSprites, so that list must be empty before the call; otherwise its indexes
// no longer match the cells.
Node* CVexaShapeLv::createShapeBatchNode() {
    for (size_t i = 0; i < cells.size(); ++i) {
        const int type = _tileTypeArr[i];
        Sprite* const box = createSmallBlock(cells[i], type);
        // Lets the box pass its opacity on, so that a gem on it fades together with it.
        box->setCascadeOpacityEnabled(true);
        Node* const gem = isGem(type) ? skin().getTileZintra(cells[i], blockBaseSkin::Normal, type) : nullptr;
        if (gem) {
            gem->setCascadeOpacityEnabled(true);
            qj::node::addNode2Center(box, gem, 0);
        }
        box->setOpacity(shadowOpacity);
        ghostSprites.push_back(box);
    }
    return createNodeOf(ghostSprites);
}

std::string CVexaShapeLv::getShadowPicture() const {
    return skin().getTileShadowImage(eTouchNone, {});
}

// ---- In the slot and in the hand.

void CVexaShapeLv::finishEntrance() {
    // Ends an entrance that is still running, so that no action moves the shape away from home
    // afterwards.
    stopAllActions();
    setVisible(true);
    setPosition(home);
}

void CVexaShapeLv::setShapeStatus(eShapeStatusLv status, bool animated) {
    TrayShape::setShapeStatus(status, animated);
    const bool inSlot = status == eShapeInSlot;
    // Kept in a field because dropAndRemoveAni scales the falling tiles relative to it.
    _tileScale = inSlot ? getTileNormalScale(eEleNormal) : getTileSelectScale(eEleNormal);
    // Draws a shape in the hand above those that lie in their slots.
    setLocalZOrder(inSlot ? 1 : 2);

    const float seconds = animated ? _block3dLevelConfig()->shapeScaleTime : 0;
    scaleTo(seconds, inSlot ? skin().getShapeNormalScale() : _pickedScale,
            animated ? _tileScale : getTileNormalScale(eEleNormal), shadowScale());
}

void CVexaShapeLv::ctrlShadowVisible(bool visible) {
    if (ghost) ghost->setVisible(visible);
}

void CVexaShapeLv::showCircle(bool visible) {
    _board->getScreen()->controlGuangShow(slot, visible);
}

// ---- Looks.

float CVexaShapeLv::shadowScale() const {
    return skin().getTileShadowScale({}, blockBaseSkin::Normal, eEleNormal, 1);
}

float CVexaShapeLv::getTileNormalScale(int type) const {
    return skin().getTileScaleForShape(type);
}

float CVexaShapeLv::getTileSelectScale(int type) const {
    return skin().getTileScaleForShapeSelect(type);
}

// Swaps pictures between normal and grey, and touches neither positions nor scales.
void CVexaShapeLv::setCanPut(bool fits) {
    canPut = fits;
    const std::string& status = fits ? blockBaseSkin::Normal : blockBaseSkin::Grey;
    for (size_t i = 0; i < tiles.size(); ++i) {
        qj::sprite::setSpriteU(tiles[i], skin().getYinfuImage(cells[i], status, _tileTypeArr[i], 1));
        if (_elements[i]) skin().setTileStatus(_elements[i], cells[i], status, _tileTypeArr[i]);
        // The tile is hidden under an animation, so the animation must fade, too.
        if (_tileTypeArr[i] == eEleColorChange)
            for (Node* const change : tiles[i]->getChildren()) change->setOpacity(fits ? 255 : 64);
    }
    ctrlShapeCircleVisible(fits, true);
}

// pictureCell chooses the picture, offsetCell how far the element is shifted. An element that is
// not a Sprite keeps its picture and is only moved.
void CVexaShapeLv::placeElement(size_t i, Vec2 pictureCell, Vec2 offsetCell) {
    Node* const element = _elements[i];
    if (!element) return;
    if (auto* const sprite = dynamic_cast<Sprite*>(element))
        qj::sprite::setSpriteU(sprite, _board->getTileImgShape(pictureCell, _tileTypeArr[i], eTileLvNormal));
    // Goes back to the centre first. Otherwise the offset below would add up each time the shape
    // is restyled.
    qj::node::adjustNode2Center(element);
    element->setPosition(element->getPosition() + skin().getSplitShdaowOffsetByAnyMap(offsetCell, 1));
}

void CVexaShapeLv::showTileShadow(size_t i, const std::string& picture, int z) {
    if (i >= shadowSprites.size()) return;
    qj::sprite::setSpriteU(shadowSprites[i], picture);
    shadowSprites[i]->setLocalZOrder(z);
    shadowSprites[i]->setScale(shadowScale());
}

void CVexaShapeLv::showShadowBox(size_t i, int z) {
    if (i >= ghostSprites.size()) return;
    ghostSprites[i]->setLocalZOrder(z);
    ghostSprites[i]->setOpacity(shadowOpacity);
    ghostSprites[i]->setScale(skin().getYinfuScale(_tileTypeArr[i]));
}

void CVexaShapeLv::updateShapeColorNormal() {
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Vec2 shownAt = virtualCell(cells[i]);
        const int z = _board->getTileZorder(shownAt);
        placeElement(i, cells[i], shownAt);
        tiles[i]->setLocalZOrder(z);
        tiles[i]->setScale(getTileNormalScale(_tileTypeArr[i]));
        showTileShadow(i, "orthShadow.png", z);
        showShadowBox(i, z);
    }
}

void CVexaShapeLv::updateShapeColorCanPut(const ErasePreview& preview, Vec2 putCell) {
    // How many columns and rows the shape sticks out of the board, measured at the cell that is furthest
    // outside.
    int outX = 0, outY = 0;
    // getPosInBoardRge takes its cell by reference, so the lambda hands it a copy of its own.
    const auto clamp = [this](Vec2 cell, int& dx, int& dy) { return _board->getPosInBoardRge(cell, dx, dy); };
    for (const Vec2 cell : cells) {
        int dx = 0, dy = 0;
        clamp(putCell + cell, dx, dy);
        // Compares sizes without the sign but keeps the signed value, which is needed for the
        // shift below.
        if (std::abs(dx) > std::abs(outX)) outX = dx;
        if (std::abs(dy) > std::abs(outY)) outY = dy;
    }
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Vec2 cell = putCell + cells[i];
        const int type = _tileTypeArr[i], z = _board->getTileZorder(cell);
        int dx = 0, dy = 0;
        const Vec2 inside = clamp(cell, dx, dy);
        // Shifts all cells by the same overhang, so that they keep their distances after clamping.
        // With outX = 1, a cell with dx = 1 stays in its clamped column, while a cell with dx = 0
        // moves by -1. Without this, both could end up in the same column.
        placeElement(i, cell, inside - Vec2(static_cast<float>(outX - dx), static_cast<float>(outY - dy)));
        tiles[i]->setLocalZOrder(z);
        // Tiles in lines that this placement would clear get the slot scale, the others the scale
        // for a held shape.
        tiles[i]->setScale(preview.contains(cell) ? getTileNormalScale(type) : getTileSelectScale(type));
        // A copy, because getBoardTileValue takes a reference that is not const.
        Vec2 clamped = cell;
        const bool isFlat = !skin().is3D();  // flat skins have one picture for all cells
        // For a cell with the value 4, the picture is orthShadow_A_4.png; a flat skin uses
        // orthShadow.png.
        const std::string number = isFlat ? "" : "_A_" + std::to_string(_board->getBoardTileValue(clamped));
        showTileShadow(i, "orthShadow" + number + ".png", z);
        showShadowBox(i, z);
    }
}

// Replaces everything on a colour-change tile with a looping animation, and gives its ghost a
// still picture. It can run again on the same tile, because the old children are removed first.
void CVexaShapeLv::updateColorCustom() {
    for (size_t i = 0; i < tiles.size(); ++i) {
        if (_tileTypeArr[i] != eEleColorChange) continue;
        _elements[i] = nullptr;  // removeAllChildren deletes the element
        tiles[i]->removeAllChildren();
        // The sprite needs no scale, because the pictures of its animation are as large as the tile.
        Sprite* const change = Sprite::create();
        qj::node::addNode2Center(tiles[i], change, 0);
        change->setPosition(change->getPosition() +
                            skin().getSplitShdaowOffsetByAnyMap(virtualCell(cells[i]), 1));
        // If the animation is not in the cache, the new sprite stays on the tile without a
        // picture.
        if (const Animation* const animation = AnimationCache::getInstance()->find("ColorChangeRepeat"))
            change->runAction(Animate::create(animation));

        if (i >= ghostSprites.size()) continue;
        ghostSprites[i]->removeAllChildren();
        qj::sprite::setSpriteU(ghostSprites[i], "ColorChange_Any.png");  // the last picture of the animation
    }
}

void CVexaShapeLv::createARandomElement(int type) {
    // There is no tile to choose from in an empty list.
    if (_tileTypeArr.empty()) return;
    Random::oneOf(_tileTypeArr) = type;
    updateColorCustom();
}

void CVexaShapeLv::updateTilesShadowImg(const std::string& name) {
    for (Sprite* const shadow : shadowSprites) qj::sprite::setSpriteU(shadow, name);
}

bool CVexaShapeLv::updateShapeNormalOn_zOrder_tileShdow_splitShadow() {
    updateShapeColorNormal();
    // Must come after updateShapeColorNormal, which gives the shadows orthShadow.png.
    updateTilesShadowImg("orthShadow2.png");
    return true;
}

// ---- The animation in which the shape's tiles fall off the screen.

void CVexaShapeLv::playTilesDropAni() {
    for (size_t i = 0; i < tiles.size(); ++i) dropAndRemoveAni(tiles[i], i);
    for (Sprite* const shadow : shadowSprites) shadow->setVisible(false);
}

void CVexaShapeLv::dropAndRemoveAni(Sprite* sprite, size_t index) {
    // One random side sets both the direction of the turn and the side to which the tile leans as
    // it flies up.
    const float side = std::rand() % 100 < 50 ? 1 : -1;
    // Both random numbers are chosen before the call of `runAction`, because compilers differ in which
    // argument of a call they compute first.
    const float shrinkSeconds = Random::real(0.8f, 1.2f), turnSeconds = Random::real(0.8f, 1.2f);
    sprite->runAction(
        Sequence::create(ScaleTo::create(_block3dLevelConfig()->aniStepTime / 3, 1.4f * _tileScale),
                         Spawn::create(RotateBy::create(turnSeconds, -360 * side),
                                       ScaleTo::create(shrinkSeconds, _tileScale))));
    // The angle in degrees and the speed of the start, where 90 is straight up. With side 1 and a
    // random 20 the angle is 110, with side -1 it is 70.
    _drops[index] = {90 + side * static_cast<float>(Random::integer(10, 30)), 24};
    // The callback uses _drops of this shape, so the sprite must not outlive the shape.
    sprite->schedule([this, sprite, index](float) { fall(sprite, index); }, "dropUpdate");
}

// One step of the fall. Gravity takes 1.5 from the upward speed at each call, so the tile first
// rises, then drops faster and faster.
void CVexaShapeLv::fall(Sprite* sprite, size_t index) {
    constexpr Vec2 gravity(0, -1.5f);
    const Vec2 velocity = _drops[index].toVec2() + gravity;
    _drops[index] = CVector(velocity);
    // Moves by whole units only: a speed of -2.5 moves the tile by -2. The stored speed keeps its
    // fraction, so the rounding does not slow the fall.
    sprite->setPosition(sprite->getPosition() + Vec2(std::trunc(velocity.x), std::trunc(velocity.y)));
    // Measured in the shape's own coordinates, as the tile is its child. Only the updates stop
    // here; the sprite stays in the shape.
    if (sprite->getPositionY() < -500) sprite->unschedule("dropUpdate");
}

// ---- The stored shape.

Json CVexaShapeLv::serialize() const {
    Json::object state{{"_mainTileType", _mainTileType}};
    // Pattern and types are stored together or not at all, since the types mean something only in
    // the order of the pattern's cells.
    if (!_patternIdxArr.empty()) {
        state["_patternIdxArr"] = _patternIdxArr;
        state["_tileTypeArr"] = _tileTypeArr;
    }
    return state;
}
