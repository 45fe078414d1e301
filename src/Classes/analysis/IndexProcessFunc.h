#pragma once
// Index lists: positions in a list of candidates or of solutions, which are sorted, filtered and drawn from
// while the list itself stays as it is. Positions are not checked.

#include <functional>
#include <vector>

#include "Classes/analysis/CompareFunc.h"

struct IndexProcessFunc {
    using Condition = std::function<bool(MatchInfo&)>;

    // Returns 0, 1, 2 and so on, one number for each entry of the list.
    static std::vector<int> createShapeIndex(const std::vector<Reshape>& shapes);
    static std::vector<int> createVectorIndex(const std::vector<AlgoVec2>& points);
    static std::vector<int> createVectorIndex(const std::vector<AlgoSolution>& solutions);

    // Sorts the positions of candidates by the ordering with this number (see CompareFunc); 0 shuffles them.
    // Order 24 first calls couplingInfoProcess, which changes the records.
    static void sortShapeIndex(std::vector<int>& indices, std::vector<MatchInfo>& infos, SortMethods order);
    // Sorts the positions of solutions by the ordering with this number (see CompareFunc); 0 shuffles them.
    // Does nothing unless there is one index for each solution.
    static void sortSolutionIndex(std::vector<int>& indices, const std::vector<AlgoSolution>& solutions,
                                  SortMethods_Solution order);
    // Removes the placements that clear lines from `couplingRates`, `couplingCounts` and `matchCounts`.
    static void couplingInfoProcess(std::vector<MatchInfo>& infos);

    // Returns the positions of the three candidates that can clear the most lines at once.
    static std::vector<int> getSelectedThreeShapeIndex(const std::vector<Reshape>& shapes,
                                                       std::vector<MatchInfo> infos);

    // Replaces the outputs by the shapes and records at these positions, in the order of `indices`.
    static void getShapeByIndex(const std::vector<int>& indices, const std::vector<Reshape>& shapes,
                                const std::vector<MatchInfo>& infos, std::vector<Reshape>& outShapes,
                                std::vector<MatchInfo>& outInfos);
    // Appends the shapes and the records for which `condition` returns true.
    static void getShapeByCondition(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                                    std::vector<Reshape>& outShapes, std::vector<MatchInfo>& outInfos,
                                    const Condition& condition);
    // Appends to `out` the positions whose record meets the condition.
    static void getIndexByCondition(const std::vector<int>& indices, std::vector<int>& out,
                                    std::vector<MatchInfo>& infos, const Condition& condition);

    static void reverseIndex(std::vector<int>& indices);
    static void shuffleIndex(std::vector<int>& indices);
    // Puts the three shapes of a solution in a random order, and `algoPoints` in the same order, but not
    // `points`.
    static void shuffleSolution(AlgoSolution& solution);

    static std::vector<double> normalizeProbability(const std::vector<int>& weights);
    // Returns a position drawn by weight. Calls with the same weights within one second return the same one.
    static int selectRandomIndex(const std::vector<double>& weights);
    // Returns a position drawn by weight, or 0 when the weights add up to 0 or less.
    static int selectRandomIndex(const std::vector<int>& weights);
};
