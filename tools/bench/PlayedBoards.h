#pragma once
// Shapes, boards as they stand in games, and triples of the shapes: the same in every run.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

using Shapes = std::vector<Reshape>;
using Triple = std::vector<int>;  // positions in `shapes`

const Shapes& shapes();
const std::vector<BoardGrid>& boards();  // each later in its game than the one before
const std::vector<Triple>& triples();
