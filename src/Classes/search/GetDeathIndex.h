#pragma once

#include "Classes/analysis/DeathTest.h"
#include "Classes/search/ChainConditions.h"
#include "Classes/search/ResultTest.h"

// Chooses three shapes that end the game: two of them can be placed, but never all three. Four searches run
// at once, and the first find is the answer.
class GetDeathIndex : public ResultTest, public virtual DeathTest, public DeathConditions<FirstFindSearch> {
public:
    // Returns three shapes that end the game, or the empty solution if none were found. The solution names no
    // placements.
    AlgoSolution getDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
