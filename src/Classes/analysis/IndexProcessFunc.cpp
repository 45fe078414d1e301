/*
 * Works on lists of positions, so that candidates and solutions can be sorted, shuffled and
 * filtered without moving the records themselves. Sorting takes its keys from the orderings in
 * `CompareFunc`, while shuffles and draws with integer weights use the engine's random source. A
 * position refers to the record list it was made for, so it loses its meaning once that list is
 * reordered.
 */
#include "Classes/analysis/IndexProcessFunc.h"

#include <algorithm>
#include <array>
#include <ctime>
#include <numeric>
#include <random>

#include "engine/base/Random.h"

namespace {

std::vector<int> countedTo(size_t count) {
    std::vector<int> indices(count);
    std::iota(indices.begin(), indices.end(), 0);
    return indices;
}

template <class Record>
void sortByKeys(std::vector<int>& indices, const std::vector<Record>& records,
                const RecordOrder<Record>* order) {
    // A number without an ordering leaves the indices as they are.
    if (!order) return;
    std::vector<OrderKeys> keys(records.size());
    // Keys are stored under the record's number, not its place in `indices`, because the sort
    // compares record numbers. Entries with equal keys may end up in any order, since std::sort is
    // not stable.
    for (const int i : indices) keys[i] = order->keysOf(records[i]);
    std::sort(indices.begin(), indices.end(), [&](int a, int b) { return keys[a].before(keys[b]); });
}

}  // namespace

std::vector<int> IndexProcessFunc::createShapeIndex(const std::vector<Reshape>& shapes) {
    return countedTo(shapes.size());
}

std::vector<int> IndexProcessFunc::createVectorIndex(const std::vector<AlgoVec2>& points) {
    return countedTo(points.size());
}

std::vector<int> IndexProcessFunc::createVectorIndex(const std::vector<AlgoSolution>& solutions) {
    return countedTo(solutions.size());
}

void IndexProcessFunc::sortShapeIndex(std::vector<int>& indices, std::vector<MatchInfo>& infos,
                                      SortMethods order) {
    constexpr SortMethods couplingWithoutHits = 24;
    if (order == 0) return shuffleIndex(indices);
    // Must run before the keys are computed. It changes the caller's `infos`, not a copy.
    if (order == couplingWithoutHits) couplingInfoProcess(infos);
    sortByKeys(indices, infos, CompareFunc::shapeOrder(order));
}

void IndexProcessFunc::sortSolutionIndex(std::vector<int>& indices,
                                         const std::vector<AlgoSolution>& solutions,
                                         SortMethods_Solution order) {
    // A list that does not have one index per solution stays unchanged, even when a shuffle is
    // asked for.
    if (indices.size() != solutions.size()) return;
    if (order == 0) return shuffleIndex(indices);
    sortByKeys(indices, solutions, CompareFunc::solutionOrder(order));
}

// Removes the coupling values and match counts of the placements that clear lines. `matchPoints`
// keeps all its entries, so afterwards these lists no longer line up with it, and a second call on
// the same records would remove further entries.
void IndexProcessFunc::couplingInfoProcess(std::vector<MatchInfo>& infos) {
    const auto remove = [](auto& list, size_t position) {
        if (position < list.size()) list.erase(list.begin() + static_cast<std::ptrdiff_t>(position));
    };
    for (MatchInfo& info : infos) {
        size_t removed = 0;
        for (const AlgoVec2 hit : info.hitPoints) {
            const auto match = std::find(info.matchPoints.begin(), info.matchPoints.end(), hit);
            if (match == info.matchPoints.end()) continue;
            // Earlier removals have moved the later entries forward. For hits at positions 1 and
            // 3, entry 1 goes first, then entry 3 - 1 = 2. This needs the hits in the same order
            // as `matchPoints`, which is how `HitWork` lists them.
            const size_t position = match - info.matchPoints.begin() - removed++;
            if (position >= info.couplingRates.size()) continue;
            remove(info.couplingRates, position);
            remove(info.couplingCounts, position);
            remove(info.matchCounts, position);
        }
    }
}

