#pragma once
// The rows and columns of a board that clear together, once some cells are filled.

#include <set>
#include <utility>
#include <vector>

#include "Classes/map/CMapAssisant.h"

class CBoard;

struct EraseLine {
    struct LineCell {
        engine::Vec2 cell;
        int step = 0;  // from the nearest of the filled cells
    };
    std::vector<LineCell> lineCells;
    int axis = 0;      // 0: a row, 1: a column
    int lineIdx = -1;  // among the lines of its kind
    // Which way the tiles beside the line lie, if no other such line is further out.
    eDir sideDirA = UNKNOWN_DIR;
    eDir sideDirB = UNKNOWN_DIR;
};

template <class Line>
struct EraseLines {
    std::vector<Line> lines;              // rows first
    std::set<std::pair<int, int>> range;  // their cells

    void addRange(const std::vector<EraseLine::LineCell>& cells) {
        for (const auto& [cell, step] : cells) range.insert(keyOf(cell));
    }
    bool contains(engine::Vec2 cell) const { return range.contains(keyOf(cell)); }

    // Once all lines are known.
    void findSides() {
        constexpr eDir sides[2][2] = {{eDirUp, eDirDown}, {eDirRight, eDirLeft}};
        for (int axis = 0; axis < 2; ++axis) {
            Line *first = nullptr, *last = nullptr;
            for (Line& line : lines) {
                if (line.axis != axis) continue;
                if (!first || line.lineIdx < first->lineIdx) first = &line;
                if (!last || line.lineIdx > last->lineIdx) last = &line;
            }
            if (!first) continue;
            first->sideDirA = sides[axis][0];
            last->sideDirB = sides[axis][1];
        }
    }

private:
    static std::pair<int, int> keyOf(engine::Vec2 cell) {
        return {static_cast<int>(cell.x), static_cast<int>(cell.y)};
    }
};

// Each once, with all its cells. They count from the first filled one, to both ends of the line.
std::vector<EraseLine> linesThrough(const CMapAssisant& map, const std::vector<engine::Vec2>& filled);

// Lines of a classic board without a gap. They name only cells with a tile.
using EraseObj = EraseLine;
using FullLines = EraseLines<EraseObj>;

// Once some cells are filled. They may hold tiles already.
FullLines findFullLines(const CBoard& board, const std::vector<engine::Vec2>& filled);
