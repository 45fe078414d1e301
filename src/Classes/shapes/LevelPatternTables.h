#pragma once
// The patterns of the level mode, each of which is one shape in one orientation.

#include <string_view>

struct LevelPatternRow {
    std::string_view group;
    std::string_view name;
    std::string_view key;  // key of the shape in SQUARE_SHAPES or LEVEL_SHAPES
    int grid;              // number of the shape's orientation, from 0
    int groupId;
    int weight;
};

// The patterns of the level board. The board names a pattern by its position in this table.
inline constexpr LevelPatternRow PATTERNS_LV[] = {
    {"A", "A1", "p1", 0, 1, 10},   {"C", "C1", "p3", 0, 3, 10},   {"E", "E1", "p5", 0, 4, 10},
    {"D", "D1", "p4", 0, 5, 10},   {"F", "F1", "p6", 0, 6, 10},   {"J", "J1", "p12", 0, 8, 10},
    {"K", "K1", "p13", 0, 10, 10}, {"Z", "Z1", "p24", 0, 12, 10}, {"G", "G1", "p7", 0, 9, 10},
    {"B", "B1", "p2", 0, 2, 10},   {"H", "H1", "p9", 0, 11, 10},  {"B", "B2", "p2", 1, 2, 10},
    {"C", "C2", "p3", 1, 3, 10},   {"I", "I1", "p10", 0, 7, 10},  {"D", "D2", "p4", 1, 5, 10},
    {"I", "I2", "p10", 1, 7, 10},  {"E", "E2", "p5", 1, 4, 10},   {"K", "K2", "p13", 1, 10, 10},
    {"J", "J4", "p12", 3, 8, 10},  {"G", "G4", "p7", 3, 9, 10},   {"H", "H4", "p9", 3, 11, 10},
    {"D", "D4", "p4", 3, 5, 10},   {"D", "D3", "p4", 2, 5, 10},   {"J", "J2", "p12", 1, 8, 10},
    {"J", "J3", "p12", 2, 8, 10},  {"I", "I3", "p11", 0, 7, 10},  {"I", "I4", "p11", 1, 7, 10},
    {"G", "G3", "p7", 2, 9, 10},   {"G", "G2", "p7", 1, 9, 10},   {"H", "H3", "p9", 2, 11, 10},
    {"H", "H2", "p9", 1, 11, 10},
};

// The patterns whose weights can be replaced by a file, which blockShapeslv::initForPatterns4 reads.
inline constexpr LevelPatternRow PATTERNS_4[] = {
    {"A", "A1", "p1", 0, 1, 0},    {"B", "B1", "p2", 0, 2, 20},   {"B", "B2", "p2", 1, 2, 20},
    {"C", "C1", "p3", 0, 3, 20},   {"C", "C2", "p3", 1, 3, 20},   {"D", "D1", "p4", 0, 5, 0},
    {"D", "D2", "p4", 1, 5, 0},    {"D", "D3", "p4", 2, 5, 0},    {"D", "D4", "p4", 3, 5, 0},
    {"E", "E1", "p5", 0, 4, 10},   {"E", "E2", "p5", 1, 4, 10},   {"F", "F1", "p6", 0, 6, 40},
    {"G", "G1", "p7", 0, 9, 0},    {"G", "G2", "p7", 1, 9, 0},    {"G", "G3", "p7", 2, 9, 0},
    {"G", "G4", "p7", 3, 9, 0},    {"H", "H1", "p9", 0, 11, 0},   {"H", "H2", "p9", 1, 11, 0},
    {"H", "H3", "p9", 2, 11, 0},   {"H", "H4", "p9", 3, 11, 0},   {"I", "I1", "p10", 0, 7, 0},
    {"I", "I2", "p10", 1, 7, 0},   {"I", "I3", "p11", 0, 7, 0},   {"I", "I4", "p11", 1, 7, 0},
    {"J", "J1", "p12", 0, 8, 2},   {"J", "J2", "p12", 1, 8, 3},   {"J", "J3", "p12", 2, 8, 2},
    {"J", "J4", "p12", 3, 8, 3},   {"K", "K1", "p13", 0, 10, 10}, {"K", "K2", "p13", 1, 10, 10},
    {"Z", "Z1", "p24", 0, 12, 10}, {"X", "X1", "p28", 0, 10, 20}, {"X", "X2", "p28", 1, 10, 20},
};
