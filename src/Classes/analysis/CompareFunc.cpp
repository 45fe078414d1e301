/*
 * Defines how candidates and found solutions are ranked, and finds a ranking by its number. Each
 * ordering is a function that turns one record into a row of keys; an earlier key decides before a
 * later one, and `larger` or `smaller` tells which values come first. The orderings of candidates
 * read the lists of MatchInfo, so the analysis must have filled the lists that an ordering uses.
 * Those of solutions read `hardLevel` or `coupLevel`. The two lookup functions at the end return
 * pointers to these shared objects.
 */
#include "Classes/analysis/CompareFunc.h"

#include <algorithm>

namespace {

template <class Value>
double best(const std::vector<Value>& values) {
    // An empty list has no largest element to read, so it counts as 0. That looks the same as a
    // list whose largest value is 0, which is why many orderings put `emptyLast` before this key.
    return values.empty() ? 0 : *std::max_element(values.begin(), values.end());
}

template <class Value>
double least(const std::vector<Value>& values) {
    return values.empty() ? 0 : *std::min_element(values.begin(), values.end());
}

double count(const std::vector<AlgoVec2>& points) {
    return static_cast<double>(points.size());
}

// ---- Keys that several orderings share.

void byMatchCounts(OrderKeys& keys, const MatchInfo& info) {
    keys.emptyLast(info.matchCounts).larger(best(info.matchCounts));
}
// The tightest placement represents the shape. Ties go to the most filled gap cells, then to the
// most outline cells that are filled or off the board.
void byBestCoupling(OrderKeys& keys, const MatchInfo& info) {
    keys.emptyLast(info.couplingRates).larger(best(info.couplingRates)).larger(best(info.couplingCounts));
    byMatchCounts(keys, info);
}
// Judges a shape by its loosest placement, but still puts the larger value first. With coupling
// rates {0.25, 1} and {0.5, 0.5}, byBestCoupling prefers the first shape (1 against 0.5), while
// this prefers the second (0.5 against 0.25). The last tie-break still uses the best match count.
void byLeastCoupling(OrderKeys& keys, const MatchInfo& info) {
    keys.emptyLast(info.couplingRates).larger(least(info.couplingRates)).larger(least(info.couplingCounts));
    byMatchCounts(keys, info);
}
// Without `emptyLast`, shapes that clear nothing would lead with a count of 0. With it, counts of
// 0, 1 and 4 are sorted as 1, 4, 0.
void byFewHits(OrderKeys& keys, const MatchInfo& info) {
    keys.emptyLast(info.hitPoints).smaller(count(info.hitPoints));
    byMatchCounts(keys, info);
}

}  // namespace

// ---- Orderings of candidates.

const ShapeOrder CompareFunc::compareByMatchMap{
    [](const MatchInfo& info) { return OrderKeys().larger(count(info.matchPoints)); }};

const ShapeOrder CompareFunc::compareByMatchRate{[](const MatchInfo& info) {
    return OrderKeys().emptyLast(info.matchRates).larger(best(info.matchRates));
}};

