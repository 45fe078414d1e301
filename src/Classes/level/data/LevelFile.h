#pragma once
// Reads those parts of level files that all kinds of levels have in common.

#include <string>
#include <utility>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"
#include "json11/json11.hpp"

namespace levelfile {

// Returns what the file holds; null when the file is missing or damaged.
json11::Json readJson(const std::string& file);

// Reads the properties "goal1" to "goal5". Each is written as "name#amount".
std::vector<std::pair<std::string, int>> readGoals(const json11::Json& properties);

// Splits a property that lists names as "name#name".
std::vector<std::string> readNames(const json11::Json& property);

// Reads the property "BlockColors": the colours that colour-changing tiles can take.
std::vector<eEleTypeLv> readColors(const json11::Json& properties);

// Returns {element type, column, row} for each element of a layer. `ofTheme` tells whether the layer has the
// numbers of a theme's level: see `elementOfTheme`.
std::vector<std::vector<int>> readElements(const json11::Json& layer, int columns, bool ofTheme);

// Returns the element type for a number in a theme's level. Themes have numbers of their own for the colours.
int elementOfTheme(int number);

}  // namespace levelfile
