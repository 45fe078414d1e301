/*
 * Asks greedyTriple for three shapes that each complete at least three lines, with the same
 * `hitOrder` and `hitLines` as GetMultHitIndex but without naming a fallback. Both conditions and
 * the overload without one end in multHitFixed.
 */
#include "Classes/search/GetNewMultHitIndex.h"

#include "Classes/search/GreedyTriple.h"
#include "Classes/search/ShapeOrders.h"

AlgoSolution GetNewMultHitIndex::getNewMultHitIndex(const BoardGrid& board,
                                                    const std::vector<Reshape>& shapes,
                                                    std::vector<MatchInfo>& infos,
                                                    NewMultHitCondition_type condition) {
    switch (condition) {
        case 0:
            return multHitFixed(board, shapes, infos);
        case 1:
            return multHitDynamic(board, shapes, infos);
        default:
            return {};
    }
}

AlgoSolution GetNewMultHitIndex::getNewMultHitIndex(const BoardGrid& board,
                                                    const std::vector<Reshape>& shapes,
                                                    std::vector<MatchInfo>& infos) {
    return multHitFixed(board, shapes, infos);
}

AlgoSolution GetNewMultHitIndex::multHitFixed(BoardGrid board, const std::vector<Reshape>& shapes,
                                              std::vector<MatchInfo>& infos) {
    // Returns the empty solution for fewer than three shapes, before greedyTriple is called.
    if (shapes.size() < 3) return {};
    // The fields not named here, among them `order` and `placement`, keep the defaults of the rule
    // type.
    return greedyTriple(board, shapes, infos,
                        {.hitOrder = order::MOST_LINES_THEN_MATCH_COUNT, .hitLines = 3});
}

AlgoSolution GetNewMultHitIndex::multHitDynamic(BoardGrid board, const std::vector<Reshape>& shapes,
                                                std::vector<MatchInfo>& infos) {
    // Forwards, so a change to multHitFixed also changes condition 1.
    return multHitFixed(board, shapes, infos);
}
