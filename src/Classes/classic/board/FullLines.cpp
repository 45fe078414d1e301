/*
 * Collects the lines through the filled cells that have no gap, and strips the cells that are
 * still blank from them.
 */
#include "Classes/classic/board/FullLines.h"

#include <algorithm>

FullLines findFullLines(const CBoard& board, const std::vector<engine::Vec2>& filled) {
    const auto isBlank = [&board](const EraseObj::LineCell& one) { return board.isBlankAt(one.cell); };
    const auto isGap = [&](const EraseObj::LineCell& one) { return one.step > 0 && isBlank(one); };
    FullLines full;
    for (EraseObj& line : linesThrough(board.getMap(), filled)) {
        if (std::ranges::any_of(line.lineCells, isGap)) continue;
        // Takes the whole line, so it must run before the blank cells are erased.
        full.addRange(line.lineCells);
        std::erase_if(line.lineCells, isBlank);
        full.lines.push_back(std::move(line));
    }
    full.findSides();
    return full;
}
