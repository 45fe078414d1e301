#pragma once
// Finds the candidate that can leave the board most compact.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct BoardScore {
    int score = 256;  // blast score of the board that the placement leaves; lower is better
    std::vector<int> shapeIndex;
    std::vector<AlgoVec2> algoPoints;
};

struct TestTest {
    // Returns the candidate that can leave the lowest score. Each one is tried on the board that the earlier
    // ones have left at their best places. When none fits, the answer names no candidate and its score is
    // 256.
    static BoardScore multHitTest(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  const std::vector<MatchInfo>& infos);
};
