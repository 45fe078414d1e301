/*
 * Turns a JSON tile map into a list of shapes and an index from letters to shapes. Loading goes
 * from the file's text through the layers to single tiles, and both layers share one geometry: a
 * shape's id gives its slot, the slot gives a corner tile, and the corner gives an offset into the
 * flat tile array. The lookups then read the finished lists and answer an unknown id or letter
 * with an empty result.
 */
#include "Classes/dealing/ShapeTemplate.h"

#include <algorithm>
#include <cstdio>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"

using engine::Vec2;
using json11::Json;

namespace {

constexpr int CELL_TILE = 1;

int tileAt(const Json& tiles, Vec2 place) {
    return tiles[static_cast<size_t>(place.y * ShapeTemplate::sheetWidth + place.x)].int_value();
}

// For id 23 the slot is column 3, row 2, so the corner is tile (18, 12), because slots start 6
// tiles apart. In a sheet 59 tiles wide, tileAt finds it at 12 * 59 + 18 = 726.
Vec2 cornerOf(int index) {
    const Vec2 slot = ShapeTemplate::shapeTposFromIdx(index);
    return ShapeTemplate::shapeOffset(static_cast<int>(slot.x), static_cast<int>(slot.y));
}

}  // namespace

// Reads the sheet from a file. If the text is the same as at the last call, copies the result of that call,
// because parsing takes long. The classic game and the level mode ask for the same sheet whenever they open.
void ShapeTemplate::initWithFile(const std::string& file) {
    thread_local std::string lastText;
    thread_local ShapeTemplate last;
    const std::string text = engine::FileUtils::getInstance()->readText(file);
    if (text != lastText || last.shapes.empty()) {
        last = {};
        last.readSheet(file, text);
        lastText = text;
    }
    *this = last;
    // The copy has just overwritten all members, and the cached sheet holds no file name, so the
    // name must be set afterwards.
    fileName = file;
}

void ShapeTemplate::readSheet(const std::string& file, const std::string& text) {
    std::string error;
    const Json sheet = Json::parse(text, error);
    if (sheet.is_null()) engine::log("No shapes in %s: %s", file.c_str(), error.c_str());

    const int count = std::clamp(sheet["properties"]["shapeCnt"].int_value(), 0, perRow * slotRows);
    // The layers are handled in file order. readNames walks the shapes already read, so the layer
    // "shapes" has to come before "names"; the other way round no shape would get a letter.
    for (const Json& layer : sheet["layers"].array_items()) {
        const std::string& name = layer["name"].string_value();
        if (name == "shapes") readShapes(layer["data"], count);
        if (name == "names") readNames(layer["data"]);
    }
}

void ShapeTemplate::readShapes(const Json& tiles, int count) {
    shapes.clear();
    byName.clear();
    for (int i = 0; i < count; ++i) shapes.push_back({readShapePattern(tiles, i), "", i});
    const auto isMissing = [](const ShapeConfig& shape) { return shape.cells.empty(); };
    // Counted before the trimming below, so missing shapes at the end are included.
    if (const auto missing = std::ranges::count_if(shapes, isMissing))
        engine::log("The sheet lacks %d of its %d shapes", static_cast<int>(missing), count);
    while (!shapes.empty() && isMissing(shapes.back())) shapes.pop_back();
}

void ShapeTemplate::readNames(const Json& tiles) {
    for (ShapeConfig& shape : shapes) {
        // A shape without cells gets no letter. With a letter it could be dealt, but never placed.
        if (shape.cells.empty()) continue;
        // The letter stands in the top left tile of the slot: tile 403 gives 2 and thus "C". An
        // empty tile gives -401 and is skipped below.
        const int letter = tileAt(tiles, cornerOf(shape.index)) - firstLetterTile;
        if (letter < 0 || letter > 'Z' - 'A') continue;
        shape.name = static_cast<char>('A' + letter);
        byName[shape.name].push_back(shape.index);
    }
}

std::vector<Vec2> ShapeTemplate::readShapePattern(const Json& tiles, int index) const {
    std::vector<Vec2> cells;
    for (int y = 0; y < shapeSize; ++y)
        for (int x = 0; x < shapeSize; ++x) {
            const Vec2 cell(static_cast<float>(x), static_cast<float>(y));
            if (tileAt(tiles, cornerOf(index) + cell) == CELL_TILE) cells.push_back(cell);
        }
    return cells;
}

std::vector<Vec2> ShapeTemplate::getShapeTposes(int index) const {
    return index >= 0 && index < getShapesCount() ? shapes[index].cells : std::vector<Vec2>();
}

std::string ShapeTemplate::getShapeName(int index) const {
    return index >= 0 && index < getShapesCount() ? shapes[index].name : std::string();
}

std::vector<int> ShapeTemplate::getIndexByName(const std::string& letter) const {
    const auto found = byName.find(letter);
    return found == byName.end() ? std::vector<int>() : found->second;
}

Vec2 ShapeTemplate::shapeTposFromIdx(int index) {
    return {static_cast<float>(index % perRow), static_cast<float>(index / perRow)};
}

Vec2 ShapeTemplate::shapeOffset(int x, int y) {
    return Vec2(static_cast<float>(x), static_cast<float>(y)) * (shapeSize + 1);
}

void ShapeTemplate::dump() const {
    for (const auto& [letter, indices] : byName) {
        std::string list;
        for (const int index : indices) list += std::to_string(index) + ",";
        std::printf("%s: %s\n", letter.c_str(), list.c_str());
    }
}