// Takes `infos` by value because sorting needs a list it may change. Fewer than three shapes are
// all returned.
std::vector<int> IndexProcessFunc::getSelectedThreeShapeIndex(const std::vector<Reshape>& shapes,
                                                              std::vector<MatchInfo> infos) {
    constexpr SortMethods byHitCounts = 10;
    std::vector<int> indices = createShapeIndex(shapes);
    sortShapeIndex(indices, infos, byHitCounts);
    if (indices.size() > 3) indices.resize(3);
    return indices;
}

void IndexProcessFunc::getShapeByIndex(const std::vector<int>& indices, const std::vector<Reshape>& shapes,
                                       const std::vector<MatchInfo>& infos, std::vector<Reshape>& outShapes,
                                       std::vector<MatchInfo>& outInfos) {
    // The output lists are emptied first, so they must not be the lists that are read below.
    outShapes.clear();
    outInfos.clear();
    for (const int i : indices) {
        outShapes.push_back(shapes[i]);
        outInfos.push_back(infos[i]);
    }
}

// Appends to the output lists, unlike getShapeByIndex. `shapes` needs an entry for each one in
// `infos`.
void IndexProcessFunc::getShapeByCondition(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                                           std::vector<Reshape>& outShapes, std::vector<MatchInfo>& outInfos,
                                           const Condition& condition) {
    for (size_t i = 0; i < infos.size(); ++i) {
        if (!condition(infos[i])) continue;
        outShapes.push_back(shapes[i]);
        outInfos.push_back(infos[i]);
    }
}

void IndexProcessFunc::getIndexByCondition(const std::vector<int>& indices, std::vector<int>& out,
                                           std::vector<MatchInfo>& infos, const Condition& condition) {
    // `out` must be a different list from `indices`, because growing a list while looping over it
    // invalidates the loop. The order of the indices is kept.
    for (const int i : indices)
        if (condition(infos[i])) out.push_back(i);
}

void IndexProcessFunc::reverseIndex(std::vector<int>& indices) {
    std::reverse(indices.begin(), indices.end());
}

void IndexProcessFunc::shuffleIndex(std::vector<int>& indices) {
    std::shuffle(indices.begin(), indices.end(), engine::Random::engine());
}

// Applies one random order to both lists, so each shape keeps its cell. With the order 2, 0, 1 the
// indices {7, 4, 9} become {9, 7, 4}. Entries after the third are dropped, and the cells are left
// empty unless there were exactly three.
void IndexProcessFunc::shuffleSolution(AlgoSolution& solution) {
    if (solution.indices.size() < 3) return;
    std::vector<int> order{0, 1, 2};
    shuffleIndex(order);
    const AlgoSolution before = solution;
    solution.indices.clear();
    solution.algoPoints.clear();
    for (const int i : order) {
        solution.indices.push_back(before.indices[i]);
        if (before.algoPoints.size() == 3) solution.algoPoints.push_back(before.algoPoints[i]);
    }
}

std::vector<double> IndexProcessFunc::normalizeProbability(const std::vector<int>& weights) {
    // A double, so that the division below keeps fractions: {1, 1, 2} gives 0.25, 0.25 and 0.5.
    // Weights that are all 0 give NaN, for which selectRandomIndex returns 0.
    const double sum = std::accumulate(weights.begin(), weights.end(), 0);
    std::vector<double> shares;
    for (const int weight : weights) shares.push_back(weight / sum);
    return shares;
}

int IndexProcessFunc::selectRandomIndex(const std::vector<double>& weights) {
    if (!(std::accumulate(weights.begin(), weights.end(), 0.0) > 0)) return 0;  // also for NaN
    std::mt19937 twister(static_cast<uint32_t>(std::time(nullptr)));
    return std::discrete_distribution<int>(weights.begin(), weights.end())(twister);
}

int IndexProcessFunc::selectRandomIndex(const std::vector<int>& weights) {
    const int sum = std::accumulate(weights.begin(), weights.end(), 0);
    if (sum <= 0) return 0;
    int drawn = engine::Random::integer(1, sum);
    // Walks through the weights and takes each one off the drawn number until one covers the rest.
    // With weights {2, 0, 3}, a draw of 3 leaves 1 after the first, passes the 0 and stops at
    // position 2. The rest stays at least 1, so a weight of 0 is never chosen.
    for (size_t i = 0; i < weights.size(); ++i) {
        if (weights[i] >= drawn) return static_cast<int>(i);
        drawn -= weights[i];
    }
    return 0;
}
