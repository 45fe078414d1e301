#pragma once
// The plain deal: three shapes drawn at random by their weights. Only the first is asked to fit the board.

#include "Classes/analysis/BoardRecords.h"

struct GetTemplateIndex {
    // `distinctCount`: 2 makes the second shape differ from the first, 3 or more the third from both as well,
    // as far as there are others that have a weight. `equalWeights` gives every shape the same chance. With
    // `firstMustFit` the analyses of this board are left in `infos`.
    static AlgoSolution templateBase(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, bool firstMustFit, int distinctCount,
                                     bool equalWeights);
};
