#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchStop.h"

using ComboCondition_type = int;

// Chooses three shapes for a combo. If possible, at least one of them completes a line when they are placed
// in turn.
class GetComboIndex : public virtual SearchStop {
public:
    // Returns three shapes of which the third completes a line: calls comboBlast with level 0.
    AlgoSolution getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos) const;
    // Runs the search that the condition names: 0 is comboBase, 1 comboBlast at level 0 and 2 comboItera.
    // Anything else gives the empty solution.
    AlgoSolution getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, ComboCondition_type condition) const;

    // Calls the functions comboStep_1 to comboStep_3 in turn until one of them finds three shapes. Level 2
    // begins with comboStep_1, level 1 with comboStep_2 and level 0 with comboStep_3.
    AlgoSolution comboBlast(const BoardGrid& board, const std::vector<Reshape>& shapes,
                            std::vector<MatchInfo>& infos, int level) const;

    // A search for three shapes of which one completes a line. In comboStep_1 this is the first shape, in
    // comboStep_2 the second, in comboStep_3 the third.
    using Step = AlgoSolution(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos) const;
    Step comboStep_1, comboStep_2, comboStep_3;

    // A search that chooses and places one shape after another. It prefers shapes that complete lines.
    // comboItera is the same as comboBase.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy comboBase, comboItera;
};
