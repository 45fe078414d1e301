#pragma once
// Finds the rows and columns that clear together when some cells of a board are filled.

#include <set>
#include <utility>
#include <vector>

#include "Classes/map/CMapAssisant.h"

class CBoard;

struct EraseLine {
    struct LineCell {
        engine::Vec2 cell;
        // 0 for the cells that are being filled, 1 for the next cell towards the end of the line, 2 for the
        // one after it, and so on.
        int step = 0;
    };
    std::vector<LineCell> lineCells;
    int axis = 0;      // 0: a row, 1: a column
    int lineIdx = -1;  // index of the row from the top, or of the column from the right; -1: unknown
    // The side on which the neighbouring tiles shake: eDirUp for the topmost of the cleared rows, eDirRight
    // for the rightmost of the cleared columns, UNKNOWN_DIR for all other lines.
    eDir sideDirA = UNKNOWN_DIR;
    // The other side on which the neighbouring tiles shake: eDirDown for the lowest of the cleared rows,
    // eDirLeft for the leftmost of the cleared columns, UNKNOWN_DIR for all other lines.
    eDir sideDirB = UNKNOWN_DIR;
};

template <class Line>
struct EraseLines {
    std::vector<Line> lines;              // first the rows, then the columns
    std::set<std::pair<int, int>> range;  // the cells of all lines: {column, row}

    void addRange(const std::vector<EraseLine::LineCell>& cells) {
        for (const auto& [cell, step] : cells) range.insert(keyOf(cell));
    }
    bool contains(engine::Vec2 cell) const { return range.contains(keyOf(cell)); }

    // Sets `sideDirA` and `sideDirB` of the outermost lines. Call this when `lines` is complete.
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

// Returns the rows and columns through the filled cells, each once and with all its cells. The cells are
// listed from the first filled one to one end of the line, then to the other.
std::vector<EraseLine> linesThrough(const CMapAssisant& map, const std::vector<engine::Vec2>& filled);

// A full line of a classic board. Its `lineCells` leave out the cells that do not hold a tile yet.
using EraseObj = EraseLine;
using FullLines = EraseLines<EraseObj>;

// Returns the lines that are full once these cells are filled. The cells may already hold tiles.
FullLines findFullLines(const CBoard& board, const std::vector<engine::Vec2>& filled);
