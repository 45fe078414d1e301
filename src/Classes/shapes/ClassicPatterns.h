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
    int colour = 0;  // from 1
    int weight = 0;
    std::vector<engine::Vec2> cells = {};
    int weightSum = 0;  // of the list up to here: a draw from 1 on picks the first pattern that reaches it
    uint64_t mask = 0;  // the cells on an 8 x 8 board, moved to its top left; that corner is the highest bit
    int cellCount = 0;
    AlgoVec2 size = {};    // of the box around the cells
    AlgoVec2 corner = {};  // its top left in the grid
};

// Which rule deals, and thereby which variant of a list is played. Start-up sets it.
extern int g_shapeAlg;

// Every orientation of every shape. No board deals from these.
extern std::vector<patternItem> g_patterns;
extern std::vector<patternItem> g_patternsHex;

extern std::vector<patternItem> g_patterns0;  // the simple shapes
extern const std::vector<patternItem> g_patterns01;
extern std::vector<patternItem> g_patterns1;  // more of them
extern const std::vector<patternItem> g_patterns11;
extern const std::vector<patternItem> g_patterns12;
extern const std::vector<patternItem> g_patterns13;
extern std::vector<patternItem> g_patterns2;  // for the hexagonal board

// The list of each board type. Boards keep a reference to theirs.
extern std::array<std::vector<patternItem>, 5> g_patternsCfg;

void initShapes();

// Completes the lists and hands them to the board types. It runs again whenever g_shapeAlg has changed; a
// variant that once replaced a list stays. Colours above the number of tile colours become random ones.
void init_patterns(int tileColours = 6);

// Sets mask, cellCount, size and corner from the cells, which lie in a grid of the given size.
void patternT7Extract(patternItem& pattern, engine::Size gridSize);

// Points for each line when `lines` clear together.
constexpr int getPerLineAddScoreByCnt(int lines) {
    return 5 * lines + 5;
}

// A classic game reaches this level with a higher score.
constexpr int getLevelScore(int level) {
    if (level == 0) return 0;
    int score = 80;
    for (int k = 2; k <= level; ++k) score += 30 * k + 40 + 40 * (k / 10);
    return score;
}

// A damaged number must not lead to endless sums of levels.
constexpr int mostScore = 1000000000, mostLevel = 7000;
