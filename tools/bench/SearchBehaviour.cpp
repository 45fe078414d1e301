// Computes checksums of the board analysis and of the searches, on boards from games under way.

#include <atomic>
#include <span>

#include "Behaviour.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardRateWork.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/analysis/ReShapeFunc.h"
#include "Classes/search/BlockAlgo.h"
#include "Classes/search/CouplingWork.h"
#include "Classes/search/FillingTest.h"
#include "PlayedBoards.h"

namespace {

using Infos = std::vector<MatchInfo>;

// Handed to the tests and searches that take such a flag. It is constant, so the flag cannot
// change while one of them runs and cannot make two runs differ.
const std::atomic<bool> RUNNING = false;

// Expects infos that have been through matching, coupling and blast scoring, as `addAnalysis`
// prepares them. The fields are listed by hand, so a new field of `MatchInfo` is covered only once
// it is added here.
void addMatches(Digest& digest, const Infos& infos) {
    for (const MatchInfo& info : infos) {
        digest.add(info.ranges, info.cellCount, info.boxArea, info.dominant, info.canCouple);
        digest.add(info.matchPoints, info.matchRates, info.matchCounts, info.blastScores, info.blastRests);
        digest.add(info.canHitPoints, info.hitPoints, info.hitRates, info.hitCounts, info.hitLines,
                   info.dominantScores);
        digest.add(info.couplingCounts, info.couplingRates, info.couplingScores);
    }
}

void addHardness(Digest& digest, const HardLevelInfo& info) {
    digest.add(info.firstCount, info.secondCount, info.thirdCount, info.matchTotal, info.modeValue,
               info.cellTotal, info.trapHardness);
}

void addSolution(Digest& digest, const AlgoSolution& solution) {
    // Leaves out `coupLevel`. `addTripleTests`, which fills it, adds the scores from it
    // separately.
    digest.add(solution.indices, solution.points, solution.algoPoints);
    addHardness(digest, solution.hardLevel);
}

// Takes `candidates` and `infos` by value, because the functions below work on them directly,
// while the caller's shapes are a constant list shared by all boards.
void addRatings(Digest& digest, const BoardGrid& board, Shapes candidates, Infos infos) {
    // Comes first, so that the board information and the scores below are based on the candidates
    // as this call leaves them.
    ReShapeFunc::reshapesBestMatchCounts(board, candidates);
    BoardInfo info;
    BoardRateWork::allBoardInfoMatch(board, candidates, infos, info);
    digest.add(BoardRateWork::boardCubeScore(board, info),
               BoardRateWork::boardChaosScore(board, candidates, infos, info));
    digest.add(info.filledCount, info.filledRegions, info.regionSpans, info.emptyCubePoints,
               info.emptyCubeSizes, info.filledCubePoints, info.filledCubeSizes, info.matchPointCounts,
               info.hitPointCounts, info.maxHitCounts);
    digest.add(OutlineWork::boardBlastScore(board, true, true, false, false));
}

void addOrders(Digest& digest, Infos infos) {
    for (SortMethods order = 0; order < 40; ++order) {
        // Each order starts from a new list of indices. Sorting the previous ranking again could
        // let one order influence how the next places equal shapes.
        std::vector<int> ranking = IndexProcessFunc::createShapeIndex(shapes());
        IndexProcessFunc::sortShapeIndex(ranking, infos, order);
        digest.add(ranking);
    }
}

// Adds the results of the tests by which the searches judge a triple of shapes.
void addTripleTests(Digest& digest, const BoardGrid& board, const Infos& infos) {
    // Keeps a record for each of the 100 triples, because the solution orders at the end rank them
    // against each other.
    std::vector<AlgoSolution> records;
    for (const Triple& triple : triples()) {
        AlgoSolution record;
        record.indices = triple;
        // This call and the next receive the same `hardLevel` in turn, and `addSolution` then adds
        // what both have left in it.
        DyingTest::trapHardInfo_Bit_Coup(triple, record.hardLevel, board, shapes(), infos, 3);
        LivingTest::livingHardInfo(triple, record.hardLevel, shapes());
        record.coupLevel = FillingTest::fillingTest(triple, board, shapes(), infos, RUNNING);
        addSolution(digest, record);
        // `dyingTest_Bit` receives `algoPoints` only after the record has been added. What it
        // leaves there can reach the digest through the rankings below, which use the stored
        // records.
        digest.add(DyingTest::dyingTest_Bit(triple, record.algoPoints, board, shapes(), infos),
                   DeathTest::deathTest(triple, board, shapes(), infos),
                   LivingTest::livingTest_Bit(triple, board, shapes(), infos, RUNNING),
                   record.coupLevel.finalBlastScores);
        // The record is moved from, so this has to stay its last use in the loop.
        records.push_back(std::move(record));
    }
    for (SortMethods_Solution order = 0; order < 20; ++order) {
        std::vector<int> ranking = IndexProcessFunc::createVectorIndex(records);
        IndexProcessFunc::sortSolutionIndex(ranking, records, order);
        digest.add(ranking);
    }
}

// Adds the answers of all searches that need no time limit to end.
void addChoices(Digest& digest, const BoardGrid& board) {
    // Starts empty, and all calls below share it in turn. A call may therefore meet what earlier
    // ones left, so their order is part of the result.
    Infos infos;
    for (const int distinct : {1, 2, 3})
        addSolution(digest, GetTemplateIndex::templateBase(board, shapes(), infos, true, distinct, true));
    // Together with the three templates, a board adds 3 + 15 * 5 + 13 = 91 solutions, as the last
    // search skips two conditions.
    for (int condition = 0; condition < 15; ++condition) {
        addSolution(digest, GetComboIndex().getComboIndex(board, shapes(), infos, condition));
        addSolution(digest, GetMultHitIndex::getMultHitIndex(board, shapes(), infos, condition));
        addSolution(digest, GetNewMultHitIndex::getNewMultHitIndex(board, shapes(), infos, condition));
        addSolution(digest, GetNoHitIndex().getNoHitIndex(board, shapes(), infos, condition, true));
        addSolution(digest, GetTestIndex::getTestIndex(board, shapes(), infos, condition));
        // Leaves out conditions 11 and 12, which return the best that they find in a given time.
        if (condition != 11 && condition != 12)
            addSolution(digest, GetFillingIndex().getFillingIndex(board, shapes(), infos, condition));
    }
}

// `condition` is a pointer to a member function of `Search`. Each call gets a new search object,
// empty infos and a cleared `done`, so the conditions cannot affect one another through these.
template <class Search, class Condition>
void addFind(Digest& digest, const BoardGrid& board, Condition condition) {
    Infos infos;
    bool done = false;
    Search search;
    const auto found = (search.*condition)(board, shapes(), infos, done, RUNNING);
    // Some conditions return one solution and others a list. The choice falls at compile time, so
    // the branch for lists need not compile for a single solution.
    if constexpr (requires { found.indices; }) {
        addSolution(digest, found);
    } else {
        for (const AlgoSolution& record : found) addSolution(digest, record);
        // Also adds the solution picked for each hard level from 0 to 5. An empty list has nothing
        // to pick from, and then the condition adds nothing at all.
        for (int level = 0; level < 6 && !found.empty(); ++level)
            addSolution(digest, Search::getHardLevelSolution(found, level));
    }
}

// Adds the results of the search under each of the conditions. No time limit ends the search.
template <class Search, class... Conditions>
void addFinds(Digest& digest, const BoardGrid& board, Conditions... conditions) {
    (addFind<Search>(digest, board, conditions), ...);
}

// Runs 16 searches on a board, four conditions for each of four classes.
void addConditionSearches(Digest& digest, const BoardGrid& board) {
    using Death = GetDeathIndex;
    using Dying = GetDyingIndex;
    using Trap = GetTrapIndex;
    using Sudden = GetSuddenDeathIndex;
    addFinds<Death>(digest, board, &Death::deathCondition_1, &Death::deathCondition_2,
                    &Death::deathCondition_3, &Death::deathCondition_4);
    addFinds<Dying>(digest, board, &Dying::dyingCondition_1, &Dying::dyingCondition_2,
                    &Dying::dyingCondition_3, &Dying::dyingCondition_4);
    // The names of the conditions repeat those of `Dying`, and `Sudden` repeats those of `Death`.
    // The class in front decides which search runs.
    addFinds<Trap>(digest, board, &Trap::dyingCondition_1, &Trap::dyingCondition_2, &Trap::dyingCondition_3,
                   &Trap::dyingCondition_4);
    addFinds<Sudden>(digest, board, &Sudden::deathCondition_1, &Sudden::deathCondition_2,
                     &Sudden::deathCondition_3, &Sudden::deathCondition_4);
}

}  // namespace

