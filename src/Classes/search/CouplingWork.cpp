/*
 * Scores placements by checking the four sides of the bounding box and the notches against the
 * board, with one template for grids and bit boards. A grid that fits into 64 bits is converted to
 * bits first; in the other direction, a bit board goes back to a grid when `boardIsOneWord` is
 * false. The results are appended in the order of `matchPoints`, so the matching must have filled
 * that list before.
 */
#include "Classes/search/CouplingWork.h"

#include <algorithm>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/Board64.h"

namespace {

bool isShut(const BoardGrid& board, AlgoVec2 cell) {
    // The checks on `cell.y` come before `board[cell.y]` is read, so cells beyond any edge are
    // never looked up. They count as shut.
    const bool onBoard = cell.x >= 0 && cell.y >= 0 && cell.y < static_cast<int>(board.size()) &&
                         cell.x < static_cast<int>(board[cell.y].size());
    return !onBoard || board[cell.y][cell.x] != -1;
}

// Returns the coupling of one placement. For a grid, the cells beside the shape are given as lists, for a bit
// board as bit sets.
template <class Board, class Cells>
CouplingWork::Coupling couplingOf(const Board& board, AlgoVec2 anchor, const Cells& left, const Cells& right,
                                  const Cells& above, const Cells& below, const Cells& notches,
                                  bool hasNotches) {
    CouplingWork::Coupling result;
    // The return value is not needed, because each full side adds its 1 directly to the score.
    for (const Cells* side : {&left, &right, &above, &below})
        CouplingWork::fullSideCheck(anchor, result.score, board, *side);
    // The check itself adds 1, so full notches give 1.5 together. On a grid, `count` is also
    // written when only some of them are filled.
    if (hasNotches && CouplingWork::fullSideCheck(anchor, result.count, result.score, board, notches))
        result.score += 0.5f;
    // Two full sides and full notches give 3.5 / 5 = 0.7. The rate can exceed 1: four full sides
    // and full notches give 5.5 / 5 = 1.1.
    result.rate = result.score / (hasNotches ? 5.0f : 4.0f);
    return result;
}

// Entry k of each coupling list belongs to `matchPoints[k]`. A second call would append a second
// set and break this pairing.
template <class Board>
void matchEveryPlacement(const Board& board, const Reshape& shape, MatchInfo& info) {
    for (const AlgoVec2 anchor : info.matchPoints) {
        const CouplingWork::Coupling coupling = CouplingWork::coupling(board, shape, anchor);
        info.couplingCounts.push_back(coupling.count);
        info.couplingScores.push_back(coupling.score);
        info.couplingRates.push_back(coupling.rate);
    }
}

}  // namespace

CouplingWork::Coupling CouplingWork::coupling(const BoardGrid& board, const Reshape& shape, AlgoVec2 anchor) {
    return couplingOf(board, anchor, shape.leftBoxOutline, shape.rightBoxOutline, shape.aboveBoxOutline,
                      shape.belowBoxOutline, shape.innerOutline, !shape.innerOutline.empty());
}

CouplingWork::Coupling CouplingWork::coupling(BitBoard board, const Reshape& shape, AlgoVec2 anchor) {
    if (!boardIsOneWord()) {  // the outline numbering may have no room for the shape
        BoardGrid grid = BitProcess::convUint64ToBoard(board);
        // `isShut` takes every value but -1 as filled, so zeros left in the grid would make empty
        // cells count as shut.
        for (std::vector<int>& row : grid) std::ranges::replace(row, 0, -1);
        return coupling(grid, shape, anchor);
    }
    return couplingOf(board, anchor, shape.leftBoxCode, shape.rightBoxCode, shape.aboveBoxCode,
                      shape.belowBoxCode, shape.innerOutlineCode, !shape.innerOutline.empty());
}

void CouplingWork::allCouplingMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos) {
    // The bit version also sets `canCouple`, so nothing remains to be done here after it returns.
    if (board64::holds(board)) return allCouplingMatch(BitProcess::convBoardToBit(board), shapes, infos);
    // `infos` must already hold an entry for each shape, since both this call and the loop index
    // it by shape.
    canCouplingShape(shapes, infos);
    for (size_t i = 0; i < shapes.size(); ++i) oneCouplingMatch(board, shapes[i], infos[i]);
}

// Needs no conversion of its own, because `allCouplingMatch` already chooses bits when the board
// fits.
void CouplingWork::allCouplingMatch_Bit(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos) {
    allCouplingMatch(board, shapes, infos);
}

void CouplingWork::allCouplingMatch(BitBoard board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos) {
    canCouplingShape(shapes, infos);
    for (size_t i = 0; i < shapes.size(); ++i) oneCouplingMatch(board, shapes[i], infos[i]);
}

void CouplingWork::oneCouplingMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info) {
    matchEveryPlacement(board, shape, info);
}

void CouplingWork::oneCouplingMatch(BitBoard board, const Reshape& shape, MatchInfo& info) {
    matchEveryPlacement(board, shape, info);
}

bool CouplingWork::fullSideCheck(AlgoVec2 anchor, float& value, const BoardGrid& board,
                                 const std::vector<AlgoVec2>& cells) {
    int count = 0;
    return fullSideCheck(anchor, count, value, board, cells);
}

bool CouplingWork::fullSideCheck(AlgoVec2 anchor, int& count, float& value, const BoardGrid& board,
                                 const std::vector<AlgoVec2>& cells) {
    const auto shut =
        std::ranges::count_if(cells, [&](AlgoVec2 cell) { return isShut(board, anchor + cell); });
    // Written before the comparison, so the caller learns how many cells are shut even if the side
    // is not full. An empty list counts as full: 0 of 0 adds 1.
    count = static_cast<int>(shut);
    if (count < static_cast<int>(cells.size())) return false;
    value += 1;
    return true;
}

bool CouplingWork::fullSideCheck(AlgoVec2 anchor, float& value, BitBoard board, BitBoard cells) {
    int count = 0;
    return fullSideCheck(anchor, count, value, board, cells);
}

bool CouplingWork::fullSideCheck(AlgoVec2 anchor, int& count, float& value, BitBoard board, BitBoard cells) {
    // If the cells would leave the board, the test is skipped and they count as full. `cells` is a
    // copy, so shifting it does not alter the shape's own code.
    if (BitProcess::pointsOffsetSafe_2(cells, anchor - AlgoVec2(1, 1))) {
        BitProcess::pointsOffsetShapeOutline(cells, anchor);
        const BitBoard filled = cells & board;
        count = bitCount(filled);
        // With cells 0110 and board 0100, `filled` is 0100: the count is 1 and the side is not
        // full.
        if (filled != cells) return false;
    }
    value += 1;
    return true;
}

// Only ever sets the flag. An entry that is reused for another shape keeps its old value.
void CouplingWork::canCouplingShape(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos) {
    for (size_t i = 0; i < shapes.size(); ++i)
        if (!shapes[i].innerOutline.empty()) infos[i].canCouple = true;
}
