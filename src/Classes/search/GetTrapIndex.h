#pragma once

#include "Classes/search/ChainConditions.h"
#include "Classes/search/DyingTest.h"
#include "Classes/search/ResultTest.h"

// Chooses three shapes for a trap: all ways to place them end on the same board. Four searches gather such
// triples until the time budget is used up. Then `hardLevel` decides which of them is chosen.
class GetTrapIndex : public DyingTest, public ResultTest, public DyingConditions<CollectingSearch> {
public:
    // Returns three shapes for a trap, or the empty solution if none were found. The solution names no
    // placements.
    AlgoSolution getTrapIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                              int hardLevel);

    // Sorts the records by the ordering that `hardLevel` selects, and returns the first one. The list must
    // not be empty.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
