/*
 * Chooses three shapes by match count, coupling or blast score, with one of two methods that the
 * condition selects. The greedy functions pass their settings to greedyTriple and differ in the
 * ranking, the placement rule and whether lines are cleared. Conditions 11 and 12 instead test
 * whole triples under a time budget: getLowSkillIndex starts the run, processFillingCondition
 * searches on its own copies and hands in the records, and firstBy then picks one from allResults.
 * The stop flag ends that search early, and the triples tried so far are still handed in.
 */
#include "Classes/search/GetFillingIndex.h"

#include <algorithm>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/search/CouplingWork.h"
#include "Classes/search/FillingTest.h"
#include "Classes/search/GreedyTriple.h"
#include "Classes/search/ShapeOrders.h"

namespace {

constexpr FillingCondition_type LOW_SKILL = 11;
constexpr FillingCondition_type LOW_SKILL_INDEPEND = 12;

constexpr std::chrono::milliseconds FILLING_BUDGET{300};

using FillTest = CoupLevelInfo (*)(const std::vector<int>&, const BoardGrid&, const std::vector<Reshape>&,
                                   const std::vector<MatchInfo>&, const std::atomic<bool>&);

// Drops the boards and their scores but keeps indices and averageBlast, so the triple and its mean
// stay on record.
void forgetEnds(AlgoSolution& record) {
    record.coupLevel.finalBoards = {};
    record.coupLevel.finalBlastScores = {};
}

// Runs the test on every choice of three candidates that are not all the same. Begins with the candidates
// that leave the most compact boards.
std::vector<AlgoSolution> tryTriples(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag,
                                     FillTest test) {
    std::vector<AlgoSolution> tried;
    // A single candidate could only form a triple of three equal shapes, which the loops skip.
    if (board.empty() || shapes.size() < 2) return tried;
    BoardMatch::matchAllShape(board, shapes, infos);
    CouplingWork::allCouplingMatch(board, shapes, infos);
    OutlineWork::shapeBlastScoreAll(board, shapes, infos);
    std::vector<int> ranked = IndexProcessFunc::createShapeIndex(shapes);
    // The ranking is read from infos, so the scores must have been worked out first.
    IndexProcessFunc::sortShapeIndex(ranked, infos, order::BEST_BLAST);

    float largest = 0;
    // With i >= j >= k each choice of three comes up once, which is enough because the test plays
    // all orders itself. Three candidates give 2 triples for i = 1 and 5 for i = 2. Starting at i
    // = 0 would add only a triple of equal shapes.
    for (size_t i = 1; i < ranked.size(); ++i) {
        for (size_t j = 0; j <= i; ++j) {
            for (size_t k = 0; k <= j; ++k) {
                // The records so far are returned, not thrown away. Lower ranked candidates join
                // only as i grows, so a short run has covered the best ranked ones.
                if (stopFlag) return tried;
                if (i == j && j == k) continue;
                // The reference is valid only until the next emplace_back, which may move the
                // records.
                AlgoSolution& record = tried.emplace_back();
                record.indices = {ranked[j], ranked[k], ranked[i]};
                record.coupLevel = test(record.indices, board, shapes, infos, stopFlag);
                const float mean = record.coupLevel.averageBlast;
                // Only records that share the largest mean so far keep their boards. With means
                // 90, 120, 100, 120 the second record empties the first, the third is emptied
                // itself, and the second and fourth stay. The new record is the last in the list,
                // so the range stops before it.
                if (mean > largest) std::for_each(tried.begin(), tried.end() - 1, forgetEnds);
                if (mean < largest) forgetEnds(record);
                largest = std::max(largest, mean);
            }
        }
    }
    return tried;
}

}  // namespace

AlgoSolution GetFillingIndex::getFillingIndex(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                              FillingCondition_type condition) {
    // Conditions 4 and 5 lead to the same search. Numbers outside 0 to 6 and 11 to 14 give the
    // empty solution.
    switch (condition) {
        case 0:
            return fillingMatchRate(board, shapes, infos);
        case 1:
            return fillingCoupling(board, shapes, infos);
        case 2:
            return fillingCoupNoHit(board, shapes, infos);
        case 3:
            return fillingBlast(board, shapes, infos);
        case 4:
            return fillingBlastNoHit(board, shapes, infos);
        case 5:
            return fillingBlastIndepend(board, shapes, infos);
        case 6:
            return fillingCouplingIndepend(board, shapes, infos);
        case LOW_SKILL:
            return getFillingIndex_LowSkill(board, shapes, infos);
        case LOW_SKILL_INDEPEND:
            return getFillingIndex_LowSkillIndepend(board, shapes, infos);
        case 13:
            return fillingCouplingLowSkill(board, shapes, infos);
        case 14:
            return fillingBlastLowSkill(board, shapes, infos);
        default:
            return {};
    }
}

AlgoSolution GetFillingIndex::getFillingIndex(const BoardGrid& board, const Shapes& shapes, Infos& infos) {
    return fillingCoupling(board, shapes, infos);
}

