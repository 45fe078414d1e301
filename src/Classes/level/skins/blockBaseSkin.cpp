/*
 * Answers which picture an element has, and draws the shadows that give tiles depth in
 * perspective. The picture functions hand over to getImage, which a theme overrides, together with
 * the colour table. Geometry functions turn board cells into window cells, and both the lean of a
 * tile and its shadow mask depend on that window cell. The board size must be set first, because
 * the conversion and the edge shadows read it. Most of the shadow work is skipped when the skin is
 * flat.
 */
#include "Classes/level/skins/blockBaseSkin.h"

#include <algorithm>
#include <array>

#include "Classes/level/skins/PerspectiveWindow.h"
#include "engine/drawing/GLProgramCache.h"

using namespace engine;

// Code compares statuses with these strings by value. They are built at program start, so static
// initialisers in other source files must not read them.
const std::string blockBaseSkin::Normal = "常态";
const std::string blockBaseSkin::CanErase = "可消除";
const std::string blockBaseSkin::Select = "选中态";
const std::string blockBaseSkin::Grey = "灰态";

// ---- Pictures.

std::string blockBaseSkin::getBoardTileImageWithColor(Vec2 cell, const std::string& status, int type,
                                                      int color) {
    // The table is passed as a reference that can be changed, so an override of getImage may write
    // to it.
    return getImage(cell, status, type, color, _colorTable);
}

std::string blockBaseSkin::getYinfuImage(Vec2 cell, const std::string& status, int type, int color) {
    return getImage(cell, status, type, color, _colorTable);
}

std::string blockBaseSkin::getShapeImageWithColor(Vec2 cell, int type, int color) {
    // A shape's tiles are asked for with the status Normal, whatever the state of the board.
    return getImage(cell, Normal, type, color, _colorTable);
}

std::string blockBaseSkin::getHintImageWithColor(Vec2 cell, int type, int color) {
    // In perspective one picture serves as the hint for every type and colour.
    return _is3D ? "orthHint_2.png" : getImage(cell, Normal, type, color, _colorTable);
}

int blockBaseSkin::getEffectColorWithColor(int type, int color) {
    // Looking up an unknown type or colour adds an empty entry to the table, whose effect colour
    // is 0.
    return _colorTable[type][color].effectColor;
}

void blockBaseSkin::setYinfuImage(const std::string& image, int type, int color) {
    _colorTable[type][color].yinfuImage = image;
}

// ---- Geometry.

Vec2 blockBaseSkin::getPosInBoardRge(Vec2 cell, Size size) {
    // On a board of 8 by 8, column 9 becomes 7 and row -5 becomes -2.
    return perspective::clampToWindowRows(cell, size);
}

Vec2 blockBaseSkin::bigMpTpos2Mp88(Vec2 cell) const {
    return perspective::toWindow(cell, _boardSize);
}

int blockBaseSkin::getBoardTileValue(Vec2 cell) const {
    // Clamping to the board first removes the extra rows that toWindow would let through: on a
    // board of 8 rows, a cell above it gets the picture of row 0.
    return perspective::pictureNumber(bigMpTpos2Mp88(perspective::clampToBoard(cell, _boardSize)));
}

// Returns how far the top of a tile lies from its foot, in perspective. A cell outside the window counts as
// the nearest one inside.
static Vec2 leanOf(Vec2 windowCell) {
    constexpr std::array<float, 8> columns = {-11, -8, -5, -1, 2, 4, 8, 11};
    constexpr std::array<float, 12> rows = {18, 14, 11, 8, 4, 1, -2, -5, -8, -11, -15, -18};
    const auto at = [](const auto& table, float index) {
        // The index is clamped before the cast, because a negative float must not be converted to
        // an unsigned type.
        return table[static_cast<size_t>(std::clamp(index, 0.0f, static_cast<float>(table.size() - 1)))];
    };
    // The row table starts at window row -2, hence the margin. Window cell (0, 0) reads columns[0]
    // and rows[2], which gives (-11, 11).
    return {at(columns, windowCell.x), at(rows, windowCell.y + perspective::margin)};
}

Vec2 blockBaseSkin::getSplitShdaowOffset(Vec2 windowCell, float scale) const {
    // Dividing by the scale cancels a node's own scaling: at scale 0.5 the lean (-11, 11) becomes
    // (-22, 22).
    return _is3D ? leanOf(windowCell) * (1 / scale) : Vec2();
}

Vec2 blockBaseSkin::getSplitShdaowOffsetByAnyMap(Vec2 cell, float scale) const {
    return getSplitShdaowOffset(bigMpTpos2Mp88(cell), scale);
}

Vec2 blockBaseSkin::getPosByOffset(Vec2 position, Vec2 cell) const {
    return position + getSplitShdaowOffsetByAnyMap(cell, 1);
}

// ---- The shadows that tiles throw on each other.

GLProgramState* blockBaseSkin::getSplitShadowProgram(int index) const {
    if (!_is3D) return nullptr;
    return GLProgramState::getShared(GLProgramCache::getInstance()->load(
        "block_splitShader.vert",
        index == 0 ? "block_splitShaderNormal.frag" : "block_splitShaderNormal2.frag"));
}

void blockBaseSkin::updateSplitShadow(Sprite* sprite, const std::string& tileFrame, Vec2 cell,
                                      const NeighbourTest& hasNeighbour, const std::string& status) const {
    const int shade = status == CanErase ? 2 : status == Grey ? 1 : 0;
    // From here on the cell is a window cell, and hasNeighbour is asked about that cell too. The
    // shade is passed as an int, which selects the other overload.
    updateSplitShadow(sprite, tileFrame, bigMpTpos2Mp88(cell), hasNeighbour, shade);
}

