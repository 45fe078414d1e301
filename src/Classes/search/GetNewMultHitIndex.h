#pragma once
// Chooses three shapes each of which completes three or more lines at once at its turn.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using NewMultHitCondition_type = int;

class GetNewMultHitIndex {
public:
    // Runs the search that the condition names: 0 is multHitFixed and 1 multHitDynamic. Anything else gives
    // the empty solution.
    static AlgoSolution getNewMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos, NewMultHitCondition_type condition);
    // Without a condition: multHitFixed.
    static AlgoSolution getNewMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos);

    // The two searches are the same: multHitDynamic calls multHitFixed.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy multHitFixed, multHitDynamic;
};
