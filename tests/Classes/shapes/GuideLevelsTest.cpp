#include "Classes/shapes/GuideLevels.h"

#include <gtest/gtest.h>

#include "support/TextFile.h"

TEST(GuideLevels, ComeInPairsOfLayers) {
    const TextFile file(R"({"width": 8, "layers": [
        {"data": [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 5, 0]},
        {"data": [0, 10, 0, 3, 10, 12], "properties":
            {"order": "01", "spos0": "-12", "spos2": "1-1"}},
        {"data": []},
        {"data": [8, 8, 8], "properties": {"sBlanks": 1, "spos0": "12", "spos1": "-1-2", "spos2": "1"}},
        {"data": [1]}]})");
    g_guideLvls.clear();
    initGudeLvls(file.path);

    ASSERT_EQ(g_guideLvls.size(), 2u);  // the last layer is alone
    const sGuideLvlCfg& first = g_guideLvls[0];
    EXPECT_EQ(first.tiles, (std::vector<std::vector<int>>{{5, 2, 1}}));
    EXPECT_EQ(first.shapes, (std::vector<std::vector<int>>{{-1, 2}, {-1, 2}, {-1, 4}}));
    EXPECT_EQ(first.order, (std::vector{0, 1}));
    EXPECT_EQ(first.spos, (std::vector<engine::Vec2>{{-1, 2}, {1, -1}}));
    EXPECT_EQ(g_guideLvls[1].sBlanks, 1);
    EXPECT_EQ(g_guideLvls[1].spos, (std::vector<engine::Vec2>{{1, 2}, {-1, -2}}));
}

// A bar of 4 stands in the third column of its grid, from the second row on.
TEST(GuideLevels, AreLeftOutWhereNobodyCouldGoOn) {
    const struct {
        const char* text;
        bool isGood;
    } cases[] = {
        {R"({"width": 8, "layers": [{}, {"data": [10], "properties": {"order": "0"}}]})", true},
        {R"({"width": 8, "layers": [{}, {"data": [10, 10], "properties": {"order": "0/"}}]})", true},
        {R"({"width": 8, "layers": [{}, {"data": [10], "properties": {"order": "/"}}]})", true},
        // A shape that only the first classic mode has.
        {R"({"width": 8, "layers": [{}, {"data": [38]}]})", true},
        {"", false},
        {"{", false},
        {R"({"width": 0, "layers": [{}, {}]})", false},
        // A tile, a shape or a slot that the board does not have.
        {R"({"width": 9, "layers": [{"data": [0, 0, 0, 0, 0, 0, 0, 0, 1]}, {}]})", false},
        {R"({"width": 1, "layers": [{"data": [0, 0, 0, 0, 0, 0, 0, 0, 1]}, {}]})", false},
        {R"({"width": 8, "layers": [{}, {"data": [39]}]})", false},
        {R"({"width": 8, "layers": [{}, {"data": [10], "properties": {"order": "3"}}]})", false},
        // Without steps: nothing to place, and two rows of tiles that leave the bar no room.
        {R"({"width": 8, "layers": [{}, {}]})", false},
        {R"({"width": 8, "layers": [{"data": [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0,
            0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1]}, {"data": [10]}]})",
         false},
        // An empty slot, one that has been played from, a cell beside the board, and a taken one.
        {R"({"width": 8, "layers": [{}, {"data": [10], "properties": {"order": "1"}}]})", false},
        {R"({"width": 8, "layers": [{}, {"data": [10, 10], "properties": {"order": "00", "spos1": "20"}}]})",
         false},
        {R"({"width": 8, "layers": [{}, {"data": [10], "properties": {"order": "0", "spos0": "60"}}]})",
         false},
        {R"({"width": 8, "layers": [{}, {"data": [10, 10], "properties": {"order": "01"}}]})", false},
    };
    for (const auto& [text, isGood] : cases) {
        g_guideLvls.clear();
        initGudeLvls(TextFile(text).path);
        EXPECT_EQ(g_guideLvls.size(), isGood ? 1u : 0u) << text;
    }
    initGudeLvls("no such file");
    EXPECT_TRUE(g_guideLvls.empty());
}
