#pragma once
// Draws three shapes at random, by their weights.

#include "Classes/analysis/BoardRecords.h"

struct GetTemplateIndex {
    // Draws three shapes by weight, or with equal chances if `equalWeights` is set.
    //
    // With a `distinctCount` of 2 the second shape differs from the first. With 3 or more, all three differ.
    // Both hold only while other shapes with a weight are left. With `firstMustFit` the first shape fits on
    // the board; if none fits, the solution is empty. `infos` then holds the analysis of the board.
    static AlgoSolution templateBase(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, bool firstMustFit, int distinctCount,
                                     bool equalWeights);
};
