/*
 * Checks the numbered orders by which candidates and solutions are sorted. Candidate orders are
 * called directly on a pair of infos, in both directions. Solution orders go through the index
 * sort and are judged by the totals in the sequence that comes out.
 */
#include "Classes/analysis/CompareFunc.h"

#include <gtest/gtest.h>

#include <functional>

#include "Classes/analysis/IndexProcessFunc.h"

namespace {

using Fill = std::function<void(MatchInfo&)>;

// Starts from a default info, so a case names just the fields its order looks at.
MatchInfo filled(const Fill& fill) {
    MatchInfo info;
    fill(info);
    return info;
}

AlgoSolution hard(int mode, int total) {
    AlgoSolution solution;
    solution.hardLevel.modeValue = mode;
    solution.hardLevel.matchTotal = total;
    return solution;
}

}  // namespace

TEST(CompareFunc, CandidateOrders) {
    const Fill nothing = [](MatchInfo&) {};
    // The inner lambdas here and below copy what they capture. They outlive the call that makes
    // them, so a reference to its parameter would dangle.
    const auto rates = [](std::vector<float> list) {
        return [=](MatchInfo& info) { info.matchRates = list; };
    };
    // Five placements, of which the given number clear one line each. With hits(3, 0) two quiet
    // placements remain, with hits(5, 1) none.
    const auto hits = [](int count, float rate) {
        return [=](MatchInfo& info) {
            info.matchPoints.resize(5);
            info.hitPoints.resize(count);
            info.hitCounts.resize(count, 1);
            info.matchRates = {rate};
        };
    };
    // No hit points are set, so all five placements are quiet.
    const auto coupled = [](float rate, int area) {
        return [=](MatchInfo& info) {
            info.matchPoints.resize(5);
            info.couplingRates = {rate};
            info.boxArea = area;
        };
    };
    // One placement for each entry, as both lists run in parallel. Orders 27 and 28 rank the same
    // two lists in opposite ways, which would show if they were mixed up.
    const auto blasts = [](std::vector<int> rests) {
        return [=](MatchInfo& info) {
            info.matchPoints.resize(rests.size());
            info.blastRests = rests;
        };
    };
    const struct {
        const char* what;
        int order;
        Fill first, second;
        bool apart;
    } cases[] = {
        {"equal best rates", 2, rates({0.5f, 0.75f}), rates({0.75f}), false},
        {"no rates last", 2, rates({0}), nothing, true},
        {"no rates either", 2, nothing, nothing, false},
        {"larger shape", 4, [](MatchInfo& info) { info.cellCount = 5; }, nothing, true},
        {"smaller shape", 5, nothing, [](MatchInfo& info) { info.cellCount = 5; }, true},
        {"few line clears", 13, hits(1, 0), hits(3, 0), true},
        {"but not none", 13, hits(3, 0), hits(0, 0), true},
        {"low rate", 16, hits(0, 0.25f), hits(0, 0.5f), true},
        {"no placements before a low rate", 16, nothing, hits(0, 0.25f), true},
        {"quiet beats low rate", 17, hits(2, 0.5f), hits(3, 0), true},
        {"no placements last", 17, hits(5, 1), nothing, true},
        {"coupling of quiet shapes", 26, coupled(0.5f, 1), coupled(0.25f, 9), true},
        {"then the box", 26, coupled(0.5f, 9), coupled(0.5f, 4), true},
        {"quiet before clearing", 26, coupled(0, 1), hits(1, 0), true},
        {"best blast", 27, blasts({200, 240}), blasts({230, 230}), true},
        {"worst blast", 28, blasts({230, 230}), blasts({200, 240}), true},
    };
    for (const auto& [what, number, first, second, apart] : cases) {
        const ShapeOrder* order = CompareFunc::shapeOrder(number);
        ASSERT_TRUE(order) << what;
        const std::vector<MatchInfo> infos{filled(first), filled(second)};
        // For a tie both directions must be false, and for a strict order only one may be true. A
        // sort relies on that.
        EXPECT_EQ((*order)(0, 1, infos), apart) << what;
        EXPECT_FALSE((*order)(1, 0, infos)) << what;
    }
}

TEST(CompareFunc, SolutionOrders) {
    // Each solution is hard(mode, total). Order 9 puts mode 3 first, then 1, then 9, with rising
    // totals inside mode 3. Order 10 goes by mode and then by falling totals, while order 11 looks
    // at falling totals alone.
    const struct {
        int order;
        std::vector<AlgoSolution> solutions;
        std::vector<int> totals;
    } cases[] = {
        {1, {hard(0, 3), hard(0, 1), hard(0, 2)}, {1, 2, 3}},
        {7, {hard(0, 3), hard(0, 1), hard(0, 2), hard(0, 1)}, {1, 1, 2, 3}},
        {8, {hard(0, 3), hard(0, 1), hard(0, 2), hard(0, 1)}, {2, 3, 1, 1}},
        {9, {hard(9, 1), hard(1, 2), hard(3, 5), hard(3, 4)}, {4, 5, 2, 1}},
        {10, {hard(2, 5), hard(1, 4), hard(1, 6)}, {6, 4, 5}},
        {11, {hard(2, 5), hard(1, 4), hard(1, 6)}, {6, 5, 4}},
    };
    for (const auto& [order, solutions, expected] : cases) {
        std::vector<int> indices = IndexProcessFunc::createVectorIndex(solutions);
        IndexProcessFunc::sortSolutionIndex(indices, solutions, order);
        std::vector<int> totals;
        // Totals are compared instead of indices, so two solutions with the same total may come
        // out either way round.
        for (const int i : indices) totals.push_back(solutions[i].hardLevel.matchTotal);
        EXPECT_EQ(totals, expected) << order;
    }
}
