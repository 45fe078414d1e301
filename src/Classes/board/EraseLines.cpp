/*
 * Walks the map outwards from each filled cell to collect whole rows and columns, then keeps those
 * without a gap. The first step needs only the map and the filled cells; the second asks the board
 * which cells are blank. The two are linked by each cell's step: a blank cell with step 0 is about
 * to be filled, so it does not spoil its line.
 */
#include "Classes/board/EraseLines.h"

#include <algorithm>

#include "Classes/board/CBoard.h"

using engine::Vec2;

std::vector<EraseLine> linesThrough(const CMapAssisant& map, const std::vector<Vec2>& filled) {
    const auto has = [](const std::vector<Vec2>& cells, Vec2 cell) {
        return std::ranges::find(cells, cell) != cells.end();
    };
    // The two directions along a row, then the two along a column. The first of each two leads to the edge
    // along which the lines are numbered: the left edge for rows, the upper edge for columns.
    constexpr eDir ways[2][2] = {{eDirLeft, eDirRight}, {eDirUp, eDirDown}};
    std::vector<EraseLine> lines;
    for (int axis = 0; axis < 2; ++axis) {
        const auto [toEdge, back] = ways[axis];
        std::vector<Vec2> walked;
        for (const Vec2 start : filled) {
            // A cell already walked on this axis belongs to a finished line, so two filled cells
            // in one row give one line.
            if (has(walked, start) || !map.beValidLoc(start)) continue;
            EraseLine line;
            line.axis = axis;
            const auto walk = [&](Vec2 cell, int step, eDir way) {
                for (; map.beValidLoc(cell); cell = map.tposAtTpos(cell, way), ++step) {
                    // Example: in a row of 8 with columns 2 and 5 filled, columns 0 to 7 get the
                    // steps 2, 1, 0, 1, 2, 0, 1, 2.
                    if (has(filled, cell)) step = 0;
                    line.lineCells.push_back({cell, step});
                    walked.push_back(cell);
                }
            };
            walk(start, 0, toEdge);
            const std::vector<Vec2>& edge = map.getTravelDirMap()[toEdge];
            // The last cell walked is the edge cell only until the second walk appends more.
            const auto number = std::ranges::find(edge, walked.back());
            line.lineIdx = number == edge.end() ? -1 : static_cast<int>(number - edge.begin());
            walk(map.tposAtTpos(start, back), 1, back);
            lines.push_back(std::move(line));
        }
    }
    return lines;
}

FullLines findFullLines(const CBoard& board, const std::vector<Vec2>& filled) {
    const auto isBlank = [&board](const EraseObj::LineCell& one) { return board.isBlankAt(one.cell); };
    const auto isGap = [&](const EraseObj::LineCell& one) { return one.step > 0 && isBlank(one); };
    FullLines full;
    for (EraseObj& line : linesThrough(board.getMap(), filled)) {
        if (std::ranges::any_of(line.lineCells, isGap)) continue;
        // The range must take the cells before the blank ones are erased, because it also covers
        // cells that have no tile yet.
        full.addRange(line.lineCells);
        std::erase_if(line.lineCells, isBlank);
        full.lines.push_back(std::move(line));
    }
    full.findSides();
    return full;
}
