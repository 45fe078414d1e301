/*
 * Tests the searches for deals that avoid completing lines, by replaying their answers with
 * linesCompleted. Random boards show that each condition gives three shapes that fit one after the
 * other. Drawn lists of shapes then check which indices are chosen and when a shape may be
 * repeated.
 */
#include "Classes/search/GetNoHitIndex.h"

#include <gtest/gtest.h>

#include <set>

#include "Classes/analysis/Boards.h"
#include "Classes/search/Replay.h"

namespace {

const BoardGrid EMPTY(8, std::vector<int>(8, -1));

TEST(GetNoHitIndex, EveryConditionFindsPlacesForThreeShapes) {
    const auto shapes = drawnShapes({"###", "##/##", "#/#/#", "#./##", "####", "##", "#"});
    std::mt19937 random(8);
    std::vector<MatchInfo> infos;
    for (int round = 0; round < 20; ++round) {
        const BoardGrid board = randomBoard(random, 0.04 * round);
        for (int condition = 0; condition <= 4; ++condition) {
            const AlgoSolution solution =
                GetNoHitIndex().getNoHitIndex(board, shapes, infos, condition, true);
            ASSERT_TRUE(solution.solvable());
            // linesCompleted returns an empty list as soon as one shape does not fit, so a size of
            // 3 means that the whole deal can be played.
            EXPECT_EQ(linesCompleted(board, shapes, solution).size(), 3u);
        }
        EXPECT_FALSE(GetNoHitIndex().getNoHitIndex(board, shapes, infos, 5, true).solvable());
        EXPECT_FALSE(GetNoHitIndex().getNoHitIndex(board, {}, infos, 3, true).solvable());
    }
}

TEST(GetNoHitIndex, QuietShapesComeFirstUnderTheirOwnNumbers) {
    // The two last rows lack a domino; the squares have no place but in the first rows.
    const BoardGrid board =
        drawnBoard("......../......../......../......../......../......../######../######..");
    const auto shapes = drawnShapes({"##", "##/##", "#.#", "##", "#.#/.#.", "#..#"});
    std::vector<MatchInfo> infos;

    const AlgoSolution low = GetNoHitIndex::noHitLowMatch(board, shapes, infos, true);
    const AlgoSolution normal = GetNoHitIndex::noHitNormalMatch(board, shapes, infos);

    for (const AlgoSolution& solution : {low, normal}) {
        // Shapes 2, 4 and 5 have gaps and cannot fill x 6 and 7 of a row together, while the
        // dominoes and the square can. The indices must refer to the full list, not to a list of
        // the quiet shapes alone.
        EXPECT_EQ(std::set(solution.indices.begin(), solution.indices.end()), (std::set{2, 4, 5}));
        EXPECT_EQ(linesCompleted(board, shapes, solution), (std::vector{0, 0, 0}));
    }
}

TEST(GetNoHitIndex, LargeShapesDoNotComeTwiceWhileOthersAreLeft) {
    std::vector<MatchInfo> infos;
    const auto shapes = drawnShapes({"#", "###/###/###", "###/###/###", "##/##"});
    const auto indices = GetNoHitIndex::noHitLargeShape(EMPTY, shapes, infos).indices;
    ASSERT_EQ(indices.size(), 3u);
    EXPECT_TRUE(indices[0] == 1 || indices[0] == 2);
    // The sizes go down from 9 cells to 4 to 1. The second block of nine is passed over, although
    // it has an index of its own, because it is the same shape as the first.
    EXPECT_EQ(indices[1], 3);
    EXPECT_EQ(indices[2], 0);

    const auto alone = drawnShapes({"##"});
    // With nothing else to choose from, the same shape is repeated.
    EXPECT_EQ(GetNoHitIndex::noHitLargeShape(EMPTY, alone, infos).indices, (std::vector{0, 0, 0}));
    EXPECT_EQ(GetNoHitIndex::noHitNormalMatch(EMPTY, alone, infos).indices, (std::vector{0, 0, 0}));
}

}  // namespace
