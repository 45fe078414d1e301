#pragma once
// The orderings of candidates by which the searches sort. In their names, BEST means the largest value that
// any placement of the shape has.

#include "Classes/analysis/CompareFunc.h"

namespace order {

inline constexpr SortMethods BEST_MATCH_RATE = 2;
inline constexpr SortMethods BEST_MATCH_COUNT = 3;
inline constexpr SortMethods MOST_CELLS = 4;
inline constexpr SortMethods FEWEST_CELLS = 5;
inline constexpr SortMethods MOST_LINES = 10;
inline constexpr SortMethods MOST_LINES_THEN_MATCH_COUNT = 11;
// Fewest clearing placements first; shapes that clear nothing come last.
inline constexpr SortMethods FEWEST_CLEARS_BUT_SOME = 13;
inline constexpr SortMethods FEWEST_CLEARS = 17;
inline constexpr SortMethods MOST_CELLS_THAT_FIT = 18;
// Shapes that clear nothing come first, then those with the fewest clearing placements.
inline constexpr SortMethods FEWEST_CLEARS_OR_NONE = 19;
// Fewest placements first; shapes that fit nowhere come last.
inline constexpr SortMethods FEWEST_PLACES = 20;
inline constexpr SortMethods BEST_COUPLING = 21;
inline constexpr SortMethods BEST_WORST_COUPLING = 22;
// Best coupling first; placements that clear a line do not count.
inline constexpr SortMethods BEST_QUIET_COUPLING = 24;
inline constexpr SortMethods NO_CLEARS_THEN_COUPLING = 26;
inline constexpr SortMethods BEST_BLAST = 27;
inline constexpr SortMethods BEST_WORST_BLAST = 28;

}  // namespace order
