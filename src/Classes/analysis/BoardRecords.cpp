/*
 * Converts lists of cells into bit sets and back, and resets records for another use. A cell's
 * number is its column plus its row times BOARD_X. The outline conversion first moves each point
 * by one column and one row, so its sets do not line up with sets in the board numbering. Some
 * resets keep a few fields, so a cleared record can differ from a new one.
 */
#include "Classes/analysis/BoardRecords.h"

#include <initializer_list>
#include <utility>

namespace {

BitBoard codeBelow64(int number) {
    return number < 64 ? bitAt(number) : 0;
}

}  // namespace

BitBoard AlgoVec2::pointToUintCode(AlgoVec2 point) {
    return codeBelow64(point.x + point.y * BOARD_X);
}

BitBoard AlgoVec2::pointsToUintCode(const std::vector<AlgoVec2>& points) {
    BitBoard cells = 0;
    for (const AlgoVec2 point : points) cells |= pointToUintCode(point);
    return cells;
}

BitBoard AlgoVec2::pointsToUintCode(const std::vector<engine::Vec2>& points) {
    BitBoard cells = 0;
    for (const engine::Vec2 point : points) cells |= pointToUintCode(point);
    return cells;
}

BitBoard AlgoVec2::pointsToUintCodeForOutline(const std::vector<AlgoVec2>& points) {
    BitBoard cells = 0;
    // An outline cell can lie at x = -1 or y = -1, left of or above the shape. The shift keeps its
    // number from being negative: (-1, 0) becomes (0, 1), which is number BOARD_X.
    for (const AlgoVec2 point : points) cells |= pointToUintCode(point + AlgoVec2(1, 1));
    return cells;
}

std::vector<AlgoVec2> AlgoVec2::unitCodeToPoints(BitBoard cells) {
    std::vector<AlgoVec2> points;
    const int width = BOARD_X;
    // Ends when no bits are left, so an empty set gives an empty list. The points come out by
    // rising number, thus row by row.
    for (int n = 0; cells != 0; ++n, cells >>= 1)
        if (cells & 1) points.emplace_back(n % width, n / width);
    return points;
}

// The sets do not follow later changes of the lists; run this again after one.
void Reshape::convToBit() {
    cellCode = AlgoVec2::pointsToUintCode(cells);
    innerOutlineCode = AlgoVec2::pointsToUintCodeForOutline(innerOutline);
    aboveBoxCode = AlgoVec2::pointsToUintCodeForOutline(aboveBoxOutline);
    belowBoxCode = AlgoVec2::pointsToUintCodeForOutline(belowBoxOutline);
    leftBoxCode = AlgoVec2::pointsToUintCodeForOutline(leftBoxOutline);
    rightBoxCode = AlgoVec2::pointsToUintCodeForOutline(rightBoxOutline);
}

void Reshape::clear() {
    Reshape empty;
    empty.cellCode = cellCode;
    empty.innerOutlineCode = innerOutlineCode;
    empty.aboveBoxCode = aboveBoxCode;
    empty.belowBoxCode = belowBoxCode;
    empty.leftBoxCode = leftBoxCode;
    empty.rightBoxCode = rightBoxCode;
    *this = std::move(empty);
}

Reshape_Bit::Reshape_Bit(const Reshape& shape)
    : index(shape.index),
      weight(shape.weight),
      size(shape.size),
      offset(shape.offset),
      dispersion(shape.dispersion),
      cellBits(AlgoVec2::pointsToUintCode(shape.cells)),
      outlineBits(AlgoVec2::pointsToUintCode(shape.outline)),
      aboveOutlineBits(AlgoVec2::pointsToUintCode(shape.aboveOutline)),
      belowOutlineBits(AlgoVec2::pointsToUintCode(shape.belowOutline)),
      leftOutlineBits(AlgoVec2::pointsToUintCode(shape.leftOutline)),
      rightOutlineBits(AlgoVec2::pointsToUintCode(shape.rightOutline)),
      innerOutlineBits(AlgoVec2::pointsToUintCode(shape.innerOutline)),
      aboveBoxBits(AlgoVec2::pointsToUintCode(shape.aboveBoxOutline)),
      belowBoxBits(AlgoVec2::pointsToUintCode(shape.belowBoxOutline)),
      leftBoxBits(AlgoVec2::pointsToUintCode(shape.leftBoxOutline)),
      rightBoxBits(AlgoVec2::pointsToUintCode(shape.rightBoxOutline)),
      bestMatchCounts(shape.bestMatchCounts) {}

void MatchInfo::clear() {
    ranges = {};
    cellCount = boxArea = 0;
    dominant = canCouple = false;
    // Each loop holds lists of one element type, because the braces need pointers of a single
    // type. A list added to MatchInfo must be added here too, or it keeps its old entries.
    for (auto* points : {&matchPoints, &canHitPoints, &hitPoints}) points->clear();
    for (auto* numbers : {&matchCounts, &blastScores, &blastRests, &hitCounts, &couplingCounts})
        numbers->clear();
    for (auto* rates : {&matchRates, &hitRates, &dominantScores, &couplingRates, &couplingScores})
        rates->clear();
    hitLines.clear();
}

void HardLevelInfo::clear() {
    const int kept = trapHardness;
    *this = {};
    trapHardness = kept;
}

void AlgoSolution::convAlgoToVec2() {
    // `points` is not emptied first, so a second call without `clear` in between doubles the
    // entries.
    for (const AlgoVec2 point : algoPoints) points.push_back(point.toVec2());
}

void AlgoSolution::clear() {
    time = 0;
    indices.clear();
    points.clear();
    algoPoints.clear();
    hardLevel.clear();
    coupLevel.clear();
}
