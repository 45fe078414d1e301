/*
 * Checks whether three shapes can still be placed one after another in some order, with full lines
 * cleared after each step. The same question is put in three ways: as a yes or no, as a collection
 * of the final boards, and as counts for each step. The tests require the answers to agree and
 * check the counts on a board small enough to work out by hand.
 */
#include "Classes/analysis/DeathTest.h"

#include <gtest/gtest.h>

#include "Classes/analysis/Boards.h"
#include "Classes/analysis/MatchWork.h"

namespace {

const std::vector<int> triple{0, 1, 2};

// The infos must come from the same board and candidates, since they describe the first step.
bool isDeath(const BoardGrid& board, const std::vector<Reshape>& candidates) {
    const std::vector<MatchInfo> infos = MatchWork::canPlaceShape(board, candidates);
    return DeathTest::deathTest(triple, board, candidates, infos);
}

const std::string square5 = "#####/#####/#####/#####/#####";

// Only a bar of three fits at first, top left; it clears the row, and that makes room for others.
const BoardGrid tight = drawnBoard("...#####/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#.");

}  // namespace

TEST(DeathTest, AnswersForEveryOrderWithTheLinesCleared) {
    // On the tight board the bar of three comes last in the list but has to go first. It clears
    // the top row, and 5 + 3 cells then fit into the eight, but 5 + 4 do not. A square needs two
    // empty cells side by side in the next row too, and the pattern there has none.
    const struct {
        const char* what;
        BoardGrid board;
        std::vector<std::string> pictures;
        bool death;
    } cases[] = {
        {"squares of 3 fit", emptyBoard(), {"###/###/###", "###/###/###", "###/###/###"}, false},
        {"squares of 5 do not", emptyBoard(), {square5, square5, square5}, true},
        {"a cleared line makes room", tight, {"#####", "###", "###"}, false},
        {"but only eight cells", tight, {"#####", "####", "###"}, true},
        {"nor for a square", tight, {"##/##", "##/##", "###"}, true},
        {"two rows of another size", emptyBoard(4, 2), {"###", "####", "####"}, false},
        {"too wide for another size", emptyBoard(4, 2), {"###", "#####", "####"}, true},
    };
    for (const auto& [what, board, pictures, death] : cases)
        EXPECT_EQ(isDeath(board, drawnShapes(pictures)), death) << what;
    // Fewer than three indices count as death, even where both dots would fit.
    EXPECT_TRUE(DeathTest::deathTest({0, 1}, emptyBoard(), drawnShapes({"#", "#"}), {}));
}

TEST(DeathTest, CountsAsManyBoardsAsThereAreWays) {
    const std::vector<Reshape> candidates = drawnShapes({"###", "#/#", "##/#."});
    BoardGrid fullRow = tight;  // a line that is full from the start stays until a shape touches it
    fullRow[4] = std::vector<int>(8, 1);
    for (const BoardGrid& board : {tight, fullRow}) {
        const std::vector<MatchInfo> infos = MatchWork::canPlaceShape(board, candidates);
        BoardItera ways;
        const bool death = DeathTest::deathSolutionTest(triple, board, ways, candidates, infos);
        HardLevelInfo first, second, third;
        // The last argument is the number of steps to follow. The counts of later steps stay zero,
        // and the earlier ones do not depend on it.
        DeathTest::deathHardInfo(triple, first, board, candidates, infos, 1);
        DeathTest::deathHardInfo(triple, second, board, candidates, infos, 2);
        DeathTest::deathHardInfo(triple, third, board, candidates, infos, 3);

        EXPECT_EQ(death, isDeath(board, candidates));
        ASSERT_FALSE(ways.thirdBoards.empty());
        EXPECT_EQ(ways.thirdPoints.size(), ways.thirdBoards.size());
        // One point for each of the three shapes.
        EXPECT_EQ(ways.thirdPoints[0].size(), 3u);
        EXPECT_EQ(third.thirdCount, static_cast<int>(ways.thirdBoards.size()));
        EXPECT_EQ(first.matchTotal, first.firstCount);
        EXPECT_EQ(second.matchTotal, second.firstCount + second.secondCount);
        EXPECT_EQ(third.secondCount, second.secondCount);
        EXPECT_EQ(second.thirdCount, 0);
    }
}

TEST(DeathTest, TheTotalLeavesOutTheStepsThatHaveASuccessor) {
    // The first cell clears the two lines through the corner. The second has five places: one clears nothing
    // and leaves four, the others clear one line more and leave seven.
    BoardGrid board = emptyBoard(3, 3);
    for (auto& row : board) row = {1, 1, 1};
    board[0][0] = -1;
    const std::vector<Reshape> dots = drawnShapes({"#", "#", "#"});
    HardLevelInfo info;
    // The counts are right even though the infos are empty.
    DeathTest::deathHardInfo(triple, info, board, dots, {}, 3);
    EXPECT_EQ(info.firstCount, 3);
    // Each ordered pair of the three dots counts, and there are six, as there are six orders of
    // all three. After a second dot in the corner four places are left, after one of the four
    // others seven: 6 * (4 + 28) = 192.
    EXPECT_EQ(info.secondCount, 6 * 5);
    EXPECT_EQ(info.thirdCount, 6 * (4 + 4 * 7));
    EXPECT_EQ(info.matchTotal, 3 + 30 + 192 - 12);
}
