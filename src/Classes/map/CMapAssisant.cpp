#include "Classes/map/CMapAssisant.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <string>

#include "_Lib/BuildSettings.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/services/Log.h"

using engine::Vec2;

CMapAssisant::CMapAssisant() : debugLayer(engine::DrawNode::create(debugLWidth)) {}

CMapAssisant::~CMapAssisant() {
    if (debugLayer) debugLayer->removeFromParent();
}

void CMapAssisant::setUpWithUserMap(const MapCfgKernal& config) {
    mapSz = config.mapSz;
    tileSz = config.tileSz;
    mapOrientation = config.mapOrientation;
    mapOffset = config.mapOffset;
    eightDir = config.eightDir;
    containerSz = config.containerSz;
    containerOffset = config.containerOffset;
    defValue = config.defValue;
    passValues = {1};
    _initMap();
}

void CMapAssisant::_initMap() {
    mapCols = static_cast<int>(mapSz.width);
    mapRows = static_cast<int>(mapSz.height);
    tileW = static_cast<int>(tileSz.width);
    tileH = static_cast<int>(tileSz.height);
    gidLayer.assign(mapRows, std::vector<int>(mapCols, defValue));

    // Neighbouring rows (or columns) of hexagons overlap by a quarter of a tile.
    mapWidthPx = mapCols * tileW;
    mapHeightPx = mapRows * tileH;
    if (mapOrientation == eMapHexRow) mapHeightPx -= (mapRows - 1) * tileH / 4;
    if (mapOrientation == eMapHexCol) mapWidthPx -= (mapCols - 1) * tileW / 4;

    if (containerSz.width != 0)
        mapOffset = Vec2((containerSz.width - mapWidthPx) * 0.5f, (containerSz.height - mapHeightPx) * 0.5f) +
                    containerOffset;
    _buildTravelInfo();
    if (!g_release) _drawDebugLayer();
}

// ---- Values of cells.

bool CMapAssisant::beValidLoc(Vec2 cell) const {
    return cell.x >= 0 && cell.x < mapCols && cell.y >= 0 && cell.y < mapRows;
}

int CMapAssisant::tileGidAt(Vec2 cell) const {
    assert(beValidLoc(cell));
    return gidLayer[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)];
}

void CMapAssisant::setTileGidAt(Vec2 cell, int value) {
    assert(beValidLoc(cell));
    gidLayer[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)] = value;
}

int CMapAssisant::tileGidAtDir(Vec2 cell, eDir dir) const {
    return tileGidAt(tposAtTpos(cell, dir));
}

void CMapAssisant::setPassTid(int value) {
    passValues = {value};
}

bool CMapAssisant::canPassAt(Vec2 cell) const {
    return std::ranges::count(passValues, tileGidAt(cell)) > 0;
}

int CMapAssisant::indexFromLoc(Vec2 cell, int columns) {
    return static_cast<int>(std::fma(cell.y, static_cast<float>(columns), cell.x));
}

// ---- Cells and pixels.

namespace {

bool isOdd(float coordinate) {
    return static_cast<int>(coordinate) & 1;
}

float threeQuarters(float length) {
    return static_cast<float>(length * 3.0 * 0.25);
}

// Tells where a hexagon is. A band is a row on eMapHexRow, and a column on eMapHexCol. `band` is the number
// of the hexagon's band, `place` its position in the band. Both count from 0 at the top left.
struct BandPlace {
    float band, place;
};
// Finds the hexagon under a point. A band is a row on eMapHexRow, and a column on eMapHexCol. `along` and
// `across` are the point's distances from the map's top left, in pixels: `along` in the direction from one
// band to the next, `across` in the direction of the bands. `sizeAlong` and `sizeAcross` are the size of a
// tile in these directions.
BandPlace hexagonAt(float along, float across, int sizeAlong, int sizeAcross) {
    const int step = 3 * sizeAlong / 4;
    const int quarter = sizeAlong / 4;
    const int half = sizeAcross / 2;
    const float bands = along / step;
    const float band = std::floor(bands);
    const bool odd = isOdd(band);
    const bool onlyThisBand = static_cast<int>((bands - band) * step) >= quarter;
    if (odd && onlyThisBand) across -= half;
    const float places = across / sizeAcross;
    const float place = std::floor(places);
    if (onlyThisBand) return {band, place};

    // The point lies in the first quarter of a band, which overlaps the band before it. Two hexagons meet
    // here, one of each band. The point belongs to the hexagon whose reference point, `middle` or `end`, is
    // nearer.
    const bool high = half < static_cast<int>((places - place) * sizeAcross);
    const Vec2 point(along, across);
    const Vec2 middle(step * band + (odd ? 0 : quarter), sizeAcross * place + half);
    const Vec2 end(step * band + (odd ? quarter : 0), sizeAcross * place + (high ? sizeAcross : 0));
    const int toMiddle = static_cast<int>(point.distance(middle));
    const int toEnd = static_cast<int>(point.distance(end));
    const float endPlace = high ? place : place - 1;
    if (odd) return toMiddle >= toEnd ? BandPlace{band, endPlace} : BandPlace{band - 1, place};
    return toMiddle <= toEnd ? BandPlace{band, place} : BandPlace{band - 1, endPlace};
}

}  // namespace

