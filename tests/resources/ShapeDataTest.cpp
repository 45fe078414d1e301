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
        // A new manager for each table of weights, so that nothing of the first is left when the
        // second is tested.
        ShapeTemplateManager templates;
        templates.init("AllBlockShapes.json", weights);
        for (const int id : {1, 3, 5, 9, 10, 12, 13, 14, 15, 16, 17, 18, 21, 22, 25, 26, 27})
            EXPECT_GE(templates.getShapesGroup(id).globalIds.size(), 3u) << weights << ' ' << id;

        // The template that stands in for all others.
        const ShapesGroup all = templates.getShapesGroup(9);
        // A shape of weight 0 would be listed but never drawn.
        EXPECT_EQ(std::ranges::count(all.weights, 0), 0);
        std::set<int> expected{91};  // those that strategies name by number
        // Numbers 0 to 33 without 16 to 19, and 91 from above: 31 shapes in all.
        for (int id = 0; id <= 33; ++id)
            if (id < 16 || id > 19) expected.insert(id);
        // `includes` needs both sides sorted, which a set is. Further shapes in the template do no
        // harm.
        const std::set<int> dealt(all.globalIds.begin(), all.globalIds.end());
        EXPECT_TRUE(std::ranges::includes(dealt, expected)) << weights;
        EXPECT_EQ(templates.getShapeTposesGlobal(0).size(), 1u);
        EXPECT_EQ(templates.getShapeTposesGlobal(91).size(), 9u);
    }
}

// Plays the scripted steps and tells how many rows and columns each one clears.
static std::vector<std::pair<int, int>> linesCleared(const sGuideLvlCfg& level,
                                                     const std::vector<patternItem>& patterns) {
    // On this board -1 is an empty place; 0 and more count as filled.
    BoardGrid board(8, std::vector<int>(8, -1));
    // A tile names its column before its row, while the board is indexed by row first.
    for (const std::vector<int>& tile : level.tiles) board[tile[2]][tile[1]] = 1;
    std::vector<std::pair<int, int>> cleared;
    for (size_t step = 0; step < level.order.size(); ++step) {
        const int slot = level.order[step];
        // Where `sBlanks` is 2 the order counts its slots from 1, so slot 2 is `shapes[1]`;
        // elsewhere it counts from 0.
        const std::vector<int>& shape = level.shapes.at(level.sBlanks == 2 ? slot - 1 : slot);
        const Reshape piece = ReShapeFunc::reshapeAllShape({patterns.at(shape[1]).cells})[0];
        // The reshaped piece has an origin of its own, and its offset leads back to the place
        // meant by the script. The loop over the pattern's own cells below needs no offset.
        const AlgoVec2 at = AlgoVec2(level.spos.at(step)) + piece.offset;
        if (!MatchForTest::matchTest(at.x, at.y, board, piece)) {
            ADD_FAILURE() << "step " << step << " does not fit";
            // The list stays too short, so the caller's comparison fails as well.
            return cleared;
        }

        // The lines are counted on a copy that holds the shape, before `BoardProcess` changes the
        // real board.
        BoardGrid filled = board;
        for (const engine::Vec2 cell : patterns[shape[1]].cells) {
            const AlgoVec2 place(level.spos[step] + cell);
            filled[place.y][place.x] = 1;
        }
        // Takes a function from index to tile, so that one check serves rows and columns alike.
        const auto isFull = [](auto tileAt) {
            for (int i = 0; i < 8; ++i)
                if (tileAt(i) < 0) return false;
            return true;
        };
        // The new pair starts as {0, 0}, and the names refer into it, so the sums below go
        // straight into the result.
        auto& [rows, columns] = cleared.emplace_back();
        for (int line = 0; line < 8; ++line) {
            rows += isFull([&](int i) { return filled[line][i]; });
            columns += isFull([&](int i) { return filled[i][line]; });
        }
        BoardProcess::setBlockOnBoardOnePoint(piece, board, board, at);
    }
    return cleared;
}

TEST_F(ShapeData, NewPlayersClearRowsThenColumnsThenACross) {
    // The levels are global, so they are emptied first; the count of 3 must not depend on what ran
    // before.
    g_guideLvls.clear();
    initGudeLvls("board0.json");
    init_patterns();
    ASSERT_EQ(g_guideLvls.size(), 3u);
    using Lines = std::vector<std::pair<int, int>>;
    for (const int boardType : {3, 4}) {  // both can be played, each with patterns of its own
        SCOPED_TRACE(boardType);
        const std::vector<patternItem>& patterns = g_patternsCfg[boardType];
        // One pair for each step, rows first: here a single step clears four rows. The second
        // level takes two steps with a column each, the third clears a row and a column at once.
        EXPECT_EQ(linesCleared(g_guideLvls[0], patterns), (Lines{{4, 0}}));
        EXPECT_EQ(linesCleared(g_guideLvls[1], patterns), (Lines{{0, 1}, {0, 1}}));
        EXPECT_EQ(linesCleared(g_guideLvls[2], patterns), (Lines{{1, 1}}));
    }
    EXPECT_GT(g_guideLvls[2].shapes.size(), g_guideLvls[2].order.size());  // with the last the player goes on
}
