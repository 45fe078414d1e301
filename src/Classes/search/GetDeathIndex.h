#pragma once
// Deals the end of the game: two of the three shapes can be placed, but never all three. Four ways of looking
// for such shapes run at once, and the first find is the answer.

#include "Classes/analysis/DeathTest.h"
#include "Classes/search/ChainConditions.h"
#include "Classes/search/ResultTest.h"

class GetDeathIndex : public ResultTest, public virtual DeathTest, public DeathConditions<FirstFindSearch> {
public:
    // The answer names no placements.
    AlgoSolution getDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
