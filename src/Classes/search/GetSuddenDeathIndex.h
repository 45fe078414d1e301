#pragma once
// Deals the end of the game like the death search, but gathers triples for the whole budget and takes the one
// that suits the hard level best.

#include "Classes/analysis/DeathTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"
#include "Classes/search/ShapeChains.h"

class GetSuddenDeathIndex : public virtual DeathTest, public ResultTest, CollectingSearch {
public:
    // The answer names no placements.
    AlgoSolution getSuddenDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                                     int hardLevel);

    // The record that ranks first at the hard level. There is at least one.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel);

    // One kind of chains each, on the copies of its own thread.
    Condition deathCondition_1, deathCondition_2, deathCondition_3, deathCondition_4;

private:
    void processDeathCondition(DeathCondition_type type, BoardGrid board, Shapes shapes, Infos infos);
    std::vector<AlgoSolution> findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes,
                                     Infos& infos, bool& done, const StopFlag& stopFlag);
};
