#pragma once
// Tests whether three shapes end the game, and counts how much room they leave.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DeathTest {
    // Returns whether the three shapes at these positions of `shapes` cannot all be placed, whatever the
    // order. `infos` is not read.
    static bool deathTest(const std::vector<int>& indices, const BoardGrid& board,
                          const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Returns the same as deathTest, and lists every way to place the three shapes in `thirdPoints` and
    // `thirdBoards`, which must be empty before. There are more than a million ways on an open board: use
    // deathTest when the answer is enough.
    static bool deathSolutionTest(const std::vector<int>& indices, const BoardGrid& board, BoardItera& out,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Counts the boards that are reached after one, two and three shapes, over all orders. Mode 1 places only
    // the first shape, mode 2 the first two.
    static void deathHardInfo(const std::vector<int>& indices, HardLevelInfo& out, const BoardGrid& board,
                              const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                              int mode);
};
