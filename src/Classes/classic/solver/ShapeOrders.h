#pragma once
// Finds the best ways to place a set of shapes on a board. Each order of the shapes is searched by itself.

#include <cstdint>
#include <vector>

#include "Classes/classic/solver/PatternSearch.h"
#include "engine/base/Vec2.h"

// One shape for the solver.
struct CVexaShape2 {
    std::vector<int> desc;  // the shape's pattern record, whose entry 1 is the number of the pattern
    // The shape's cells as the board keeps them; the solver does not read them.
    std::vector<engine::Vec2> cells;
};

// The best way to place the shapes in one order. `order` points to the shapes that solveShapes was given.
struct sSolveInfo {
    std::vector<engine::Vec2> points;       // for each shape in `order` the cell of its top left corner
    int lines = 0;                          // lines cleared on the way
    std::vector<const CVexaShape2*> order;  // the shapes in the order in which they are placed
    search_move_t item;
};

// Returns all orders of the numbers from 0 to n - 1, in lexicographic order.
std::vector<std::vector<int>> allCombination(int n);

// Returns one solution for each order in which all shapes can be placed, the best one first. Orders that
// differ only by equal shapes are tried once. With `threaded` the orders are shared out among the cores; the
// call waits for all of them.
std::vector<sSolveInfo> solveShapes(uint64_t board, int gameScore, const std::vector<CVexaShape2>& shapes,
                                    bool threaded);
