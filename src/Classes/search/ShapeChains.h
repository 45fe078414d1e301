#pragma once

#include <atomic>
#include <functional>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// The four kinds of chains, named after what the first and the second shape do: clear a line, or only fit. In
// ClearClear and ClearFit, the second and the third shape have no place on the board at the start. In
// FitClear, only the third has none.
enum class ChainKind : int { ClearClear, ClearFit, FitClear, FitFit };
using DeathCondition_type = ChainKind;
using DyingCondition_type = ChainKind;

// Finds the triples for the death, dying and trap searches by chains of placements: a first shape is placed
// on the board and then a second. The triple is found if the third shape now has no place left, or a single
// one.
struct ShapeChains {
    ChainKind kind;
    bool lastFits;  // true: the third shape has exactly one place at its turn; false: it has none

    // Returns whether the search wants this triple, and may write further results to `triple`. The answer
    // must not depend on the order of the three shapes, because it is used for all orders.
    using Judge = std::function<bool(AlgoSolution& triple)>;

    // Returns the triples that `judge` wants, in the order in which they are found: at most `limit`, and only
    // those found before `stopFlag` is set. A triple may name one candidate twice. Until the list holds 5000
    // triples, a triple is listed once for every pair of placements that leads to it. `infos` then holds the
    // analysis of the board.
    std::vector<AlgoSolution> find(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag,
                                   size_t limit, const Judge& judge) const;
};
