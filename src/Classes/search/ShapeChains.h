#pragma once
// The chains of placements in which the death, dying and trap searches look for their triples: a first shape
// is placed, a second on the board that results, and then the third has no place left, or a single one.

#include <atomic>
#include <functional>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// The four kinds of chains, by what the first two shapes do. Where the first clears a line, the others fit
// nowhere before; where only the second does, the third fits nowhere before.
enum class ChainKind : int { ClearClear, ClearFit, FitClear, FitFit };
using DeathCondition_type = ChainKind;
using DyingCondition_type = ChainKind;

struct ShapeChains {
    ChainKind kind;
    bool lastFits;  // the third shape has exactly one place in the end, rather than none

    // Says whether a triple is wanted, and may add to its record. The answer must not depend on the order of
    // the three: it is remembered for all orders.
    using Judge = std::function<bool(AlgoSolution& triple)>;

    // The wanted triples in the order of the search, at most `limit`, or those found before `stopFlag` was
    // set. A triple stands in the list once for every pair of placements that leads to it, and may name one
    // candidate twice. Leaves the analyses of this board in `infos`.
    std::vector<AlgoSolution> find(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag,
                                   size_t limit, const Judge& judge) const;
};
