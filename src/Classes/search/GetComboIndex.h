#pragma once
// Chooses three shapes of which exactly one completes a line when they are placed in turn.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchStop.h"

using ComboCondition_type = int;

class GetComboIndex : public virtual SearchStop {
public:
    // Without a condition: comboBlast at level 0.
    AlgoSolution getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos) const;
    // Runs the search that the condition names: 0 is comboBase, 1 comboBlast at level 0 and 2 comboItera.
    // Anything else gives the empty solution.
    AlgoSolution getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, ComboCondition_type condition) const;

    // Tries steps until one finds a triple: comboStep_3 at level 0, from comboStep_2 on at level 1, and from
    // comboStep_1 on at level 2.
    AlgoSolution comboBlast(const BoardGrid& board, const std::vector<Reshape>& shapes,
                            std::vector<MatchInfo>& infos, int level) const;

    // A search for three shapes of which one completes a line: in comboStep_1 the first, in comboStep_2 the
    // second, in comboStep_3 the third.
    using Step = AlgoSolution(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos) const;
    Step comboStep_1, comboStep_2, comboStep_3;

    // A search that places one shape after another, always one that completes lines if there is one.
    // comboItera is the same as comboBase.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy comboBase, comboItera;
};
