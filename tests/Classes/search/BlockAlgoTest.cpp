/*
 * Runs the searches that choose three blocks for a board of filled and empty cells, and checks
 * their answers against facts that hold for every answer, since the choice itself may be random. A
 * request is built from a shared list of candidate shapes, their weights and a board. The searches
 * then return candidate indices together with the translations that place them. The remaining
 * tests cover a full board, drawing by weight, large line clears and a board that is not square.
 */
#include "Classes/search/BlockAlgo.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/Boards.h"

namespace {

using Cells = std::vector<std::vector<engine::Vec2>>;

// Candidates that do not start at the origin: a bar, a square, a dot, a corner, and a square of five.
const Cells candidates = [] {
    Cells cells{
        {{3, 2}, {4, 2}, {5, 2}}, {{1, 1}, {2, 1}, {1, 2}, {2, 2}}, {{7, 7}}, {{0, 4}, {0, 5}, {1, 5}}, {}};
    // Fills the empty list left at the end: i = 7 becomes (12, 1).
    for (int i = 0; i < 25; ++i) cells.back().emplace_back(10 + i % 5, i / 5);
    return cells;
}();
// Goes by the index of the candidate. The dot, index 2, has weight 0.
const std::vector<int> weights{3, 2, 0, 1, 1};

BoardGrid halfFilled() {
    BoardGrid board(8, std::vector<int>(8, -1));
    // Each lower row keeps two holes, in row 4 at x = 0 and x = 4, so no line is complete before a
    // block is placed.
    for (int y = 4; y < 8; ++y)
        for (int x = 0; x < 8; ++x) board[y][x] = (x + y) % 4 ? 7 : -1;
    return board;
}

// Holds pointers to the two constants above, not copies. refreshBoard comes after the board is
// assigned, because workBoard is derived from it.
struct Request : BlockAlgo {
    explicit Request(BoardGrid cells) {
        candidateCells = &candidates;
        candidateWeights = &weights;
        init();
        board = std::move(cells);
        refreshBoard();
    }
};

}  // namespace

TEST(BlockAlgo, SearchesAnswerWithTranslationsOfTheCandidates) {
    const std::pair<const char*, std::function<AlgoSolution(BlockAlgo&)>> searches[] = {
        {"combo", [](BlockAlgo& algo) { return algo.createComboIndex(); }},
        {"multi-hit", [](BlockAlgo& algo) { return algo.createMultHitIndex(); }},
        {"no-hit", [](BlockAlgo& algo) { return algo.createNoHitIndex(0); }},
        {"filling", [](BlockAlgo& algo) { return algo.createFillingIndex(0); }},
    };
    for (const auto& [name, search] : searches) {
        Request request(halfFilled());
        const AlgoSolution solution = search(request);
        ASSERT_TRUE(solution.solvable()) << name;
        // Has to stop the test here, as the loop below reads three entries.
        ASSERT_EQ(solution.algoPoints.size(), 3u) << name;
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(solution.points[i], solution.algoPoints[i].toVec2());
            // Points are added to the candidate's cells as listed, not to cells moved to the
            // origin. The bar starts at (3, 2), so placing it in the top left corner takes the
            // point (-3, -2).
            for (const engine::Vec2 cell : candidates[solution.indices[i]]) {
                const engine::Vec2 placed = cell + solution.points[i];
                EXPECT_TRUE(placed.x >= 0 && placed.x < 8 && placed.y >= 0 && placed.y < 8) << name;
            }
        }
    }
}

TEST(BlockAlgo, AFullBoardHasNoAnswer) {
    Request request(BoardGrid(8, std::vector<int>(8, 0)));  // everything but -1 is filled
    EXPECT_EQ(request.workBoard, BoardGrid(8, std::vector<int>(8, 1)));
    const AlgoSolution solution = request.createLivingIndex();
    EXPECT_EQ(solution.time, 0);
    EXPECT_TRUE(solution.indices.empty());
    EXPECT_TRUE(request.createTemplateIndex(true, 2, false).indices.empty());
    EXPECT_FALSE(request.checkDominantMultHit().hasDominant);
    EXPECT_TRUE(request.checkDeathMatch({0, 1, 2}));
}

TEST(BlockAlgo, ATemplatePickDrawsByWeight) {
    Request request(halfFilled());
    // Repeated because the pick is random: a single draw could miss the dot by chance.
    for (int i = 0; i < 50; ++i) {
        const AlgoSolution solution = request.createTemplateIndex(true, 1, false);
        ASSERT_TRUE(solution.solvable());
        ASSERT_EQ(std::count(solution.indices.begin(), solution.indices.end(), 2), 0);
    }
}

TEST(BlockAlgo, ChecksSeeBigLineClears) {
    BoardGrid board(8, std::vector<int>(8, -1));
    // Rows 5 and 6 lack columns 0 and 1, and column 0 lacks just these two rows. The square, moved
    // by (-1, 4), fills all four gaps.
    for (const int y : {5, 6}) board[y] = {-1, -1, 1, 1, 1, 1, 1, 1};
    for (int y = 0; y < 8; ++y) board[y][0] = y == 5 || y == 6 ? -1 : 1;
    Request request(board);  // the square clears two rows and a column

    const MultHitCheck check = request.checkDominantMultHit();

    EXPECT_TRUE(check.hasDominant);
    EXPECT_TRUE(check.hasHighHit);
    EXPECT_GT(request.checkBoardInfo(), 0);
}

TEST(BlockAlgo, ABoardCanBeWiderThanHigh) {
    const BoardSize restored(8);
    const Request request(drawnBoard("#........#/.#......#./..#....#.."));
    BoardGrid board = BitProcess::convUint64ToBoard(BitProcess::convBoardToBit(request.workBoard));
    // The way back from bits gives 0 for an empty cell, where workBoard has -1. Ten columns and
    // three rows would expose a mix-up of width and height.
    for (auto& row : board) std::ranges::replace(row, 0, -1);
    EXPECT_EQ(board, request.workBoard);
}
