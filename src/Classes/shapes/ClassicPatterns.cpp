/*
 * Builds the pattern lists in two stages. While the program loads, the constant tables give grids,
 * colours and weights; later `init_patterns` swaps in a variant if `g_shapeAlg` asks for one,
 * computes the derived fields and copies the lists to `g_patternsCfg`. `initShapes` has to run
 * before `init_patterns`, or the lists it fills stay without cells, masks and sums.
 */
#include "Classes/shapes/ClassicPatterns.h"

#include <algorithm>

#include "Classes/shapes/ClassicPatternTables.h"
#include "engine/base/Random.h"

namespace {

// Returns the grid of the pattern in this row. Takes it from the constant table SQUARE_SHAPES and not from
// g_shapeGrids, which may not be filled yet while the program loads.
ShapeGrid gridOf(const PatternRow& row) {
    // The key must be in SQUARE_SHAPES, because the result is used without a check for the end of
    // the table.
    const auto shape = std::ranges::find(SQUARE_SHAPES, row.key, &ShapeRow::key);
    return gridFromDrawing(shape->grids[row.grid]);
}

std::vector<patternItem> patternsOf(std::span<const PatternRow> table, int PatternRow::*weight) {
    std::vector<patternItem> patterns;
    for (const PatternRow& row : table)
        patterns.push_back({.grid = gridOf(row), .colour = row.colour, .weight = row.*weight});
    return patterns;
}

// All orientations of a shape share one colour number, counted from 1 in the order of the map.
std::vector<patternItem> numbered(const ShapeGridMap& shapes, int weight) {
    std::vector<patternItem> patterns;
    int number = 0;
    for (const auto& [key, grids] : shapes) {
        ++number;
        for (const ShapeGrid& grid : grids)
            patterns.push_back({.grid = grid, .colour = number, .weight = weight});
    }
    return patterns;
}

// Returns the patterns of all hexagonal shapes except the last one in the table.
std::vector<patternItem> hexPatterns() {
    return numbered(gridsFromTable(std::span(HEX_SHAPES).first<6>()), 10);
}

void prepare(std::vector<patternItem>& patterns, engine::Size gridSize, int tileColours) {
    int weightSum = 0;
    for (patternItem& pattern : patterns) {
        pattern.cells = pattern2Vecs(pattern.grid, gridSize);
        // This overwrites the colour in the list itself, so a later call with more tile colours
        // does not bring the old one back.
        if (pattern.colour > tileColours) pattern.colour = engine::Random::integer(1, tileColours);
        weightSum += pattern.weight;
        // Weights 4, 4 and 4 give the sums 4, 8 and 12, so a draw of 9 chooses the third pattern.
        // The sum restarts at 0 in each call, so repeated calls do not add up.
        pattern.weightSum = weightSum;
        patternT7Extract(pattern, gridSize);
    }
}

}  // namespace

int g_shapeAlg = 0;

std::vector<patternItem> g_patterns;
std::vector<patternItem> g_patternsHex;

std::vector<patternItem> g_patterns0 = patternsOf(PATTERNS_0, &PatternRow::weight);
const std::vector<patternItem> g_patterns01 = patternsOf(PATTERNS_0, &PatternRow::otherWeight);
std::vector<patternItem> g_patterns1 = patternsOf(PATTERNS_1, &PatternRow::weight);
const std::vector<patternItem> g_patterns11 = patternsOf(PATTERNS_1, &PatternRow::otherWeight);
const std::vector<patternItem> g_patterns12 = patternsOf(PATTERNS_12, &PatternRow::weight);
const std::vector<patternItem> g_patterns13 = patternsOf(PATTERNS_12, &PatternRow::otherWeight);
std::vector<patternItem> g_patterns2 = hexPatterns();

std::array<std::vector<patternItem>, 5> g_patternsCfg;

void initShapes() {
    g_patterns = numbered(g_shapeGrids, 0);
    g_patternsHex = numbered(g_shapeGridsHex, 0);
}

void init_patterns(int tileColours) {
    // The swap comes before `prepare`, because the variants hold only what the tables set.
    if (g_shapeAlg == 7) g_patterns1 = g_patterns11;
    if (g_shapeAlg == 8) g_patterns1 = g_patterns12;
    if (g_shapeAlg == 9) g_patterns1 = g_patterns13;
    if (g_shapeAlg == 10) g_patterns0 = g_patterns01;

    prepare(g_patterns0, SQUARE_SHAPE_GRID, tileColours);
    prepare(g_patterns1, SQUARE_SHAPE_GRID, tileColours);
    prepare(g_patterns, SQUARE_SHAPE_GRID, tileColours);
    prepare(g_patterns2, HEX_SHAPE_GRID, tileColours);
    // These are copies, so they must be made after the lists are prepared, and later changes to
    // the lists do not reach them.
    g_patternsCfg = {g_patterns0, g_patterns1, g_patterns2, g_patterns1, g_patterns0};
}

void patternT7Extract(patternItem& pattern, engine::Size gridSize) {
    AlgoVec2 low(engine::Vec2(gridSize.width, gridSize.height));
    AlgoVec2 high;
    for (const engine::Vec2 point : pattern.cells) {
        const AlgoVec2 cell(point);
        low = {std::min(low.x, cell.x), std::min(low.y, cell.y)};
        high = {std::max(high.x, cell.x), std::max(high.y, cell.y)};
    }
    pattern.corner = low;
    // Both corners belong to the box, hence the 1: columns 2 to 4 give a width of 4 + 1 - 2 = 3.
    pattern.size = high + AlgoVec2(1, 1) - low;
    pattern.cellCount = static_cast<int>(pattern.cells.size());
    pattern.mask = 0;
    for (const engine::Vec2 point : pattern.cells) {
        const AlgoVec2 cell = AlgoVec2(point) - low;
        // Cell (1, 0) sets bit 62 and cell (0, 1) sets bit 55. The box may be at most 8 wide and 8
        // high, or cells would share bits or the shift would leave the range 0 to 63.
        pattern.mask |= uint64_t{1} << (63 - (cell.x + 8 * cell.y));
    }
}
