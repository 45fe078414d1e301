#include "Classes/level/data/LevelFile.h"

#include <cstdlib>

#include "Classes/level/data/eEleTypeLv.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"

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
        goals.emplace_back(text.substr(0, mark), std::atoi(amount.c_str()));
    }
    return goals;
}

int levelfile::elementOfTheme(int number) {
    constexpr int first = 41;
    constexpr int colors[] = {eEleColor5, eEleColor3, eEleColor6, eEleColor2, eEleColor1, eEleColor4};
    const bool isColor = number >= first && number < first + static_cast<int>(std::size(colors));
    return isColor ? colors[number - first] : number;
}
