// The searches whose triples leave no way through the deal, or a single one.

#include <gtest/gtest.h>

#include <chrono>

#include "Boards.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/search/GetDeathIndex.h"
#include "Classes/search/GetDyingIndex.h"
#include "Classes/search/GetSuddenDeathIndex.h"
#include "Classes/search/GetTrapIndex.h"

using namespace std::chrono_literals;

namespace {

const std::vector<Reshape> shapes =
    drawnShapes({"#", "##", "#/#", "###", "#/#/#", "####", "#/#/#/#", "#####", "##/##", "##/#.", "#./##",
                 "###/#../#..", "###/###", "###/###/###", ".#/##/#.", "#../###"});

const BoardGrid crowded =
    drawnBoard("##.#####/#.####.#/###.####/.#######/######.#/####.###/#######./##.##.##");

struct Timed {
    AlgoSolution found;
    std::chrono::milliseconds time;
};

template <class Search>
Timed timed(Search search) {
    const auto start = std::chrono::steady_clock::now();
    AlgoSolution found = search();
    return {std::move(found),
            std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start)};
}

}  // namespace

TEST(NarrowDeals, KeepTheirPromises) {
    std::mt19937 random(3);
    int deaths = 0, escapes = 0, traps = 0, suddenDeaths = 0;
    for (int round = 0; round < 6; ++round) {
        const BoardGrid board = randomBoard(random, 0.6);
        std::vector<MatchInfo> infos;
        BoardMatch::matchAllShape(board, shapes, infos);

        const AlgoSolution death = GetDeathIndex().getDeathIndex(board, shapes, infos);
        if (death.solvable()) {
            ++deaths;
            EXPECT_TRUE(DeathTest::deathTest(death.indices, board, shapes, infos));
            EXPECT_FALSE(infos[death.indices[0]].matchPoints.empty());
        }

        const AlgoSolution escape = GetDyingIndex().getDyingIndex(board, shapes, infos);
        if (escape.solvable()) {
            ++escapes;
            std::vector<AlgoVec2> way;
            EXPECT_TRUE(DyingTest::dyingTest(escape.indices, way, board, shapes, infos));
            EXPECT_EQ(escape.algoPoints, way);
        }

        const AlgoSolution trap = GetTrapIndex().getTrapIndex(board, shapes, infos, 3);
        if (trap.solvable()) {
            ++traps;
            HardLevelInfo hardness;
            std::vector<AlgoVec2> way;
            EXPECT_TRUE(DyingTest::dyingTest_Bit(trap.indices, way, board, shapes, infos));
            DyingTest::trapHardInfo_Bit(trap.indices, hardness, board, shapes, infos, 3);
            EXPECT_EQ(trap.hardLevel.matchTotal, hardness.matchTotal);
            EXPECT_GT(trap.hardLevel.modeValue, 0);
            EXPECT_TRUE(trap.algoPoints.empty());
        }

        const AlgoSolution sudden = GetSuddenDeathIndex().getSuddenDeathIndex(board, shapes, infos, 0);
        if (sudden.solvable()) {
            ++suddenDeaths;
            EXPECT_TRUE(DeathTest::deathTest(sudden.indices, board, shapes, infos));
            EXPECT_EQ(sudden.hardLevel.modeValue, 1);
            EXPECT_GT(sudden.hardLevel.firstCount, 0);
        }
    }
    std::cout << deaths << escapes << traps << suddenDeaths << std::endl;
}
