#pragma once
// Which lines of a board are complete once some cells are filled.

#include <set>
#include <utility>
#include <vector>

#include "Classes/classic/base/CBoard.h"

// One complete line.
struct EraseObj {
    struct Cell {
        float x = 0;
        float y = 0;
        int distance = 0;  // steps to the nearest of the filled cells
        engine::Vec2 cell() const { return {x, y}; }
    };
    std::vector<Cell> cells;  // only those with a tile
    int kind = 0;             // 0: a row, 1: a column
    int index = -1;           // among the lines of its kind
    // Which way the tiles beside the line lie, if no other complete line of the kind is further out.
    eDir sideA = UNKNOWN_DIR;
    eDir sideB = UNKNOWN_DIR;
};

struct FullLines {
    std::vector<EraseObj> lines;          // rows first
    std::set<std::pair<int, int>> range;  // every cell that would clear

    bool contains(engine::Vec2 cell) const {
        return range.contains({static_cast<int>(cell.x), static_cast<int>(cell.y)});
    }
};

// The filled cells may hold tiles already.
FullLines findFullLines(const CBoard& board, const std::vector<engine::Vec2>& filled);
