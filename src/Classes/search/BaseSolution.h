#pragma once
// What a request for new shapes hands to the board analysis and its searches.

#include <vector>

#include "engine/base/Vec2.h"

struct BaseSolution {
    std::vector<std::vector<int>> board;  // rows of cells, -1 for an empty one

    // Owned by whoever asks; both must outlive the request.
    const std::vector<std::vector<engine::Vec2>>* candidateCells = nullptr;  // one list of cells a shape
    const std::vector<int>* candidateWeights = nullptr;                      // one weight a shape
};
