// The tables that the build makes of resources/tables, as the dealing and the classic boards read them.

#include <gtest/gtest.h>

#include <set>

#include "Classes/analysis/Boards.h"
#include "Classes/dealing/ShapeTemplateManager.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "Classes/shapes/GuideLevels.h"
#include "engine/files/FileUtils.h"

using engine::Vec2;

struct Tables : testing::Test {
    Tables() { engine::FileUtils::getInstance()->addSearchPath("res"); }
};

TEST_F(Tables, EveryTemplateThatAStrategyNamesHoldsShapes) {
    for (const char* weights : {"ShapeGenTest.csv", "ShapeGenTest_block3dlevel.csv"}) {
        ShapeTemplateManager templates;
        templates.init("AllBlockShapes.json", weights);
        // Template 9 is the measure for the others, which is why it is missing from the list
        // below: each shape they deal must be known here.
        const std::vector<int> all = templates.getShapesGroup(9).globalIds;
        const std::set<int> known(all.begin(), all.end());
        EXPECT_TRUE(known.contains(0)) << "the single cell, which fits where nothing else does";
        for (const int id : {1, 3, 5, 10, 12, 13, 14, 15, 16, 17, 18, 21, 22, 25, 26, 27}) {
            const ShapesGroup group = templates.getShapesGroup(id);
            EXPECT_GE(group.globalIds.size(), 3u) << id;
            for (const int shape : group.globalIds)
                EXPECT_TRUE(known.contains(shape)) << shape << " in " << id;
            // With a weight of 0 a shape would count towards the three above and yet never be
            // dealt.
            for (const int weight : group.weights) EXPECT_GT(weight, 0) << id;
        }
    }
}

// The order in which shapes come into play in the plain game, by their numbers on the sheet.
TEST_F(Tables, ThePlainGameBeginsWithSimpleShapes) {
    ShapeTemplateManager templates;
    templates.init("AllBlockShapes.json", "ShapeGenTest.csv");
    std::vector<size_t> sizes;
    // The sizes are compared place by place, so this order matters: shape 0 has one cell, shape 3
    // has three, and 91 has nine.
    for (const int shape : {0, 3, 9, 5, 11, 28, 32, 91})
        sizes.push_back(templates.getShapeTposesGlobal(shape).size());
    EXPECT_EQ(sizes, (std::vector<size_t>{1, 3, 4, 3, 4, 5, 5, 9}));
}

// Plays the scripted steps and tells how many lines each one clears, rows before columns.
static std::vector<std::pair<int, int>> linesCleared(const sGuideLvlCfg& level,
                                                     const std::vector<patternItem>& patterns) {
    // Here 0 is an empty place, and any other number is a tile.
    BoardGrid board(8, std::vector<int>(8));
    // Keeps the tile's own number, which must not be 0, or the place would count as empty. The
    // column comes before the row in a tile.
    for (const std::vector<int>& tile : level.tiles) board[tile[2]][tile[1]] = tile[0];
    std::vector<std::pair<int, int>> cleared;
    for (size_t step = 0; step < level.order.size(); ++step) {
        // Takes the shapes in the order in which they are listed; `order` only tells how many
        // steps there are.
        for (const Vec2 cell : patterns[level.shapes[step][1]].cells) {
            const Vec2 place = level.spos[step] + cell;
            // `at` throws when a shape reaches beyond the board, where plain indexing would write
            // outside it.
            int& tile = board.at(static_cast<size_t>(place.y)).at(static_cast<size_t>(place.x));
            EXPECT_EQ(tile, 0) << "a tile lies where the shape goes";
            tile = 1;
        }
        // Full lines are first gathered and then emptied. If row 3 were emptied at once, a full
        // column 5 would have a hole at their crossing, and the step would give {1, 0} instead of
        // {1, 1}.
        std::set<int> rows, columns;
        for (int i = 0; i < 8; ++i) {
            const auto full = [&](auto tileAt) {
                for (int k = 0; k < 8; ++k)
                    if (!tileAt(k)) return false;
                return true;
            };
            if (full([&](int k) { return board[i][k]; })) rows.insert(i);
            if (full([&](int k) { return board[k][i]; })) columns.insert(i);
        }
        // Emptying matters for the next step, whose shape may need the places that have just
        // become free.
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x)
                if (rows.contains(y) || columns.contains(x)) board[y][x] = 0;
        cleared.emplace_back(rows.size(), columns.size());
    }
    return cleared;
}

TEST_F(Tables, NewPlayersClearRowsThenColumnsThenACross) {
    // `g_guideLvls` outlives a test, so levels loaded earlier in the same program must not be
    // counted.
    g_guideLvls.clear();
    initGudeLvls("board0.json");
    init_patterns();
    ASSERT_EQ(g_guideLvls.size(), 3u);
    // The same scripts run with both sets of patterns, so `shapes` must point at fitting cells in
    // each of them.
    for (const int boardType : {3, 4}) {  // the two that can be played
        const std::vector<patternItem>& patterns = g_patternsCfg[boardType];
        using Lines = std::vector<std::pair<int, int>>;
        EXPECT_EQ(linesCleared(g_guideLvls[0], patterns), (Lines{{4, 0}}));
        // Two pairs stand for two steps: the second column falls with the second shape, not with
        // the first.
        EXPECT_EQ(linesCleared(g_guideLvls[1], patterns), (Lines{{0, 1}, {0, 1}}));
        EXPECT_EQ(linesCleared(g_guideLvls[2], patterns), (Lines{{1, 1}}));
    }
    EXPECT_GT(g_guideLvls[2].shapes.size(), g_guideLvls[2].order.size()) << "one more ends the lesson";
}
