#pragma once
// Places shapes one after another, to answer questions such as whether all three still fit.
//
// The code for such a question is written once, as a template, and runs on the fastest kind of board that
// gives the right answer: a 64-bit word, or a grid of any size. The ways to place the shapes are tried one
// after another and never stored: for three shapes on an open board there are more than a million.

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/MatchForTest.h"

namespace placing {

// Returns whether visit(x, y) is true for some placement of the shape on a grid. Tries the placements row by
// row and stops at the first for which it is true.
template <class Visit>
bool somePlacement(const BoardGrid& board, const Reshape& shape, Visit visit) {
    const int rows = static_cast<int>(board.size()) - shape.size.y + 1;
    const int columns = board.empty() ? 0 : static_cast<int>(board[0].size()) - shape.size.x + 1;
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x)
            if (MatchForTest::matchTest(x, y, board, shape) && visit(x, y)) return true;
    return false;
}

// Returns the number of positions at which the shape fits.
inline int places(uint64_t board, const board64::Shape& shape) {
    return std::popcount(shape.anchors(board));
}

inline int places(const BoardGrid& board, const Reshape& shape) {
    int count = 0;
    somePlacement(board, shape, [&](int, int) {
        ++count;
        return false;
    });
    return count;
}

// Returns the board with the shape on it, without the lines that the shape completes. Lines that were full
// before stay: levels ask for shapes while tiles are still flying, so there may be some.
inline BoardGrid after(const BoardGrid& board, const Reshape& shape, AlgoVec2 anchor) {
    BoardGrid next;
    BoardProcess::setBlockOnBoardOnePoint(shape, board, next, anchor);
    return next;
}

inline uint64_t after(uint64_t board, const board64::Shape& shape, AlgoVec2 anchor) {
    const uint64_t filled = board | shape.at(anchor.x + 8 * anchor.y);
    return filled & ~((board64::fullRows(filled) & ~board64::fullRows(board)) |
                      (board64::fullColumns(filled) & ~board64::fullColumns(board)));
}

// Returns whether test(next, anchor) is true for some placement of the shape. `next` is the board after that
// placement, without the full lines. Tries the placements row by row and stops at the first for which the
// test is true.
template <class Test>
bool leadsTo(uint64_t board, const board64::Shape& shape, Test test) {
    for (uint64_t rest = shape.anchors(board); rest; rest &= rest - 1) {
        const int anchor = std::countr_zero(rest);
        if (test(board64::cleared(board | shape.at(anchor)), AlgoVec2(anchor % 8, anchor / 8))) return true;
    }
    return false;
}

template <class Test>
bool leadsTo(const BoardGrid& board, const Reshape& shape, Test test) {
    BoardGrid next;
    return somePlacement(board, shape, [&](int x, int y) {
        BoardProcess::setBlockOnBoardOnePoint(shape, board, next, {x, y});
        return test(next, AlgoVec2(x, y));
    });
}

// Returns whether the shapes can be placed one after another in this order.
template <class Board, class Shape, class... Following>
bool canPlace(const Board& board, const Shape& shape, const Following&... following) {
    return leadsTo(board, shape, [&](const Board& next, AlgoVec2) {
        if constexpr (sizeof...(following) > 0)
            return canPlace(next, following...);
        else
            return true;
    });
}

// Returns whether test(a, b, c) is true for any three different numbers below `count`, in any order. Stops at
// the first three for which the test is true.
template <class Test>
bool someOrder(size_t count, Test test) {
    for (size_t a = 0; a < count; ++a)
        for (size_t b = 0; b < count; ++b)
            for (size_t c = 0; c < count; ++c)
                if (a != b && a != c && b != c && test(a, b, c)) return true;
    return false;
}

// Calls test(board, shapes) with the candidates at these positions and returns its answer. The board is a
// 64-bit word if it has 8 x 8 cells and no full line yet. Otherwise it is a grid, because `leadsTo` clears
// all full lines of a word and not only those that the shape completes.
template <class Test>
auto onFastestBoard(const std::vector<int>& indices, const BoardGrid& board,
                    const std::vector<Reshape>& candidates, Test test) {
    if (board64::holds(board)) {
        const uint64_t word = board64::fromGrid(board);
        if (board64::cleared(word) == word) {
            std::vector<board64::Shape> shapes;
            shapes.reserve(indices.size());
            for (const int i : indices) shapes.emplace_back(candidates[i]);
            return test(word, shapes);
        }
    }
    std::vector<Reshape> shapes;
    for (const int i : indices) shapes.push_back(candidates[i]);
    return test(board, shapes);
}

}  // namespace placing
