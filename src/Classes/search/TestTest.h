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
    // Every candidate is tried on the board that the ones before it left at their best placements. No
    // candidate and a score of 256 when none fits.
    static BoardScore multHitTest(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  const std::vector<MatchInfo>& infos);
};
