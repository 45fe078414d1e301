/*
 * Turns the text drawings of the shape tables into grids of 0 and 1, keeps these by shape key, and
 * lists the cells of a grid as coordinates.
 */
#include "Classes/shapes/ShapeGrids.h"

const ShapeGridMap g_shapeGrids = gridsFromTable(SQUARE_SHAPES);
const ShapeGridMap g_shapeGridsHex = gridsFromTable(HEX_SHAPES);

// The slashes only part the rows for the reader: "##/#." gives 1, 1, 1, 0.
ShapeGrid gridFromDrawing(std::string_view drawing) {
    ShapeGrid grid;
    for (const char cell : drawing)
        if (cell != '/') grid.push_back(cell == '#');
    return grid;
}

ShapeGridMap gridsFromTable(std::span<const ShapeRow> table) {
    ShapeGridMap map;
    for (const ShapeRow& shape : table)
        for (const std::string_view drawing : shape.grids)
            if (!drawing.empty()) map[std::string(shape.key)].push_back(gridFromDrawing(drawing));
    return map;
}

std::vector<engine::Vec2> pattern2Vecs(const ShapeGrid& grid, engine::Size size) {
    std::vector<engine::Vec2> cells;
    const int width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // In a 5 by 5 grid, column 2 of row 1 is position 7; positions past the end of a short
            // grid count as empty.
            const size_t position = static_cast<size_t>(y) * width + x;
            if (position < grid.size() && grid[position] == 1)
                cells.emplace_back(static_cast<float>(x), static_cast<float>(y));
        }
    return cells;
}
