#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using NewMultHitCondition_type = int;

// Chooses three shapes that are placed one after another and each complete three or more lines at once.
class GetNewMultHitIndex {
public:
    // Runs the search that the condition names: 0 is multHitFixed and 1 multHitDynamic. Anything else gives
    // the empty solution.
    static AlgoSolution getNewMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos, NewMultHitCondition_type condition);
    // Returns three shapes that each complete three or more lines at once: calls multHitFixed.
    static AlgoSolution getNewMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos);

    // A search for three shapes that each complete three or more lines at once. multHitDynamic and
    // multHitFixed do the same.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy multHitFixed, multHitDynamic;
};
