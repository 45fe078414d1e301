#pragma once
// Chooses three shapes that fill the board as snugly as possible.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchFrame.h"

using FillingCondition_type = int;

class GetFillingIndex : CollectingSearch {
public:
    // Runs the search that the condition names:
    //   0 fillingMatchRate    1 fillingCoupling       2 fillingCoupNoHit        3 fillingBlast
    //   4 fillingBlastNoHit   5 fillingBlastIndepend  6 fillingCouplingIndepend
    //   11 getFillingIndex_LowSkill                   12 getFillingIndex_LowSkillIndepend
    //   13 fillingCouplingLowSkill                    14 fillingBlastLowSkill
    // Any other condition gives the empty solution.
    AlgoSolution getFillingIndex(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                 FillingCondition_type condition);
    // Without a condition: fillingCoupling.
    AlgoSolution getFillingIndex(const BoardGrid& board, const Shapes& shapes, Infos& infos);

    // A search that places one shape after another, always the best by one measure: how much of the outline
    // touches something, the coupling, or the blast score of the board with the shape on it. Only
    // fillingCoupling and fillingBlast clear full lines on the way.
    using Greedy = AlgoSolution(BoardGrid board, const Shapes& shapes, Infos& infos);
    static Greedy fillingMatchRate, fillingCoupling, fillingCouplingIndepend, fillingCouplingLowSkill,
        fillingCoupNoHit, fillingBlast, fillingBlastNoHit, fillingBlastIndepend, fillingBlastLowSkill;

    // Try triples for the whole budget and return the one that leaves the most ragged boards: their mean
    // blast score is the largest. The solution names no placements.
    AlgoSolution getFillingIndex_LowSkill(const BoardGrid& board, const Shapes& shapes, const Infos& infos);
    AlgoSolution getFillingIndex_LowSkillIndepend(const BoardGrid& board, const Shapes& shapes,
                                                  const Infos& infos);

    // Try triples until `stopFlag` is set, and return a record for each. Only the best record keeps its end
    // boards, for those of all would fill the memory.
    Condition fillingLowSkill, fillingLowSkillIndepend;

    // Returns the record with the largest mean blast score. The list must not be empty.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records);

private:
    AlgoSolution getLowSkillIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                                  FillingCondition_type condition);
    void processFillingCondition(FillingCondition_type condition, BoardGrid board, Shapes shapes,
                                 Infos infos);
};
