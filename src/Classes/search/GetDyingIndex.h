#pragma once
// Deals a narrow escape: three shapes that can only lead to one board, the last of them into a single place.
// Four ways of looking for them run at once, and the first find is the answer.

#include "Classes/search/DyingTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"
#include "Classes/search/ShapeChains.h"

class GetDyingIndex : public DyingTest, public ResultTest, FirstFindSearch {
public:
    // The answer names the only way to place the three, in its order.
    AlgoSolution getDyingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

    // One kind of chains each, on the copies of its own thread.
    Condition dyingCondition_1, dyingCondition_2, dyingCondition_3, dyingCondition_4;

private:
    void processDyingCondition(DyingCondition_type type, BoardGrid board, Shapes shapes, Infos infos);
    AlgoSolution findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                        bool& done, const StopFlag& stopFlag);
};