Vec2 CMapAssisant::positionAt(Vec2 cell) const {
    float x = 0, down = 0;
    switch (mapOrientation) {
        case eMapOrth:
            x = cell.x * tileW;
            down = cell.y * tileH;
            break;
        case eMapHexCol:
            x = threeQuarters(cell.x * tileW);
            down = cell.y * tileH + (isOdd(cell.x) ? tileH / 2 : 0);
            break;
        case eMapIso:
            x = (cell.x - cell.y - 1) * tileW * 0.5f;
            down = (cell.x + cell.y) * tileH * 0.5f;
            break;
        case eMapHexRow:
            x = cell.x * tileW + (isOdd(cell.y) ? tileW / 2 : 0);
            down = threeQuarters(cell.y * tileH);
            break;
    }
    return {x + mapOffset.x, mapHeightPx - down + mapOffset.y};
}

Vec2 CMapAssisant::positionAtAnchor(Vec2 cell, eTileAnchor anchor) const {
    const Vec2 halfTile(static_cast<float>(tileW / 2), static_cast<float>(tileH / 2));
    return positionAt(cell) + anchorDeltaArr[anchor] * halfTile;
}

Vec2 CMapAssisant::tposAt(Vec2 point) const {
    const float x = point.x - mapOffset.x;
    const float down = mapHeightPx - (point.y - mapOffset.y);
    switch (mapOrientation) {
        case eMapOrth:
            return {std::floor(x / tileW), std::floor(down / tileH)};
        case eMapIso:
            return {std::floor(down / tileH + x / tileW), std::floor(down / tileH - x / tileW)};
        case eMapHexCol: {
            const BandPlace found = hexagonAt(x, down, tileW, tileH);
            return {found.band, found.place};
        }
        case eMapHexRow: {
            const BandPlace found = hexagonAt(down, x, tileH, tileW);
            return {found.place, found.band};
        }
    }
    return {};
}

// ---- For debugging.

void CMapAssisant::addDebugLayersTo(engine::Node* parent) {
    parent->addChild(debugLayer);
}

void CMapAssisant::_drawDebugLayer() {
    debugLayer->clear();
    const auto line = [this](Vec2 from, Vec2 to) {
        debugLayer->drawSegment(from, to, debugLWidth / 2.f, debugLayerColor);
    };
    const float columns = static_cast<float>(mapCols), rows = static_cast<float>(mapRows);
    const Vec2 right(static_cast<float>(tileW / 2), 0), down(0, static_cast<float>(-(tileH / 2)));

    if (mapOrientation == eMapOrth) {
        for (float y = 0; y <= rows; ++y) line(positionAt({0, y}), positionAt({columns, y}));
        for (float x = 0; x <= columns; ++x) line(positionAt({x, 0}), positionAt({x, rows}));
    } else if (mapOrientation == eMapIso) {
        const Vec2 rightCorner = Vec2(static_cast<float>(tileW), 0) + down;
        for (float y = 0; y <= rows; ++y)
            line(positionAt({0, y}) + right, positionAt({columns - 1, y}) + rightCorner);
        for (float x = 0; x <= columns; ++x)
            line(positionAt({x, 0}) + right, positionAt({x, rows - 1}) + down);
    } else {
        for (float y = 0; y < rows; ++y)
            for (float x = 0; x < columns; ++x)
                for (const Segment& side : getValidDirsAndBoard({x, y}).second) line(side[0], side[1]);
    }
}

void CMapAssisant::dumplayerInfo() const {
    if (!LibDebug::isDebug()) return;
    std::string rows;
    for (const std::vector<int>& row : gidLayer) {
        for (const int value : row) rows += std::to_string(value) + '\t';
        rows += '\n';
    }
    engine::log("%s", rows.c_str());
}
