#include "Classes/analysis/BoardMatch.h"

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/HitWork.h"
#include "Classes/analysis/MatchWork.h"

// The functions below analyse 8 x 8 boards in one pass over bits, to make searches fast. MatchWork and
// HitWork analyse boards of any other size step by step, with the same result.

namespace {

// Side length of the 8 x 8 board with a frame of filled cells around it. Thanks to the frame, cells off the
// board count as filled.
constexpr int FRAMED = 10;

BitBoard framed(uint64_t board) {
    constexpr BitBoard fullRow = (1 << FRAMED) - 1, bothSides = 1 << (FRAMED - 1) | 1;
    BitBoard cells = fullRow | fullRow << (9 * FRAMED);
    for (int y = 0; y < 8; ++y) cells |= (bothSides | (board >> (8 * y) & 0xff) << 1) << (FRAMED * (y + 1));
    return cells;
}

// Returns the full lines that pass through the shape's box. `rows` and `columns` hold the cells of all lines
// that are full once the shape is placed at `point`.
std::vector<AlgoVec2> completedLines(uint64_t rows, uint64_t columns, AlgoVec2 point, AlgoVec2 size) {
    std::vector<AlgoVec2> lines;
    for (int r = point.y; r < point.y + size.y; ++r)
        if (rows >> (8 * r) & 1) lines.emplace_back(-1, r);
    for (int c = point.x; c < point.x + size.x; ++c)
        if (columns >> c & 1) lines.emplace_back(c, -1);
    return lines;
}

void matchShape(uint64_t board, BitBoard framedBoard, const Reshape& shape, MatchInfo& info) {
    info.clear();
    info.ranges = {9 - shape.size.x, 9 - shape.size.y};
    info.cellCount = static_cast<int>(shape.cells.size());
    info.boxArea = shape.size.x * shape.size.y;

    const board64::Shape piece(shape);
    const uint64_t placements = piece.anchors(board);
    if (!placements) return;

    BitBoard outline = 0;
    for (const AlgoVec2 p : shape.outline) outline |= BitBoard(1) << (p.x + 1 + FRAMED * (p.y + 1));
    const auto outlineSize = static_cast<float>(shape.outline.size());
    const size_t count = std::popcount(placements);
    info.matchPoints.reserve(count);
    info.matchCounts.reserve(count);
    info.matchRates.reserve(count);
    for (uint64_t rest = placements; rest; rest &= rest - 1) {
        const int anchor = std::countr_zero(rest), x = anchor % 8, y = anchor / 8;
        const int touched = bitCount(framedBoard >> (x + FRAMED * y) & outline);
        info.matchPoints.emplace_back(x, y);
        info.matchCounts.push_back(touched);
        info.matchRates.push_back(static_cast<float>(touched) / outlineSize);
    }

    // A shape that can move sideways completes no row, and one that can move up or down completes no column.
    // Placements from which the shape can do both are left out.
    const uint64_t beside = (placements & ~board64::RIGHT) << 1 | (placements & ~board64::LEFT) >> 1;
    const uint64_t over = placements << 8 | placements >> 8;
    for (uint64_t rest = placements & ~(beside & over); rest; rest &= rest - 1) {
        const int anchor = std::countr_zero(rest);
        const AlgoVec2 point(anchor % 8, anchor / 8);
        info.canHitPoints.push_back(point);
        const uint64_t after = board | piece.at(anchor);
        const uint64_t rows = board64::fullRows(after), columns = board64::fullColumns(after);
        if (!(rows | columns)) continue;
        std::vector<AlgoVec2> lines = completedLines(rows, columns, point, shape.size);
        if (lines.empty()) continue;
        info.hitPoints.push_back(point);
        info.hitRates.push_back(static_cast<float>(lines.size()) /
                                static_cast<float>(shape.size.x + shape.size.y));
        info.hitCounts.push_back(static_cast<int>(lines.size()));
        info.hitLines.push_back(std::move(lines));
    }
}

}  // namespace

void BoardMatch::matchAllShape(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos) {
    if (!board64::holds(board)) {
        infos = MatchWork::canPlaceShape(board, shapes);
        MatchWork::allShapeMatch(board, shapes, infos);
        HitWork::canHitShape(infos);
        HitWork::allHitMatch(board, shapes, infos);
        return;
    }
    const uint64_t word = board64::fromGrid(board);
    const BitBoard framedBoard = framed(word);
    infos.resize(shapes.size());
    for (size_t i = 0; i < shapes.size(); ++i) matchShape(word, framedBoard, shapes[i], infos[i]);
}

void BoardMatch::matchAllShape_Bit(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos) {
    matchAllShape(board, shapes, infos);
}
