#pragma once
// Chooses three shapes of which exactly one completes a line when they are placed in turn.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchStop.h"

using ComboCondition_type = int;

class GetComboIndex : public virtual SearchStop {
public:
    // comboBlast at level 0.
    AlgoSolution getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos) const;
    // 0 is comboBase, 1 comboBlast at level 0 and 2 comboItera; anything else gives the empty solution.
    AlgoSolution getComboIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, ComboCondition_type condition) const;

    // Tries the steps from 3 - level to 3 until one finds a triple.
    AlgoSolution comboBlast(const BoardGrid& board, const std::vector<Reshape>& shapes,
                            std::vector<MatchInfo>& infos, int level) const;

    // The first, the second or the third shape completes the line.
    using Step = AlgoSolution(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos) const;
    Step comboStep_1, comboStep_2, comboStep_3;

    // Place one shape after another, always one that completes lines if there is one. Both are the same.
    using Greedy = AlgoSolution(BoardGrid board, const std::vector<Reshape>& shapes,
                                std::vector<MatchInfo>& infos);
    static Greedy comboBase, comboItera;
};
