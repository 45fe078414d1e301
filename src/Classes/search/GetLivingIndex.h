#pragma once
// Chooses one of the safe triples of shapes that it finds within its budget, at random. The solution names no
// placements.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/LivingTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"

using LivingCondition_type = int;

class GetLivingIndex : public LivingTest, public ResultTest, CollectingSearch {
public:
    AlgoSolution getLivingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

    // Any of the records, of which there is at least one.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records);

private:
    void processLivingCondition(LivingCondition_type condition, BoardGrid board, Shapes shapes, Infos infos);
    Condition livingCondition_1;  // the largest shapes first
    Condition livingCondition_2;  // the smallest
};
