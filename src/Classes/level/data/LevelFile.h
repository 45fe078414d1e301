#pragma once
// What all level files have in common.

#include <string>
#include <utility>
#include <vector>

#include "json11/json11.hpp"

namespace levelfile {

json11::Json readJson(const std::string& file);  // null when it is missing or damaged

// "goal1" to "goal5", each "name#amount".
std::vector<std::pair<std::string, int>> readGoals(const json11::Json& properties);

// Themes write the colours of tiles in numbers of their own.
int elementOfTheme(int number);

}  // namespace levelfile
