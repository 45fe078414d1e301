/*
 * Compares the combo and no-hit searches with a brute force that tries placements cell by cell.
 * canTake decides whether a shape can play a role on a board, and exists recurses through the
 * three roles, playing each candidate on a copy of the board. Where a search returns a deal, the
 * first test replays it step by step; where it returns none, exists must find none either. The
 * other tests cover the fallback between steps, the greedy kind and stopping through a token.
 */
#include "Classes/search/GetComboIndex.h"

#include <gtest/gtest.h>

#include <chrono>
#include <set>
#include <span>
#include <thread>

#include "Classes/analysis/Boards.h"
#include "Classes/search/GetNoHitIndex.h"
#include "Classes/search/Replay.h"
#include "Classes/search/RoleTriple.h"

namespace {

const auto SHAPES = drawnShapes({"###", "##/##", "#/#/#", "#./##", ".#/##", "####", "##"});

// A shape that fits nowhere takes neither role. With line counts {0, 1} a shape is Clearing and
// not Quiet, since one place that completes a line is enough to spoil the quiet.
bool canTake(Role role, const BoardGrid& board, const Reshape& shape) {
    const auto lines = linesAtEachPlace(board, shape);
    const bool clears = std::ranges::any_of(lines, [](int count) { return count > 0; });
    return role == Role::Clearing ? clears : !clears && !lines.empty();
}

// Whether any placements give three different shapes these roles, tried one by one. Until its turn each of
// them is quiet: `others` are the candidates that were so far.
bool exists(const BoardGrid& board, std::span<const Role> roles, std::vector<int> others) {
    // Narrowed on the board before the placement, because whoever plays later must have been quiet
    // at this step as well. The candidate itself comes from `others`, as it may be the one that
    // clears.
    std::vector<int> quiet = others;
    std::erase_if(quiet, [&](int candidate) { return !canTake(Role::Quiet, board, SHAPES[candidate]); });
    for (const int candidate : others) {
        if (!canTake(roles[0], board, SHAPES[candidate])) continue;
        if (roles.size() == 1) return true;
        std::vector<int> next = quiet;
        std::erase(next, candidate);
        // The 64 cells also serve the boards of side 6, where play refuses whatever lies outside.
        for (int i = 0; i < 64; ++i) {
            BoardGrid after = board;
            const auto lines = play(after, SHAPES[candidate], {i % 8, i / 8});
            // A clearing shape may have places that complete nothing as well; those do not count
            // for its role.
            if (lines && (*lines > 0) == (roles[0] == Role::Clearing) &&
                exists(after, roles.subspan(1), next))
                return true;
        }
    }
    return false;
}

TEST(GetComboIndex, EachStepLetsOneShapeClearAndNoHitNone) {
    using enum Role;
    std::mt19937 random(5);
    std::vector<MatchInfo> infos;
    int found = 0, missed = 0;
    for (int round = 0; round < 60; ++round) {
        const int side = round % 4 ? 8 : 6;
        const BoardGrid board = randomBoard(random, 0.6 + 0.005 * round, side);
        const std::pair<std::array<Role, 3>, AlgoSolution> answers[] = {
            {{Clearing, Quiet, Quiet}, GetComboIndex().comboStep_1(board, SHAPES, infos)},
            {{Quiet, Clearing, Quiet}, GetComboIndex().comboStep_2(board, SHAPES, infos)},
            {{Quiet, Quiet, Clearing}, GetComboIndex().comboStep_3(board, SHAPES, infos)},
            {{Quiet, Quiet, Quiet}, GetNoHitIndex().noHitIteraMatch(board, SHAPES, infos)}};
        for (const auto& [roles, solution] : answers) {
            if (!solution.solvable()) {
                ++missed;
                EXPECT_FALSE(exists(board, roles, {0, 1, 2, 3, 4, 5, 6}));
                continue;
            }
            ++found;
            BoardGrid current = board;
            for (int i = 0; i < 3; ++i) {
                const Reshape& shape = SHAPES[solution.indices[i]];
                // Has to come before play, which changes `current`: the role depends on the board
                // that the earlier placements left.
                EXPECT_TRUE(canTake(roles[i], current, shape));
                const auto lines = play(current, shape, solution.algoPoints[i]);
                ASSERT_TRUE(lines);
                EXPECT_EQ(*lines > 0, roles[i] == Clearing);
            }
            EXPECT_EQ(std::set(solution.indices.begin(), solution.indices.end()).size(), 3u);
        }
    }
    // The 60 rounds give 240 answers, and both bounds make sure that neither branch above passes
    // for want of cases.
    EXPECT_GT(found, 30);
    EXPECT_GT(missed, 30);
}

TEST(GetComboIndex, TheLevelSaysWithWhichStepItBegins) {
    std::mt19937 random(9);
    std::vector<MatchInfo> infos;
    const GetComboIndex search;
    for (int round = 0; round < 40; ++round) {
        const BoardGrid board = randomBoard(random, 0.7);
        // `expected` is built from the last fallback upwards: step 2 and then step 1 replace it
        // only when they find something. Level 2 therefore tries step 1, then 2, then 3.
        std::vector<int> expected = search.comboStep_3(board, SHAPES, infos).indices;
        EXPECT_EQ(search.getComboIndex(board, SHAPES, infos).indices, expected);
        if (const auto step = search.comboStep_2(board, SHAPES, infos); step.solvable())
            expected = step.indices;
        EXPECT_EQ(search.comboBlast(board, SHAPES, infos, 1).indices, expected);
        if (const auto step = search.comboStep_1(board, SHAPES, infos); step.solvable())
            expected = step.indices;
        EXPECT_EQ(search.comboBlast(board, SHAPES, infos, 2).indices, expected);
        EXPECT_FALSE(search.comboBlast(board, SHAPES, infos, 3).solvable());
    }
}

TEST(GetComboIndex, TheGreedyKindPlacesAShapeWhereItClearsMost) {
    // The domino completes one row in the last line but one, and a row and a column in the corner.
    const BoardGrid board =
        drawnBoard(".......#/.......#/.......#/.......#/.......#/..#####./.......#/######..");
    std::vector<MatchInfo> infos;
    for (const int condition : {0, 2}) {
        const AlgoSolution solution =
            GetComboIndex().getComboIndex(board, drawnShapes({"##/##", "##", "###"}), infos, condition);
        ASSERT_TRUE(solution.solvable());
        // Row 7 is free only at x 6 and 7, so the domino, index 1, finishes it from (6, 7).
        // Neither of the other two shapes can finish a line on this board.
        EXPECT_EQ(solution.indices[0], 1);
        EXPECT_EQ(solution.algoPoints[0], AlgoVec2(6, 7));
    }
    EXPECT_FALSE(GetComboIndex().getComboIndex(board, drawnShapes({"##", "##"}), infos, 0).solvable());
    EXPECT_FALSE(GetComboIndex().getComboIndex(board, SHAPES, infos, 3).solvable());
}

TEST(GetComboIndex, StopsWhenNobodyWaits) {
    // Small shapes cannot clear a line here, which takes minutes to find out on a board of this size.
    const BoardGrid board(10, std::vector<int>(10, -1));
    const auto shapes = drawnShapes(std::vector<std::string>(20, "##"));
    GetComboIndex search;
    std::stop_source waiting;
    search.stopToken = waiting.get_token();
    std::chrono::steady_clock::time_point gaveUp;
    std::jthread patience([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        gaveUp = std::chrono::steady_clock::now();
        waiting.request_stop();
    });

    std::vector<MatchInfo> infos;
    EXPECT_FALSE(search.getComboIndex(board, shapes, infos).solvable());

    // The other thread writes gaveUp, so it may be read only after the join.
    patience.join();
    EXPECT_LT(std::chrono::steady_clock::now() - gaveUp, std::chrono::seconds(30));
}

}  // namespace
