#pragma once
// What a new player costs, by country.

#include <map>
#include <string>

namespace ad::event {

extern const std::map<std::string, float> countryWorth;  // dollars by two-letter code

}  // namespace ad::event
