#pragma once
// Picks one of many random deals by how hard it is.

#include <vector>

#include "Classes/classic/solver/PatternSearch.h"

// A record for each shape, as the board's own dealer gives them: entry 1 is the number of the pattern.
using Deal = std::vector<std::vector<int>>;

// So many deals are tried for a level, and the rank is drawn from `low` to `high` - 1. Level 0 is none.
struct DifficultLvl {
    int tries, low, high;
};
inline constexpr DifficultLvl difficultLvl[] = {{},           {50, 1, 3},   {50, 25, 30},
                                                {50, 38, 42}, {50, 46, 48}, {50, 49, 51}};

// A deal that can be placed completely, with the search for its best order.
struct SolvedDeal {
    Deal deal;
    search_move_t item;
};

// The deal whose place among the others, from the easiest to the hardest, is that of `rank` among `tries`. A
// deal is the easier the better the board that it leaves. With `easy` those come first of which more shapes
// fit by themselves. The list must not be empty.
const SolvedDeal& dealAtRank(std::vector<SolvedDeal>& deals, int rank, int tries, bool easy);

// A deal with the number of its cells.
struct SizedDeal {
    Deal deal;
    double cells = 0;
};
bool big2_second(const SizedDeal& a, const SizedDeal& b);
