#pragma once
// Shows on the debug display what a strategy has done after each search.

#include <string>

namespace SS {

// Sends the custom event "ShapeStrategyInfo". The data of the event is a json11::Json object with the three
// texts.
void showStrategyInfo(const std::string& who, const std::string& state, const std::string& board);

}  // namespace SS
