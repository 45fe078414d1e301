/*
 * Turns JSON level files into sLvlCfgLv records. Each of the three level getters names a file and
 * picks a Style; readProperties then fills what holds for the whole level, and readLayer what a
 * single layer holds. getLevelConfig and getCatLevelCfgLv share readLevel, which tells layers
 * apart by name and puts lids over solid tiles, while getLevelCfgLv goes by their position. The
 * map size must be set before the first layer is read, because readElements is given the width.
 * getSplitShadowProgram stands apart and loads a shader.
 */
#include "Classes/level/data/block3dLevelHelper.h"

#include <algorithm>
#include <cstdlib>
#include <regex>

#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/LevelFile.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/files/FileUtils.h"
#include "ui/qj/str.h"

using engine::Vec2;
using json11::Json;

namespace {

constexpr int firstShape = 201;  // the number that level files use for the shape with the id 0

// The present id for each shape id of old maps.
constexpr int idsOfOldMaps[] = {0,  3,  9,  5,  11, 28, 32, 91, 12, 1,  20, 2,  4,  24, 6, 25,
                                10, 33, 31, 15, 23, 8,  7,  29, 30, 26, 27, 14, 13, 22, 21};

enum class LayerKind { Blocks, Covers, Deals };

// How numbers are written in one kind of level files.
struct Style {
    bool inThemeNumbers = false;
    bool numbersAsTexts = true;  // numbers may be written as texts
};
// Here a number written as text reads as 0, since json11's int_value knows only JSON numbers.
constexpr Style ofDailyChallenge = {.inThemeNumbers = false, .numbersAsTexts = false};

int numberOf(const Json& value, Style style = {}) {
    const bool isText = style.numbersAsTexts && value.is_string();
    return isText ? std::atoi(value.string_value().c_str()) : value.int_value();
}

// Numbers below 201 are left out, and in old maps also those above 231, where the table ends. In
// an old map 203 gives the index 2 and so the shape 9; in a newer one it gives the shape 2.
std::vector<std::vector<int>> readDeals(const Json& data, bool isOldMap) {
    std::vector<std::vector<int>> deals;
    for (const Json& value : data.array_items()) {
        int id = value.int_value() - firstShape;
        if (id < 0) continue;
        if (isOldMap) {
            if (id >= static_cast<int>(std::size(idsOfOldMaps))) continue;
            id = idsOfOldMaps[id];
        }
        deals.push_back({-1, id});
    }
    return deals;
}

// Reads the guide of a level. The texts for order and positions have one character for each number: "0" to
// "9", and for higher numbers the characters that follow "9" in ASCII.
void readGuide(const Json& properties, int shapes, Style style, sLvlCfgLv& level) {
    const Json& mode = properties["sBlanks"];
    const std::string& order = properties["order"].string_value();
    level.guideRead = 1;
    level.guideBlankMode = numberOf(mode.is_null() ? properties["sBlank"] : mode, style);
    level.guideOrder.clear();
    level.guidePositions.clear();
    for (int i = 0; i < shapes; ++i) {
        // An order shorter than the number of shapes leaves guideOrder shorter too. The text "02:"
        // gives 0, 2 and 10.
        if (static_cast<size_t>(i) < order.size()) level.guideOrder.push_back(order[i] - '0');
        const Json& position = properties["spos" + std::to_string(i)];
        if (!position.is_string()) continue;
        const std::string digits = position.string_value() + std::string(2, '\0');
        level.guidePositions.emplace_back(static_cast<float>(digits[0] - '0'),
                                          static_cast<float>(digits[1] - '0'));
    }
    for (const auto& [key, element] : properties.object_items())
        if (qj::str::startsWith(key, "se")) level.guideCellElements.emplace(key, element.string_value());
}

void readProperties(const Json& properties, sLvlCfgLv& level) {
    level.goals = levelfile::readGoals(properties);
    level.elementTypes = levelfile::readNames(properties["ElementTypes"]);
    for (const std::string& interval : levelfile::readNames(properties["ElementInterval"]))
        level.elementInterval.push_back(std::atoi(interval.c_str()));
    level.randomTypes = levelfile::readNames(properties["RandomTypes"]);
    level.blockColors = levelfile::readColors(properties);
}

void readLayer(const Json& layer, LayerKind kind, Style style, bool guides, sLvlCfgLv& level) {
    if (kind == LayerKind::Deals) {
        const auto deals = readDeals(layer["data"], level.oldMapVersion);
        level.dealList.insert(level.dealList.end(), deals.begin(), deals.end());
        // The guide covers as many shapes as this layer has kept, not the whole deal list.
        if (guides) readGuide(layer["properties"], static_cast<int>(deals.size()), style, level);
        return;
    }
    auto elements =
        levelfile::readElements(layer, static_cast<int>(level.mapSize.width), style.inThemeNumbers);
    if (kind == LayerKind::Covers) {
        level.covers = std::move(elements);
    } else {
        level.blocks = std::move(elements);
        // Every block needs its own entry here, so both lists are set together.
        level.blockParams.assign(level.blocks.size(), {0, 1, 2, 3});
    }
}

engine::Size sizeOf(const Json& map) {
    return {static_cast<float>(map["width"].int_value()), static_cast<float>(map["height"].int_value())};
}

// Turns solid tiles into normal ones under a lid.
void coverSolidTiles(sLvlCfgLv& level) {
    for (std::vector<int>& block : level.blocks) {
        if (block[0] != eEleSolid) continue;
        // The cover is copied before the type changes: {2, 3, 5} gives the cover {2, 3, 5} and the
        // block {1, 3, 5}.
        level.covers.push_back(block);
        block[0] = eEleNormal;
    }
}

sLvlCfgLv readLevel(std::string file, bool skipGuide, Style style) {
    sLvlCfgLv level;
    if (!skipGuide) {
        const std::string guide = std::regex_replace(file, std::regex(".json"), "_guide.json");
        level.isGuideFile = engine::FileUtils::getInstance()->fileExists(guide);
        if (level.isGuideFile) file = guide;
    }
    const Json map = levelfile::readJson(file);
    // json11 answers a lookup in a null value with null, and array_items with an empty list, so a
    // null map passes through the code below without checks.
    const Json& properties = map["properties"];
    level.mapSize = sizeOf(map);
    // A file without "mapVer" counts as old. This is set before the layers are read, because
    // readDeals depends on it.
    level.oldMapVersion = numberOf(properties["mapVer"]) < 1;
    const int rule = properties["refreshAlg"].int_value();
    // Other numbers, and a rule written as text, leave the default 1.
    if (rule >= 1 && rule <= 3) level.refreshAlg = rule;
    readProperties(properties, level);

    for (const Json& layer : map["layers"].array_items()) {
        const std::string& name = layer["name"].string_value();
        const LayerKind kind = name == "块层"     ? LayerKind::Blocks
                               : name == "覆盖层" ? LayerKind::Covers
                                                  : LayerKind::Deals;
        const bool guides = numberOf(properties["guide"]) && name == "出块1";
        readLayer(layer, kind, style, guides, level);
    }
    // This waits until all layers are read, because a covers layer replaces the list and would
    // lose the lids.
    coverSolidTiles(level);
    return level;
}

}  // namespace

