#pragma once
// Shapes as small grids of cells, by key.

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

// Columns and rows of a shape's grid.
inline constexpr engine::Size SQUARE_SHAPE_GRID{5, 5};
inline constexpr engine::Size HEX_SHAPE_GRID{4, 4};

// The shapes of the classic boards. They are complete before the game starts.
extern const ShapeGridMap g_shapeGrids;
extern const ShapeGridMap g_shapeGridsHex;

ShapeGrid gridFromDrawing(std::string_view drawing);
ShapeGridMap gridsFromTable(std::span<const ShapeRow> table);

// Returns (column, row) of every cell, row by row.
std::vector<engine::Vec2> pattern2Vecs(const ShapeGrid& grid, engine::Size size);
