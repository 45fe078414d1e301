/*
 * Turns level files in JSON into BlockBaseAni_LevelConfig values. Both readLevel overloads end in
 * toConfig, which takes goals, random types and colours from the level's properties, and tiles and
 * covers from its first two layers. The overload for files with many levels keeps the last file's
 * parsed list, so further levels from it need no new reading.
 */
#include "Classes/level/skins/LevelCollection.h"

#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/LevelFile.h"
#include "ui/qj/str.h"

using json11::Json;

namespace {

// Returns {element type, column, row} for each element of a layer.
std::vector<std::vector<int>> readLayer(const Json& layer) {
    constexpr int columns = 8;
    std::vector<std::vector<int>> elements;
    int index = 0;
    for (const Json& value : layer["data"].array_items()) {
        if (const int type = levelfile::elementOfTheme(value.int_value()))
            elements.push_back({type, index % columns, index / columns});
        // Empty cells advance the index too, because it alone gives the position: index 10 is
        // column 2, row 1.
        ++index;
    }
    return elements;
}

BlockBaseAni_LevelConfig toConfig(const Json& level) {
    const Json& properties = level["properties"];
    const auto names = [&](const char* key) {
        return qj::str::strSplit(properties[key].string_value(), '#');
    };
    BlockBaseAni_LevelConfig config;
    config.goals = levelfile::readGoals(properties);
    config.tiles = readLayer(level["layers"][0]);
    // One list for each tile, in the same order, so both vectors must keep the same length.
    config.tileLists.assign(config.tiles.size(), {0, 1, 2, 3});
    config.covers = readLayer(level["layers"][1]);
    config.randomTypes = names("RandomTypes");
    for (const std::string& color : names("BlockColors"))
        config.blockColors.push_back(static_cast<eEleTypeLv>(_block3dLevelConfig()->eleNameTypes[color]));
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
    // For an index outside the list json11 returns a null value, from which readLayer makes empty
    // layers.
    return toConfig(keptLevels[level - 1]);
}
