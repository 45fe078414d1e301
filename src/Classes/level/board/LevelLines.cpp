// Which lines clear once some cells are filled.

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"

using engine::Vec2;

namespace {

// How the lines of a kind run, and which way the tiles beside them lie.
struct LineKind {
    // `first` is walked from the start cell, and the last cell reached that way gives the line its
    // index. `second` covers the other half.
    eDir first, second;
    eDir sideA, sideB;
};
constexpr LineKind eraseLineDefs[] = {{eDirLeft, eDirRight, eDirUp, eDirDown},
                                      {eDirUp, eDirDown, eDirRight, eDirLeft}};

// Only the outer lines of a block have tiles beside them.
void openSides(std::vector<EraseObjLv>& lines, size_t begin, const LineKind& kind) {
    // For an empty range minmax_element returns the end, which must not be dereferenced.
    if (begin == lines.size()) return;
    const auto [low, high] = std::ranges::minmax_element(lines.begin() + static_cast<std::ptrdiff_t>(begin),
                                                         lines.end(), {}, &EraseObjLv::lineIdx);
    low->sideDirA = kind.sideA;
    high->sideDirB = kind.sideB;
}

}  // namespace

// The cells may hold their tiles already, or not yet.
ErasePreview CVexaBoardLv::getEraseStatic(const std::vector<Vec2>& cells,
                                          const std::vector<int>& types) const {
    // These cells override the board during the walk, so lines are found even before the tiles
    // exist. `types` needs an entry for each cell.
    std::map<std::pair<int, int>, int> filled;
    for (size_t i = 0; i < cells.size(); ++i) filled[ErasePreview::cellKey(cells[i])] = types[i];

    ErasePreview preview;
    for (int axis = 0; axis < 2; ++axis) {
        const LineKind& kind = eraseLineDefs[axis];
        const size_t begin = preview.lines.size();
        std::set<std::pair<int, int>> walked;
        for (const Vec2 start : cells) {
            if (walked.contains(ErasePreview::cellKey(start))) continue;
            EraseObj line;
            line.axis = axis;
            line.full = true;
            Vec2 end = start;
            // `step` counts from the given cell passed last. With given cells in columns 2 and 5,
            // the walk left from 5 gives columns 5 to 1 the steps 0, 1, 2, 0, 1.
            const auto walk = [&](Vec2 cell, int step, eDir dir) {
                for (; getMap().beValidLoc(cell); cell = getMap().tposAtTpos(cell, dir), ++step) {
                    const auto key = ErasePreview::cellKey(cell);
                    walked.insert(key);
                    if (const auto own = filled.find(key); own != filled.end()) {
                        if (own->second == eEleMagnet) line.magnets.push_back(cell);
                        step = 0;
                    } else if (const CVexaTileLv* const tile = levelTileAt(cell); !tile || tile->getLock()) {
                        // A gap or a locked tile spoils a full line, but the walk goes on, because
                        // two uncovered magnets clear a line in spite of gaps.
                        line.full = false;
                    } else if (tile->getValue() == eEleMagnet && !tile->hasCoverTile()) {
                        line.magnets.push_back(cell);
                    }
                    if (getMap().tileGidAt(cell) != getHiddenValue()) line.lineCells.push_back({cell, step});
                    if (dir == kind.first) end = cell;
                }
            };
            walk(start, 0, kind.first);
            // Begins beside `start` with step 1, so that `start` is not listed twice.
            walk(getMap().tposAtTpos(start, kind.second), 1, kind.second);
            line.magnetLine = line.magnets.size() >= 2;
            if (!line.full && !line.magnetLine) continue;

            const std::vector<Vec2>& edge = getMap().getTravelDirMap()[static_cast<size_t>(kind.first)];
            line.lineIdx = static_cast<int>(std::ranges::find(edge, end) - edge.begin());
            for (const EraseObj::LineCell& one : line.lineCells)
                preview.cells.insert(ErasePreview::cellKey(one.cell));
            preview.lines.push_back(std::move(line));
        }
        // `begin` keeps the lines of the other axis out of the comparison, as their indexes count
        // along another edge.
        openSides(preview.lines, begin, kind);
    }
    return preview;
}
