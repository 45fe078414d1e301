#pragma once
// The orderings by which searches rank candidates and solutions. Each tells whether the entry at `a` comes
// before the entry at `b`; searches name them by number.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using SortMethods = int;           // an ordering of candidates; 0 is a shuffle
using SortMethods_Solution = int;  // an ordering of solutions; 0 is a shuffle

struct CompareFunc {
    using Infos = std::vector<MatchInfo>;
    using Solutions = std::vector<AlgoSolution>;
    using ShapeOrder = bool (*)(int a, int b, const Infos&);
    using SolutionOrder = bool (*)(int a, int b, const Solutions&);

    // The ordering of that number, or null when there is none.
    static ShapeOrder shapeOrder(SortMethods number);
    static SolutionOrder solutionOrder(SortMethods_Solution number);

    static bool compareByMatchMap(int a, int b, const Infos& infos);
    static bool compareByMatchRate(int a, int b, const Infos& infos);
    static bool compareByMatchCounts(int a, int b, const Infos& infos);
    static bool compareByReshapeCounts(int a, int b, const Infos& infos);
    static bool compareByReshapeCountsDown(int a, int b, const Infos& infos);
    static bool compareByReshapeArea(int a, int b, const Infos& infos);
    static bool compareByReshapeAreaDown(int a, int b, const Infos& infos);
    static bool compareByHitMap(int a, int b, const Infos& infos);
    static bool compareByHitRate(int a, int b, const Infos& infos);
    static bool compareByHitCounts(int a, int b, const Infos& infos);
    static bool compareByMatchAndHitCounts(int a, int b, const Infos& infos);
    static bool compareComboCondition(int a, int b, const Infos& infos);
    static bool compareComboIteraCondition(int a, int b, const Infos& infos);
    static bool compareNoHitHighMatchCondition(int a, int b, const Infos& infos);
    static bool compareNoHitLowMatchCondition(int a, int b, const Infos& infos);
    static bool compareNoHitIteraCondition(int a, int b, const Infos& infos);
    static bool compareNoHitLargeShapeCondition(int a, int b, const Infos& infos);
    static bool compareDyingCondition(int a, int b, const Infos& infos);
    static bool compareDyingConditionMatchPointDown(int a, int b, const Infos& infos);
    static bool compareByCoupling(int a, int b, const Infos& infos);
    static bool compareByCoupling_Down(int a, int b, const Infos& infos);
    static bool compareByCouplingTest(int a, int b, const Infos& infos);
    static bool compareByCouplingTest_2(int a, int b, const Infos& infos);
    static bool compareByFillingHighFill(int a, int b, const Infos& infos);
    static bool compareByCouplingBlast(int a, int b, const Infos& infos);
    static bool compareByCouplingBlast_Down(int a, int b, const Infos& infos);

    static bool compareByMatchAscending(int a, int b, const Solutions& solutions);
    static bool compareByMatchDescending(int a, int b, const Solutions& solutions);
    static bool compareByModeAscending(int a, int b, const Solutions& solutions);
    static bool compareByModeDescending(int a, int b, const Solutions& solutions);
    static bool compareByBestCoupInfo(int a, int b, const Solutions& solutions);
    static bool compareByAverageCoupInfo(int a, int b, const Solutions& solutions);
    static bool compareTrap_0(int a, int b, const Solutions& solutions);
    static bool compareTrap_1(int a, int b, const Solutions& solutions);
    static bool compareTrap_2(int a, int b, const Solutions& solutions);
    static bool compareTrap_3(int a, int b, const Solutions& solutions);
    static bool compareTrap_4(int a, int b, const Solutions& solutions);
    static bool compareByTrapHardInfo(int a, int b, const Solutions& solutions);
    static bool compareTrap_Coup(int a, int b, const Solutions& solutions);
    static bool compareSurvive(int a, int b, const Solutions& solutions);
};
