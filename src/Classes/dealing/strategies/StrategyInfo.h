#pragma once
// What a strategy tells the debug display after each search.

#include <string>

namespace SS {

// Sends the custom event "ShapeStrategyInfo". Its data is a json11::Json object of the three texts.
void showStrategyInfo(const std::string& who, const std::string& state, const std::string& board);

}  // namespace SS
