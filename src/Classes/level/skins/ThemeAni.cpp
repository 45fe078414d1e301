/*
 * Builds level configurations for the themes from JSON files. Both overloads share toConfig; the
 * one that takes a level number also keeps the list of the last file, so the object carries state
 * between calls.
 */
#include "Classes/level/skins/ThemeAni.h"

#include "Classes/level/data/LevelFile.h"

using json11::Json;

static BlockBaseAni_LevelConfig toConfig(const Json& level) {
    constexpr int columns = 8;
    const Json& properties = level["properties"];
    BlockBaseAni_LevelConfig config;
    config.goals = levelfile::readGoals(properties);
    config.tiles = levelfile::readElements(level["layers"][0], columns, true);
    // Must follow the reading of the tiles, since their number decides how many lists are made.
    config.tileLists.assign(config.tiles.size(), {0, 1, 2, 3});
    config.covers = levelfile::readElements(level["layers"][1], columns, true);
    config.randomTypes = levelfile::readNames(properties["RandomTypes"]);
    config.blockColors = levelfile::readColors(properties);
    return config;
}

BlockBaseAni_LevelConfig ThemeAni::onGetLevelConfig(const std::string& file) {
    return toConfig(levelfile::readJson(file));
}

BlockBaseAni_LevelConfig ThemeAni::onGetLevelConfig(const std::string& file, int level) {
    if (file != keptFile) {
        keptFile = file;
        keptLevels = levelfile::readJson(file)["关卡数据列表"];
    }
    // An index outside the list gives a null JSON value in json11, not an exception.
    return toConfig(keptLevels[level - 1]);
}
