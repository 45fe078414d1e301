// The directions of a map: steps between cells, angles, pixel distances, outlines.

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>

#include "Classes/map/CMapAssisant.h"

using engine::Vec2;

namespace {

// For each direction, the way from a cell to its neighbour, in half tiles; y points up. (0, 0): there is no
// neighbour. hexDistances is for eMapHexCol, hex2Distances for eMapHexRow and isoDistances for eMapIso. The
// columns of eMapHexCol and the rows of eMapHexRow overlap, so a step of 1 from one to the next stands for
// three quarters of a tile.
constexpr CMapAssisant::Offsets hexDistances = {
    {{0, 2}, {0, 0}, {0, -2}, {0, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};
constexpr CMapAssisant::Offsets hex2Distances = {
    {{0, 0}, {2, 0}, {0, 0}, {-2, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};
constexpr CMapAssisant::Offsets isoDistances = {
    {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}, {0, 2}, {2, 0}, {-2, 0}, {0, -2}}};

// The steps from a hexagon to its six neighbours: hexSearch0 and hexSearch1 for even and odd columns,
// hex2Search0 and hex2Search1 for even and odd rows.
constexpr Vec2 hexSearch0[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {-1, -1}, {1, -1}};
constexpr Vec2 hexSearch1[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {-1, 1}, {1, 1}};
constexpr Vec2 hex2Search0[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {-1, -1}, {-1, 1}};
constexpr Vec2 hex2Search1[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}};

// The directions by angle, in equal sectors counter-clockwise from the right: deg2Dir for squares and
// diamonds, deg2DirHex for eMapHexCol and deg2DirHex2 for eMapHexRow.
constexpr eDir deg2Dir[] = {eDirRight, eDirUpRight,  eDirUp,   eDirUpLeft,
                            eDirLeft,  eDirDownLeft, eDirDown, eDirDownRight};
constexpr eDir deg2DirHex[] = {eDirUpRight, eDirUp, eDirUpLeft, eDirDownLeft, eDirDown, eDirDownRight};
constexpr eDir deg2DirHex2[] = {eDirRight, eDirUpRight, eDirUpLeft, eDirLeft, eDirDownLeft, eDirDownRight};

// Two sides of a hexagon, and the steps to the neighbours behind them. Every second column (or row) of
// hexagons is shifted by half a tile, so the step "left", for example, leads through the side "up left" or
// "down left".
struct Stagger {
    eDir sides[2];
    eDir steps[2];
};
// The sides and steps of hexagons in even columns (hexC1), odd columns (hexC2), even rows (hex2C1) and odd
// rows (hex2C2).
constexpr Stagger hexC1 = {{eDirDownLeft, eDirDownRight}, {eDirLeft, eDirRight}};
constexpr Stagger hexC2 = {{eDirUpLeft, eDirUpRight}, {eDirLeft, eDirRight}};
constexpr Stagger hex2C1 = {{eDirUpRight, eDirDownRight}, {eDirUp, eDirDown}};
constexpr Stagger hex2C2 = {{eDirUpLeft, eDirDownLeft}, {eDirUp, eDirDown}};

// Returns how the cell's column or row is shifted; null on maps without hexagons.
const Stagger* staggerAt(int orientation, Vec2 cell) {
    if (orientation == eMapHexCol) return static_cast<int>(cell.x) & 1 ? &hexC2 : &hexC1;
    if (orientation == eMapHexRow) return static_cast<int>(cell.y) & 1 ? &hex2C2 : &hex2C1;
    return nullptr;
}

eDir stepOfSide(const Stagger& stagger, eDir side) {
    for (int i = 0; i < 2; ++i)
        if (side == stagger.sides[i]) return stagger.steps[i];
    return side;
}

// Returns the side of the hexagon that a step leads through; eDirNone when the step leads to a cell that does
// not touch the hexagon.
eDir sideOfStep(const Stagger& stagger, eDir step) {
    for (int i = 0; i < 2; ++i) {
        if (step == stagger.sides[i]) return eDirNone;
        if (step == stagger.steps[i]) return stagger.sides[i];
    }
    return step;
}

// Returns the angle of a vector, from 0 up to 360 degrees; 0 for (0, 0).
float degreesOf(float x, float y) {
    if (x == 0 && y == 0) return 0;
    constexpr double HALF_TURN = std::numbers::pi_v<float>;
    double angle = std::atan(static_cast<double>(y) / x);
    if (x < 0)
        angle += HALF_TURN;
    else if (y < 0)
        angle += 2 * HALF_TURN;
    return static_cast<float>(angle) * 57.29578f;
}

int wholeDegrees(const CVector& vector) {
    return (static_cast<int>(vector.angle) + 360) % 360;
}

eDir squareDir(int degrees, bool eight) {
    return eight ? deg2Dir[(degrees + 22) % 360 / 45] : deg2Dir[(degrees + 45) % 360 / 90 * 2];
}

}  // namespace

Vec2 CMapAssisant::tposAtTpos(Vec2 cell, eDir dir) const {
    const Stagger* stagger = staggerAt(mapOrientation, cell);
    return cell + dirDeltaArr[stagger ? stepOfSide(*stagger, dir) : dir];
}

eDir CMapAssisant::dirBetweenTpos(Vec2 from, Vec2 to) const {
    const Vec2 step(std::trunc(to.x - from.x), std::trunc(to.y - from.y));
    eDir dir = eDirNone;
    if (step.x <= 1 && step.y <= 1) {
        const auto found = std::ranges::find(dirDeltaArr, step);
        dir = found == dirDeltaArr.end() ? UNKNOWN_DIR : static_cast<eDir>(found - dirDeltaArr.begin());
    }
    const Stagger* stagger = staggerAt(mapOrientation, from);
    return stagger ? sideOfStep(*stagger, dir) : dir;
}

eDir CMapAssisant::dirBetweenPos(Vec2 to, Vec2 from) const {
    const Vec2 way = to - from;
    return dirFromVector({degreesOf(way.x, way.y), way.length()});
}

eDir CMapAssisant::dirFromVector(const CVector& vector) const {
    const int degrees = wholeDegrees(vector);
    switch (mapOrientation) {
        case eMapHexRow:
            return deg2DirHex2[(degrees + 30) % 360 / 60];
        case eMapHexCol:
            return deg2DirHex[degrees / 60];
        case eMapIso: {
            // A diamond is treated as a square that is turned by the slope of the diamond's sides.
            const int slope =
                static_cast<int>(degreesOf(static_cast<float>(tileW / 2), static_cast<float>(tileH / 2)));
            return squareDir((degrees + slope) % 360, eightDir);
        }
    }
    return squareDir(degrees, eightDir);
}

eDir dirFromVector(const CVector& vector, bool eight) {
    return squareDir(wholeDegrees(vector), eight);
}

Vec2 CMapAssisant::distanceByDir(eDir dir) const {
    const Vec2 tile(static_cast<float>(tileW), static_cast<float>(tileH));
    switch (mapOrientation) {
        case eMapOrth:
            return dirDeltaArr[dir] * tile * Vec2(1, -1);
        case eMapHexCol:
            return hexDistances[dir] * tile * Vec2(0.75f, 0.5f);
        case eMapIso:
            return isoDistances[dir] * tile * 0.5f;
        case eMapHexRow:
            return hex2Distances[dir] * tile * Vec2(0.5f, 0.75f);
    }
    return {};
}

eDir CMapAssisant::dirFromDistance(Vec2 distance) const {
    const Offsets* table = nullptr;
    int stepX = 0, stepY = 0;
    switch (mapOrientation) {
        case eMapOrth:
            table = &dirDeltaArr, stepX = tileW, stepY = tileH;
            break;
        case eMapHexCol:
            table = &hexDistances, stepX = 3 * tileW / 4, stepY = tileH / 2;
            break;
        case eMapIso:
            table = &isoDistances, stepX = tileW / 2, stepY = tileH / 2;
            break;
        case eMapHexRow:
            table = &hex2Distances, stepX = tileW / 2, stepY = 3 * tileH / 4;
            break;
        default:
            return eDirNone;
    }
    float most = 0;  // the largest coordinate in the table; the smallest one is -most
    for (const Vec2 entry : *table) most = std::max({most, entry.x, entry.y});
    const Vec2 steps(std::clamp(std::floor(distance.x / stepX), -most, most),
                     std::clamp(std::floor(distance.y / stepY), -most, most));
    const auto found = std::ranges::find(*table, steps);
    return found == table->end() ? eDirNone : static_cast<eDir>(found - table->begin());
}

std::vector<eDir> CMapAssisant::getMapDirArr() const {
    switch (mapOrientation) {
        case eMapOrth:
        case eMapIso:
            if (eightDir)
                return {eDirUp,     eDirRight,   eDirDown,     eDirLeft,
                        eDirUpLeft, eDirUpRight, eDirDownLeft, eDirDownRight};
            return {eDirUp, eDirRight, eDirDown, eDirLeft};
        case eMapHexCol:
            return {eDirUpLeft, eDirUp, eDirUpRight, eDirDownRight, eDirDown, eDirDownLeft};
        case eMapHexRow:
            return {eDirUpRight, eDirRight, eDirDownRight, eDirDownLeft, eDirLeft, eDirUpLeft};
    }
    return {};
}

std::vector<Vec2> CMapAssisant::getAroundTposesOffsetArr(Vec2 cell, bool all) const {
    std::span<const Vec2> offsets = dirDeltaArrHalf;
    if (mapOrientation == eMapHexCol)
        offsets = static_cast<int>(cell.x) & 1 ? hexSearch1 : hexSearch0;
    else if (mapOrientation == eMapHexRow)
        offsets = static_cast<int>(cell.y) & 1 ? hex2Search1 : hex2Search0;
    else if (all || eightDir)
        offsets = dirDeltaArr;
    return {offsets.begin(), offsets.end()};
}

std::pair<std::vector<eDir>, std::vector<CMapAssisant::Segment>> CMapAssisant::getValidDirsAndBoard(
    Vec2 cell) const {
    const Vec2 corner = positionAt(cell);
    const auto at = [corner](int right, int down) {
        return corner + Vec2(static_cast<float>(right), static_cast<float>(-down));
    };
    const int w = tileW, h = tileH;
    std::vector<Vec2> corners;  // the corners of the cell's outline, clockwise
    if (mapOrientation == eMapOrth) {
        for (const eTileAnchor anchor :
             {eAnchorTopLeft, eAnchorTopRight, eAnchorBottomRight, eAnchorBottomLeft})
            corners.push_back(positionAtAnchor(cell, anchor));
    } else if (mapOrientation == eMapHexCol) {
        corners = {at(0, h / 2), at(w / 4, 0),     at(3 * w / 4, 0),
                   at(w, h / 2), at(3 * w / 4, h), at(w / 4, h)};
    } else if (mapOrientation == eMapHexRow) {
        corners = {at(w / 2, 0), at(w, h / 4),     at(w, 3 * h / 4),
                   at(w / 2, h), at(0, 3 * h / 4), at(0, h / 4)};
    }
    std::vector<Segment> sides;
    for (size_t i = 0; i < corners.size(); ++i)
        sides.push_back({corners[i], corners[(i + 1) % corners.size()]});
    return {getMapDirArr(), sides};
}