void addAnalysis(Digest& digest) {
    for (const BoardGrid& board : boards()) {
        Infos infos;
        // Fills `infos` with the matches that the next two calls add to, so it must stay ahead of
        // them. The digest functions follow once all three are done.
        BoardMatch::matchAllShape(board, shapes(), infos);
        CouplingWork::allCouplingMatch(board, shapes(), infos);
        OutlineWork::shapeBlastScoreAll(board, shapes(), infos);
        addMatches(digest, infos);
        addRatings(digest, board, shapes(), infos);
        addOrders(digest, infos);
    }
}

void addSearches(Digest& digest) {
    for (const BoardGrid& board : boards()) {
        Infos infos;
        // Only matching runs here, without the coupling and blast steps of `addAnalysis`, so the
        // triple tests see infos in that state.
        BoardMatch::matchAllShape(board, shapes(), infos);
        addTripleTests(digest, board, infos);
        addChoices(digest, board);
    }
    // The number of boards to leave out at the start of the list. These are the emptiest boards, on which
    // searches with conditions take long, because most shapes fit.
    constexpr int openBoards = 3;
    // Of the 12 boards, 9 remain, beginning with the game of up to 9 moves. That makes 9 * 16 =
    // 144 searches. The span only points into the list, which is static and so outlives the loop.
    for (const BoardGrid& board : std::span(boards()).subspan(openBoards))
        addConditionSearches(digest, board);
}
