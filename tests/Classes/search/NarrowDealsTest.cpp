// The searches whose triples leave no way through the deal, or a single one.

#include <gtest/gtest.h>

#include <chrono>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/Boards.h"
#include "Classes/search/GetDeathIndex.h"
#include "Classes/search/GetDyingIndex.h"
#include "Classes/search/GetSuddenDeathIndex.h"
#include "Classes/search/GetTrapIndex.h"
#include "Classes/search/Replay.h"

namespace {

const std::vector<Reshape> shapes =
    drawnShapes({"#", "##", "#/#", "###", "#/#/#", "####", "#/#/#/#", "#####", "##/##", "##/#.", "#./##",
                 "###/#../#..", "###/###", "###/###/###", ".#/##/#.", "#../###"});

// What all conditions of a search find together.
template <class Search, class... Conditions>
size_t finds(const BoardGrid& board, const std::vector<Reshape>& shapes, Conditions... conditions) {
    size_t count = 0;
    // Each condition gets a search, a list of infos and a flag of its own, so that no result
    // depends on the condition before it. `done` must be set even when nothing is found.
    const auto add = [&](auto condition) {
        Search search;
        std::vector<MatchInfo> infos;
        bool done = false;
        const auto found = (search.*condition)(board, shapes, infos, done, false);
        EXPECT_TRUE(done);
        // Some conditions return one solution and others a list of them. A single solution has
        // `indices` and counts as 1 or 0, a list counts with its size.
        if constexpr (requires { found.indices; })
            count += found.solvable();
        else
            count += found.size();
    };
    (add(conditions), ...);
    return count;
}

// Adds up all four conditions of the four searches, so a sum of 0 proves that each of them found
// nothing.
size_t findsOfAll(const BoardGrid& board, const std::vector<Reshape>& shapes) {
    return finds<GetDeathIndex>(board, shapes, &GetDeathIndex::deathCondition_1,
                                &GetDeathIndex::deathCondition_2, &GetDeathIndex::deathCondition_3,
                                &GetDeathIndex::deathCondition_4) +
           finds<GetDyingIndex>(board, shapes, &GetDyingIndex::dyingCondition_1,
                                &GetDyingIndex::dyingCondition_2, &GetDyingIndex::dyingCondition_3,
                                &GetDyingIndex::dyingCondition_4) +
           finds<GetTrapIndex>(board, shapes, &GetTrapIndex::dyingCondition_1,
                               &GetTrapIndex::dyingCondition_2, &GetTrapIndex::dyingCondition_3,
                               &GetTrapIndex::dyingCondition_4) +
           finds<GetSuddenDeathIndex>(
               board, shapes, &GetSuddenDeathIndex::deathCondition_1, &GetSuddenDeathIndex::deathCondition_2,
               &GetSuddenDeathIndex::deathCondition_3, &GetSuddenDeathIndex::deathCondition_4);
}

}  // namespace

