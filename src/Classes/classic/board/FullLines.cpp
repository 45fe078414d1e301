#include "Classes/classic/board/FullLines.h"

#include <algorithm>
#include <array>

using engine::Vec2;

namespace {

struct LineKind {
    std::array<eDir, 2> walk;  // both ways along the line; the first leads to its start
    eDir main;                 // the edge on which all lines of the kind start
    eDir sideA, sideB;         // of the first and the last line of that edge
};
constexpr LineKind kinds[] = {{{eDirLeft, eDirRight}, eDirLeft, eDirUp, eDirDown},
                              {{eDirUp, eDirDown}, eDirUp, eDirRight, eDirLeft}};

using CellSet = std::set<std::pair<int, int>>;
std::pair<int, int> key(Vec2 cell) {
    return {static_cast<int>(cell.x), static_cast<int>(cell.y)};
}

struct Walk {
    bool full = true;
    Vec2 start;
    std::vector<Vec2> line;  // all cells
    EraseObj found;
};

Walk walkLine(const CBoard& board, const LineKind& kind, Vec2 from, const CellSet& filled) {
    const CMapAssisant& map = board.getMap();
    Walk walk;
    for (const eDir dir : kind.walk) {
        const bool toStart = dir == kind.walk[0];
        Vec2 cell = toStart ? from : map.tposAtTpos(from, dir);
        for (int distance = toStart ? 0 : 1; map.beValidLoc(cell); ++distance) {
            const bool blank = board.isBlankAt(cell);
            if (filled.contains(key(cell))) {
                distance = 0;
            } else if (blank) {
                walk.full = false;
            }
            if (!blank) walk.found.cells.push_back({cell.x, cell.y, distance});
            walk.line.push_back(cell);
            if (toStart) walk.start = cell;
            cell = map.tposAtTpos(cell, dir);
        }
    }
    return walk;
}

// Only the outermost lines of a kind have tiles beside them that no other line takes away.
void setSides(std::vector<EraseObj>& lines, size_t first, const LineKind& kind) {
    if (first == lines.size()) return;
    const auto [lowest, highest] =
        std::minmax_element(lines.begin() + static_cast<std::ptrdiff_t>(first), lines.end(),
                            [](const EraseObj& a, const EraseObj& b) { return a.index < b.index; });
    lowest->sideA = kind.sideA;
    highest->sideB = kind.sideB;
}

}  // namespace

FullLines findFullLines(const CBoard& board, const std::vector<Vec2>& filled) {
    CellSet filledSet;
    for (const Vec2 cell : filled) filledSet.insert(key(cell));

    FullLines result;
    int number = 0;
    for (const LineKind& kind : kinds) {
        const size_t first = result.lines.size();
        const std::vector<Vec2>& starts = board.getMap().getTravelDirMap()[kind.main];
        CellSet visited;
        for (const Vec2 cell : filled) {
            if (visited.contains(key(cell))) continue;
            Walk walk = walkLine(board, kind, cell, filledSet);
            for (const Vec2 passed : walk.line) visited.insert(key(passed));
            if (!walk.full) continue;

            for (const Vec2 passed : walk.line) result.range.insert(key(passed));
            const auto start = std::ranges::find(starts, walk.start);
            walk.found.index = start == starts.end() ? -1 : static_cast<int>(start - starts.begin());
            walk.found.kind = number;
            result.lines.push_back(std::move(walk.found));
        }
        setSides(result.lines, first, kind);
        ++number;
    }
    return result;
}
