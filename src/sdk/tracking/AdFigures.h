#pragma once
// What ads have earned, as the company's servers read it.

#include <vector>

// 24 numbers in the order of the reports. Money is in thousandths.
std::vector<int> adFigures();