AlgoSolution GetFillingIndex::fillingMatchRate(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(
        board, shapes, infos,
        {.order = order::BEST_MATCH_COUNT, .placement = bestByMatchCounts, .clearsLines = false});
}

AlgoSolution GetFillingIndex::fillingCoupling(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(board, shapes, infos,
                        {.order = order::BEST_COUPLING, .placement = bestByCouplingRates, .coupling = true});
}

// Differs from fillingCoupling only in that clearsLines is off.
AlgoSolution GetFillingIndex::fillingCouplingIndepend(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(board, shapes, infos,
                        {.order = order::BEST_COUPLING,
                         .placement = bestByCouplingRates,
                         .coupling = true,
                         .clearsLines = false});
}

AlgoSolution GetFillingIndex::fillingCouplingLowSkill(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(board, shapes, infos,
                        {.order = order::BEST_WORST_COUPLING,
                         .placement = bestByCouplingRates,
                         .coupling = true,
                         .clearsLines = false});
}

// Mixes two measures: the order asks for coupling, but the placement goes by match counts.
AlgoSolution GetFillingIndex::fillingCoupNoHit(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(board, shapes, infos,
                        {.order = order::NO_CLEARS_THEN_COUPLING,
                         .placement = bestByMatchCounts,
                         .coupling = true,
                         .clearsLines = false});
}

AlgoSolution GetFillingIndex::fillingBlast(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(
        board, shapes, infos,
        {.order = order::BEST_BLAST, .placement = bestByBlastRests, .coupling = true, .blast = true});
}

AlgoSolution GetFillingIndex::fillingBlastNoHit(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(board, shapes, infos,
                        {.order = order::BEST_BLAST,
                         .placement = bestByBlastRests,
                         .coupling = true,
                         .blast = true,
                         .clearsLines = false});
}

AlgoSolution GetFillingIndex::fillingBlastIndepend(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return fillingBlastNoHit(board, shapes, infos);
}

// Has the settings of fillingBlastNoHit except for the order, which is BEST_WORST_BLAST.
AlgoSolution GetFillingIndex::fillingBlastLowSkill(BoardGrid board, const Shapes& shapes, Infos& infos) {
    return greedyTriple(board, shapes, infos,
                        {.order = order::BEST_WORST_BLAST,
                         .placement = bestByBlastRests,
                         .coupling = true,
                         .blast = true,
                         .clearsLines = false});
}

AlgoSolution GetFillingIndex::getFillingIndex_LowSkill(const BoardGrid& board, const Shapes& shapes,
                                                       const Infos& infos) {
    return getLowSkillIndex(board, shapes, infos, LOW_SKILL);
}

AlgoSolution GetFillingIndex::getFillingIndex_LowSkillIndepend(const BoardGrid& board, const Shapes& shapes,
                                                               const Infos& infos) {
    return getLowSkillIndex(board, shapes, infos, LOW_SKILL_INDEPEND);
}

AlgoSolution GetFillingIndex::getHardLevelSolution(const std::vector<AlgoSolution>& records) {
    return firstBy(14, records);
}

AlgoSolution GetFillingIndex::getLowSkillIndex(const BoardGrid& board, const Shapes& shapes,
                                               const Infos& infos, FillingCondition_type condition) {
    // The lambda holds references to this call's arguments, so it must not be run after this
    // function returns. It ignores the number it receives, as there is just one condition to run.
    runConditions(1, FILLING_BUDGET, [&](int) { processFillingCondition(condition, board, shapes, infos); });
    // Without records the answer is the empty solution, and firstBy is not called on an empty
    // list.
    return allResults.empty() ? AlgoSolution() : getHardLevelSolution(allResults);
}

// Takes its data by value: the search writes its scores into infos, while the caller's are const.
void GetFillingIndex::processFillingCondition(FillingCondition_type condition, BoardGrid board, Shapes shapes,
                                              Infos infos) {
    bool done = false;
    // Any condition other than LOW_SKILL runs the test that does not clear lines.
    std::vector<AlgoSolution> found = condition == LOW_SKILL
                                          ? fillingLowSkill(board, shapes, infos, done, stopFlag)
                                          : fillingLowSkillIndepend(board, shapes, infos, done, stopFlag);
    handIn(0, std::move(found), done);
}

std::vector<AlgoSolution> GetFillingIndex::fillingLowSkill(const BoardGrid& board, const Shapes& shapes,
                                                           Infos& infos, bool& done,
                                                           const StopFlag& stopFlag) {
    // As an argument, tryTriples runs to its end before terminateAlgo is entered, so terminateAlgo
    // cannot hold doneMutex during the search.
    return terminateAlgo(done, doneMutex,
                         tryTriples(board, shapes, infos, stopFlag, FillingTest::fillingTest));
}

std::vector<AlgoSolution> GetFillingIndex::fillingLowSkillIndepend(const BoardGrid& board,
                                                                   const Shapes& shapes, Infos& infos,
                                                                   bool& done, const StopFlag& stopFlag) {
    return terminateAlgo(done, doneMutex,
                         tryTriples(board, shapes, infos, stopFlag, FillingTest::fillingTestNoHit));
}
