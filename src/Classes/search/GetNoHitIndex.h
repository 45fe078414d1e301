#pragma once
// Chooses three shapes that give few chances to complete a line.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchStop.h"

using NoHitCondition_type = int;

class GetNoHitIndex : public virtual SearchStop {
public:
    // Tries several of the searches below, from the strictest that the condition (0 to 4) allows to
    // noHitLargeShape. Any other condition gives the empty solution. The switch is not read.
    AlgoSolution getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, NoHitCondition_type condition,
                               bool filter) const;
    // noHitLargeShape.
    AlgoSolution getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, bool filter) const;

    // Place one shape after another: the one with the fewest placements that complete a line, or the largest.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy noHitNormalMatch, noHitLargeShape;
    // noHitNormalMatch. With `filter` only among the shapes that can complete no line now, if there are
    // three.
    static AlgoSolution noHitLowMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                      std::vector<MatchInfo>& infos, bool filter);

    // Three shapes none of which can complete a line at its turn. Both are the same.
    AlgoSolution noHitIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos) const;
    AlgoSolution noHitLowIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos, bool filter) const;
};
