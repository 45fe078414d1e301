#pragma once

#include <functional>
#include <vector>

#include "Classes/analysis/CompareFunc.h"

// Sorts and filters lists of positions, and picks positions at random. A position stands for an entry in a
// list of candidates or solutions, which is never reordered itself. The functions do not check whether a
// position is valid.
struct IndexProcessFunc {
    using Condition = std::function<bool(MatchInfo&)>;

    // Returns the positions of all shapes in the list: 0, 1, 2 and so on.
    static std::vector<int> createShapeIndex(const std::vector<Reshape>& shapes);
    static std::vector<int> createVectorIndex(const std::vector<AlgoVec2>& points);
    static std::vector<int> createVectorIndex(const std::vector<AlgoSolution>& solutions);

    // Sorts the positions of candidates. `order` is the number of an ordering in CompareFunc; 0 shuffles the
    // positions. Ordering 24 first calls couplingInfoProcess, which changes `infos`.
    static void sortShapeIndex(std::vector<int>& indices, std::vector<MatchInfo>& infos, SortMethods order);
    // Sorts the positions of solutions. `order` is the number of an ordering in CompareFunc; 0 shuffles the
    // positions. Does nothing unless both lists have the same length.
    static void sortSolutionIndex(std::vector<int>& indices, const std::vector<AlgoSolution>& solutions,
                                  SortMethods_Solution order);
    // Removes the entries of placements that clear lines. Only changes the lists `couplingRates`,
    // `couplingCounts` and `matchCounts`.
    static void couplingInfoProcess(std::vector<MatchInfo>& infos);

    // Returns the positions of the three candidates that can clear the most lines at once.
    static std::vector<int> getSelectedThreeShapeIndex(const std::vector<Reshape>& shapes,
                                                       std::vector<MatchInfo> infos);

    // Copies the shapes and the records at these positions to the output lists, in the order of `indices`.
    // Removes what the output lists held before.
    static void getShapeByIndex(const std::vector<int>& indices, const std::vector<Reshape>& shapes,
                                const std::vector<MatchInfo>& infos, std::vector<Reshape>& outShapes,
                                std::vector<MatchInfo>& outInfos);
    // Appends the shapes that meet the condition, and their records, to the output lists.
    static void getShapeByCondition(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                                    std::vector<Reshape>& outShapes, std::vector<MatchInfo>& outInfos,
                                    const Condition& condition);
    // Appends to `out` the positions whose records meet the condition.
    static void getIndexByCondition(const std::vector<int>& indices, std::vector<int>& out,
                                    std::vector<MatchInfo>& infos, const Condition& condition);

    static void reverseIndex(std::vector<int>& indices);
    static void shuffleIndex(std::vector<int>& indices);
    // Puts the three shapes of a solution in a random order. Reorders `indices` and `algoPoints`, but not
    // `points`.
    static void shuffleSolution(AlgoSolution& solution);

    static std::vector<double> normalizeProbability(const std::vector<int>& weights);
    // Returns a random index of `weights`; an index with a larger weight is more likely. Returns 0 when the
    // weights add up to 0 or less. Calls with the same weights within the same second all return the same
    // index.
    static int selectRandomIndex(const std::vector<double>& weights);
    // Returns a random index of `weights`; an index with a larger weight is more likely. Returns 0 when the
    // weights add up to 0 or less.
    static int selectRandomIndex(const std::vector<int>& weights);
};
