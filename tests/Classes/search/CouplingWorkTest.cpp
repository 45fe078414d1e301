/*
 * Checks how tightly a shape sits at each place where it fits. BoardMatch first lists these places
 * for every shape, and the coupling functions then add a score, a rate and a count for each of
 * them, in the same order. One test compares rates worked out by hand. The other runs the bit
 * board and the grid versions on the same random boards and expects equal results.
 */
#include "Classes/search/CouplingWork.h"

#include <gtest/gtest.h>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/Boards.h"

namespace {

// A board and a shape as texts with rows parted by '/', and what is expected with the shape at the
// anchor. The board is a bare pointer, so the string behind it has to outlive the table.
struct Placement {
    const char* board;
    const char* shape;
    AlgoVec2 anchor;
    int notches;
    float rate;
};

TEST(CouplingWork, RatesAPlacementByWhatIsShutAroundIt) {
    const std::string corner = ".#....../#......./......../......../......../......../......../........";
    // The edge of the board counts as shut. The dot at (0, 0) has two edges and two filled cells
    // around it, 4 of 4, while at (7, 7) it has the two edges alone, 2 of 4. A filled notch can
    // lift the rate above 1.
    const Placement cases[] = {
        {corner.c_str(), "#", {0, 0}, 0, 1.0f},
        {corner.c_str(), "#", {7, 7}, 0, 0.5f},
        {corner.c_str(), "#", {1, 1}, 0, 0.5f},
        // An L of three cells whose notch is filled or open, with everything else around it shut.
        {".##...../..#...../##....../......../......../......../......../........", "#./##", {0, 0}, 1, 1.1f},
        {"..#...../..#...../##....../......../......../......../......../........", "#./##", {0, 0}, 0, 0.8f},
    };
    for (const Placement& each : cases) {
        const BoardGrid board = drawnBoard(each.board);
        const auto shapes = drawnShapes({each.shape});
        std::vector<MatchInfo> infos;
        BoardMatch::matchAllShape(board, shapes, infos);

        CouplingWork::allCouplingMatch(board, shapes, infos);

        const auto& points = infos[0].matchPoints;
        // The index of the anchor among the matches is also its index in the coupling lists. A
        // missing anchor gives the size, which the next check catches.
        const size_t i = std::ranges::find(points, each.anchor) - points.begin();
        ASSERT_LT(i, points.size()) << each.board;
        EXPECT_EQ(infos[0].couplingCounts[i], each.notches) << each.board;
        EXPECT_FLOAT_EQ(infos[0].couplingRates[i], each.rate) << each.board;
        EXPECT_EQ(infos[0].canCouple, std::string(each.shape) != "#");
    }
}

TEST(CouplingWork, BitBoardsGiveWhatGridsGive) {
    std::mt19937 random(4);
    const auto shapes =
        drawnShapes({"#", "#####", "#/#/#/#/#", "#.#/###", ".#./###", "##./.##", "#.../####", "###/###/###"});
    for (int round = 0; round < 50; ++round) {
        // Every third round uses a board of 6 by 6, beginning with the first.
        const int side = round % 3 ? 8 : 6;
        const BoardSize size(side);
        const BoardGrid board = randomBoard(random, 0.1 * (round % 8), side);
        std::vector<MatchInfo> infos;
        BoardMatch::matchAllShape(board, shapes, infos);
        // Copied after matching but before coupling, so both versions start from the same matches.
        std::vector<MatchInfo> byGrid = infos;

        CouplingWork::allCouplingMatch(BitProcess::convBoardToBit(board), shapes, infos);
        for (size_t i = 0; i < shapes.size(); ++i)
            CouplingWork::oneCouplingMatch(board, shapes[i], byGrid[i]);

        for (size_t i = 0; i < shapes.size(); ++i) {
            ASSERT_EQ(infos[i].couplingScores.size(), infos[i].matchPoints.size());
            EXPECT_EQ(infos[i].couplingScores, byGrid[i].couplingScores);
            EXPECT_EQ(infos[i].couplingRates, byGrid[i].couplingRates);
            EXPECT_EQ(infos[i].couplingCounts, byGrid[i].couplingCounts);
        }
    }
}

}  // namespace
