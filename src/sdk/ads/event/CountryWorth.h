#pragma once
// What a new player costs, by country.

#include <map>
#include <string>

namespace ad::event {

// What a new player costs, in dollars, by the country's two-letter code.
extern const std::map<std::string, float> countryWorth;

}  // namespace ad::event
