/*
 * Finds the lines that filling the given cells would clear, either because they become full or
 * because they hold at least two magnets. It reads the board without changing it, and also
 * collects the cells those lines would clear.
 */
#include "Classes/level/board/ErasePreview.h"

#include <algorithm>
#include <cassert>

#include "Classes/level/board/CVexaBoardLv.h"

using engine::Vec2;

ErasePreview findErasePreview(const CVexaBoardLv& board, const std::vector<Vec2>& cells,
                              const std::vector<int>& types) {
    assert(types.size() == cells.size());
    ErasePreview preview;
    for (EraseLine& found : linesThrough(board.getMap(), cells)) {
        EraseObjLv line{std::move(found), false, true, {}};
        for (const auto& [cell, step] : line.lineCells) {
            const CVexaTileLv* const tile = board.levelTileAt(cell);
            // Step 0 must mean a cell of the shape, as `own` would otherwise lie past the end of
            // `types`. The type comes from there, not from the board.
            if (step == 0) {
                const auto own = static_cast<size_t>(std::ranges::find(cells, cell) - cells.begin());
                if (types[own] == eEleMagnet) line.magnets.push_back(cell);
            } else if (!tile || tile->getLock()) {
                // The loop goes on after a gap or a locked tile, because two magnets clear the
                // line even so.
                line.full = false;
            } else if (tile->getValue() == eEleMagnet && !tile->hasCoverTile()) {
                line.magnets.push_back(cell);
            }
        }
        line.magnetLine = line.magnets.size() >= 2;
        if (!line.full && !line.magnetLine) continue;
        // Hidden tiles go only after the line has been judged, so they can't affect whether it is
        // full.
        std::erase_if(line.lineCells, [&board](const EraseLine::LineCell& one) {
            return board.getMap().tileGidAt(one.cell) == board.getHiddenValue();
        });
        preview.addRange(line.lineCells);
        preview.lines.push_back(std::move(line));
    }
    preview.findSides();
    return preview;
}
