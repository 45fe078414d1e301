#pragma once
// Three shapes chosen one after another, each the best by the rule of the search at its turn, and each placed
// on the board that the ones before it left.

#include <limits>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

// The position in matchPoints at which one measure of the placements is largest.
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

    // Otherwise the first by `order` is taken and goes to its best placement. Without a measure there is no
    // such choice, and the search fails.
    SortMethods order = 0;
    BestPlacement placement = nullptr;

    bool coupling = false;  // the orders need the coupling of every placement
    bool blast = false;     // and the blast scores
    bool clearsLines = true;

    // Passes over the shapes chosen before instead of the candidates chosen before: a candidate may then come
    // twice when others stand ahead of it.
    bool skipsChosenShapes = false;
};

// Three candidates with their placements, or the empty solution when one of them does not fit at its turn.
// With fewer than three candidates the best one comes again. `infos` is left with the last analysis.
AlgoSolution greedyTriple(BoardGrid board, const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                          const GreedyRule& rule);
