#pragma once
// Three shapes chosen one after another, each the best by the rule of the search at its turn, and each placed
// on the board that the ones before it left.

#include <limits>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

// Returns the position in `matchPoints` of the placement that is best by one measure.
using BestPlacement = int (*)(const MatchInfo& info);
int bestByMatchCounts(const MatchInfo& info);
int bestByMatchRates(const MatchInfo& info);
int bestByCouplingRates(const MatchInfo& info);
int bestByBlastRests(const MatchInfo& info);

struct GreedyRule {
    static constexpr int NEVER = std::numeric_limits<int>::max();

    // The first candidate by `hitOrder` is taken if it can complete `hitLines` lines at once, and goes where
    // it completes most.
    SortMethods hitOrder = 0;
    int hitLines = NEVER;

    // If the first candidate by `hitOrder` completes fewer than `hitLines` lines, the first one by `order` is
    // taken instead and goes to its best place by `placement`. Without a `placement` the search fails.
    SortMethods order = 0;
    BestPlacement placement = nullptr;

    bool coupling = false;    // whether the orders need the coupling of every placement
    bool blast = false;       // whether the orders need the blast score of every placement
    bool clearsLines = true;  // whether full lines are cleared before the next shape

    // Skips candidates with the same shape as one chosen before, and not only that candidate itself. This
    // looks at the front of the order only: a candidate may come twice when others stand ahead of it.
    bool skipsChosenShapes = false;
};

// Returns three candidates with their placements, or the empty solution when one of them does not fit at its
// turn. With fewer than three candidates the best one comes again. `infos` holds the last analysis
// afterwards.
AlgoSolution greedyTriple(BoardGrid board, const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                          const GreedyRule& rule);
