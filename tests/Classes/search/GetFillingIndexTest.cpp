/*
 * Tests the filling searches on drawn boards with known holes and on random boards against a
 * recursive reference. The greedy kinds are run through fill, which gives each call a fresh search
 * and an empty list of match infos. endScores plays the three shapes of a triple in every order
 * and collects the scores of all end boards, which must equal those of FillingTest. The last test
 * uses FillingTest in turn to find the best mean that the low skill search has to reach.
 */
#include "Classes/search/GetFillingIndex.h"

#include <gtest/gtest.h>

#include <chrono>
#include <map>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/Boards.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/search/CouplingWork.h"
#include "Classes/search/FillingTest.h"
#include "Classes/search/Replay.h"

namespace {

// The kinds that the tests below run in a loop. Kind 11 is tested apart, because it takes at least
// 300 ms for each answer.
constexpr FillingCondition_type EACH_GREEDY[] = {0, 1, 2, 3, 4, 5, 6, 13, 14};

AlgoSolution fill(const BoardGrid& board, const std::vector<Reshape>& shapes,
                  FillingCondition_type condition) {
    std::vector<MatchInfo> infos;
    return GetFillingIndex().getFillingIndex(board, shapes, infos, condition);
}

TEST(GetFillingIndex, EveryShapeGoesIntoTheHoleThatItWasMadeFor) {
    const BoardGrid board =
        drawnBoard(".##..#.#/..#..##./#####.##/.#######/##.##.../####.###/#.######/###.####");
    const auto shapes = drawnShapes({"###", "#./##", "##/##"});
    // Shape index to anchor, so shape 0, the bar, belongs at x 5 to 7 of row 4. Even all three
    // placements together complete no line, so the holes stay the same in whatever order they are
    // filled.
    const std::map<int, std::pair<int, int>> holes = {{0, {5, 4}}, {1, {0, 0}}, {2, {3, 0}}};

    for (const FillingCondition_type condition : EACH_GREEDY) {
        const AlgoSolution solution = fill(board, shapes, condition);

        ASSERT_TRUE(solution.solvable()) << condition;
        // Keyed by shape, which makes the order of the deal irrelevant. A shape dealt twice would
        // leave fewer than three entries and so fail the comparison.
        std::map<int, std::pair<int, int>> placed;
        for (int i = 0; i < 3; ++i)
            placed[solution.indices[i]] = {solution.algoPoints[i].x, solution.algoPoints[i].y};
        EXPECT_EQ(placed, holes) << condition;
    }
}

TEST(GetFillingIndex, OnlyTwoKindsClearLinesOnTheWay) {
    // The one place for a bar of three is in the last row, which the first bar completes.
    const BoardGrid board =
        drawnBoard(".#######/#.######/##.#####/###.####/####.###/#####.##/######.#/#####...");
    const auto shapes = drawnShapes({"###", "###", "###"});

    // The bar at (5, 7) completes row 7 and column 7. Once they are cleared, row 7 has eight free
    // cells, enough for the two other bars; where full lines stay, the second bar has no place.
    for (const FillingCondition_type condition : EACH_GREEDY)
        EXPECT_EQ(fill(board, shapes, condition).solvable(), condition == 1 || condition == 3) << condition;
}

TEST(GetFillingIndex, NothingToChooseFromOrNoSuchKindGivesTheEmptySolution) {
    const BoardGrid board(8, std::vector<int>(8, -1));
    for (const FillingCondition_type condition : EACH_GREEDY)
        EXPECT_FALSE(fill(board, {}, condition).solvable());
    for (const FillingCondition_type condition : {-1, 7, 10, 15})
        EXPECT_FALSE(fill(board, drawnShapes({"#", "##", "###"}), condition).solvable());
    // A single shape is no obstacle for kind 0, which deals it three times.
    EXPECT_EQ(fill(board, drawnShapes({"#"}), 0).indices, (std::vector{0, 0, 0}));
}

// The blast scores of all end boards, found cell by cell.
std::vector<int> endScores(const std::vector<int>& triple, const BoardGrid& board,
                           const std::vector<Reshape>& shapes, float leastRate, bool clear,
                           std::vector<int> placed = {}) {
    if (placed.size() == 3) return {OutlineWork::boardBlastScore(board, true, true, false, false)};
    std::vector<int> scores;
    for (int next = 0; next < 3; ++next) {
        // `placed` holds positions in the triple, not shape indices, so a shape that occurs twice
        // is still played twice and both orders are counted.
        if (std::ranges::count(placed, next)) continue;
        const Reshape& shape = shapes[triple[next]];
        auto following = placed;
        following.push_back(next);
        for (int y = 0; y < 8; ++y) {
            for (int x = 0; x < 8; ++x) {
                BoardGrid after = board;
                if (!play(after, shape, {x, y}, clear)) continue;
                // The rate is taken on `board`, as it was before the shape was put down; `after`
                // already holds the shape and may have lost lines.
                if (CouplingWork::coupling(board, shape, {x, y}).rate < leastRate) continue;
                const auto more = endScores(triple, after, shapes, leastRate, clear, following);
                // An end board that is reached in several ways adds its score once for each of
                // them.
                scores.insert(scores.end(), more.begin(), more.end());
            }
        }
    }
    return scores;
}

TEST(FillingTest, RatesEveryBoardThatSnugPlacementsCanEndOn) {
    std::mt19937 random(11);
    const auto shapes = drawnShapes({"#", "##", "#./##", "#/#/#", "##/##"});
    // The last argument of both FillingTest calls is a stop flag, so `running` is false. With true
    // the result must come back with an empty triple.
    const std::atomic<bool> running = false, stopped = true;
    size_t found = 0;
    for (int round = 0; round < 60; ++round) {
        const BoardGrid board = randomBoard(random, 0.75);
        std::vector<MatchInfo> infos;
        BoardMatch::matchAllShape(board, shapes, infos);
        // Runs through different mixtures, with repeats among them: round 37 gives {2, 2, 0}.
        const std::vector<int> triple = {round % 5, (round / 5) % 5, (round / 7) % 5};

        auto cleared = FillingTest::fillingTest(triple, board, shapes, infos, running);
        auto kept = FillingTest::fillingTestNoHit(triple, board, shapes, infos, running);

        // Snug means a rate of at least 0.8 when lines are cleared and 0.6 when they stay. Both
        // sides are sorted, as only the scores and how often each occurs matter, not the order in
        // which they were found.
        auto expected = endScores(triple, board, shapes, 0.8f, true);
        std::ranges::sort(expected);
        std::ranges::sort(cleared.finalBlastScores);
        EXPECT_EQ(cleared.finalBlastScores, expected);
        expected = endScores(triple, board, shapes, 0.6f, false);
        std::ranges::sort(expected);
        std::ranges::sort(kept.finalBlastScores);
        EXPECT_EQ(kept.finalBlastScores, expected);
        EXPECT_EQ(kept.triple, triple);
        found += cleared.finalBoards.size();
        EXPECT_TRUE(FillingTest::fillingTest(triple, board, shapes, infos, stopped).triple.empty());
    }
    // Without this, the comparisons could all pass on empty lists.
    EXPECT_GT(found, 100u);
}

TEST(GetFillingIndex, LowSkillTakesTheTripleOfTheLargestMean) {
    const BoardGrid board =
        drawnBoard(".##..#.#/..#..##./#####.##/.#######/##.##.../####.###/#.######/###.####");
    const auto shapes = drawnShapes({"#", "#./##", "##/##", "###", "#./##"});
    std::vector<MatchInfo> infos;
    BoardMatch::matchAllShape(board, shapes, infos);
    float largest = 0;
    for (int a = 0; a < 5; ++a)
        for (int b = 0; b < 5; ++b)
            for (int c = 0; c < 5; ++c)
                if (a != b || b != c)
                    largest = std::max(
                        largest,
                        FillingTest::fillingTest({a, b, c}, board, shapes, infos, false).averageBlast);

    bool done = false;
    const auto found = GetFillingIndex().fillingLowSkill(board, shapes, infos, done, false);
    // Five shapes give 35 triples when order does not matter; without the five that repeat one
    // shape throughout, 30 are left.
    EXPECT_EQ(found.size(), 30u);
    const AlgoSolution best = GetFillingIndex::getHardLevelSolution(found);
    EXPECT_FLOAT_EQ(best.coupLevel.averageBlast, largest);
    EXPECT_EQ(best.coupLevel.triple, best.indices);
    EXPECT_FALSE(best.coupLevel.finalBoards.empty()) << "another triple has the same mean";

    const auto start = std::chrono::steady_clock::now();
    const AlgoSolution solution = answerOf([&] { return fill(board, shapes, 11); });
    const auto time = std::chrono::steady_clock::now() - start;
    EXPECT_TRUE(solution.solvable());
    // This kind names the shapes but gives no places for them.
    EXPECT_TRUE(solution.algoPoints.empty());
    EXPECT_GE(time, std::chrono::milliseconds(300));
    EXPECT_FALSE(fill(board, drawnShapes({"#"}), 12).solvable());
}

}  // namespace
