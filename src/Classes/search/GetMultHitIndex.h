#pragma once
// Chooses three shapes with an eye to completing three or more lines at once.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using MultHitCondition_type = int;

class GetMultHitIndex {
public:
    // Runs the search that the condition names: 1 is fullHitMatch, 2 highCouplingMatch, 3
    // highCouplingNoHitMatch, 4 blastCouplingMatch and 5 lowCouplingMatch. Anything else gives the empty
    // solution.
    static AlgoSolution getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos, MultHitCondition_type condition);
    // Without a condition: blastCouplingMatch.
    static AlgoSolution getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos);

    // A search that places one shape after another, always one that completes three lines or more at once if
    // there is one. The searches differ in what they take when there is none.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy blastCouplingMatch, lowCouplingMatch, highCouplingMatch, highCouplingNoHitMatch,
        fullHitMatch;
};
