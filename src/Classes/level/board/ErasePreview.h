#pragma once
// The lines that a shape would clear where it is held.

#include <set>
#include <utility>
#include <vector>

#include "Classes/classic/map/MapTypes.h"

struct EraseObjLv {
    struct LineCell {
        engine::Vec2 cell;
        int step = 0;  // from the nearest cell of the shape
    };
    std::vector<LineCell> lineCells;  // without those that are not seen
    int axis = 0;                     // 0: a row, 1: a column
    int lineIdx = -1;                 // among the lines of its kind
    // Which way the tiles beside the line lie, if no other such line is further out.
    eDir sideDirA = UNKNOWN_DIR;
    eDir sideDirB = UNKNOWN_DIR;
    bool magnetLine = false;  // two magnets clear it
    bool full = false;
    std::vector<engine::Vec2> magnets;
};

struct ErasePreview {
    std::vector<EraseObjLv> lines;        // rows first
    std::set<std::pair<int, int>> cells;  // of all lines

    static std::pair<int, int> cellKey(engine::Vec2 cell) {
        return {static_cast<int>(cell.x), static_cast<int>(cell.y)};
    }
    bool contains(engine::Vec2 cell) const { return cells.contains(cellKey(cell)); }
};
