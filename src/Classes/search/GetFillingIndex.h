#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchFrame.h"

using FillingCondition_type = int;

// Chooses three shapes that fill the board as snugly as possible.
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
    // Runs fillingCoupling, which returns three shapes that fit their surroundings tightly.
    AlgoSolution getFillingIndex(const BoardGrid& board, const Shapes& shapes, Infos& infos);

    // A search that chooses and places one shape after another, always the one that fills the board best. The
    // searches measure this by how much of the shape's outline is touched, by the coupling, or by the blast
    // score of the board with the shape on it. Only fillingCoupling and fillingBlast clear full lines before
    // the next shape.
    using Greedy = AlgoSolution(BoardGrid board, const Shapes& shapes, Infos& infos);
    static Greedy fillingMatchRate, fillingCoupling, fillingCouplingIndepend, fillingCouplingLowSkill,
        fillingCoupNoHit, fillingBlast, fillingBlastNoHit, fillingBlastIndepend, fillingBlastLowSkill;

    // Tries triples until the time budget is used up. Returns the triple that leaves the most ragged boards:
    // their mean blast score is the largest. The solution names no placements.
    AlgoSolution getFillingIndex_LowSkill(const BoardGrid& board, const Shapes& shapes, const Infos& infos);
    AlgoSolution getFillingIndex_LowSkillIndepend(const BoardGrid& board, const Shapes& shapes,
                                                  const Infos& infos);

    // Both searches try all triples, or those that they reach before `stopFlag` is set. They return a record
    // for each of these triples. To save memory, only the records with the largest mean blast score keep the
    // lists of boards on which their triples can end. Only fillingLowSkill clears full lines before the next
    // shape.
    Condition fillingLowSkill, fillingLowSkillIndepend;

    // Returns a record with the largest mean blast score. The list must not be empty.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records);

private:
    AlgoSolution getLowSkillIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                                  FillingCondition_type condition);
    void processFillingCondition(FillingCondition_type condition, BoardGrid board, Shapes shapes,
                                 Infos infos);
};
