#pragma once
// Shapes, boards from games under way, and triples of the shapes. They are the same in every run.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using Shapes = std::vector<Reshape>;
using Triple = std::vector<int>;  // indices of three shapes in `shapes()`

const Shapes& shapes();
const std::vector<BoardGrid>& boards();  // each board is from a later stage of a game than the one before
const std::vector<Triple>& triples();
