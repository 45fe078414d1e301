#pragma once
// Chooses three shapes one after another. Each is the best one by the rule of the search, and is placed on
// the board before the next one is chosen.

#include <limits>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

// Chooses the best placement by one measure. Returns its position in `matchPoints`.
using BestPlacement = int (*)(const MatchInfo& info);
int bestByMatchCounts(const MatchInfo& info);
int bestByMatchRates(const MatchInfo& info);
int bestByCouplingRates(const MatchInfo& info);
int bestByBlastRests(const MatchInfo& info);

struct GreedyRule {
    static constexpr int NEVER = std::numeric_limits<int>::max();

    // The search first sorts the candidates by this ordering. If the first candidate can complete `hitLines`
    // lines at once, it is taken and placed where it completes most lines.
    SortMethods hitOrder = 0;
    int hitLines = NEVER;

    // If the first candidate by `hitOrder` completes fewer than `hitLines` lines, the search sorts by this
    // ordering. It takes the first candidate and lets `placement` choose the position. Without a `placement`
    // the search fails.
    SortMethods order = 0;
    BestPlacement placement = nullptr;

    bool coupling = false;    // whether the orderings need the coupling of every placement
    bool blast = false;       // whether the orderings need the blast score of every placement
    bool clearsLines = true;  // whether full lines are cleared before the next shape

    // Whether a choice also skips candidates with the same shape as an earlier choice. If false, it only
    // skips the chosen candidates themselves.
    bool skipsChosenShapes = false;
};

// Returns three candidates with their placements, or the empty solution when one of them does not fit at its
// turn. If there are fewer than three candidates, the best one is chosen more than once. `infos` then holds
// the analysis of the board before the last shape.
AlgoSolution greedyTriple(BoardGrid board, const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                          const GreedyRule& rule);
