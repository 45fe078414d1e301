#pragma once
// Deals the end of the game: three shapes that cannot all be placed in any order, of which at least the first
// fits. Four ways of looking for them run at once, and the first find is the answer.

#include "Classes/analysis/DeathTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"
#include "Classes/search/ShapeChains.h"

class GetDeathIndex : public ResultTest, public virtual DeathTest, FirstFindSearch {
public:
    // The answer names no placements.
    AlgoSolution getDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

    // One kind of chains each, on the copies of its own thread.
    Condition deathCondition_1, deathCondition_2, deathCondition_3, deathCondition_4;

private:
    void processDeathCondition(DeathCondition_type type, BoardGrid board, Shapes shapes, Infos infos);
    AlgoSolution findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                        bool& done, const StopFlag& stopFlag);
};
