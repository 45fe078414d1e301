/*
 * Picks three shapes greedily, with a number that selects the search. Three of the searches differ
 * only in how many lines are worth taking and in the ordering used otherwise, and they leave the
 * work to greedyTriple. multHitBlast runs its own loop: it analyses the board, scores each shape
 * alone, places the winner and repeats on the changed board. A search that cannot finish gives the
 * empty solution.
 */
#include "Classes/search/GetTestIndex.h"

#include <algorithm>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/search/GreedyTriple.h"
#include "Classes/search/ShapeOrders.h"
#include "Classes/search/TestTest.h"

namespace {

// Switches the coupling analysis on because bestByCouplingRates reads its rates when too few lines
// can be completed.
AlgoSolution linesOrCoupling(int lines, SortMethods couplingOrder, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos) {
    // greedyTriple accepts one or two shapes and then chooses one of them again, so short lists
    // are turned away here.
    if (shapes.size() < 3) return {};
    return greedyTriple(board, shapes, infos,
                        {.hitOrder = order::MOST_LINES,
                         .hitLines = lines,
                         .order = couplingOrder,
                         .placement = bestByCouplingRates,
                         .coupling = true});
}

}  // namespace

AlgoSolution GetTestIndex::getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos, TestCondition_type condition) {
    switch (condition) {
        case 0:
            return multHitNoHit(board, shapes, infos);
        case 1:
            return multHitBlast(board, shapes, infos);
        case 2:
            return multHitCouplingOnly(board, shapes, infos);
        case 3:
            return multHitBlend(board, shapes, infos);
        default:
            return {};
    }
}

AlgoSolution GetTestIndex::getTestIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) {
    return multHitNoHit(board, shapes, infos);
}

AlgoSolution GetTestIndex::multHitNoHit(BoardGrid board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) {
    return linesOrCoupling(6, order::BEST_QUIET_COUPLING, board, shapes, infos);
}

// If the leading shape can complete four lines, this search takes it for its lines (4 >= 3), while
// multHitNoHit with its limit of 6 goes on to the coupling.
AlgoSolution GetTestIndex::multHitBlend(BoardGrid board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) {
    return linesOrCoupling(3, order::BEST_QUIET_COUPLING, board, shapes, infos);
}

AlgoSolution GetTestIndex::multHitCouplingOnly(BoardGrid board, const std::vector<Reshape>& shapes,
                                               std::vector<MatchInfo>& infos) {
    return linesOrCoupling(6, order::BEST_COUPLING, board, shapes, infos);
}

AlgoSolution GetTestIndex::multHitBlast(BoardGrid board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) {
    if (board.empty() || shapes.size() < 3) return {};
    AlgoSolution solution;
    while (!solution.solvable()) {
        // The analysis must be repeated in each round, because the last placement changed the
        // board.
        BoardMatch::matchAllShape(board, shapes, infos);
        BoardScore best;
        for (const Reshape& shape : shapes) {
            // Each `index` must equal the shape's position in `shapes`, because it also selects
            // the entry in `infos` and later the shape to place.
            if (std::ranges::find(solution.indices, shape.index) != solution.indices.end()) continue;
            // Passes one candidate at a time, because multHitTest places all shapes of a list one after
            // another.
            const BoardScore alone = TestTest::multHitTest(board, {shape}, {infos[shape.index]});
            // A lower score is better. On a tie the earlier shape stays, because the comparison is
            // strict.
            if (alone.score < best.score) best = {alone.score, {shape.index}, alone.algoPoints};
        }
        // When no shape beats the initial score, the shapes chosen in earlier rounds are dropped
        // too.
        if (best.shapeIndex.empty()) return {};
        solution.indices.push_back(best.shapeIndex[0]);
        solution.algoPoints.push_back(best.algoPoints[0]);
        BoardProcess::setBlockOnBoardOnePoint(shapes[best.shapeIndex[0]], board, board, best.algoPoints[0]);
    }
    return solution;
}

AlgoSolution GetTestIndex::multHitBlastItera(BoardGrid, const std::vector<Reshape>&,
                                             std::vector<MatchInfo>&) {
    return {};
}
