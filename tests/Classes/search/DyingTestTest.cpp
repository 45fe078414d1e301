/*
 * Checks the tests that tell whether three blocks leave a player a single outcome, and how hard
 * they are to place. LongWay tries all orders of the three blocks and keeps each resulting board,
 * which gives slow but plain reference answers. Random boards and triples are then put both
 * through it and through the functions of DyingTest, and the results have to agree. The generator
 * has a fixed seed.
 */
#include "Classes/search/DyingTest.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/Boards.h"
#include "Classes/analysis/OutlineWork.h"

namespace {

std::vector<MatchInfo> analysed(const BoardGrid& board, const std::vector<Reshape>& shapes) {
    std::vector<MatchInfo> infos;
    BoardMatch::matchAllShape(board, shapes, infos);
    return infos;
}

// The answers found the long way, with every board of every order in a list.
struct LongWay {
    // One entry for each way to finish, so equal boards appear more than once.
    std::vector<BoardGrid> ends;
    int pairs = 0, orders = 0;  // that can be placed
    HardLevelInfo hardness;
    // Starts at 256, so the hardness expected below, 256 less this score, is 0 when no reached
    // board scores lower.
    int lowestScore = 256;

    LongWay(const std::vector<int>& triple, const BoardGrid& board, const std::vector<Reshape>& shapes) {
        const std::vector<MatchInfo> infos = analysed(board, shapes);
        int placingCalls, sizes;
        // Puts one block of the triple on each board of the list and returns the boards reached.
        // It also sets placingCalls and sizes afresh, so callers have to read them before the next
        // call.
        const auto place = [&](int position, const std::vector<BoardGrid>& boards) {
            std::vector<BoardGrid> next;
            placingCalls = sizes = 0;
            for (const BoardGrid& from : boards) {
                bool placed;
                const int candidate = triple[position];
                BoardProcess::setBlockOnBoardOnlyBoard(shapes[candidate], from, next, infos[candidate],
                                                       placed);
                placingCalls += placed;
                // Adds the whole length of next at this point, not just what this board
                // contributed: if next grows to 3 and then to 5, sizes becomes 8.
                if (placed) sizes += static_cast<int>(next.size());
            }
            for (const BoardGrid& reached : next)
                lowestScore = std::min(lowestScore, OutlineWork::boardBlastScore_Bit(reached));
            return next;
        };
        int followUps = 0;
        for (int a = 0; a < 3; ++a) {
            const auto one = place(a, {board});
            hardness.firstCount += sizes;
            for (int b = 0; b < 3; ++b) {
                if (b == a || one.empty()) continue;
                const auto two = place(b, one);
                hardness.secondCount += sizes;
                pairs += !two.empty();
                // The positions 0, 1 and 2 add up to 3, so this is the one left over: a = 0 and b
                // = 2 leave 1.
                const auto three = place(3 - a - b, two);
                hardness.thirdCount += sizes;
                // Counts one for the pair and one for each board that took the third block. An
                // impossible pair still counts one, as long as its first block could be placed.
                followUps += 1 + placingCalls;
                orders += !three.empty();
                ends.insert(ends.end(), three.begin(), three.end());
            }
        }
        hardness.matchTotal = hardness.firstCount + hardness.secondCount + hardness.thirdCount - followUps;
    }

    // Looks for two neighbours that are unequal; if there are none, all boards are the same. An
    // empty list does not differ either, so callers check for that separately.
    bool differ() const { return std::ranges::adjacent_find(ends, std::not_equal_to()) != ends.end(); }
};

}  // namespace

TEST(DyingTest, GivesTheAnswersOfTheLongWay) {
    const auto shapes = drawnShapes({"#", "##", "#/#", "###", "##/##", "##/#.", "#../#../###", "#####"});
    std::mt19937 random(1);
    int dying = 0, traps = 0;
    for (int round = 0; round < 400; ++round) {
        const int side = round % 10 == 0 ? 6 : 8;
        const BoardGrid board = randomBoard(random, 0.85, side);
        const auto infos = analysed(board, shapes);
        std::vector<int> triple(3);
        // The upper bound is the last index of shapes and has to follow that list. A shape may be
        // drawn more than once.
        for (int& shape : triple) shape = std::uniform_int_distribution(0, 7)(random);
        const LongWay expected(triple, board, shapes);
        const bool oneEnd = !expected.ends.empty() && !expected.differ();
        dying += oneEnd;

        // Begins with a marker entry to show what happens to the list. A failed test leaves it
        // alone, the grid version replaces it with three anchors on success, and the bit version
        // empties it.
        std::vector<AlgoVec2> anchors{{-1, -1}};
        ASSERT_EQ(DyingTest::dyingTest(triple, anchors, board, shapes, infos), oneEnd);
        ASSERT_EQ(anchors.size(), oneEnd ? 3u : 1u);
        ASSERT_EQ(DyingTest::dyingTest_Bit(triple, anchors, board, shapes, infos), oneEnd);
        ASSERT_EQ(anchors.size(), oneEnd ? 0u : 1u);
        EXPECT_FALSE(DyingTest::dyingTest_Bit(triple, anchors, board, shapes, infos, true));  // was stopped
        // Two blocks are not a triple, which gives false whatever the board.
        EXPECT_FALSE(DyingTest::dyingTest({triple[0], triple[1]}, anchors, board, shapes, infos));

        BoardItera ways;
        ASSERT_EQ(DyingTest::dyingSolutionTest(triple, board, ways, shapes, infos), oneEnd);
        ASSERT_EQ(ways.thirdPoints.size(), expected.ends.size());
        // When all ends are equal the board is kept once, though the points are still listed for
        // every way.
        ASSERT_EQ(ways.thirdBoards.size(), oneEnd ? 1 : expected.ends.size());

        for (const bool two : {false, true}) {
            // Adding the flag turns it into the number wanted, 1 or 2. Pairs can count even if no
            // third block ever fits, because an empty list of ends does not differ.
            const bool pairs = expected.pairs == 1 + two && !expected.differ();
            const bool orders = expected.orders == 1 + two && !expected.differ();
            ASSERT_EQ(DyingTest::trapTest(triple, anchors, board, shapes, infos, 1, two), pairs);
            ASSERT_EQ(DyingTest::trapTest(triple, anchors, board, shapes, infos, 2, two), orders);
            traps += pairs + orders;
        }

        HardLevelInfo hardness;
        for (int times = 1; times <= 2; ++times) {  // the counts are added to
            DyingTest::trapHardInfo_Bit_Coup(triple, hardness, board, shapes, infos, 0);
            ASSERT_EQ(hardness.firstCount, times * expected.hardness.firstCount);
            ASSERT_EQ(hardness.secondCount, times * expected.hardness.secondCount);
            ASSERT_EQ(hardness.thirdCount, times * expected.hardness.thirdCount);
            // Unlike the counts, this value does not grow with the second run.
            ASSERT_EQ(hardness.trapHardness, 256 - expected.lowestScore);
        }
        // Cleared because the counts of the two runs above are still in it.
        hardness = {};
        DyingTest::trapHardInfo_Bit(triple, hardness, board, shapes, infos, 0);
        ASSERT_EQ(hardness.matchTotal, expected.hardness.matchTotal);
        ASSERT_EQ(hardness.thirdCount, expected.hardness.thirdCount);
    }
    // Without enough positive cases the comparisons above would mostly match false with false and
    // prove little.
    EXPECT_GT(dying, 10);
    EXPECT_GT(traps, 10);
}
