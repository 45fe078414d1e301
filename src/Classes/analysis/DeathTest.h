#pragma once
// Whether three shapes end the game, and how much room they leave.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct DeathTest {
    // True when the shapes at these positions of the candidate list cannot all be placed in any order. None
    // of the tests here reads the placement analyses.
    static bool deathTest(const std::vector<int>& indices, const BoardGrid& board,
                          const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // The same, and lists every way to place them in thirdPoints and thirdBoards: on an open board more than
    // a million. Ask deathTest when the answer is enough.
    static bool deathSolutionTest(const std::vector<int>& indices, const BoardGrid& board, BoardItera& out,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Counts the boards reached after one, two and three shapes over all orders; mode 1 stops after the
    // first shape, mode 2 after the second.
    static void deathHardInfo(const std::vector<int>& indices, HardLevelInfo& out, const BoardGrid& board,
                              const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                              int mode);
};
