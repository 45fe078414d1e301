#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using MultHitCondition_type = int;

// Chooses three shapes one after another. Each completes three or more lines at once, if there is such a
// shape.
class GetMultHitIndex {
public:
    // Runs the search that the condition names: 1 is fullHitMatch, 2 highCouplingMatch, 3
    // highCouplingNoHitMatch, 4 blastCouplingMatch and 5 lowCouplingMatch. Anything else gives the empty
    // solution.
    static AlgoSolution getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos, MultHitCondition_type condition);
    // Runs the search blastCouplingMatch.
    static AlgoSolution getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos);

    // A search that chooses and places one shape after another. It takes shapes that complete three lines or
    // more at once. If no shape does, each search chooses by a rule of its own.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy blastCouplingMatch, lowCouplingMatch, highCouplingMatch, highCouplingNoHitMatch,
        fullHitMatch;
};
