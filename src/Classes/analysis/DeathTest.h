#pragma once
// Tests whether three shapes end the game, and counts the boards that they can reach.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DeathTest {
    // Returns whether the three shapes at these positions of `shapes` cannot all be placed, whatever the
    // order. `infos` is not read.
    static bool deathTest(const std::vector<int>& indices, const BoardGrid& board,
                          const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Returns whether the three shapes cannot all be placed, like deathTest. Also lists every way to place
    // them in `thirdPoints` and `thirdBoards` of `out`, which must be empty before. On an open board there
    // are more than a million ways, so use deathTest if you do not need the list.
    static bool deathSolutionTest(const std::vector<int>& indices, const BoardGrid& board, BoardItera& out,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Counts the boards that can be reached with one, two and three of the shapes, in all orders. Mode 1
    // places only the first shape of each order, mode 2 the first two.
    static void deathHardInfo(const std::vector<int>& indices, HardLevelInfo& out, const BoardGrid& board,
                              const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                              int mode);
};
