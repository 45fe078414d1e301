/*
 * Tests the searches that aim at completing several lines at once, on boards where the best
 * placement is known beforehand. Most answers are replayed with linesCompleted, which plays the
 * shapes in the dealt order and counts the lines of each. The last test sets up the match infos by
 * hand and follows TestTest and the search multHitBlast on the same shapes.
 */
#include "Classes/search/GetMultHitIndex.h"

#include <gtest/gtest.h>

#include <set>

#include "Classes/analysis/Boards.h"
#include "Classes/search/GetNewMultHitIndex.h"
#include "Classes/search/GetTestIndex.h"
#include "Classes/search/Replay.h"
#include "Classes/search/TestTest.h"

namespace {

const BoardGrid EMPTY(8, std::vector<int>(8, -1));

// An upright bar completes two lines at the left and three at the right.
const BoardGrid THREE_ROWS =
    drawnBoard("......../......../.#######/.#######/......../#######./#######./#######.");
const auto SHAPES = drawnShapes({"##/##", "#", "#/#/#", "##", "#./##"});

TEST(GetMultHitIndex, ThreeLinesAtOnceComeFirst) {
    std::vector<MatchInfo> infos;
    for (int condition = 1; condition <= 5; ++condition) {
        const AlgoSolution solution = GetMultHitIndex::getMultHitIndex(THREE_ROWS, SHAPES, infos, condition);

        ASSERT_TRUE(solution.solvable());
        EXPECT_EQ(solution.indices[0], 2);
        // From (7, 5) the bar fills the gaps of rows 5, 6 and 7. At the left it reaches only rows
        // 2 and 3, so a search that stopped at the first good place would fail here.
        EXPECT_EQ(solution.algoPoints[0], AlgoVec2(7, 5));
        EXPECT_EQ(linesCompleted(THREE_ROWS, SHAPES, solution).at(0), 3);
        EXPECT_EQ(std::set(solution.indices.begin(), solution.indices.end()).size(), 3u);
    }
    for (const int condition : {0, 6})
        EXPECT_FALSE(GetMultHitIndex::getMultHitIndex(THREE_ROWS, SHAPES, infos, condition).solvable());
}

TEST(GetMultHitIndex, FailsWhenALaterShapeHasNoPlace) {
    // Each row and column has two free cells, and no two free cells touch side by side. The single
    // cell fits but completes nothing, so the domino and the bar never get a place.
    const BoardGrid board =
        drawnBoard(".###.###/#.###.##/##.###.#/###.###./.###.###/#.###.##/##.###.#/###.###.");
    std::vector<MatchInfo> infos;
    const auto shapes = drawnShapes({"#", "##", "###"});
    for (int condition = 1; condition <= 5; ++condition)
        EXPECT_FALSE(GetMultHitIndex::getMultHitIndex(board, shapes, infos, condition).solvable());
}

TEST(GetNewMultHitIndex, EveryShapeCompletesThreeLines) {
    std::vector<MatchInfo> infos;
    const std::string slab = "########/########/########";
    for (const int condition : {0, 1}) {
        const auto slabs = drawnShapes({slab, "#", slab, slab});
        const AlgoSolution solution = GetNewMultHitIndex::getNewMultHitIndex(EMPTY, slabs, infos, condition);
        // Each slab completes its three rows and leaves the board empty for the next one. The
        // single cell, index 1, can never complete three lines, so the deal consists of the other
        // three.
        EXPECT_EQ(std::set(solution.indices.begin(), solution.indices.end()), (std::set{0, 2, 3}));

        // Two slabs are too few even though each could be played again: a shape is not dealt
        // twice.
        for (const auto& shapes : {drawnShapes({slab, "#", slab}), drawnShapes({slab, slab})})
            EXPECT_FALSE(GetNewMultHitIndex::getNewMultHitIndex(EMPTY, shapes, infos, condition).solvable());
    }
    EXPECT_FALSE(
        GetNewMultHitIndex::getNewMultHitIndex(EMPTY, drawnShapes({slab, slab, slab}), infos, 2).solvable());
}

TEST(GetTestIndex, OnlyTheBlendTakesThreeLines) {
    std::vector<MatchInfo> infos;
    const auto firstLines = [&](TestCondition_type condition) {
        const AlgoSolution solution = GetTestIndex::getTestIndex(THREE_ROWS, SHAPES, infos, condition);
        const auto lines = linesCompleted(THREE_ROWS, SHAPES, solution);
        // Gives -1 when there is no deal or one of its shapes does not fit on replay.
        return lines.size() == 3 ? lines[0] : -1;
    };
    EXPECT_EQ(firstLines(3), 3);
    EXPECT_LT(firstLines(0), 3);
    EXPECT_EQ(firstLines(4), -1);
}

TEST(TestTest, TriesEachShapeOnTheBoardThatTheEarlierOnesLeft) {
    const auto shapes = drawnShapes({"#######", "#", "#"});
    std::vector<MatchInfo> infos(3);
    // The ranges are the numbers of anchors in x and y: a bar of seven cells has 8 - 7 + 1 = 2 in
    // x and 8 in y.
    infos[0].ranges = {2, 8};
    infos[1].ranges = infos[2].ranges = {8, 8};

    // The long bar lacks one cell to a full row, so the second shape leaves nothing.
    const BoardScore answer = TestTest::multHitTest(EMPTY, shapes, infos);
    EXPECT_EQ(answer.score, 0);
    EXPECT_EQ(answer.shapeIndex, (std::vector{1}));
    EXPECT_EQ(answer.algoPoints, (std::vector<AlgoVec2>{{7, 0}}));

    const AlgoSolution solution = GetTestIndex::multHitBlast(EMPTY, shapes, infos);
    // The single cell at (7, 0) now comes first and completes nothing; the bar then fills the rest
    // of row 0, which gives the one line.
    EXPECT_EQ(solution.indices, (std::vector{1, 0, 2}));
    EXPECT_EQ(linesCompleted(EMPTY, shapes, solution), (std::vector{0, 1, 0}));
}

}  // namespace
