#pragma once
// Index lists: positions in a list of candidates or of solutions, which are sorted, filtered and drawn from
// while the list itself stays as it is. Positions are not checked.

#include <functional>
#include <vector>

#include "Classes/analysis/CompareFunc.h"

struct IndexProcessFunc {
    using Condition = std::function<bool(MatchInfo&)>;

    // 0, 1, 2 and so on, one for each entry.
    static std::vector<int> createShapeIndex(const std::vector<Reshape>& shapes);
    static std::vector<int> createVectorIndex(const std::vector<AlgoVec2>& points);
    static std::vector<int> createVectorIndex(const std::vector<AlgoSolution>& solutions);

    // Order 0 shuffles. Order 24 first runs couplingInfoProcess on the records.
    static void sortShapeIndex(std::vector<int>& indices, std::vector<MatchInfo>& infos, SortMethods order);
    // Does nothing unless there is one index for each solution.
    static void sortSolutionIndex(std::vector<int>& indices, const std::vector<AlgoSolution>& solutions,
                                  SortMethods_Solution order);
    // Drops the placements that clear lines from couplingRates, couplingCounts and matchCounts.
    static void couplingInfoProcess(std::vector<MatchInfo>& infos);

    // The three candidates that can clear most lines at once.
    static std::vector<int> getSelectedThreeShapeIndex(const std::vector<Reshape>& shapes,
                                                       std::vector<MatchInfo> infos);

    // Replaces the outputs by the entries that the index list names, in its order.
    static void getShapeByIndex(const std::vector<int>& indices, const std::vector<Reshape>& shapes,
                                const std::vector<MatchInfo>& infos, std::vector<Reshape>& outShapes,
                                std::vector<MatchInfo>& outInfos);
    // Append the entries, or the positions, whose record meets the condition.
    static void getShapeByCondition(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                                    std::vector<Reshape>& outShapes, std::vector<MatchInfo>& outInfos,
                                    const Condition& condition);
    static void getIndexByCondition(const std::vector<int>& indices, std::vector<int>& out,
                                    std::vector<MatchInfo>& infos, const Condition& condition);

    static void reverseIndex(std::vector<int>& indices);
    static void shuffleIndex(std::vector<int>& indices);
    // Puts the three shapes of a solution, and their placements with them, in a random order.
    static void shuffleSolution(AlgoSolution& solution);

    static std::vector<double> normalizeProbability(const std::vector<int>& weights);
    // A position, drawn by weight. Calls with the same double weights within a second draw the same one.
    static int selectRandomIndex(const std::vector<double>& weights);
    static int selectRandomIndex(const std::vector<int>& weights);
};
