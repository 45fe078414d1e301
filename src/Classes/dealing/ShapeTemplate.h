#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Vec2.h"
#include "json11/json11.hpp"

struct ShapeConfig {
    std::vector<engine::Vec2> cells;  // (column, row) within the shape's slot of 5 x 5 tiles, row by row
    std::string name;                 // the shape's letter, a capital; empty if it has none
    int index = 0;                    // the shape's position on the sheet, which is its global id
};

// The shape sheet: a tile map that shows every shape that can be dealt, and the letter of each shape.
class ShapeTemplate {
public:
    // Reads the sheet from a tile map. Tiles that the file leaves out count as empty. A shape without cells
    // gets no letter, but keeps its position, so that the ids of all others stay the same. The sheet ends
    // with the last shape that has cells.
    void initWithFile(const std::string& file);

    // Returns the cells of the shape with this global id. The list is empty when the sheet has no such shape.
    std::vector<engine::Vec2> getShapeTposes(int index) const;
    std::string getShapeName(int index) const;
    int getShapesCount() const { return static_cast<int>(shapes.size()); }

    std::vector<int> getIndexByName(const std::string& letter) const;

    // Returns the slot of a shape on the sheet, as (column, row).
    static engine::Vec2 shapeTposFromIdx(int index);
    // Returns the tile at the top left of the slot in column x and row y.
    static engine::Vec2 shapeOffset(int x, int y);

    void dump() const;  // prints each letter with the global ids of its shapes

    static constexpr int perRow = 10;    // slots in each row of the sheet
    static constexpr int slotRows = 30;  // rows of slots on the sheet
    static constexpr int shapeSize = 5;  // side of a slot in tiles; slots are one tile apart
    static constexpr int sheetWidth = perRow * (shapeSize + 1) - 1;
    static constexpr int sheetHeight = slotRows * (shapeSize + 1) - 1;
    static constexpr int firstLetterTile = 401;  // number of the tile that stands for the letter "A"

    std::string fileName;
    std::vector<ShapeConfig> shapes;
    std::map<std::string, std::vector<int>> byName;  // for each letter, the global ids of its shapes

private:
    void readSheet(const std::string& file, const std::string& text);
    void readShapes(const json11::Json& tiles, int count);
    void readNames(const json11::Json& tiles);
    std::vector<engine::Vec2> readShapePattern(const json11::Json& tiles, int index) const;
};
