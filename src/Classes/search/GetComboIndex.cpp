/*
 * Looks for three shapes that complete a line on the way, either by fixed roles or greedily. The
 * condition picks the method; comboBlast then tries role patterns that move the clearing shape
 * from first towards last place, and stops at the first pattern that gives a solution. The role
 * searches share stopToken, while the greedy one is static and does not receive it.
 */
#include "Classes/search/GetComboIndex.h"

#include "Classes/search/GreedyTriple.h"
#include "Classes/search/RoleTriple.h"
#include "Classes/search/ShapeOrders.h"

AlgoSolution GetComboIndex::getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos) const {
    // Level 0 goes straight to comboStep_3, so this equals condition 1 of the other overload.
    return comboBlast(board, shapes, infos, 0);
}

AlgoSolution GetComboIndex::getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos,
                                          ComboCondition_type condition) const {
    switch (condition) {
        case 0:
            return comboBase(board, shapes, infos);
        case 1:
            return comboBlast(board, shapes, infos, 0);
        case 2:
            return comboItera(board, shapes, infos);
        default:
            return {};
    }
}

AlgoSolution GetComboIndex::comboBlast(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                       std::vector<MatchInfo>& infos, int level) const {
    if (level < 0 || level > 2) return {};
    AlgoSolution solution;
    if (level == 2) solution = comboStep_1(board, shapes, infos);
    // At level 1 the solution is still the default one here, which has to count as unsolvable for
    // comboStep_2 to run. At level 2 this step runs only if comboStep_1 found nothing.
    if (level >= 1 && !solution.solvable()) solution = comboStep_2(board, shapes, infos);
    // The last step has no fallback: its result is returned even when it is unsolvable.
    return solution.solvable() ? solution : comboStep_3(board, shapes, infos);
}

AlgoSolution GetComboIndex::comboStep_1(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) const {
    return roleTriple(board, shapes, infos, {Role::Clearing, Role::Quiet, Role::Quiet},
                      order::FEWEST_CLEARS_BUT_SOME, stopToken);
}

AlgoSolution GetComboIndex::comboStep_2(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) const {
    return roleTriple(board, shapes, infos, {Role::Quiet, Role::Clearing, Role::Quiet},
                      order::FEWEST_CLEARS_BUT_SOME, stopToken);
}

AlgoSolution GetComboIndex::comboStep_3(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) const {
    return roleTriple(board, shapes, infos, {Role::Quiet, Role::Quiet, Role::Clearing},
                      order::FEWEST_CLEARS_BUT_SOME, stopToken);
}

AlgoSolution GetComboIndex::comboBase(BoardGrid board, const std::vector<Reshape>& shapes,
                                      std::vector<MatchInfo>& infos) {
    if (shapes.size() < 3) return {};
    // The board is a copy, so the caller's board stays as it is whatever the greedy run does.
    return greedyTriple(board, shapes, infos,
                        {.hitOrder = order::FEWEST_CLEARS_BUT_SOME,
                         .hitLines = 1,
                         .order = order::BEST_MATCH_COUNT,
                         .placement = bestByMatchCounts});
}

AlgoSolution GetComboIndex::comboItera(BoardGrid board, const std::vector<Reshape>& shapes,
                                       std::vector<MatchInfo>& infos) {
    return comboBase(board, shapes, infos);
}
