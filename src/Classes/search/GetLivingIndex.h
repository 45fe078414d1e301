#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/LivingTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"

using LivingCondition_type = int;

// Chooses three safe shapes: all of them fit, wherever the player puts them. Gathers such triples until the
// time budget is used up and takes a random one. The solution names no placements.
class GetLivingIndex : public LivingTest, public ResultTest, CollectingSearch {
public:
    AlgoSolution getLivingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

    // Returns a random one of the records. The list must not be empty.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records);

private:
    void processLivingCondition(LivingCondition_type condition, BoardGrid board, Shapes shapes, Infos infos);
    Condition livingCondition_1;  // tries the largest shapes first
    Condition livingCondition_2;  // tries the smallest shapes first
};
