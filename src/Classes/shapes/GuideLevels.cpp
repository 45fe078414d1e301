#include "Classes/shapes/GuideLevels.h"

#include <algorithm>

#include "Classes/shapes/ClassicPatterns.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "json11/json11.hpp"

using json11::Json;

namespace {

// In the shape layer, the tiles 1 to 7 are no shapes.
constexpr int FIRST_SHAPE_TILE = 8;

constexpr int BOARD_SIDE = 8, SLOTS = 3;

std::vector<std::vector<int>> tilesOf(const Json& layer, int width) {
    std::vector<std::vector<int>> tiles;
    int cell = 0;
    for (const Json& tile : layer["data"].array_items()) {
        if (const int colour = tile.int_value()) tiles.push_back({colour, cell % width, cell / width});
        ++cell;
    }
    return tiles;
}

// Two digits, each with or without a minus sign: "-12" is (-1, 2), "1-2" is (1, -2).
engine::Vec2 positionOf(const std::string& text) {
    const auto digit = [&](size_t i) { return static_cast<float>(text[i] - '0'); };
    if (text.size() == 4) return {-digit(1), -digit(3)};
    if (text.size() == 3 && text[0] == '-') return {-digit(1), digit(2)};
    if (text.size() == 3) return {digit(0), -digit(2)};
    return {digit(0), digit(1)};
}

void readShapes(const Json& layer, sGuideLvlCfg& level) {
    const Json& properties = layer["properties"];
    const std::string& order = properties["order"].string_value();
    level.sBlanks = properties["sBlanks"].int_value();
    for (const Json& tile : layer["data"].array_items()) {
        if (tile.int_value() < FIRST_SHAPE_TILE) continue;
        const size_t number = level.shapes.size();
        level.shapes.push_back({-1, tile.int_value() - FIRST_SHAPE_TILE});
        if (number < order.size()) level.order.push_back(order[number] - '0');
        const std::string& position = properties["spos" + std::to_string(number)].string_value();
        if (position.size() >= 2) level.spos.push_back(positionOf(position));
    }
}

// Whether every board that may play the level has its cells, its patterns and its slots.
bool isPlayable(const sGuideLvlCfg& level) {
    const auto patterns = static_cast<int>(std::min(g_patterns0.size(), g_patterns1.size()));
    const auto isIn = [](int number, int end) { return number >= 0 && number < end; };
    return std::ranges::all_of(
               level.tiles,
               [&](const auto& tile) { return isIn(tile[1], BOARD_SIDE) && isIn(tile[2], BOARD_SIDE); }) &&
           std::ranges::all_of(level.shapes, [&](const auto& shape) { return isIn(shape[1], patterns); }) &&
           std::ranges::all_of(level.order, [&](int slot) { return isIn(slot, SLOTS); });
}

}  // namespace

std::vector<sGuideLvlCfg> g_guideLvls;

void initGudeLvls(std::string fileName) {
    std::string error;
    const Json map = Json::parse(engine::FileUtils::getInstance()->readText(fileName), error);
    const int width = map["width"].int_value();
    if (width <= 0) {
        engine::log("No guide levels in %s: %s", fileName.c_str(),
                    error.empty() ? "no width" : error.c_str());
        return;
    }
    const Json::array& layers = map["layers"].array_items();
    for (size_t i = 0; i + 1 < layers.size(); i += 2) {
        sGuideLvlCfg level;
        level.tiles = tilesOf(layers[i], width);
        readShapes(layers[i + 1], level);
        if (isPlayable(level)) {
            g_guideLvls.push_back(std::move(level));
        } else {
            engine::log("guide level %zu of %s does not fit its board", i / 2 + 1, fileName.c_str());
        }
    }
}
