/*
 * Reads a decimal number leniently: blanks before it and text after it are skipped.
 */
#include "Classes/shapes/WeightText.h"

#include <algorithm>
#include <cstdlib>

int readNumber(const std::string& text) {
    constexpr long most = 1'000'000;
    return static_cast<int>(std::clamp(std::strtol(text.c_str(), nullptr, 10), -most, most));
}
