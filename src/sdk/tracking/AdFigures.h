#pragma once

#include <vector>

// Returns 24 numbers about shown ads and what they have earned, in the order in which reports list them.
// Earnings are multiplied by 1000, because all numbers are whole.
std::vector<int> adFigures();
