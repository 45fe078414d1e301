#pragma once
// Keeps the 8 x 8 board in one 64-bit word, for the innermost loops. Cell (x, y) is bit x + 8 * y.
//
// This loop goes through all placements of a shape, row by row and from left to right:
//
//   const board64::Shape shape(reshape);
//   for (uint64_t anchors = shape.anchors(board); anchors; anchors &= anchors - 1)
//       next = board64::cleared(board | shape.at(std::countr_zero(anchors)));

#include <bit>
#include <cstdint>

#include "Classes/analysis/BoardRecords.h"

namespace board64 {

inline constexpr uint64_t ABOVE = 0xff;
inline constexpr uint64_t BELOW = ABOVE << 56;
inline constexpr uint64_t LEFT = 0x0101010101010101;
inline constexpr uint64_t RIGHT = LEFT << 7;

// Returns whether the grid has 8 x 8 cells. Only such a grid can be converted to a 64-bit word.
inline bool holds(const BoardGrid& board) {
    if (board.size() != 8) return false;
    for (const std::vector<int>& row : board)
        if (row.size() != 8) return false;
    return true;
}

// Returns the cells of the grid that hold 1, as a 64-bit word.
inline uint64_t fromGrid(const BoardGrid& board) {
    uint64_t cells = 0;
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) cells |= uint64_t(board[y][x] == 1) << (x + 8 * y);
    return cells;
}

// Returns the cells of all full rows.
constexpr uint64_t fullRows(uint64_t board) {
    board &= board >> 4;
    board &= board >> 2;
    board &= board >> 1;
    return (board & LEFT) * ABOVE;
}
// Returns the cells of all full columns.
constexpr uint64_t fullColumns(uint64_t board) {
    board &= std::rotr(board, 32);
    board &= std::rotr(board, 16);
    return board & std::rotr(board, 8);
}

// Returns the board after all its full rows and columns were emptied at once.
constexpr uint64_t cleared(uint64_t board) {
    return board & ~(fullRows(board) | fullColumns(board));
}

// Returns the blast score: the number of pairs of neighbouring cells of which one is filled and the other
// empty. Counts the pairs in rows and in columns together, which is twice as fast on machines without an
// instruction for counting bits.
constexpr int blastScore(uint64_t board) {
    constexpr uint64_t PAIRS = 0x5555555555555555, FOURS = 0x3333333333333333, BYTES = 0x0f0f0f0f0f0f0f0f;
    uint64_t across = (board ^ (board >> 1)) & ~RIGHT;
    uint64_t down = (board ^ (board >> 8)) & ~BELOW;
    across -= across >> 1 & PAIRS;
    down -= down >> 1 & PAIRS;
    uint64_t sums = (across & FOURS) + (across >> 2 & FOURS) + (down & FOURS) + (down >> 2 & FOURS);
    sums = (sums & BYTES) + (sums >> 4 & BYTES);
    return static_cast<int>(sums * LEFT >> 56);
}

// Returns the cells (x, y) with x < ranges.x and y < ranges.y.
constexpr uint64_t anchorRange(AlgoVec2 ranges) {
    if (ranges.x < 1 || ranges.y < 1) return 0;
    const uint64_t row = ranges.x < 8 ? (uint64_t(1) << ranges.x) - 1 : ABOVE;
    return row * (ranges.y < 8 ? LEFT & ((uint64_t(1) << (8 * ranges.y)) - 1) : LEFT);
}

// A shape, prepared for loops over its placements. An anchor is the cell at the top left corner of the
// shape's box.
struct Shape {
    uint64_t cells = 0;  // the shape's cells when its anchor is (0, 0)
    uint64_t range = 0;  // the anchors at which the shape's whole box lies on the board

    constexpr Shape() = default;
    // Prepares the shape. If it is larger than the board or has no cells, it will fit nowhere.
    explicit Shape(const Reshape& shape) {
        if (shape.cells.empty() || shape.size.x > 8 || shape.size.y > 8) return;
        for (const AlgoVec2 cell : shape.cells) cells |= uint64_t(1) << (cell.x + 8 * cell.y);
        range = anchorRange({9 - shape.size.x, 9 - shape.size.y});
    }

    // Returns the shape's cells when its anchor is bit number `anchor`.
    constexpr uint64_t at(int anchor) const { return cells << anchor; }

    // Returns every anchor at which the shape fits on the board.
    constexpr uint64_t anchors(uint64_t board) const {
        uint64_t blocked = ~range;
        for (uint64_t rest = cells; rest; rest &= rest - 1) blocked |= board >> std::countr_zero(rest);
        return ~blocked;
    }
    constexpr bool fits(uint64_t board) const { return anchors(board) != 0; }
};

}  // namespace board64
