/*
 * Checks the global tables of shape patterns: the corner, size, mask and cell count worked out for
 * a drawing, and the weights that each variant leaves behind. Since init_patterns changes shared
 * lists, the order of the calls is part of what is tested.
 */
#include "Classes/shapes/ClassicPatterns.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// The drawing must be in the list, as the result of the search is dereferenced at once.
const patternItem& patternOf(const std::string& drawing) {
    return *std::ranges::find(g_patterns, gridFromDrawing(drawing), &patternItem::grid);
}

}  // namespace

TEST(ClassicPatterns, KnowWhereTheirCellsLie) {
    initShapes();
    EXPECT_EQ(g_patterns.size(), 104u);
    EXPECT_EQ(g_patternsHex.size(), 24u);
    EXPECT_EQ(patternOf("...../..##./.##../...../.....").colour, 2);  // "p10" comes before "p2"
    init_patterns();

    // Masks start at the corner of the shape, not of its grid. The top left cell of the shape's
    // box is bit 63, a step to the right takes off 1 and a step down 8, so the flat bar of five
    // ends at bit 59 and the upright one at 31.
    constexpr auto bits = [](std::initializer_list<int> numbers) {
        uint64_t mask = 0;
        for (const int number : numbers) mask |= uint64_t{1} << number;
        return mask;
    };
    struct {
        const char* drawing;
        AlgoVec2 corner, size;
        uint64_t mask;
    } const cases[] = {
        {"...../...../..#../...../.....", {2, 2}, {1, 1}, bits({63})},
        {"...../...../#####/...../.....", {0, 2}, {5, 1}, bits({63, 62, 61, 60, 59})},
        {"..#../..#../..#../..#../..#..", {2, 0}, {1, 5}, bits({63, 55, 47, 39, 31})},
        {"...../.#.../.###./...../.....", {1, 1}, {3, 2}, bits({63, 55, 54, 53})},
    };
    for (const auto& [drawing, corner, size, mask] : cases) {
        const patternItem& pattern = patternOf(drawing);
        EXPECT_EQ(pattern.corner, corner) << drawing;
        EXPECT_EQ(pattern.size, size) << drawing;
        EXPECT_EQ(pattern.mask, mask) << drawing;
        EXPECT_EQ(pattern.cellCount, std::popcount(mask)) << drawing;
    }
}

TEST(ClassicPatterns, AVariantReplacesItsListForGood) {
    const auto weights = [](int shapeAlg) {
        // The variant has to be set before init_patterns runs, which is given the number of
        // colours only.
        g_shapeAlg = shapeAlg;
        init_patterns(6);
        std::vector<int> sums;
        for (const std::vector<patternItem>& list : g_patternsCfg) {
            sums.push_back(list.back().weightSum);
            for (const patternItem& pattern : list) {
                EXPECT_GE(pattern.colour, 1);
                EXPECT_LE(pattern.colour, 6);
            }
        }
        return sums;
    };
    EXPECT_EQ(weights(1), (std::vector{80, 310, 220, 310, 80}));
    EXPECT_EQ(weights(7), (std::vector{80, 108, 220, 108, 80}));
    // Variant 7 took the second and fourth sums from 310 to 108, and going back to variant 1 does
    // not restore them.
    EXPECT_EQ(weights(1), (std::vector{80, 108, 220, 108, 80}));
    EXPECT_EQ(weights(8), (std::vector{80, 102, 220, 102, 80}));
    EXPECT_EQ(weights(9), (std::vector{80, 87, 220, 87, 80}));
    EXPECT_EQ(g_patternsCfg[0][0].weight, 4);
    weights(10);
    EXPECT_EQ(g_patternsCfg[0][0].weight, 5);
}
