#include "Classes/level/skins/LevelCollection.h"

#include "Classes/level/data/LevelFile.h"

using json11::Json;

namespace {

BlockBaseAni_LevelConfig toConfig(const Json& level) {
    BlockBaseAni_LevelConfig config;
    config.goals = levelfile::readGoals(level["properties"]);
    constexpr int columns = 8;
    int index = 0;
    for (const Json& value : level["layers"][0]["data"].array_items()) {
        if (const int type = levelfile::elementOfTheme(value.int_value())) {
            config.tiles.push_back({type, index % columns, index / columns});
            config.tileLists.push_back({0, 1, 2, 3});
        }
        ++index;
    }
    return config;
}

}  // namespace

BlockBaseAni_LevelConfig LevelCollection::readLevel(const std::string& file) {
    return toConfig(levelfile::readJson(file));
}

BlockBaseAni_LevelConfig LevelCollection::readLevel(const std::string& file, int level) {
    if (file != keptFile) {
        keptFile = file;
        keptLevels = levelfile::readJson(file)["关卡数据列表"];
    }
    return toConfig(keptLevels[static_cast<size_t>(level - 1)]);
}
