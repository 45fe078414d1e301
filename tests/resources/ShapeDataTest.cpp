// What the build makes of resources/shapes, as dealing and the first boards take it in.

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/MatchForTest.h"
#include "Classes/analysis/ReShapeFunc.h"
#include "Classes/dealing/ShapeTemplateManager.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "Classes/shapes/GuideLevels.h"
#include "engine/files/FileUtils.h"

namespace {

struct ShapeData : testing::Test {
    ShapeData() { engine::FileUtils::getInstance()->addSearchPath("res"); }
};

}  // namespace

TEST_F(ShapeData, EveryTemplateThatStrategiesNameHoldsShapes) {
    for (const char* weights : {"ShapeGenTest.csv", "ShapeGenTest_block3dlevel.csv"}) {
        ShapeTemplateManager templates;
        templates.init("AllBlockShapes.json", weights);
        for (const int id : {1, 3, 5, 9, 10, 12, 13, 14, 15, 16, 17, 18, 21, 22, 25, 26, 27})
            EXPECT_GE(templates.getShapesGroup(id).globalIds.size(), 3u) << weights << ' ' << id;

        // The template that stands in for all others.
        const ShapesGroup all = templates.getShapesGroup(9);
        EXPECT_EQ(std::ranges::count(all.weights, 0), 0);
        std::set<int> expected{91};  // those that strategies name by number
        for (int id = 0; id <= 33; ++id)
            if (id < 16 || id > 19) expected.insert(id);
        const std::set<int> dealt(all.globalIds.begin(), all.globalIds.end());
        EXPECT_TRUE(std::ranges::includes(dealt, expected)) << weights;
        EXPECT_EQ(templates.getShapeTposesGlobal(0).size(), 1u);
        EXPECT_EQ(templates.getShapeTposesGlobal(91).size(), 9u);
    }
}

TEST_F(ShapeData, TheFirstBoardsCanBePlayedAsTheyTell) {
    g_guideLvls.clear();
    initGudeLvls("board0.json");
    init_patterns();
    ASSERT_EQ(g_guideLvls.size(), 3u);
    for (const sGuideLvlCfg& level : g_guideLvls) {
        BoardGrid board(8, std::vector<int>(8, -1));
        for (const std::vector<int>& tile : level.tiles) board[tile[2]][tile[1]] = 1;
        const size_t steps = level.order.size();
        ASSERT_EQ(level.spos.size(), steps);
        for (size_t step = 0; step < steps; ++step) {
            const int slot = level.order[step];
            const std::vector<int>& shape = level.shapes[level.sBlanks == 2 ? slot - 1 : slot];
            const patternItem& pattern = g_patternsCfg[3].at(shape[1]);
            const Reshape piece = ReShapeFunc::reshapeAllShape({pattern.cells})[0];
            const AlgoVec2 at = AlgoVec2(level.spos[step]) + piece.offset;
            const auto before = BoardProcess::filledBlockOnBoard(board).size();
            ASSERT_TRUE(MatchForTest::matchTest(at.x, at.y, board, piece));
            BoardProcess::setBlockOnBoardOnePoint(piece, board, board, at);
            EXPECT_LT(BoardProcess::filledBlockOnBoard(board).size(), before);  // lines were cleared
        }
        // With the last shape the player goes on alone.
        EXPECT_EQ(level.shapes.size() > steps, &level == &g_guideLvls.back());
    }
}
