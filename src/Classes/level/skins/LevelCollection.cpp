#include "Classes/level/skins/LevelCollection.h"

#include <cstdlib>

#include "engine/files/FileUtils.h"

using json11::Json;

namespace {

Json readJson(const std::string& file) {
    std::string error;
    return Json::parse(engine::FileUtils::getInstance()->readText(file), error);
}

// The levels have numbers of their own for the colours.
int elementType(int number) {
    switch (number) {
        case 41:
            return 305;
        case 42:
            return 303;
        case 43:
            return 306;
        case 44:
            return 302;
        case 45:
            return 301;
        case 46:
            return 304;
        default:
            return number;
    }
}

BlockBaseAni_LevelConfig toConfig(const Json& level) {
    BlockBaseAni_LevelConfig config;
    for (int number = 1; number <= 5; ++number) {
        const Json& goal = level["properties"]["goal" + std::to_string(number)];  // "name#amount"
        if (!goal.is_string()) continue;
        const std::string& text = goal.string_value();
        const size_t sign = text.find('#');
        config.goals.emplace_back(text.substr(0, sign),
                                  std::atoi(text.c_str() + (sign == std::string::npos ? 0 : sign + 1)));
    }
    constexpr int columns = 8;
    int index = 0;
    for (const Json& value : level["layers"][0]["data"].array_items()) {
        if (const int type = elementType(value.int_value())) {
            config.tiles.push_back({type, index % columns, index / columns});
            config.tileLists.push_back({0, 1, 2, 3});
        }
        ++index;
    }
    return config;
}

}  // namespace

BlockBaseAni_LevelConfig LevelCollection::readLevel(const std::string& file) {
    return toConfig(readJson(file));
}

BlockBaseAni_LevelConfig LevelCollection::readLevel(const std::string& file, int level) {
    if (file != keptFile) {
        keptFile = file;
        keptLevels = readJson(file)["关卡数据列表"];
    }
    return toConfig(keptLevels[static_cast<size_t>(level - 1)]);
}
