#pragma once
// Shapes, boards from games under way, and triples of the shapes. They are the same in every run.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using Shapes = std::vector<Reshape>;
using Triple = std::vector<int>;  // indices of three shapes in `shapes()`

const Shapes& shapes();
// Returns the last boards of several games, from the shortest game to the longest.
const std::vector<BoardGrid>& boards();
const std::vector<Triple>& triples();
