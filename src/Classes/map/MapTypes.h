#pragma once
// The records and enumerations of tile maps.
//
// A cell is a point with a whole column (x) and row (y). Row 0 is at the top, while pixels count upwards; the
// point (-1, -1) stands for no cell.

#include "engine/base/Geometry.h"

enum eMapType : int {
    eMapOrth = 0,    // squares
    eMapHexCol = 1,  // hexagons with flat tops; odd columns are half a tile lower
    eMapIso = 2,     // diamonds; a column step goes right and down, a row step left and down
    eMapHexRow = 3,  // hexagons with pointed tops; odd rows are half a tile further right
};

// On hexagons the same names stand for the six sides: eMapHexCol has no left and right, eMapHexRow no up and
// down.
enum eDir : int {
    eDirUp = 0,
    eDirRight = 1,
    eDirDown = 2,
    eDirLeft = 3,
    eDirUpLeft = 4,
    eDirUpRight = 5,
    eDirDownLeft = 6,
    eDirDownRight = 7,
    eDirCenter = 8,
    eDirNone = 9,
};
inline constexpr eDir UNKNOWN_DIR = static_cast<eDir>(-1);

// The opposite of each direction.
inline constexpr eDir gDirOp[10] = {eDirDown,     eDirLeft,    eDirUp,     eDirRight,  eDirDownRight,
                                    eDirDownLeft, eDirUpRight, eDirUpLeft, eDirCenter, eDirNone};

// A point of the box around a cell.
enum eTileAnchor : int {
    eAnchorTopLeft = 0,
    eAnchorTopRight = 1,
    eAnchorTop = 2,
    eAnchorBottomLeft = 3,
    eAnchorBottomRight = 4,
    eAnchorBottom = 5,
    eAnchorLeft = 6,
    eAnchorRight = 7,
    eAnchorCenter = 8,
};

// What a map is set up from.
struct MapCfgKernal {
    engine::Size mapSz;      // columns and rows
    engine::Size tileSz;     // pixels
    int defValue = 0;        // of an empty cell
    int startTileValue = 0;  // of the tiles that a board begins with; the map does not read it
    int mapOrientation = eMapOrth;
    bool eightDir = false;         // squares and diamonds have diagonal neighbours too
    engine::Vec2 mapOffset;        // pixels; unused when the map is centred
    engine::Size containerSz;      // the map is centred in it, unless its width is 0
    engine::Vec2 containerOffset;  // pixels, added after centring
};

// A direction by its angle, counter-clockwise from the right.
struct CVector {
    CVector() = default;
    CVector(float direction, float size) : angle(direction), length(size) {}
    explicit CVector(engine::Vec2 vector);  // the angle from 0 to 360
    engine::Vec2 toVec2() const;

    float angle = 0;  // degrees
    float length = 0;
};
