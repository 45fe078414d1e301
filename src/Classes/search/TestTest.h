#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct BoardScore {
    int score = 256;  // blast score of the board that the placement leaves; lower is better
    std::vector<int> shapeIndex;
    std::vector<AlgoVec2> algoPoints;
};

// Finds the candidate that can leave the board most compact.
struct TestTest {
    // Finds the candidate that can leave the most compact board, and returns it with the blast score of that
    // board. Places the candidates one after another, each at its best place. When none fits, returns no
    // candidate and a score of 256.
    static BoardScore multHitTest(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  const std::vector<MatchInfo>& infos);
};
