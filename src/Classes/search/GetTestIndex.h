#pragma once
// Variants of the multi-hit search for trials.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using TestCondition_type = int;

class GetTestIndex {
public:
    // 0 is multHitNoHit, 1 multHitBlast, 2 multHitCouplingOnly and 3 multHitBlend; anything else gives the
    // empty solution.
    static AlgoSolution getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, TestCondition_type condition);
    // multHitNoHit.
    static AlgoSolution getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos);

    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    // Place one shape after another, by coupling unless the best one completes six lines at once (three in
    // multHitBlend).
    static Greedy multHitNoHit, multHitBlend, multHitCouplingOnly;
    // The most compact candidate at each turn.
    static Greedy multHitBlast;
    // Always the empty solution.
    static Greedy multHitBlastItera;
};