TEST(NarrowDeals, KeepTheirPromises) {
    std::mt19937 random(3);
    for (int round = 0; round < 3; ++round) {
        const BoardGrid board = randomBoard(random, 0.6);
        std::vector<MatchInfo> infos;
        // Must run before the tests below, which read the places of each shape on this board from
        // `infos`.
        BoardMatch::matchAllShape(board, shapes, infos);

        const AlgoSolution death =
            answerOf([&] { return GetDeathIndex().getDeathIndex(board, shapes, infos); });
        ASSERT_TRUE(death.solvable());
        // The search's answer is judged again by DeathTest alone, so the promise does not rest on
        // what the search says of itself.
        EXPECT_TRUE(DeathTest::deathTest(death.indices, board, shapes, infos));
        // The deal can at least be begun: its first shape has a place on the board as it stands.
        EXPECT_FALSE(infos[death.indices[0]].matchPoints.empty());

        const AlgoSolution escape =
            answerOf([&] { return GetDyingIndex().getDyingIndex(board, shapes, infos); });
        ASSERT_TRUE(escape.solvable());
        std::vector<AlgoVec2> way;
        EXPECT_TRUE(DyingTest::dyingTest(escape.indices, way, board, shapes, infos));
        // dyingTest writes the way through into `way`, and the search has to hand out the same
        // placements in algoPoints.
        EXPECT_EQ(escape.algoPoints, way);

        const AlgoSolution trap =
            answerOf([&] { return GetTrapIndex().getTrapIndex(board, shapes, infos, 3); });
        ASSERT_TRUE(trap.solvable());
        HardLevelInfo hardness;
        EXPECT_TRUE(DyingTest::dyingTest_Bit(trap.indices, way, board, shapes, infos));
        // Works the hardness out afresh from the triple. The record that the search returned must
        // agree with it, which shows that the numbers belong to this triple and not to another one
        // gathered on the way.
        DyingTest::trapHardInfo_Bit(trap.indices, hardness, board, shapes, infos, 3);
        EXPECT_EQ(trap.hardLevel.matchTotal, hardness.matchTotal);
        EXPECT_GT(trap.hardLevel.modeValue, 0);
        // Unlike the dying search above, the trap search does not reveal the way through.
        EXPECT_TRUE(trap.algoPoints.empty());

        const AlgoSolution sudden =
            answerOf([&] { return GetSuddenDeathIndex().getSuddenDeathIndex(board, shapes, infos, 0); });
        ASSERT_TRUE(sudden.solvable());
        EXPECT_TRUE(DeathTest::deathTest(sudden.indices, board, shapes, infos));
        // `hardness` is used again here, this time for the sudden triple and with the version that
        // is not named _Bit.
        DyingTest::trapHardInfo(sudden.indices, hardness, board, shapes, infos, 3);
        EXPECT_EQ(sudden.hardLevel.matchTotal, hardness.matchTotal);
        EXPECT_EQ(sudden.hardLevel.modeValue, 1);
    }
}

TEST(NarrowDeals, FindNothingWhereThereIsNothing) {
    std::mt19937 random(3);
    const BoardGrid board = randomBoard(random, 0.6);
    // Shows that this board and these shapes do give finds, without which the zeros below would
    // mean little.
    EXPECT_GT(findsOfAll(board, shapes), 0u);
    EXPECT_EQ(findsOfAll(board, {}), 0u);
    // Only the single cell and the block of nine: two shapes are too few for any of the
    // conditions.
    EXPECT_EQ(findsOfAll(board, {shapes[0], shapes[13]}), 0u);
    EXPECT_EQ(findsOfAll({}, shapes), 0u);
}

TEST(NarrowDeals, ASearchThatGathersWaitsOutItsBudget) {
    const auto start = std::chrono::steady_clock::now();
    // There are no shapes, so nothing can be gathered, and still the call may not return before
    // 300 ms have passed.
    GetTrapIndex().getTrapIndex(emptyBoard(), {}, {}, 0);
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(300));
}

TEST(NarrowDeals, PickByTheHardLevel) {
    // Every record gets a matchTotal of its own, so that number alone tells which record was
    // picked.
    const auto record = [](int matchTotal, int modeValue) {
        AlgoSolution triple;
        triple.hardLevel.matchTotal = matchTotal;
        triple.hardLevel.modeValue = modeValue;
        return triple;
    };
    const std::vector<AlgoSolution> records{record(7, 2), record(1, 3), record(5, 3), record(9, 4),
                                            record(8, 2)};
    // Level 0 gives the smallest matchTotal, 1, and level 2 the largest, 9. Level 3 gives 8, the
    // larger of the two records with the lowest modeValue, 2. Both classes have to pick alike.
    const int expected[] = {1, 5, 9, 8, 9};
    for (int level = 0; level < 5; ++level) {
        EXPECT_EQ(GetTrapIndex::getHardLevelSolution(records, level).hardLevel.matchTotal, expected[level]);
        EXPECT_EQ(GetSuddenDeathIndex::getHardLevelSolution(records, level).hardLevel.matchTotal,
                  expected[level]);
    }
    // A level below the range still picks a record, the same one as level 4.
    EXPECT_EQ(GetSuddenDeathIndex::getHardLevelSolution(records, -1).hardLevel.matchTotal, 9);
}
