#pragma once
// The chains of placements in which the death, dying and trap searches look for their triples: a first shape
// is placed, a second on the board that results, and then the third has no place left, or a single one.

#include <atomic>
#include <functional>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// The four kinds of chains, named after what the first and the second shape do: clear a line, or only fit.
// Where the first clears a line, the two others fit nowhere before. Where only the second does, the third
// fits nowhere before.
enum class ChainKind : int { ClearClear, ClearFit, FitClear, FitFit };
using DeathCondition_type = ChainKind;
using DyingCondition_type = ChainKind;

struct ShapeChains {
    ChainKind kind;
    bool lastFits;  // true: the third shape has exactly one place in the end; false: it has none

    // Returns whether a triple is wanted, and may add to its record. The answer must not depend on the order
    // of the three shapes: it is remembered for all orders.
    using Judge = std::function<bool(AlgoSolution& triple)>;

    // Returns the wanted triples in the order in which they are found: at most `limit`, and only those found
    // before `stopFlag` is set. A triple comes once for every pair of placements that leads to it, until the
    // list holds 5000, and may name one candidate twice. `infos` holds the analyses of this board afterwards.
    std::vector<AlgoSolution> find(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag,
                                   size_t limit, const Judge& judge) const;
};
