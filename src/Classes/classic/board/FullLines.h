#pragma once
// Which lines of a classic board are complete.

#include "Classes/classic/base/EraseLines.h"

using EraseObj = EraseLine;
using FullLines = EraseLines<EraseObj>;  // the lines name only cells with a tile
