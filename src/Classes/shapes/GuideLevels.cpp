/*
 * Reads guide levels from a tile map in JSON, where each level takes two layers: the tiles on the
 * board, then the shapes with their order and positions. Before a level joins `g_guideLvls`, its
 * prescribed moves are played through on a 64-bit board, and a level that fails is logged and left
 * out.
 */
#include "Classes/shapes/GuideLevels.h"

#include <algorithm>
#include <map>

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/ReShapeFunc.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "json11/json11.hpp"

using json11::Json;

namespace {

// The number of the first tile that stands for a shape in the tile map's shape layer.
constexpr int FIRST_SHAPE_TILE = 8;

constexpr int BOARD_SIDE = 8;

std::vector<std::vector<int>> tilesOf(const Json& layer, int width) {
    std::vector<std::vector<int>> tiles;
    int cell = 0;
    for (const Json& tile : layer["data"].array_items()) {
        // Each entry is {colour, column, row}. Empty cells are skipped but still counted: at width
        // 8, the entry with index 10 is column 2, row 1.
        if (const int colour = tile.int_value()) tiles.push_back({colour, cell % width, cell / width});
        ++cell;
    }
    return tiles;
}

// Reads a position from two digits, each with or without a minus sign: "-12" is (-1, 2), "1-2" is (1, -2).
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
        // The second number is an index into the pattern list: tile 8 is pattern 0, tile 11 is
        // pattern 3.
        level.shapes.push_back({-1, tile.int_value() - FIRST_SHAPE_TILE});
        if (number < order.size()) level.order.push_back(order[number] - '0');
        const std::string& position = properties["spos" + std::to_string(number)].string_value();
        // `positionOf` reads at least two characters, so a missing or shorter text must not reach
        // it.
        if (position.size() >= 2) level.spos.push_back(positionOf(position));
    }
}

engine::Vec2 cellOf(const std::vector<int>& tile) {
    return {static_cast<float>(tile[1]), static_cast<float>(tile[2])};
}

bool isOnBoard(engine::Vec2 cell) {
    return cell.x >= 0 && cell.x < BOARD_SIDE && cell.y >= 0 && cell.y < BOARD_SIDE;
}

uint64_t bitOf(engine::Vec2 cell) {
    // Cell (0, 0) is the lowest bit and (7, 7) the highest, the reverse of `patternItem::mask`.
    // The cell must be on the board, or the shift is invalid.
    return uint64_t{1} << (static_cast<int>(cell.x) + BOARD_SIDE * static_cast<int>(cell.y));
}

}  // namespace

std::vector<sGuideLvlCfg> g_guideLvls;

bool canBeFollowed(const sGuideLvlCfg& level, const std::vector<patternItem>& patterns) {
    const auto isInside = [](const auto& tile) { return isOnBoard(cellOf(tile)); };
    if (!std::ranges::all_of(level.tiles, isInside)) return false;
    // The cast makes a negative number huge, so it is rejected too. This check must precede the
    // indexing of `patterns` below.
    const auto isKnown = [&](const auto& shape) { return static_cast<size_t>(shape[1]) < patterns.size(); };
    if (!std::ranges::all_of(level.shapes, isKnown)) return false;
    uint64_t filled = 0;
    for (const std::vector<int>& tile : level.tiles) filled |= bitOf(cellOf(tile));
    std::map<int, const ShapeGrid*> dealt;  // grid of the shape in each slot
    const std::vector<int> slots = getGuideSlots(level);
    for (size_t i = 0; i < std::min(slots.size(), level.shapes.size()); ++i)
        dealt[slots[i]] = &patterns[level.shapes[i][1]].grid;

    // Without a prescribed order, it is enough that one of the dealt shapes fits somewhere.
    if (level.order.empty() || level.order[0] == -1)
        return std::ranges::any_of(dealt, [filled](const auto& shape) {
            const auto cells = pattern2Vecs(*shape.second, SQUARE_SHAPE_GRID);
            return board64::Shape(ReShapeFunc::reshapeAllShape({cells}).front()).fits(filled);
        });
    for (size_t step = 0; step < level.order.size() && level.order[step] != -1; ++step) {
        // Taking the shape out of the map makes a second use of the same slot fail, just like a
        // slot that was never dealt.
        const auto shape = dealt.extract(level.order[step]);
        if (!shape) return false;
        const engine::Vec2 place = step < level.spos.size() ? level.spos[step] : engine::Vec2();
        for (const engine::Vec2 offset : pattern2Vecs(*shape.mapped(), SQUARE_SHAPE_GRID)) {
            const engine::Vec2 cell = place + offset;
            if (!isOnBoard(cell) || filled & bitOf(cell)) return false;
            filled |= bitOf(cell);
        }
        // The next shape is tested on the board as it is after this step, so it may use cells that
        // were just freed.
        filled = board64::cleared(filled);
    }
    return true;
}

std::vector<int> getGuideSlots(const sGuideLvlCfg& level) {
    if (level.sBlanks == 2) return {1};
    // Values other than 1 and 2 give three slots, including the 0 that is read when the property
    // is absent.
    return level.sBlanks == 1 ? std::vector{0, 1} : std::vector{0, 1, 2};
}

void initGudeLvls(std::string fileName) {
    std::string error;
    const Json map = Json::parse(engine::FileUtils::getInstance()->readText(fileName), error);
    const int width = map["width"].int_value();
    // A failed parse also ends here, since it yields a null value whose width reads as 0. Going on
    // would divide by zero in `tilesOf`.
    if (width <= 0) {
        engine::log("No guide levels in %s: %s", fileName.c_str(),
                    error.empty() ? "no width" : error.c_str());
        return;
    }
    const Json::array& layers = map["layers"].array_items();
    // An unpaired last layer is ignored: five layers give two levels.
    for (size_t i = 0; i + 1 < layers.size(); i += 2) {
        sGuideLvlCfg level;
        level.tiles = tilesOf(layers[i], width);
        readShapes(layers[i + 1], level);
        // Shape numbers refer to `g_patterns1` as it is now. `init_patterns` may replace that list
        // by one in another order, which changes what the numbers mean.
        if (canBeFollowed(level, g_patterns1)) {
            g_guideLvls.push_back(std::move(level));
        } else {
            engine::log("guide level %zu of %s cannot be played", i / 2 + 1, fileName.c_str());
        }
    }
}
