#pragma once

#include <map>
#include <string>

namespace ad::event {

// What it costs to win a new player, in dollars, by the country's two-letter code.
extern const std::map<std::string, float> countryWorth;

}  // namespace ad::event
