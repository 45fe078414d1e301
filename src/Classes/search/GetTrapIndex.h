#pragma once
// Deals a trap: of the triples that can only lead to one board, gathered for the whole budget, the one that
// suits the hard level best. Four ways of looking for them run at once.

#include "Classes/search/DyingTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"
#include "Classes/search/ShapeChains.h"

class GetTrapIndex : public DyingTest, public ResultTest, CollectingSearch {
public:
    // The answer names no placements.
    AlgoSolution getTrapIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                              int hardLevel);

    // The record that ranks first at the hard level. There is at least one.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel);

    // One kind of chains each, on the copies of its own thread.
    Condition dyingCondition_1, dyingCondition_2, dyingCondition_3, dyingCondition_4;

private:
    void processDyingCondition(DyingCondition_type type, BoardGrid board, Shapes shapes, Infos infos);
    std::vector<AlgoSolution> findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes,
                                     Infos& infos, bool& done, const StopFlag& stopFlag);
};
