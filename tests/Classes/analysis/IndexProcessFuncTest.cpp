/*
 * Checks the helpers that work on lists of indices: finding the largest entry, sorting, drawing by
 * weight, shuffling a solution, and gathering candidates. Many cases deal with input that gives
 * nothing to choose from, such as empty lists, zero weights or lists of unequal length, where the
 * helpers fall back to index 0 or leave the list alone.
 */
#include "Classes/analysis/IndexProcessFunc.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "Classes/analysis/Boards.h"
#include "Classes/analysis/IndexMaxFunc.h"

using Indices = std::vector<int>;

TEST(IndexMaxFunc, NothingBelowZeroIsALargestEntry) {
    // The search starts from 0 at index 0 and takes larger entries only. Index 0 can therefore
    // mean that nothing was found, and the first of several equal entries wins.
    EXPECT_EQ(IndexMaxFunc::maxIntMemberIndex({-3, -1}), 0);
    EXPECT_EQ(IndexMaxFunc::maxIntMemberIndex({0, 5, 5}), 1);
    EXPECT_EQ(IndexMaxFunc::maxIntMember({-4}), 0);
    EXPECT_EQ(IndexMaxFunc::maxIntMember({}), 0);
    EXPECT_EQ(IndexMaxFunc::maxFloatMember({0.25f, 0.5f}), 0.5f);
    EXPECT_EQ(IndexMaxFunc::maxFloatMemberIndex({-0.5f, -0.25f}), 0);
    EXPECT_EQ(IndexMaxFunc::maxSizeMemberIndex({{}, {{1, 1}}, {{2, 2}}}), 1);
    EXPECT_EQ(IndexMaxFunc::maxSizeMember({{}, {{1, 1}}}), 1);
}

TEST(IndexProcessFunc, OrderTwentyFourLeavesLineClearsOut) {
    std::vector<MatchInfo> infos(1);
    infos[0].matchPoints = {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}};
    infos[0].hitPoints = {{1, 0}, {3, 0}};
    infos[0].couplingRates = {0, 1, 2, 3, 4};
    infos[0].couplingCounts = infos[0].matchCounts = {0, 1, 2, 3, 4};
    Indices none;
    // This order changes the infos and not the indices, so an empty list will do. Placements 1 and
    // 3 clear lines, and their entries go from all three lists at once, which keeps them parallel.
    IndexProcessFunc::sortShapeIndex(none, infos, 24);
    EXPECT_EQ(infos[0].couplingRates, (std::vector<float>{0, 2, 4}));
    EXPECT_EQ(infos[0].couplingCounts, (Indices{0, 2, 4}));
    EXPECT_EQ(infos[0].matchCounts, (Indices{0, 2, 4}));
}

TEST(IndexProcessFunc, ListsThatCannotBeSortedStayAsTheyAre) {
    std::vector<MatchInfo> infos(3);
    for (int i = 0; i < 3; ++i) infos[i].cellCount = i;
    Indices indices{2, 0, 1};
    // The cell counts differ, so a sort by size would be noticed.
    for (const int order : {12, 14, 25, 29, -1}) IndexProcessFunc::sortShapeIndex(indices, infos, order);
    // Three indices for four solutions: the sizes do not match and nothing is sorted.
    IndexProcessFunc::sortSolutionIndex(indices, std::vector<AlgoSolution>(4), 1);
    EXPECT_EQ(indices, (Indices{2, 0, 1}));
}

TEST(IndexProcessFunc, PicksByWeight) {
    std::map<int, int> drawn;
    for (int i = 0; i < 4000; ++i) ++drawn[IndexProcessFunc::selectRandomIndex(Indices{0, 3, 1})];
    EXPECT_EQ(drawn.count(0), 0u);
    // Weight 3 of 4 gives 3000 draws. The standard deviation is about 27, so a margin of 200 does
    // not fail by chance.
    EXPECT_NEAR(drawn[1], 3000, 200);
    EXPECT_EQ(IndexProcessFunc::selectRandomIndex(Indices{}), 0);
    EXPECT_EQ(IndexProcessFunc::selectRandomIndex(Indices{0, 0}), 0);
    EXPECT_EQ(IndexProcessFunc::selectRandomIndex(std::vector<double>{0, 0, 1}), 2);
    // The weights add up to zero, which again gives index 0.
    EXPECT_EQ(IndexProcessFunc::selectRandomIndex(std::vector<double>{-1, 1}), 0);
    EXPECT_EQ(IndexProcessFunc::normalizeProbability({1, 3}), (std::vector<double>{0.25, 0.75}));
}

TEST(IndexProcessFunc, ShapesOfASolutionKeepTheirPlacements) {
    AlgoSolution solution;
    solution.indices = {4, 7, 9};
    // Each x repeats the index of its shape, so a point that parts from its shape is noticed.
    solution.algoPoints = {{4, 0}, {7, 0}, {9, 0}};
    std::map<Indices, int> orders;
    for (int i = 0; i < 600; ++i) {
        IndexProcessFunc::shuffleSolution(solution);
        ++orders[solution.indices];
        for (int k = 0; k < 3; ++k) ASSERT_EQ(solution.algoPoints[k].x, solution.indices[k]);
    }
    EXPECT_EQ(orders.size(), 6u);

    solution.algoPoints.pop_back();
    // With two points for three shapes the pairs are unclear, and the points are dropped.
    IndexProcessFunc::shuffleSolution(solution);
    EXPECT_TRUE(solution.algoPoints.empty());
    solution.indices = {1, 2};
    IndexProcessFunc::shuffleSolution(solution);
    EXPECT_EQ(solution.indices, (Indices{1, 2}));
}

TEST(IndexProcessFunc, CandidatesAreGatheredInTheOrderOfTheList) {
    const std::vector<Reshape> candidates = drawnShapes({"#", "##", "###"});
    // The output lists start too long on purpose; they must shrink to the two candidates asked
    // for.
    std::vector<MatchInfo> infos(3), outInfos(7);
    std::vector<Reshape> outShapes(7);
    infos[0].hitCounts = {1};
    infos[2].hitCounts = {1, 3};
    IndexProcessFunc::getShapeByIndex({2, 0}, candidates, infos, outShapes, outInfos);
    ASSERT_EQ(outShapes.size(), 2u);
    EXPECT_EQ(outShapes[0].index, 2);
    EXPECT_EQ(outInfos[1].hitCounts, (Indices{1}));
    EXPECT_EQ(IndexProcessFunc::getSelectedThreeShapeIndex(candidates, infos), (Indices{2, 0, 1}));

    // Matches are added behind what the list already holds, in the order of the given indices and
    // not by number.
    Indices hitting{8};
    IndexProcessFunc::getIndexByCondition({2, 1, 0}, hitting, infos,
                                          [](MatchInfo& info) { return !info.hitCounts.empty(); });
    EXPECT_EQ(hitting, (Indices{8, 2, 0}));
}
