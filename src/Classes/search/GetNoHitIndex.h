#pragma once
// Chooses three shapes that give few chances to complete a line.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchStop.h"

using NoHitCondition_type = int;

class GetNoHitIndex : public virtual SearchStop {
public:
    // Tries several searches, from the strictest one that the condition (0 to 4) allows down to
    // noHitLargeShape. Any other condition gives the empty solution. `filter` is not read.
    AlgoSolution getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, NoHitCondition_type condition,
                               bool filter) const;
    // Without a condition: the same as noHitLargeShape. `filter` is not read.
    AlgoSolution getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, bool filter) const;

    // A search that places one shape after another: noHitNormalMatch the one with the fewest placements that
    // complete a line, noHitLargeShape the largest.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy noHitNormalMatch, noHitLargeShape;
    // Like noHitNormalMatch. With `filter` it takes only shapes that can complete no line now, if there are
    // at least three.
    static AlgoSolution noHitLowMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                      std::vector<MatchInfo>& infos, bool filter);

    // Return three shapes none of which can complete a line at its turn. The two searches are the same, and
    // `filter` is not read.
    AlgoSolution noHitIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos) const;
    AlgoSolution noHitLowIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos, bool filter) const;
};
