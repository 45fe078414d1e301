#pragma once
// The grids of all shapes, by the shape's key. A grid is a small field of cells.

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/shapes/ShapeTables.h"
#include "engine/base/Geometry.h"

// The grid of a shape, row by row from the top: 1 is a cell, 0 is none.
using ShapeGrid = std::vector<uint8_t>;
// All orientations of each shape, by the shape's key.
using ShapeGridMap = std::map<std::string, std::vector<ShapeGrid>>;

// The number of columns and rows in a shape's grid, for square cells and for hexagons.
inline constexpr engine::Size SQUARE_SHAPE_GRID{5, 5};
inline constexpr engine::Size HEX_SHAPE_GRID{4, 4};

// The grids of the shapes of the classic boards. The map is filled before the game starts.
extern const ShapeGridMap g_shapeGrids;
extern const ShapeGridMap g_shapeGridsHex;

ShapeGrid gridFromDrawing(std::string_view drawing);
ShapeGridMap gridsFromTable(std::span<const ShapeRow> table);

// Returns the position of every cell in the grid as (column, row), row by row.
std::vector<engine::Vec2> pattern2Vecs(const ShapeGrid& grid, engine::Size size);
