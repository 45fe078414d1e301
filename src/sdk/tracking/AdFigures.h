#pragma once
// What ads have earned, as the company's servers read it.

#include <vector>

// Returns 24 numbers about shown ads and what they have earned, in the order in which reports list them.
// Money is in thousandths.
std::vector<int> adFigures();
