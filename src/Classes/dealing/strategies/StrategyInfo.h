#pragma once

#include <string>

namespace SS {

// Shows the results of a strategy's searches on the debug display, by the custom event "ShapeStrategyInfo".
// The data of the event is a json11::Json object with the three texts.
void showStrategyInfo(const std::string& who, const std::string& state, const std::string& board);

}  // namespace SS
