/*
 * Turns the JSON of a level file into plain lists. readJson gives the tree, and the readers of
 * goals, names, colours and elements each take a part of it. Colour names and theme numbers are
 * translated through the level mode's tables.
 */
#include "Classes/level/data/LevelFile.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/TileKind.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "ui/qj/str.h"

using json11::Json;

Json levelfile::readJson(const std::string& file) {
    return json11::parseOrNull(engine::FileUtils::getInstance()->readText(file));
}

std::vector<std::pair<std::string, int>> levelfile::readGoals(const Json& properties) {
    std::vector<std::pair<std::string, int>> goals;
    for (int i = 1; i <= 5; ++i) {
        const Json& goal = properties["goal" + std::to_string(i)];
        if (!goal.is_string()) continue;
        const std::string& text = goal.string_value();
        const size_t mark = text.find('#');
        const std::string amount = mark == std::string::npos ? text : text.substr(mark + 1);
        // "Star#12" gives {"Star", 12}; without a mark the whole text serves as both, so "500"
        // gives {"500", 500}.
        goals.emplace_back(text.substr(0, mark), std::atoi(amount.c_str()));
    }
    return goals;
}

std::vector<std::string> levelfile::readNames(const Json& property) {
    return qj::str::strSplit(property.string_value(), '#');
}

std::vector<eEleTypeLv> levelfile::readColors(const Json& properties) {
    std::vector<eEleTypeLv> colors;
    // eleNameTypes must be filled before this runs: a name it lacks yields 0.
    for (const std::string& name : readNames(properties["BlockColors"]))
        colors.push_back(static_cast<eEleTypeLv>(_block3dLevelConfig()->eleNameTypes[name]));
    return colors;
}

std::vector<std::vector<int>> levelfile::readElements(const Json& layer, int columns, bool ofTheme) {
    std::vector<std::vector<int>> elements;
    if (columns < 1) return elements;
    int cell = 0;
    for (const Json& number : layer["data"].array_items()) {
        const int value = number.int_value();
        // Zeros add no element but still count as cells: with 8 columns, index 19 is column 3, row
        // 2.
        if (value)
            elements.push_back({ofTheme ? elementOfTheme(value) : value, cell % columns, cell / columns});
        ++cell;
    }
    return elements;
}

int levelfile::elementOfTheme(int number) {
    // Must come before the search, where 0 would match the first kind without a number of its own.
    if (number == 0) return eEleNone;
    const auto kind = std::ranges::find(tileKinds(), number, &TileKind::numberInLevels);
    return kind == tileKinds().end() ? number : kind->type;
}
