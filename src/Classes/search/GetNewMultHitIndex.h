#pragma once
// Chooses three shapes each of which completes three or more lines at once at its turn.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using NewMultHitCondition_type = int;

class GetNewMultHitIndex {
public:
    // 0 is multHitFixed and 1 multHitDynamic; anything else gives the empty solution.
    static AlgoSolution getNewMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos, NewMultHitCondition_type condition);
    // multHitFixed.
    static AlgoSolution getNewMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos);

    // Both are the same.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy multHitFixed, multHitDynamic;
};
