#pragma once
// Which lines of a classic board are complete.

#include "Classes/classic/base/CBoard.h"
#include "Classes/classic/base/EraseLines.h"

using EraseObj = EraseLine;
using FullLines = EraseLines<EraseObj>;  // the lines name only cells with a tile

// Once some cells are filled. They may hold tiles already.
FullLines findFullLines(const CBoard& board, const std::vector<engine::Vec2>& filled);
