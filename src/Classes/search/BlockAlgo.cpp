/*
 * Runs the searches on a prepared copy of the board and finishes their results for the caller.
 * `init` builds the candidates and `refreshBoard` derives the working board, its size and the bit
 * codes from `board`; the searches then work on these members and share `matchInfos`. Most create
 * functions pass their search as a lambda to `answer`, which times it, shuffles the result if
 * asked and converts the placements. The template and block tile functions do these steps
 * themselves, because their results need other treatment.
 */
#include "Classes/search/BlockAlgo.h"

#include <algorithm>
#include <chrono>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardRateWork.h"
#include "Classes/analysis/DataProcess.h"
#include "Classes/analysis/GetBlock.h"
#include "Classes/analysis/HitWork.h"
#include "Classes/analysis/IndexMaxFunc.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/analysis/ReShapeFunc.h"

namespace {

// Starts counting when it is constructed, so it must be declared before the work it measures. The
// steady clock is used because it never jumps when the system time is set.
class Stopwatch {
public:
    int milliseconds() const {
        using namespace std::chrono;
        // The cast cuts off fractions: 1.9 ms gives 1, and a search below one millisecond gives 0.
        return static_cast<int>(
            duration_cast<std::chrono::milliseconds>(steady_clock::now() - start).count());
    }

private:
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

}  // namespace

// Needs `candidateCells`, which is dereferenced here. `board` may still be empty; the later call
// to `refreshBoard` then supplies the size and renews the bit codes.
void BlockAlgo::init() {
    refreshBoard();
    reshapes = ReShapeFunc::reshapeAllShape(*candidateCells);
}

void BlockAlgo::refreshBoard() {
    workBoard = board;
    // Any value but -1 counts as filled, so a row of -1, 0, 5 becomes -1, 1, 1.
    for (std::vector<int>& row : workBoard)
        for (int& cell : row) cell = cell == -1 ? -1 : 1;
    // The width is read from the first row, so an empty board must stop here. The size, masks and
    // bit codes then stay as they were, while `workBoard` is already empty.
    if (board.empty()) return;
    BOARD_X = static_cast<int>(board[0].size());
    BOARD_Y = static_cast<int>(board.size());
    generateCodeMask(BOARD_X, BOARD_Y);
    // The bit codes of the candidates depend on the width of the board.
    for (Reshape& shape : reshapes) shape.convToBit();
}

int BlockAlgo::checkBoardInfo() {
    ReShapeFunc::reshapesBestMatchCounts(workBoard, reshapes);
    return BoardRateWork::boardChaosScore(workBoard, reshapes, matchInfos, boardInfo);
}

// Matches the candidates anew and then looks at the dominant ones alone, so `hasHighHit` is never
// set without `hasDominant`.
MultHitCheck BlockAlgo::checkDominantMultHit() {
    constexpr float closeTogether = 2.5f;
    BoardMatch::matchAllShape(workBoard, reshapes, matchInfos);
    HitWork::dominantMatch(reshapes, matchInfos);
    MultHitCheck check;
    for (const MatchInfo& info : matchInfos) {
        if (!info.dominant) continue;
        check.hasDominant = true;
        // One shape is enough: with best scores of 3.1 and then 2.0 the flag stays set. The limit
        // itself does not count, so a best score of exactly 2.5 leaves it unset.
        check.hasHighHit |= IndexMaxFunc::maxFloatMember(info.dominantScores) > closeTogether;
    }
    return check;
}

// Repeats the whole matching. A caller that needs both flags gets them from a single call to
// `checkDominantMultHit`.
bool BlockAlgo::checkMultHitMatch() {
    return checkDominantMultHit().hasHighHit;
}

bool BlockAlgo::checkDeathMatch(const std::vector<int>& triple) const {
    return deathTest(triple, workBoard, reshapes, matchInfos);
}

// Takes the search as a callable so that it runs after the stopwatch has started. An empty result
// is returned as a fresh solution, without a measured time.
template <class Search>
AlgoSolution BlockAlgo::answer(Search search) {
    const Stopwatch watch;
    AlgoSolution solution = search();
    if (solution.indices.empty()) return {};
    if (randomOrder) IndexProcessFunc::shuffleSolution(solution);
    solution.time = watch.milliseconds();
    // Comes after the time is taken, so the conversion of the placements is not part of `time`,
    // whereas the shuffle is.
    DataProcess::processPointOffset(reshapes, solution);
    return solution;
}

AlgoSolution BlockAlgo::createComboIndex() {
    return answer([&] { return getComboIndex(workBoard, reshapes, matchInfos); });
}

AlgoSolution BlockAlgo::createComboIndex(ComboCondition_type condition) {
    return answer([&] { return getComboIndex(workBoard, reshapes, matchInfos, condition); });
}

AlgoSolution BlockAlgo::createMultHitIndex() {
    constexpr MultHitCondition_type blastCoupling = 4;
    return createMultHitIndex(blastCoupling);
}

AlgoSolution BlockAlgo::createMultHitIndex(MultHitCondition_type condition) {
    return answer([&] { return getMultHitIndex(workBoard, reshapes, matchInfos, condition); });
}

AlgoSolution BlockAlgo::createNoHitIndex() {
    return answer([&] { return getNoHitIndex(workBoard, reshapes, matchInfos, true); });
}

AlgoSolution BlockAlgo::createNoHitIndex(NoHitCondition_type condition) {
    return answer([&] { return getNoHitIndex(workBoard, reshapes, matchInfos, condition, true); });
}

AlgoSolution BlockAlgo::createFillingIndex() {
    return answer([&] { return getFillingIndex(workBoard, reshapes, matchInfos); });
}

AlgoSolution BlockAlgo::createFillingIndex(FillingCondition_type condition) {
    return answer([&] { return getFillingIndex(workBoard, reshapes, matchInfos, condition); });
}

AlgoSolution BlockAlgo::createLivingIndex() {
    return answer([&] { return getLivingIndex(workBoard, reshapes, matchInfos); });
}

AlgoSolution BlockAlgo::createDeathIndex() {
    return answer([&] { return getDeathIndex(workBoard, reshapes, matchInfos); });
}

AlgoSolution BlockAlgo::createTrapIndex(int hardLevel) {
    return answer([&] { return getTrapIndex(workBoard, reshapes, matchInfos, hardLevel); });
}

AlgoSolution BlockAlgo::createSuddenDeathIndex(int hardLevel) {
    return answer([&] { return getSuddenDeathIndex(workBoard, reshapes, matchInfos, hardLevel); });
}

AlgoSolution BlockAlgo::createDyingIndex() {
    return answer([&] { return getDyingIndex(workBoard, reshapes, matchInfos); });
}

// Runs the filling search with condition 2, not a multi-hit search; the overload with a condition
// runs `getNewMultHitIndex`.
AlgoSolution BlockAlgo::createMultHitIndex_Test() {
    constexpr FillingCondition_type couplingWithoutHits = 2;
    return createFillingIndex(couplingWithoutHits);
}

AlgoSolution BlockAlgo::createMultHitIndex_Test(NewMultHitCondition_type condition) {
    return answer([&] { return getNewMultHitIndex(workBoard, reshapes, matchInfos, condition); });
}

// The three test searches differ only in the last argument to `getTestIndex`: 1 here, then 2 and
// 0.
AlgoSolution BlockAlgo::createTestIndex_Blast() {
    return answer([&] { return getTestIndex(workBoard, reshapes, matchInfos, 1); });
}

AlgoSolution BlockAlgo::createTestIndex_Couping() {
    return answer([&] { return getTestIndex(workBoard, reshapes, matchInfos, 2); });
}

AlgoSolution BlockAlgo::createTestIndex_CoupingNoHit() {
    return answer([&] { return getTestIndex(workBoard, reshapes, matchInfos, 0); });
}

AlgoSolution BlockAlgo::createTemplateIndex(bool firstMustFit, int distinctCount, bool equalWeights) {
    const Stopwatch watch;
    refreshBoard();
    // Replaces the candidates with weighted ones, which is why `init` is not needed first. They
    // stay in `reshapes` for later calls on this object.
    reshapes = ReShapeFunc::reshapeAllShape(*candidateCells, *candidateWeights);
    AlgoSolution solution =
        templateBase(workBoard, reshapes, matchInfos, firstMustFit, distinctCount, equalWeights);
    if (randomOrder) IndexProcessFunc::shuffleSolution(solution);
    solution.time = watch.milliseconds();
    return solution;
}

AlgoSolution BlockAlgo::createBlockTile() {
    const Stopwatch watch;
    AlgoSolution solution = GetBlock::getBlock(workBoard, reshapes, matchInfos, boardInfo);
    solution.convAlgoToVec2();
    solution.time = watch.milliseconds();
    return solution;
}

// Shuffles regardless of `randomOrder`, which only the create functions consult.
void BlockAlgo::convSolutionToRandom(AlgoSolution& solution) const {
    IndexProcessFunc::shuffleSolution(solution);
}

// The indices must refer to the current `reshapes`. A replacement overwrites the whole solution,
// including its time and placements.
void BlockAlgo::convSolutionToSurvive(AlgoSolution& solution) {
    if (checkDeathMatch(solution.indices)) solution = createDyingIndex();
}

// Reads `workBoard` alone, so `refreshBoard` suffices and no candidates are needed.
AlgoSolution BlockAlgo::blastFuncTest() const {
    AlgoSolution solution;
    solution.time = OutlineWork::boardBlastScore(workBoard, true, true, false, false);
    return solution;
}

AlgoSolution BlockAlgo::blastFuncTest_Bit() const {
    AlgoSolution solution;
    solution.time = OutlineWork::boardBlastScore_Bit(workBoard);
    return solution;
}
