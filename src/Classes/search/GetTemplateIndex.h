#pragma once

#include "Classes/analysis/BoardRecords.h"

// Chooses three shapes at random. The larger a shape's weight, the more likely it is chosen.
struct GetTemplateIndex {
    // Chooses three shapes at random: by their weights, or with equal chances if `equalWeights` is set. With
    // a `distinctCount` of 2 the second shape differs from the first, with 3 or more all three differ, unless
    // no other shape with a weight is left. With `firstMustFit` the first shape fits on the board, and
    // `infos` receives the analysis of the board; if no shape fits, the solution is empty.
    static AlgoSolution templateBase(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, bool firstMustFit, int distinctCount,
                                     bool equalWeights);
};
