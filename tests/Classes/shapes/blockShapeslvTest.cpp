/*
 * Checks the catalogue of level shapes: the sizes of its tables, the numbers it finds for tile
 * names, and the weights that a text file puts in place of the usual ones. The names come in
 * through a hook, which is set during static initialisation so that it is there before the first
 * use.
 */
#include "Classes/shapes/blockShapeslv.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "support/TextFile.h"

namespace {

const std::map<int, std::string> names{{4, "ball"}, {9, "ball"}, {101, "Ice"}};
std::map<std::string, int> types;

// The catalogue asks for them once, when it is first used.
[[maybe_unused]] const auto tables = blockShapeslv::tileTypeNames = [] {
    // The map of types starts empty and is filled by the catalogue; the first test looks at what
    // arrived in it.
    return TileTypeNames{names, types};
};

int weightOf(const std::vector<patternItemLv>& patterns, const std::string& name) {
    return std::ranges::find(patterns, name, &patternItemLv::name)->weight;
}

}  // namespace

TEST(blockShapeslv, KnowsTheShapesOfTheLevelMode) {
    const blockShapeslv& catalogue = *_blockShapeslv();

    EXPECT_EQ(catalogue.shapeGrids.size(), 34u);
    ASSERT_EQ(catalogue.patternsLv.size(), 31u);
    EXPECT_EQ(catalogue.patternsLv[22].name, "D3");
    EXPECT_EQ(catalogue.patternsLv.back().weightSum, 310);
    EXPECT_EQ(catalogue.patterns4.size(), 33u);
    ASSERT_EQ(catalogue.patternsStyle.size(), 128u);
    for (const patternItemLv& style : catalogue.patternsStyle) EXPECT_FALSE(style.cells.empty());
    EXPECT_EQ(types, (std::map<std::string, int>{{"ball", 4}, {"Ice", 101}}));  // the smaller number counts
}

TEST(blockShapeslv, TakesWeightsFromAFile) {
    // The weights are changed in a copy, not in the shared catalogue.
    blockShapeslv catalogue = *_blockShapeslv();
    // Spaces, empty lines and a line without a colon must do no harm. The number is not always the
    // weight itself: K with 10 gives K2 20 and B with 3 gives B1 6, but D with 1 gives D4 1. The
    // score is returned.
    const TextFile file(" K : 10 \nB: 3\n\nScore: 250\nD:1\nE: -3\nno weight\nY: 5\n");

    EXPECT_EQ(catalogue.initForPatterns4(file.path), 250);

    const std::vector<patternItemLv>& patterns = catalogue.patterns4;
    EXPECT_EQ(weightOf(patterns, "K2"), 20);
    EXPECT_EQ(weightOf(patterns, "B1"), 6);
    EXPECT_EQ(weightOf(patterns, "D4"), 1);
    EXPECT_EQ(weightOf(patterns, "E1"), -6);
    EXPECT_EQ(weightOf(patterns, "F1"), 40);  // as in the table
    for (size_t i = 0; i < 31; ++i) EXPECT_EQ(patterns[i].name, catalogue.patternsLv[i].name);
    EXPECT_EQ(patterns[32].name, "X2");

    EXPECT_EQ(catalogue.initForPatterns4("no such file"), 0);
    // A file that is not there also takes back the weights read before: B1 goes from 6 to 20.
    EXPECT_EQ(weightOf(catalogue.patterns4, "B1"), 20);
    EXPECT_TRUE(catalogue.patterns4[0].cells.empty());
}
