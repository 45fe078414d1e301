#pragma once
// Variants of the multi-hit search for trials.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using TestCondition_type = int;

class GetTestIndex {
public:
    // Runs the search that the condition names: 0 is multHitNoHit, 1 multHitBlast, 2 multHitCouplingOnly and
    // 3 multHitBlend. Anything else gives the empty solution.
    static AlgoSolution getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, TestCondition_type condition);
    // Without a condition: multHitNoHit.
    static AlgoSolution getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos);

    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    // Place one shape after another: one that completes six lines at once (three in multHitBlend), or else
    // the one with the best coupling.
    static Greedy multHitNoHit, multHitBlend, multHitCouplingOnly;
    // Takes at each turn the shape that can leave the board most compact.
    static Greedy multHitBlast;
    // Always returns the empty solution.
    static Greedy multHitBlastItera;
};
