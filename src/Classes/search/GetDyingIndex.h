#pragma once

#include "Classes/search/ChainConditions.h"
#include "Classes/search/DyingTest.h"
#include "Classes/search/ResultTest.h"

// Chooses three shapes for a narrow escape: all ways to place them end on the same board. Four searches run
// at once, and the first find is the answer.
class GetDyingIndex : public DyingTest, public ResultTest, public DyingConditions<FirstFindSearch> {
public:
    // Returns three shapes whose placements all end on the same board, and where to place them. Returns the
    // empty solution when the search finds none.
    AlgoSolution getDyingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
