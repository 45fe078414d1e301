#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchStop.h"

using NoHitCondition_type = int;

// Chooses three shapes that give few chances to complete a line.
class GetNoHitIndex : public virtual SearchStop {
public:
    // Runs several searches, one after another, until one of them finds three shapes. The condition, from 0
    // to 4, says which search is the first; noHitLargeShape is always the last. Any other condition gives the
    // empty solution. `filter` is not read.
    AlgoSolution getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, NoHitCondition_type condition,
                               bool filter) const;
    // Returns three large shapes: calls noHitLargeShape. `filter` is not read.
    AlgoSolution getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, bool filter) const;

    // A search that chooses and places one shape after another. noHitNormalMatch takes the shape with the
    // fewest placements that complete a line, noHitLargeShape the largest shape.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy noHitNormalMatch, noHitLargeShape;
    // Does the same as noHitNormalMatch, but `filter` leaves out shapes that do not fit on this board or can
    // complete a line there. If fewer than three shapes remain, none is left out.
    static AlgoSolution noHitLowMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                      std::vector<MatchInfo>& infos, bool filter);

    // Returns three shapes that fit one after another, none of which can complete a line at its turn.
    AlgoSolution noHitIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos) const;
    AlgoSolution noHitLowIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos, bool filter) const;
};
