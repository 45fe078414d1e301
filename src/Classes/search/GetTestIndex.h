#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using TestCondition_type = int;

// Searches that were written for trials: they choose shapes that complete many lines at once.
class GetTestIndex {
public:
    // Runs the search that the condition names: 0 is multHitNoHit, 1 multHitBlast, 2 multHitCouplingOnly and
    // 3 multHitBlend. Anything else gives the empty solution.
    static AlgoSolution getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, TestCondition_type condition);
    // Runs the search multHitNoHit.
    static AlgoSolution getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos);

    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    // Searches that choose and place one shape after another. They take a shape that completes at least six
    // lines at once (three in multHitBlend), or else the one with the best coupling.
    static Greedy multHitNoHit, multHitBlend, multHitCouplingOnly;
    // Chooses and places one shape after another, always the one that can leave the most compact board.
    static Greedy multHitBlast;
    // Always returns the empty solution.
    static Greedy multHitBlastItera;
};
