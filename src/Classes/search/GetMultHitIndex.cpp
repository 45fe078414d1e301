/*
 * Describes each search as a rule for greedyTriple, which does the choosing and placing. The
 * helper multHitOr fixes the part that the searches share, the preference for three or more lines
 * at once, and takes the rest as arguments: the fallback ordering, the placement function and two
 * flags. getMultHitIndex only maps a condition to a search. Since highCouplingNoHitMatch forwards
 * to blastCouplingMatch, conditions 3 and 4 give the same result, and so does the overload without
 * a condition.
 */
#include "Classes/search/GetMultHitIndex.h"

#include "Classes/search/GreedyTriple.h"
#include "Classes/search/ShapeOrders.h"

namespace {

// Chooses shapes that each complete three or more lines at once. If no shape does, takes the first shape by
// the ordering `otherwise` and lets `placement` choose its position.
AlgoSolution multHitOr(SortMethods otherwise, BestPlacement placement, bool coupling, bool blast,
                       const BoardGrid& board, const std::vector<Reshape>& shapes,
                       std::vector<MatchInfo>& infos) {
    // A change to `hitOrder` or `hitLines` here affects all the searches in this class. The other
    // fields come from the caller.
    return greedyTriple(board, shapes, infos,
                        {.hitOrder = order::MOST_LINES_THEN_MATCH_COUNT,
                         .hitLines = 3,
                         .order = otherwise,
                         .placement = placement,
                         .coupling = coupling,
                         .blast = blast});
}

}  // namespace

AlgoSolution GetMultHitIndex::getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                              std::vector<MatchInfo>& infos,
                                              MultHitCondition_type condition) {
    // The numbering starts at 1, so condition 0 gives the empty solution, unlike in
    // GetNewMultHitIndex, where 0 names a search.
    switch (condition) {
        case 1:
            return fullHitMatch(board, shapes, infos);
        case 2:
            return highCouplingMatch(board, shapes, infos);
        case 3:
            return highCouplingNoHitMatch(board, shapes, infos);
        case 4:
            return blastCouplingMatch(board, shapes, infos);
        case 5:
            return lowCouplingMatch(board, shapes, infos);
        default:
            return {};
    }
}

AlgoSolution GetMultHitIndex::getMultHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                              std::vector<MatchInfo>& infos) {
    return blastCouplingMatch(board, shapes, infos);
}

AlgoSolution GetMultHitIndex::blastCouplingMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                                 std::vector<MatchInfo>& infos) {
    // The only rule here that sets both `coupling` and `blast`.
    return multHitOr(order::BEST_BLAST, bestByBlastRests, true, true, board, shapes, infos);
}

AlgoSolution GetMultHitIndex::highCouplingNoHitMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                                     std::vector<MatchInfo>& infos) {
    return blastCouplingMatch(board, shapes, infos);
}

AlgoSolution GetMultHitIndex::highCouplingMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                                std::vector<MatchInfo>& infos) {
    // Differs from blastCouplingMatch in the ordering and the placement function, and leaves
    // `blast` off.
    return multHitOr(order::BEST_COUPLING, bestByCouplingRates, true, false, board, shapes, infos);
}

AlgoSolution GetMultHitIndex::lowCouplingMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                               std::vector<MatchInfo>& infos) {
    // Shares its placement function and both flags with fullHitMatch. The two differ only in the
    // fallback ordering, here the shapes with the fewest clears first.
    return multHitOr(order::FEWEST_CLEARS, bestByMatchRates, false, false, board, shapes, infos);
}

AlgoSolution GetMultHitIndex::fullHitMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                           std::vector<MatchInfo>& infos) {
    // When no shape completes three lines, the match rate decides both which shape is taken and
    // where it goes.
    return multHitOr(order::BEST_MATCH_RATE, bestByMatchRates, false, false, board, shapes, infos);
}
