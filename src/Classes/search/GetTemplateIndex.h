#pragma once
// The plain deal: three shapes drawn at random by their weights. Only the first must fit the board.

#include "Classes/analysis/BoardRecords.h"

struct GetTemplateIndex {
    // Draws three shapes. With a `distinctCount` of 2 the second shape differs from the first, with 3 or more
    // the third from both as well, as far as there are others that have a weight. `equalWeights` gives every
    // shape the same chance. With `firstMustFit` the first shape fits the board, and the solution is empty
    // when none does; `infos` holds the analyses afterwards.
    static AlgoSolution templateBase(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, bool firstMustFit, int distinctCount,
                                     bool equalWeights);
};
