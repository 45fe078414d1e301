#pragma once
// The lists of patterns from which the classic boards choose shapes at random when no strategy deals.

#include <array>
#include <cstdint>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/shapes/ShapeGrids.h"

// One shape in one orientation. The tables set `grid`, `colour` and `weight`; `init_patterns` computes the
// other fields.
struct patternItem {
    ShapeGrid grid;
    int colour = 0;  // number of the colour, from 1
    int weight = 0;
    std::vector<engine::Vec2> cells = {};
    // The sum of the weights in the list up to and including this pattern. To choose a pattern at random,
    // take a random number from 1 to the last sum: the first pattern whose sum is not below this number is
    // chosen.
    int weightSum = 0;
    // The cells as a set of bits, moved to the top left of an 8 x 8 board. The top left cell is the highest
    // bit.
    uint64_t mask = 0;
    int cellCount = 0;
    AlgoVec2 size = {};    // size of the box around the cells
    AlgoVec2 corner = {};  // cell of the grid at the top left of the box around the cells
};

// The number of the rule by which classic boards deal when no strategy does. It also selects variants of the
// pattern lists. `initStyle` sets it.
extern int g_shapeAlg;

// Every orientation of every shape of the classic boards. No board deals from this list.
extern std::vector<patternItem> g_patterns;
extern std::vector<patternItem> g_patternsHex;

extern std::vector<patternItem> g_patterns0;         // the simple shapes
extern const std::vector<patternItem> g_patterns01;  // takes the place of g_patterns0 when g_shapeAlg is 10
extern std::vector<patternItem> g_patterns1;         // the shapes of g_patterns0 and some more
extern const std::vector<patternItem> g_patterns11;  // takes the place of g_patterns1 when g_shapeAlg is 7
extern const std::vector<patternItem> g_patterns12;  // takes the place of g_patterns1 when g_shapeAlg is 8
extern const std::vector<patternItem> g_patterns13;  // takes the place of g_patterns1 when g_shapeAlg is 9
extern std::vector<patternItem> g_patterns2;         // shapes of the hexagonal board

// The pattern list of each board type. Boards keep a reference to the list of their type.
extern std::array<std::vector<patternItem>, 5> g_patternsCfg;

// Fills g_patterns and g_patternsHex with every orientation of every shape.
void initShapes();

// Computes those fields of the patterns that the tables do not set, and fills g_patternsCfg. Replaces colours
// above `tileColours` by random ones. Call this again when g_shapeAlg has changed. If g_shapeAlg is 7 to 10,
// one of the lists is replaced by a variant for good: later calls do not bring the original list back.
void init_patterns(int tileColours = 6);

// Sets `mask`, `cellCount`, `size` and `corner` of the pattern from its cells, which lie in a grid of the
// given size.
void patternT7Extract(patternItem& pattern, engine::Size gridSize);
