/*
 * Looks for three shapes that offer few chances to complete a line, trying stricter searches
 * before looser ones. getNoHitIndex walks down a fixed list of searches and stops at the first
 * solvable solution. The searches rest on two helpers: roleTriple, which is asked for three quiet
 * shapes, and greedyTriple, which takes a rule for ordering and placement. Only the searches that
 * use roleTriple need an object, because they pass on its stopToken.
 */
#include "Classes/search/GetNoHitIndex.h"

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/search/GreedyTriple.h"
#include "Classes/search/RoleTriple.h"
#include "Classes/search/ShapeOrders.h"

namespace {

// Chooses shapes with few chances to complete a line, but places them as a player would: where they complete
// most lines, or else where they fit best.
constexpr GreedyRule FEW_CHANCES = {.hitOrder = order::FEWEST_CLEARS,
                                    .hitLines = 1,
                                    .order = order::FEWEST_CLEARS,
                                    .placement = bestByMatchCounts};

}  // namespace

AlgoSolution GetNoHitIndex::getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos, NoHitCondition_type condition,
                                          bool filter) const {
    AlgoSolution solution;
    // True while no solution has been found and the condition is one of those listed.
    const auto tries = [&](auto... conditions) {
        return !solution.solvable() && ((condition == conditions) || ...);
    };
    // The order of these lines is the order of the fallbacks. Condition 1 tries noHitLowMatch,
    // noHitIteraMatch, noHitNormalMatch and noHitLargeShape in turn, condition 2 begins at
    // noHitIteraMatch, and condition 4 runs only the last. A condition such as 7 is in no list, so
    // the solution stays empty.
    if (tries(3)) solution = noHitLowIteraMatch(board, shapes, infos, filter);
    // Always filters, whatever the caller passed as `filter`.
    if (tries(1, 3)) solution = noHitLowMatch(board, shapes, infos, true);
    if (tries(1, 2, 3)) solution = noHitIteraMatch(board, shapes, infos);
    if (tries(0, 1, 2, 3)) solution = noHitNormalMatch(board, shapes, infos);
    if (tries(0, 1, 2, 3, 4)) solution = noHitLargeShape(board, shapes, infos);
    return solution;
}

AlgoSolution GetNoHitIndex::getNoHitIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos, bool) const {
    return noHitLargeShape(board, shapes, infos);
}

AlgoSolution GetNoHitIndex::noHitNormalMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                             std::vector<MatchInfo>& infos) {
    return greedyTriple(board, shapes, infos, FEW_CHANCES);
}

AlgoSolution GetNoHitIndex::noHitLowMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos, bool filter) {
    if (board.empty()) return {};
    BoardMatch::matchAllShape(board, shapes, infos);
    std::vector<int> candidates = IndexProcessFunc::createShapeIndex(shapes);
    std::vector<int> quiet;
    // A shape that fits nowhere has no hit points either, so the match points must be checked too.
    IndexProcessFunc::getIndexByCondition(candidates, quiet, infos, [](const MatchInfo& info) {
        return info.hitPoints.empty() && !info.matchPoints.empty();
    });
    // The filter applies only if it leaves enough shapes for a triple. With two quiet shapes out
    // of 40, all 40 stay candidates. Quiet is judged on the board before the first placement, so a
    // chosen shape may still complete a line at its turn.
    if (filter && quiet.size() >= 3) candidates = quiet;

    std::vector<Reshape> chosenShapes;
    std::vector<MatchInfo> chosenInfos;
    IndexProcessFunc::getShapeByIndex(candidates, shapes, infos, chosenShapes, chosenInfos);
    AlgoSolution solution = greedyTriple(board, chosenShapes, chosenInfos, FEW_CHANCES);
    // greedyTriple answers with positions in chosenShapes, which must be turned back into the
    // shapes' own indices. If chosenShapes holds the shapes 4, 9 and 12, position 1 becomes 9.
    for (int& index : solution.indices) index = chosenShapes[index].index;
    return solution;
}

AlgoSolution GetNoHitIndex::noHitLargeShape(BoardGrid board, const std::vector<Reshape>& shapes,
                                            std::vector<MatchInfo>& infos) {
    // Uses one ordering for both cases, so size decides whether or not a shape can complete a
    // line. This is the only rule here that sets `skipsChosenShapes`.
    return greedyTriple(board, shapes, infos,
                        {.hitOrder = order::MOST_CELLS_THAT_FIT,
                         .hitLines = 1,
                         .order = order::MOST_CELLS_THAT_FIT,
                         .placement = bestByMatchCounts,
                         .skipsChosenShapes = true});
}

AlgoSolution GetNoHitIndex::noHitIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                            std::vector<MatchInfo>& infos) const {
    // Asks for the quiet role at all three turns, unlike noHitLowMatch, which checks shapes only
    // on the starting board.
    return roleTriple(board, shapes, infos, {Role::Quiet, Role::Quiet, Role::Quiet}, order::FEWEST_CLEARS,
                      stopToken);
}

AlgoSolution GetNoHitIndex::noHitLowIteraMatch(BoardGrid board, const std::vector<Reshape>& shapes,
                                               std::vector<MatchInfo>& infos, bool) const {
    // Forwards, so the unnamed filter parameter has no effect.
    return noHitIteraMatch(board, shapes, infos);
}
