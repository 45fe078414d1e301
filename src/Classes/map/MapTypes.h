#pragma once
// The structs and enums that describe tile maps.
//
// A cell is a point: x is its column and y its row, both whole numbers. Row 0 is at the top, but in pixels y
// points up. The point (-1, -1) stands for no cell.

#include "engine/base/Geometry.h"

enum eMapType : int {
    eMapOrth = 0,    // squares
    eMapHexCol = 1,  // hexagons with flat tops; odd columns are half a tile lower
    eMapIso = 2,     // diamonds; the next column lies right and down, the next row left and down
    eMapHexRow = 3,  // hexagons with pointed tops; odd rows are half a tile further right
};

// A direction on a map. On hexagons the names stand for the six sides: eMapHexCol has no left and right,
// eMapHexRow no up and down.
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

// The settings of a new map.
struct MapCfgKernal {
    engine::Size mapSz;      // the number of columns and of rows
    engine::Size tileSz;     // width and height of a tile in pixels
    int defValue = 0;        // value of an empty cell
    int startTileValue = 0;  // value of the tiles that a board begins with; the map itself does not read it
    int mapOrientation = eMapOrth;
    bool eightDir = false;     // whether squares and diamonds have diagonal neighbours, too
    engine::Vec2 mapOffset;    // pixels that the map is moved by; not used when it is centred
    engine::Size containerSz;  // pixels of the area in which the map is centred; width 0: it is not centred
    engine::Vec2 containerOffset;  // pixels that a centred map is moved by
};

// A vector, given by its length and its angle. The angle counts counter-clockwise from the right.
struct CVector {
    CVector() = default;
    CVector(float direction, float size) : angle(direction), length(size) {}
    explicit CVector(engine::Vec2 vector);  // finds the length and the angle, which is from 0 to 360
    engine::Vec2 toVec2() const;

    float angle = 0;  // degrees
    float length = 0;
};
