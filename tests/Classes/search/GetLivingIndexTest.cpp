/*
 * Checks the living search and both versions of LivingTest against isSafe, which defines a safe
 * triple by brute force. isSafe tries each remaining shape as the next one and calls itself on
 * every board that a placement leaves. The search itself is tested for its answer, the time it
 * takes and the case where it has to give none.
 */
#include "Classes/search/GetLivingIndex.h"

#include <gtest/gtest.h>

#include <chrono>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/Boards.h"
#include "Classes/search/Replay.h"

namespace {

const auto SHAPES = drawnShapes({"#", "##", "###", "#/#", "#./##", "##/##", "##/##"});

// Whether the shapes fit in every order and after every placement, tried cell by cell.
bool isSafe(const BoardGrid& board, const std::vector<int>& left) {
    // Goes by position, so a shape that occurs twice in `left` is used up one copy at a time. With
    // nothing left the loop is skipped and the board counts as safe.
    for (size_t i = 0; i < left.size(); ++i) {
        std::vector<int> others = left;
        others.erase(others.begin() + i);
        bool fits = false;
        for (int cell = 0; cell < 64; ++cell) {
            BoardGrid after = board;
            if (!play(after, SHAPES[left[i]], {cell % 8, cell / 8})) continue;
            fits = true;
            // One bad placement condemns the whole triple, even if all others end well.
            if (!isSafe(after, others)) return false;
        }
        if (!fits) return false;
    }
    return true;
}

TEST(LivingTest, ATripleIsSafeWhenNothingCanGoWrong) {
    std::mt19937 random(3);
    int safe = 0, unsafe = 0;
    for (int round = 0; round < 120; ++round) {
        const BoardGrid board = randomBoard(random, 0.55 + 0.003 * round, round % 5 ? 8 : 6);
        std::vector<MatchInfo> infos;
        BoardMatch::matchAllShape(board, SHAPES, infos);
        const std::vector<int> triple = {round % 7, round / 2 % 7, round / 3 % 7};

        const bool expected = isSafe(board, triple);

        EXPECT_EQ(LivingTest::livingTest_Bit(triple, board, SHAPES, infos, false), expected);
        EXPECT_EQ(LivingTest::livingTest(triple, board, SHAPES, infos), expected);
        // The last argument is the stop flag; once it is set the answer is false, even for a safe
        // triple.
        EXPECT_FALSE(LivingTest::livingTest_Bit(triple, board, SHAPES, infos, true));
        ++(expected ? safe : unsafe);
    }
    EXPECT_GT(safe, 10);
    EXPECT_GT(unsafe, 10);
}

TEST(GetLivingIndex, DealsASafeTripleAfterTheWholeBudget) {
    std::mt19937 random(6);
    const BoardGrid board = randomBoard(random, 0.4);
    std::vector<MatchInfo> infos;

    const auto start = std::chrono::steady_clock::now();
    const AlgoSolution solution =
        answerOf([&] { return GetLivingIndex().getLivingIndex(board, SHAPES, infos); });
    const auto time = std::chrono::steady_clock::now() - start;

    ASSERT_TRUE(solution.solvable());
    EXPECT_TRUE(isSafe(board, solution.indices));
    size_t cells = 0;
    for (const int index : solution.indices) cells += SHAPES[index].cells.size();
    EXPECT_EQ(solution.hardLevel.cellTotal, static_cast<int>(cells));
    EXPECT_TRUE(solution.algoPoints.empty());
    // The search uses up its budget even if it finds a triple early. Repeated tries in answerOf
    // can only lengthen the time.
    EXPECT_GE(time, std::chrono::milliseconds(300));
}

TEST(GetLivingIndex, OneShapeAloneIsNoTriple) {
    std::vector<MatchInfo> infos;
    const BoardGrid board(8, std::vector<int>(8, -1));
    // The list has two entries, but both are the same square. Room is not the reason for the
    // failure, since three squares always fit on an empty board.
    EXPECT_FALSE(GetLivingIndex().getLivingIndex(board, drawnShapes({"##/##", "##/##"}), infos).solvable());
}

}  // namespace
