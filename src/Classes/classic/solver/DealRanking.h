#pragma once
// Picks one of many random deals by how hard it is.

#include <vector>

#include "Classes/classic/solver/PatternSearch.h"

// A deal: one pattern record for each shape. Entry 1 of a record is the number of the pattern.
using Deal = std::vector<std::vector<int>>;

// How to choose a deal for a level of difficulty: make `tries` random deals, sort them from easy to hard, and
// take the one at a random rank from `low` to `high` - 1.
struct DifficultLvl {
    int tries, low, high;
};
// difficultLvl[n] belongs to level n, from 1 (easy) to 5. There is no level 0.
inline constexpr DifficultLvl difficultLvl[] = {{},           {50, 1, 3},   {50, 25, 30},
                                                {50, 38, 42}, {50, 46, 48}, {50, 49, 51}};

// A deal that can be placed completely, with the search that found the best way to do so.
struct SolvedDeal {
    Deal deal;
    search_move_t item;
};

// Sorts the deals from easy to hard and returns one of them: the easiest if `rank` is 0, the hardest if
// `rank` is `tries`, and so on between. A deal is easy when it leaves a good board. With `easy`, the deals
// with the most shapes that fit on the present board come first. The list must not be empty.
const SolvedDeal& dealAtRank(std::vector<SolvedDeal>& deals, int rank, int tries, bool easy);

// A deal with the number of its cells.
struct SizedDeal {
    Deal deal;
    double cells = 0;
};
// Returns whether `a` has more cells than `b`.
bool big2_second(const SizedDeal& a, const SizedDeal& b);
