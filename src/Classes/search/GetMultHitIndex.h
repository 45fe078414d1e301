#pragma once
// Chooses three shapes with an eye to completing three or more lines at once.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using MultHitCondition_type = int;

class GetMultHitIndex {
public:
    // 1 is fullHitMatch, 2 highCouplingMatch, 3 highCouplingNoHitMatch, 4 blastCouplingMatch and 5
    // lowCouplingMatch; anything else gives the empty solution.
    static AlgoSolution getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos, MultHitCondition_type condition);
    // blastCouplingMatch.
    static AlgoSolution getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos);

    // Place one shape after another. A shape that completes three lines or more at once goes before all
    // others; they differ in what they take when there is none.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy blastCouplingMatch, lowCouplingMatch, highCouplingMatch, highCouplingNoHitMatch,
        fullHitMatch;
};
