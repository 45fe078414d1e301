#pragma once
// The patterns that the classic boards deal from. Higher levels add more of these patterns, in the order of
// the table.

#include <string_view>

struct PatternRow {
    std::string_view key;  // key of the shape in SQUARE_SHAPES
    int grid;              // number of the shape's orientation, from 0
    int colour;
    int weight;
    int otherWeight;  // the pattern's weight in g_patterns01, g_patterns11 or g_patterns13
};

// The simple shapes. g_patterns0 uses them with `weight`, g_patterns01 with `otherWeight`.
inline constexpr PatternRow PATTERNS_0[] = {
    {"p13", 0, 1, 4, 5}, {"p13", 1, 1, 4, 5}, {"p5", 0, 2, 4, 5},  {"p5", 1, 2, 4, 5},  {"p3", 0, 3, 6, 6},
    {"p3", 1, 3, 6, 6},  {"p2", 0, 4, 6, 4},  {"p2", 1, 4, 6, 4},  {"p12", 0, 9, 2, 3}, {"p12", 1, 9, 2, 3},
    {"p12", 2, 9, 2, 3}, {"p12", 3, 9, 2, 3}, {"p4", 0, 5, 3, 3},  {"p4", 1, 5, 3, 3},  {"p4", 2, 5, 3, 3},
    {"p4", 3, 5, 3, 3},  {"p6", 0, 7, 12, 8}, {"p24", 0, 8, 4, 4}, {"p1", 0, 6, 4, 4},
};

// The shapes of PATTERNS_0 and some more. g_patterns1 uses them with `weight`, g_patterns11 with
// `otherWeight`.
inline constexpr PatternRow PATTERNS_1[] = {
    {"p1", 0, 1, 10, 4},  {"p3", 0, 3, 10, 6},   {"p5", 0, 4, 10, 4},   {"p4", 0, 5, 10, 3},
    {"p6", 0, 6, 10, 12}, {"p12", 0, 8, 10, 2},  {"p13", 0, 10, 10, 4}, {"p24", 0, 12, 10, 4},
    {"p7", 0, 9, 10, 3},  {"p2", 0, 2, 10, 6},   {"p9", 0, 11, 10, 2},  {"p2", 1, 2, 10, 6},
    {"p3", 1, 3, 10, 6},  {"p10", 0, 7, 10, 2},  {"p4", 1, 5, 10, 3},   {"p10", 1, 7, 10, 2},
    {"p5", 1, 4, 10, 4},  {"p13", 1, 10, 10, 4}, {"p12", 3, 8, 10, 2},  {"p7", 3, 9, 10, 3},
    {"p9", 3, 11, 10, 2}, {"p4", 3, 5, 10, 3},   {"p4", 2, 5, 10, 3},   {"p12", 1, 8, 10, 2},
    {"p12", 2, 8, 10, 2}, {"p11", 0, 7, 10, 2},  {"p11", 1, 7, 10, 2},  {"p7", 2, 9, 10, 3},
    {"p7", 1, 9, 10, 3},  {"p9", 2, 11, 10, 2},  {"p9", 1, 11, 10, 2},
};

// The patterns of PATTERNS_1 in another order. g_patterns12 uses them with `weight`, g_patterns13 with
// `otherWeight`.
inline constexpr PatternRow PATTERNS_12[] = {
    {"p12", 2, 8, 3, 2}, {"p3", 0, 3, 6, 4},   {"p5", 0, 4, 4, 4},  {"p4", 0, 5, 3, 2},  {"p6", 0, 6, 7, 6},
    {"p12", 0, 8, 3, 2}, {"p13", 0, 10, 2, 2}, {"p2", 0, 2, 6, 4},  {"p4", 2, 5, 3, 2},  {"p7", 0, 9, 3, 3},
    {"p1", 0, 1, 4, 6},  {"p24", 0, 12, 3, 3}, {"p3", 1, 3, 6, 4},  {"p10", 0, 7, 2, 2}, {"p5", 1, 4, 4, 4},
    {"p9", 3, 11, 2, 2}, {"p13", 1, 10, 4, 2}, {"p4", 1, 5, 3, 2},  {"p12", 3, 8, 2, 2}, {"p7", 3, 9, 3, 3},
    {"p10", 1, 7, 2, 2}, {"p4", 3, 5, 3, 2},   {"p9", 0, 11, 2, 2}, {"p12", 1, 8, 2, 2}, {"p2", 1, 2, 6, 4},
    {"p11", 0, 7, 2, 2}, {"p11", 1, 7, 2, 2},  {"p7", 2, 9, 3, 3},  {"p7", 1, 9, 3, 3},  {"p9", 2, 11, 2, 2},
    {"p9", 1, 11, 2, 2},
};
