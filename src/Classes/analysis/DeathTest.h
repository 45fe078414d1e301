#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Tests whether three shapes end the game, and counts the ways to place them.
struct DeathTest {
    // Returns whether the three shapes at these positions of `shapes` cannot all be placed, whatever the
    // order. `infos` is not read.
    static bool deathTest(const std::vector<int>& indices, const BoardGrid& board,
                          const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Like deathTest, but also lists every way to place the shapes in `thirdPoints` and `thirdBoards` of
    // `out`, which must be empty before. Slow: there may be more than a million ways.
    static bool deathSolutionTest(const std::vector<int>& indices, const BoardGrid& board, BoardItera& out,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Counts the ways to place one, two and all three of the shapes one after another, in any order. Mode 1
    // only counts the ways to place one shape, mode 2 those to place one or two.
    static void deathHardInfo(const std::vector<int>& indices, HardLevelInfo& out, const BoardGrid& board,
                              const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                              int mode);
};