const ShapeOrder CompareFunc::compareByMatchCounts{[](const MatchInfo& info) {
    OrderKeys keys;
    byMatchCounts(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareByReshapeCounts{
    [](const MatchInfo& info) { return OrderKeys().larger(info.cellCount); }};

const ShapeOrder CompareFunc::compareByReshapeCountsDown{
    [](const MatchInfo& info) { return OrderKeys().smaller(info.cellCount); }};

const ShapeOrder CompareFunc::compareByReshapeArea{
    [](const MatchInfo& info) { return OrderKeys().larger(info.boxArea); }};

const ShapeOrder CompareFunc::compareByReshapeAreaDown{
    [](const MatchInfo& info) { return OrderKeys().smaller(info.boxArea); }};

const ShapeOrder CompareFunc::compareByHitMap{
    [](const MatchInfo& info) { return OrderKeys().larger(count(info.hitPoints)); }};

const ShapeOrder CompareFunc::compareByHitRate{
    [](const MatchInfo& info) { return OrderKeys().emptyLast(info.hitRates).larger(best(info.hitRates)); }};

const ShapeOrder CompareFunc::compareByHitCounts{
    [](const MatchInfo& info) { return OrderKeys().emptyLast(info.hitCounts).larger(best(info.hitCounts)); }};

const ShapeOrder CompareFunc::compareByMatchAndHitCounts{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.emptyLast(info.hitCounts).larger(best(info.hitCounts));
    byMatchCounts(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareComboCondition{[](const MatchInfo& info) {
    OrderKeys keys;
    byFewHits(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareComboIteraCondition{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.emptyLast(info.matchRates).larger(best(info.matchRates));
    byFewHits(keys, info);
    return keys;
}};

// Copies an ordering of this file, so it must stay below that definition: objects in one file are
// initialised from top to bottom.
const ShapeOrder CompareFunc::compareNoHitHighMatchCondition = compareByReshapeArea;

// Here an empty list comes first among shapes with equally many hits, the reverse of `emptyLast`.
// Then the loosest fit leads: a best match rate of 0.2 comes before 0.6.
const ShapeOrder CompareFunc::compareNoHitLowMatchCondition{[](const MatchInfo& info) {
    return OrderKeys()
        .smaller(count(info.hitPoints))
        .larger(info.matchRates.empty())
        .smaller(best(info.matchRates));
}};

const ShapeOrder CompareFunc::compareNoHitIteraCondition{[](const MatchInfo& info) {
    // Scores of shapes that fit stay above -1 as long as they have fewer than 100 hits, so shapes
    // without a placement come last.
    if (info.matchPoints.empty()) return OrderKeys().larger(-1);
    const float rate = static_cast<float>(std::max(0.0, best(info.matchRates)));
    // A match rate is a share of at most 1, so one hit less, worth 10, outweighs any rate. Two
    // hits with a rate of 0.75 give 980 - 0.75 = 979.25; three hits with a rate of 0 give 970. The
    // cast to int keeps the subtraction signed.
    return OrderKeys().larger(10.0f * static_cast<float>(100 - static_cast<int>(info.hitPoints.size())) -
                              rate);
}};

const ShapeOrder CompareFunc::compareNoHitLargeShapeCondition{
    [](const MatchInfo& info) { return OrderKeys().emptyLast(info.matchRates).larger(info.cellCount); }};

// Shapes without hits come first, unlike in compareComboCondition. A shape that fits nowhere has
// no hits either: it ranks behind the other shapes without hits, but ahead of those that clear
// lines.
const ShapeOrder CompareFunc::compareDyingCondition{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.smaller(count(info.hitPoints));
    byMatchCounts(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareDyingConditionMatchPointDown{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.emptyLast(info.matchPoints).smaller(count(info.matchPoints)).smaller(count(info.hitPoints));
    byMatchCounts(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareByCoupling{[](const MatchInfo& info) {
    OrderKeys keys;
    byBestCoupling(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareByCoupling_Down{[](const MatchInfo& info) {
    OrderKeys keys;
    byLeastCoupling(keys, info);
    return keys;
}};

// Shapes that clear nothing have a best hit count of 0 and therefore lead; coupling only decides
// between shapes that clear equally many lines at most.
const ShapeOrder CompareFunc::compareByCouplingTest{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.smaller(best(info.hitCounts));
    byBestCoupling(keys, info);
    return keys;
}};

const ShapeOrder CompareFunc::compareByCouplingTest_2{[](const MatchInfo& info) {
    return OrderKeys()
        .emptyLast(info.couplingRates)
        .larger(best(info.couplingRates))
        .larger(info.cellCount)
        .larger(best(info.matchCounts))
        .larger(best(info.couplingCounts));
}};

// Sorts shapes for filling the board. First come the shapes that clear no line, the tightest fit first. Then
// come those that clear lines, from the fewest lines at once to the most. Shapes that fit nowhere come last.
const ShapeOrder CompareFunc::compareByFillingHighFill{[](const MatchInfo& info) {
    OrderKeys keys;
    // The second key separates the shapes that clear lines from the others. The rows of keys
    // differ after it, but a hit count is never weighed against a coupling rate, because this key
    // has already decided between the two groups.
    keys.emptyLast(info.matchPoints).larger(info.hitCounts.empty());
    if (!info.hitCounts.empty()) return keys.smaller(best(info.hitCounts));
    return keys.emptyLast(info.couplingRates).larger(best(info.couplingRates)).larger(info.boxArea);
}};

// The least ragged board that a placement leaves decides first. Blast scores of 40 and 30 give
// rests of 216 and 226, and 226 is used.
const ShapeOrder CompareFunc::compareByCouplingBlast{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.emptyLast(info.matchPoints).larger(best(info.blastRests));
    byBestCoupling(keys, info);
    return keys;
}};

// Uses the most ragged placement instead, but larger rests still come first: from rests of 216 and
// 226 it takes 216.
const ShapeOrder CompareFunc::compareByCouplingBlast_Down{[](const MatchInfo& info) {
    OrderKeys keys;
    keys.emptyLast(info.matchPoints).larger(least(info.blastRests));
    byLeastCoupling(keys, info);
    return keys;
}};

// ---- Orderings of solutions.

const SolutionOrder CompareFunc::compareByMatchAscending{
    [](const AlgoSolution& found) { return OrderKeys().smaller(found.hardLevel.matchTotal); }};

const SolutionOrder CompareFunc::compareByMatchDescending{
    [](const AlgoSolution& found) { return OrderKeys().larger(found.hardLevel.matchTotal); }};

const SolutionOrder CompareFunc::compareByModeAscending{
    [](const AlgoSolution& found) { return OrderKeys().smaller(found.hardLevel.modeValue); }};

const SolutionOrder CompareFunc::compareByModeDescending{
    [](const AlgoSolution& found) { return OrderKeys().larger(found.hardLevel.modeValue); }};

const SolutionOrder CompareFunc::compareByBestCoupInfo{[](const AlgoSolution& found) {
    const std::vector<int>& scores = found.coupLevel.finalBlastScores;
    return OrderKeys().emptyLast(scores).larger(best(scores));
}};

const SolutionOrder CompareFunc::compareByAverageCoupInfo{
    [](const AlgoSolution& found) { return OrderKeys().larger(found.coupLevel.averageBlast); }};

// Sorts triples by `matchTotal`, which says how much choice they leave to the player. A total of 1 comes
// first, then the others from the smallest up.
const SolutionOrder CompareFunc::compareTrap_0{[](const AlgoSolution& found) {
    const int total = found.hardLevel.matchTotal;
    return OrderKeys().larger(total == 1).smaller(total);
}};

// Moves a total of 1 to the end: 1, 4 and 9 are sorted as 4, 9, 1.
const SolutionOrder CompareFunc::compareTrap_1{[](const AlgoSolution& found) {
    const int total = found.hardLevel.matchTotal;
    return OrderKeys().larger(total != 1).smaller(total);
}};

// A total of 1 comes last whatever its mode. Among the others the mode decides before the total:
// mode 3 with total 8 precedes mode 2 with total 2.
const SolutionOrder CompareFunc::compareTrap_2{[](const AlgoSolution& found) {
    const int total = found.hardLevel.matchTotal;
    return OrderKeys().larger(total != 1).larger(found.hardLevel.modeValue).smaller(total);
}};

// The lowest mode comes first, and within a mode the largest total. A total of 1 gets no special
// place.
const SolutionOrder CompareFunc::compareTrap_3{[](const AlgoSolution& found) {
    return OrderKeys().smaller(found.hardLevel.modeValue).larger(found.hardLevel.matchTotal);
}};

const SolutionOrder CompareFunc::compareTrap_4 = compareByMatchDescending;

const SolutionOrder CompareFunc::compareByTrapHardInfo{
    [](const AlgoSolution& found) { return OrderKeys().larger(found.hardLevel.trapHardness); }};

const SolutionOrder CompareFunc::compareTrap_Coup = compareByAverageCoupInfo;

// Reads the float and not `cellTotal`, so a search must set `cellTotalValue` for this order to
// have an effect.
const SolutionOrder CompareFunc::compareSurvive{
    [](const AlgoSolution& found) { return OrderKeys().larger(found.hardLevel.cellTotalValue); }};

// ---- Orderings by number.

const ShapeOrder* CompareFunc::shapeOrder(SortMethods number) {
    // The position in the table is the number of the ordering, so an entry inserted in the middle
    // renumbers those after it. Numbers 0, 12, 14 and 25 have no ordering and give null, as do
    // numbers outside the table; callers must expect that.
    static const ShapeOrder* const orders[] = {
        nullptr,
        &compareByMatchMap,
        &compareByMatchRate,
        &compareByMatchCounts,
        &compareByReshapeCounts,
        &compareByReshapeCountsDown,
        &compareByReshapeArea,
        &compareByReshapeAreaDown,
        &compareByHitMap,
        &compareByHitRate,
        &compareByHitCounts,
        &compareByMatchAndHitCounts,
        nullptr,
        &compareComboCondition,
        nullptr,
        &compareNoHitHighMatchCondition,
        &compareNoHitLowMatchCondition,
        &compareNoHitIteraCondition,
        &compareNoHitLargeShapeCondition,
        &compareDyingCondition,
        &compareDyingConditionMatchPointDown,
        &compareByCoupling,
        &compareByCoupling_Down,
        &compareByCouplingTest,
        &compareByCouplingTest_2,
        nullptr,
        &compareByFillingHighFill,
        &compareByCouplingBlast,
        &compareByCouplingBlast_Down,
    };
    return number >= 0 && number < static_cast<int>(std::size(orders)) ? orders[number] : nullptr;
}

const SolutionOrder* CompareFunc::solutionOrder(SortMethods_Solution number) {
    // Works like the table in shapeOrder, with null for 0 only. Several numbers share a ranking: 2
    // and 11 sort by falling `matchTotal`, and 6, 13 and 14 by falling `averageBlast`.
    static const SolutionOrder* const orders[] = {
        nullptr,
        &compareByMatchAscending,
        &compareByMatchDescending,
        &compareByModeAscending,
        &compareByModeDescending,
        &compareByBestCoupInfo,
        &compareByAverageCoupInfo,
        &compareTrap_0,
        &compareTrap_1,
        &compareTrap_2,
        &compareTrap_3,
        &compareTrap_4,
        &compareByTrapHardInfo,
        &compareTrap_Coup,
        &compareByAverageCoupInfo,
    };
    return number >= 0 && number < static_cast<int>(std::size(orders)) ? orders[number] : nullptr;
}
