#include "Classes/shapes/GuideLevels.h"

#include <gtest/gtest.h>

#include "support/TextFile.h"

TEST(GuideLevels, ComeInPairsOfLayers) {
    const TextFile file(R"({"width": 8, "layers": [
        {"data": [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 5, 0]},
        {"data": [0, 9, 0, 3, 12, 8], "properties":
            {"sBlanks": 1, "order": "20", "spos0": "-12", "spos2": "1-2"}},
        {"data": []},
        {"data": [8, 8, 8], "properties": {"spos0": "12", "spos1": "-1-2", "spos2": "1"}},
        {"data": [1]}]})");
    g_guideLvls.clear();
    initGudeLvls(file.path);

    ASSERT_EQ(g_guideLvls.size(), 2u);  // the last layer is alone
    const sGuideLvlCfg& first = g_guideLvls[0];
    EXPECT_EQ(first.tiles, (std::vector<std::vector<int>>{{5, 2, 1}}));
    EXPECT_EQ(first.shapes, (std::vector<std::vector<int>>{{-1, 1}, {-1, 4}, {-1, 0}}));
    EXPECT_EQ(first.sBlanks, 1);
    EXPECT_EQ(first.order, (std::vector{2, 0}));
    EXPECT_EQ(first.spos, (std::vector<engine::Vec2>{{-1, 2}, {1, -2}}));
    EXPECT_EQ(g_guideLvls[1].spos, (std::vector<engine::Vec2>{{1, 2}, {-1, -2}}));

    // No layers, and a tile, a shape or a slot that the board does not have.
    for (const char* broken :
         {"", "{", R"({"width": 0, "layers": [{}, {}]})",
          R"({"width": 9, "layers": [{"data": [0, 0, 0, 0, 0, 0, 0, 0, 1]}, {}]})",
          R"({"width": 1, "layers": [{"data": [0, 0, 0, 0, 0, 0, 0, 0, 1]}, {}]})",
          R"({"width": 8, "layers": [{}, {"data": [27]}]})",
          R"({"width": 8, "layers": [{}, {"data": [8], "properties": {"order": "3"}}]})",
          R"({"width": 8, "layers": [{}, {"data": [8], "properties": {"order": "x"}}]})"})
        initGudeLvls(TextFile(broken).path);
    initGudeLvls("no such file");
    EXPECT_EQ(g_guideLvls.size(), 2u);
}
