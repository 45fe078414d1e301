/*
 * Finds the places where shapes fit on a board of 8 x 8 cells, held as 64 bits with column x of
 * row y at bit y * 8 + x, and picks one. `choose` has placementAt work out the board that would
 * follow from each place, and isBetter ranks the results.
 */
#include "players/Board.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <tuple>

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/ReShapeFunc.h"

namespace {

// Each full line has 8 bits. Rows and columns are counted apart, so a row that crosses a column
// gives 16 / 8 = 2.
int linesOf(uint64_t board) {
    return (std::popcount(board64::fullRows(board)) + std::popcount(board64::fullColumns(board))) / 8;
}

// Returns how many empty cells have no empty neighbour.
int holesOf(uint64_t board) {
    const uint64_t empty = ~board;
    // Without the masks, a shift by 1 would carry a cell across the edge into a neighbouring row.
    const uint64_t besideEmpty =
        (empty & ~board64::RIGHT) << 1 | (empty & ~board64::LEFT) >> 1 | empty << 8 | empty >> 8;
    return std::popcount(empty & ~besideEmpty);
}

// Cleared lines count first; holes and then roughness only decide between equals.
bool isBetter(const Board::Placement& a, const Board::Placement& b) {
    return std::tuple(-a.linesCleared, a.holes, a.roughness) <
           std::tuple(-b.linesCleared, b.holes, b.roughness);
}

}  // namespace

Board::Placement Board::placementAt(int slot, engine::Vec2 cell, uint64_t shape) const {
    const uint64_t filled = cells | shape;
    // Filled cells in `staying` remain even when their line is cleared.
    const uint64_t next = board64::cleared(filled) | (filled & staying);
    return {slot, cell, next, linesOf(filled), holesOf(next), board64::blastScore(next)};
}

std::optional<Board::Placement> Board::choose(const std::vector<std::vector<engine::Vec2>>& shapes,
                                              Temper temper, const Dice& dice) const {
    assert(dice || temper != Temper::Careless);
    std::vector<Placement> places;
    for (size_t slot = 0; slot < shapes.size(); ++slot) {
        if (shapes[slot].empty()) continue;
        const Reshape shape = ReShapeFunc::reshapeAllShape({shapes[slot]}).front();
        const board64::Shape bits(shape);
        for (uint64_t anchors = bits.anchors(cells); anchors; anchors &= anchors - 1) {
            const int anchor = std::countr_zero(anchors);
            const AlgoVec2 cell = AlgoVec2(anchor % 8, anchor / 8) - shape.offset;
            places.push_back(placementAt(static_cast<int>(slot), cell.toVec2(), bits.at(anchor)));
        }
        // For BestPlace, the first shape that fits somewhere is the only one considered.
        if (temper == Temper::BestPlace && !places.empty()) break;
    }
    if (places.empty()) return {};
    // The dice must return a number from 0 to one less than the number it is given.
    if (temper == Temper::Careless)
        return places[static_cast<size_t>(dice(static_cast<int>(std::ssize(places))))];
    return *std::ranges::min_element(places, isBetter);
}

BoardGrid Board::grid() const {
    BoardGrid rows(8, std::vector<int>(8, -1));
    for (int cell = 0; cell < 64; ++cell)
        if (cells >> cell & 1) rows[cell / 8][cell % 8] = 1;
    return rows;
}

int Board::filledCount() const {
    return std::popcount(cells);
}
