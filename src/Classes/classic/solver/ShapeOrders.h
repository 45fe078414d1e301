#pragma once
// Solves a board for a set of shapes: every order in which they can be placed, each by a search of its own.

#include <cstdint>
#include <vector>

#include "Classes/classic/solver/PatternSearch.h"
#include "engine/base/Vec2.h"

// One shape for the solver.
struct CVexaShape2 {
    std::vector<int> desc;            // entry 1 is the number of the pattern
    std::vector<engine::Vec2> cells;  // as the board keeps them; the solver does not look
};

// The best placement in one order. It points into the list of shapes that was solved.
struct sSolveInfo {
    std::vector<engine::Vec2> points;  // for each shape the cell of its top left corner
    int lines = 0;                     // cleared on the way
    std::vector<const CVexaShape2*> order;
    search_move_t item;
};

// All orders of 0 to n - 1, in lexicographic order.
std::vector<std::vector<int>> allCombination(int n);

// One solution for each order that can be placed completely, the best one first. Orders that look the same
// are tried once. With `threaded` each core takes a part of them; the call waits for all.
std::vector<sSolveInfo> solveShapes(uint64_t board, int gameScore, const std::vector<CVexaShape2>& shapes,
                                    bool threaded);