sLvlCfgLv block3dLevelHelper::getLevelConfig(const std::string& fileName, bool skipGuide) {
    return readLevel(fileName, skipGuide, {.inThemeNumbers = true});
}

sLvlCfgLv block3dLevelHelper::getCatLevelCfgLv(const std::string& category, int level, bool skipGuide) {
    // Level 5 is read from lvl_catV3_1_5.json for "catlevel", and from abc_level5.json for a
    // category "abc".
    const std::string stem = category == "catlevel" ? "lvl_catV3_1_" : category + "_level";
    return readLevel(stem + std::to_string(level) + ".json", skipGuide, {});
}

// Reads a level of the daily challenge. The file's first layer has the blocks, the second the covers, the
// others the shapes to deal.
sLvlCfgLv block3dLevelHelper::getLevelCfgLv(int level, bool numbered) {
    constexpr int files = 1851, period = 1840;
    // Numbers up to 1850 stay as they are. 1851 becomes 11, 1852 becomes 12, and so on.
    if (level >= files) level %= period;
    const Json map = numbered ? levelfile::readJson("dc_v2_" + std::to_string(level) + ".json") : Json();
    const Json& properties = map["properties"];
    sLvlCfgLv read;
    read.mapSize = sizeOf(map);
    readProperties(properties, read);

    const Json::array& layers = map["layers"].array_items();
    for (size_t i = 0; i < layers.size(); ++i) {
        const LayerKind kind = i == 0 ? LayerKind::Blocks : i == 1 ? LayerKind::Covers : LayerKind::Deals;
        // oldMapVersion stays false here, so shape numbers are not translated. Only the third
        // layer can bring a guide.
        readLayer(layers[i], kind, ofDailyChallenge, i == 2 && properties["guide"].int_value(), read);
    }
    // A level without goals asks for all its normal tiles. Tiles of other types are not counted,
    // and without tiles the amount is 0.
    if (read.goals.empty()) {
        const auto count = std::ranges::count_if(
            read.blocks, [](const std::vector<int>& block) { return block[0] == eEleNormal; });
        read.goals.emplace_back(_block3dLevelConfig()->eleTypeNames[eEleNormal], static_cast<int>(count));
    }
    return read;
}

engine::GLProgram* block3dLevelHelper::getSplitShadowProgram(int kind) {
    if (!_3d || kind < 0 || kind > 9) return nullptr;
    // Kinds 1 to 9 share one fragment file and differ in the text, "KIND 1" to "KIND 9".
    return engine::GLProgramCache::getInstance()->load(
        "block_splitShader.vert",
        kind == 0 ? "block_splitShaderNormal.frag" : "block_splitShaderNormal2.frag",
        "KIND " + std::to_string(kind));
}
