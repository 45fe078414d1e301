#pragma once
// The weighted lists of patterns that the classic boards deal from when they deal by themselves.

#include <array>
#include <cstdint>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/shapes/ShapeGrids.h"

// One shape in one orientation. The tables set grid, colour and weight, init_patterns the rest.
struct patternItem {
    ShapeGrid grid;
    int colour = 0;  // number of the colour, from 1
    int weight = 0;
    std::vector<engine::Vec2> cells = {};
    // Sum of the weights in the list up to this pattern. A number drawn from 1 on picks the first pattern
    // whose sum reaches it.
    int weightSum = 0;
    // The cells on an 8 x 8 board, moved to its top left. That corner is the highest bit.
    uint64_t mask = 0;
    int cellCount = 0;
    AlgoVec2 size = {};    // size of the box around the cells
    AlgoVec2 corner = {};  // top left corner of the box around the cells, in the grid
};

// The number of the rule by which classic boards deal for themselves. It also selects variants of the pattern
// lists. `initStyle` sets it.
extern int g_shapeAlg;

// Every orientation of every shape. No board deals from these.
extern std::vector<patternItem> g_patterns;
extern std::vector<patternItem> g_patternsHex;

extern std::vector<patternItem> g_patterns0;         // the simple shapes
extern const std::vector<patternItem> g_patterns01;  // takes the place of g_patterns0 when g_shapeAlg is 10
extern std::vector<patternItem> g_patterns1;         // more shapes than in g_patterns0
extern const std::vector<patternItem> g_patterns11;  // takes the place of g_patterns1 when g_shapeAlg is 7
extern const std::vector<patternItem> g_patterns12;  // takes the place of g_patterns1 when g_shapeAlg is 8
extern const std::vector<patternItem> g_patterns13;  // takes the place of g_patterns1 when g_shapeAlg is 9
extern std::vector<patternItem> g_patterns2;         // shapes of the hexagonal board

// The pattern list of each board type. Boards keep a reference to their list.
extern std::array<std::vector<patternItem>, 5> g_patternsCfg;

// Fills g_patterns and g_patternsHex.
void initShapes();

// Completes the pattern lists and copies them to g_patternsCfg. Call it again when g_shapeAlg has changed; a
// variant that has replaced a list stays. A colour above `tileColours` becomes a random one.
void init_patterns(int tileColours = 6);

// Sets mask, cellCount, size and corner from the cells, which lie in a grid of the given size.
void patternT7Extract(patternItem& pattern, engine::Size gridSize);

// Points for each line when `lines` clear together.
constexpr int getPerLineAddScoreByCnt(int lines) {
    return 5 * lines + 5;
}

// Returns the score above which a classic game reaches this level.
constexpr int getLevelScore(int level) {
    if (level == 0) return 0;
    int score = 80;
    for (int k = 2; k <= level; ++k) score += 30 * k + 40 + 40 * (k / 10);
    return score;
}

// The highest score and level that are read from a stored game. A damaged number must not lead to endless
// sums of levels.
constexpr int mostScore = 1000000000, mostLevel = 7000;
