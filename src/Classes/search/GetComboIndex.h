#pragma once
// Chooses three shapes for a combo: at least one of them completes a line when they are placed in turn, if
// that can be found.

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

    // Tries one step after another until one finds a triple, up to comboStep_3. Level 0 begins with
    // comboStep_3, level 1 with comboStep_2 and level 2 with comboStep_1.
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
