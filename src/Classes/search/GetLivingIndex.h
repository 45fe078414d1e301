#pragma once
// Chooses one of the safe triples of shapes that it finds within its budget, at random. The solution names no
// placements.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/LivingTest.h"
#include "Classes/search/ResultTest.h"
#include "Classes/search/SearchFrame.h"

using LivingCondition_type = int;

class GetLivingIndex : public LivingTest, private ResultTest, private CollectingSearch {
public:
    AlgoSolution getLivingIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);

private:
    void processLivingCondition(LivingCondition_type condition, BoardGrid board, std::vector<Reshape> shapes,
                                std::vector<MatchInfo> infos);

    // The largest shapes first, and the smallest.
    std::vector<AlgoSolution> livingCondition_1(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                                std::vector<MatchInfo>& infos, bool& done,
                                                const std::atomic<bool>& stopFlag);
    std::vector<AlgoSolution> livingCondition_2(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                                std::vector<MatchInfo>& infos, bool& done,
                                                const std::atomic<bool>& stopFlag);
};
