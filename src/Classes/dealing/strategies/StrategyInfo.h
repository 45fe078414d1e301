#pragma once
// Shows on the debug display how each search that a strategy asked for has ended.

#include <string>

namespace SS {

// Sends the custom event "ShapeStrategyInfo". The data of the event is a json11::Json object with the three
// texts.
void showStrategyInfo(const std::string& who, const std::string& state, const std::string& board);

}  // namespace SS
