#pragma once
// The shape sheet: every shape that can be dealt, drawn in a tile map and named by a letter.

#include <map>
#include <string>
#include <vector>

#include "engine/base/Vec2.h"
#include "json11/json11.hpp"

struct ShapeConfig {
    std::vector<engine::Vec2> cells;  // (column, row) in the shape's block of 5 x 5 tiles, row by row
    std::string name;                 // one capital letter, or empty
    int index = 0;                    // position on the sheet: the shape's global id
};

class ShapeTemplate {
public:
    // Tiles that the file leaves out are empty. A shape without cells keeps its place, so that all others
    // keep their ids, but gets no letter. The sheet ends with the last shape that has cells.
    void initWithFile(const std::string& file);

    // By global id; a shape that is not on the sheet has no cells and no name.
    std::vector<engine::Vec2> getShapeTposes(int index) const;
    std::string getShapeName(int index) const;
    int getShapesCount() const { return static_cast<int>(shapes.size()); }

    std::vector<int> getIndexByName(const std::string& letter) const;

    // The slot of a shape on the sheet, and the top left tile of a slot.
    static engine::Vec2 shapeTposFromIdx(int index);
    static engine::Vec2 shapeOffset(int x, int y);

    void dump() const;  // prints the shapes of each letter

    static constexpr int perRow = 10;  // slots
    static constexpr int slotRows = 30;
    static constexpr int shapeSize = 5;  // tiles; one more lies between two slots
    static constexpr int sheetWidth = perRow * (shapeSize + 1) - 1;
    static constexpr int sheetHeight = slotRows * (shapeSize + 1) - 1;
    static constexpr int firstLetterTile = 401;  // "A"

    std::string fileName;
    std::vector<ShapeConfig> shapes;
    std::map<std::string, std::vector<int>> byName;  // global ids

private:
    void readSheet(const std::string& file, const std::string& text);
    void readShapes(const json11::Json& tiles, int count);
    void readNames(const json11::Json& tiles);
    std::vector<engine::Vec2> readShapePattern(const json11::Json& tiles, int index) const;
};