// Shows the tile. In perspective it also gets the shadows that its neighbours throw on it. Only neighbours
// towards the middle of the window throw shadows.
void blockBaseSkin::updateSplitShadow(Sprite* sprite, const std::string& tileFrame, Vec2 windowCell,
                                      const NeighbourTest& hasNeighbour, int shade) const {
    if (!_is3D) {
        setSpriteU(sprite, tileFrame);
        return;
    }
    // Columns 0 to 3 are the left half and 4 to 7 the right; rows split the same way. A tile at
    // (1, 6) therefore asks for its right, upper and upper right neighbours.
    const bool isRight = windowCell.x > 3, isDown = windowCell.y > 3;
    const eDir diagonals[2][2] = {{eDirDownRight, eDirDownLeft}, {eDirUpRight, eDirUpLeft}};
    const bool beside = hasNeighbour(windowCell, isRight ? eDirLeft : eDirRight);
    const bool below = hasNeighbour(windowCell, isDown ? eDirUp : eDirDown);
    const bool across = hasNeighbour(windowCell, diagonals[isDown][isRight]);
    const char* mask = "mask_white.png";
    // The diagonal neighbour counts only when both others exist; alone it leaves the white mask.
    if (beside && below) {
        mask = across ? "mask_all.png" : "mask_ver_hor.png";
    } else if (beside) {
        mask = "mask_ver.png";
    } else if (below) {
        mask = "mask_hor.png";
    }
    dealTileSplitShadow(sprite, tileFrame, windowCell, mask, isRight, isDown, shade);
}

// Lays the shadow mask over the tile: tells the shader which part of the mask covers the tile's picture.
void blockBaseSkin::dealTileSplitShadow(Sprite* sprite, const std::string& tileFrame, Vec2 windowCell,
                                        const std::string& maskFrame, bool flipX, bool flipY,
                                        int shade) const {
    if (!_is3D) return;
    const SpriteFrame* const mask = getSpriteFrameU(maskFrame);
    const SpriteFrame* const tile = getSpriteFrameU(tileFrame);
    if (!mask || !tile) return;
    sprite->setProgramState(getSplitShadowProgram(0));

    // Finds where the centre of the untrimmed picture lies in the texture. The offset's y runs
    // against the rectangle's y, so it is added where x is subtracted.
    const auto centerOf = [](const SpriteFrame* frame) {
        const Vec2 offset = frame->getOffset();
        return Vec2(frame->getRect().getMidX() - offset.x, frame->getRect().getMidY() + offset.y);
    };
    const Rect maskRect = mask->getRect(), tileRect = tile->getRect();
    const Vec2 lean = leanOf(windowCell);
    // Moves the tile's rectangle so that its centre falls on the mask's centre, then shifts it by
    // the tile's lean.
    Vec2 start = tileRect.origin + centerOf(mask) - centerOf(tile) + Vec2(-lean.x, lean.y);
    const Vec2 inMask = start - maskRect.origin;
    // Mirrors the rectangle's place within the mask. With a mask 100 wide, a tile 40 wide and a
    // distance of 10 from the left, start moves by 40 to a distance of 50, which leaves 10 on the
    // right.
    if (flipX) start.x += maskRect.size.width - tileRect.size.width - 2 * inMask.x;
    if (flipY) start.y += maskRect.size.height - tileRect.size.height - 2 * inMask.y;

    const Size texture = mask->getTexture()->getContentSize();
    // Turns positions in the texture into fractions of its size: 128 in a texture 512 wide becomes
    // 0.25.
    const Vec2 share(1 / texture.width, 1 / texture.height);
    const Vec2 end = start + Vec2(tileRect.size.width, tileRect.size.height);
    sprite->updateExpandVecWithRect(start * share, end * share, flipX, flipY, static_cast<float>(shade));
}

// ---- The shadow at the board's edge and under tiles.

void blockBaseSkin::updateTileShadow(Sprite* sprite, Vec2 cell,
                                     const std::function<bool(eDir dir)>& hasNeighbour) {
    if (hasBlackShadow() && _is3D) setSpriteU(sprite, getTileShadowName(cell, hasNeighbour));
}

std::string blockBaseSkin::getTileShadowName(Vec2 cell,
                                             const std::function<bool(eDir dir)>& hasNeighbour) const {
    const float lastColumn = static_cast<float>(static_cast<int>(_boardSize.width) - 1);
    const float lastRow = static_cast<float>(static_cast<int>(_boardSize.height) - 1);
    const bool isLeft = cell.x == 0, isRight = cell.x == lastColumn;
    // The bottom row comes first because its pictures depend on the column alone, not on
    // neighbours.
    if (cell.y == lastRow) return isLeft ? "shadow_4_L.png" : isRight ? "shadow_4_R.png" : "shadow_3.png";
    if (cell.y > lastRow || cell.x < 0 || cell.x > lastColumn) return {};
    if (isLeft) return hasNeighbour(eDirRight) ? "shadow_1_L.png" : "shadow_2_L.png";
    if (isRight) return hasNeighbour(eDirLeft) ? "shadow_1_R.png" : "shadow_2_R.png";

    const bool left = hasNeighbour(eDirLeft), downLeft = hasNeighbour(eDirDownLeft);
    const bool down = hasNeighbour(eDirDown);
    const bool downRight = hasNeighbour(eDirDownRight), right = hasNeighbour(eDirRight);
    const bool onLeft = left || downLeft, onRight = right || downRight;
    // A tile below, or tiles on both sides, give shadow_5; no neighbour at all gives shadow_6.
    // What remains is one side only: a single neighbour down left gives shadow_7_L.
    if (down || onLeft == onRight) return down || onLeft ? "shadow_5.png" : "shadow_6.png";
    return onLeft ? "shadow_7_L.png" : "shadow_7_R.png";
}
