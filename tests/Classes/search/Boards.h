#pragma once
// The searches are tested with the boards of the analysis.

#include "Classes/analysis/Boards.h"
