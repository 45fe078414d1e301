/*
 * Compares the search for chains of three shapes with a plain enumeration on random boards. The
 * enumeration places a shape, matches all shapes on the new board and does the same for the
 * second, so that the third is judged after two placements. Both results are sorted before they
 * are compared: their order does not matter, but the number of repeats does. A second test stops
 * the search from inside its callback.
 */
#include "Classes/search/ShapeChains.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/Boards.h"

namespace {

using Triples = std::vector<std::vector<int>>;

// Chains are triples of indices into this list, and both the search and the enumeration use it.
const std::vector<Reshape> shapes = drawnShapes({"#", "##", "#/#", "####", "#/#/#/#", "##/##", "###/###"});

// Every chain by its definition, one placement after another.
Triples chainsByDefinition(ChainKind kind, bool lastFits, const BoardGrid& board) {
    const bool firstClears = kind == ChainKind::ClearClear || kind == ChainKind::ClearFit;
    const bool secondClears = kind == ChainKind::ClearClear || kind == ChainKind::FitClear;
    const auto fits = [](const MatchInfo& info) { return !info.matchPoints.empty(); };
    const auto clears = [](const MatchInfo& info) { return !info.hitPoints.empty(); };
    const int count = static_cast<int>(shapes.size());
    std::vector<MatchInfo> zero, one, two;
    BoardGrid oneBoard, twoBoard;
    BoardMatch::matchAllShape(board, shapes, zero);

    // A kind that begins with a clear needs a first shape that can clear. The others need one that
    // fits, and if the second is to clear, the first must not be able to clear on the starting
    // board.
    const auto goesFirst = [&](int shape) {
        if (firstClears) return clears(zero[shape]);
        return fits(zero[shape]) && !(secondClears && clears(zero[shape]));
    };
    int firsts = 0;
    for (int shape = 0; shape < count; ++shape) firsts += goesFirst(shape);
    const auto blocked = std::ranges::count_if(zero, std::not_fn(fits));
    // Boards with too few candidates give no chains at all: two blocked shapes are needed after a
    // clearing first, two possible firsts and one blocked shape for FitClear, and three possible
    // firsts for FitFit.
    if (firstClears ? blocked < 2 : secondClears ? firsts < 2 || blocked < 1 : firsts < 3) return {};

    Triples chains;
    for (int a = 0; a < count; ++a) {
        if (!goesFirst(a)) continue;
        for (const AlgoVec2 p : firstClears ? zero[a].hitPoints : zero[a].matchPoints) {
            BoardProcess::setBlockOnBoardOnePoint(shapes[a], board, oneBoard, p);
            BoardMatch::matchAllShape(oneBoard, shapes, one);
            for (int b = 0; b < count; ++b) {
                // After a clearing first, the second must have been blocked on the starting board,
                // so that the first placement made its room. Otherwise it must be able to go first
                // itself.
                if (firstClears ? fits(zero[b]) : !goesFirst(b)) continue;
                for (const AlgoVec2 q : secondClears ? one[b].hitPoints : one[b].matchPoints) {
                    BoardProcess::setBlockOnBoardOnePoint(shapes[b], oneBoard, twoBoard, q);
                    BoardMatch::matchAllShape(twoBoard, shapes, two);
                    for (int c = 0; c < count; ++c) {
                        const bool rightThird =
                            secondClears ? !fits(zero[c]) && !fits(one[c])
                                         : fits(one[c]) && (firstClears ? !fits(zero[c]) : goesFirst(c));
                        // lastFits counts as 0 or 1 here: false wants a third shape without any
                        // place, true one with exactly one place. A third shape with two places
                        // belongs to neither. Three times the same shape is no chain.
                        if (rightThird && two[c].matchPoints.size() == lastFits && !(a == b && b == c))
                            chains.push_back({a, b, c});
                    }
                }
            }
        }
    }
    return chains;
}

Triples sorted(Triples triples) {
    std::ranges::sort(triples);
    return triples;
}

}  // namespace

TEST(ShapeChains, FindEveryChainOfTheirKind) {
    std::mt19937 random(2);
    size_t found[4][2] = {};
    for (int round = 0; round < 60; ++round) {
        const int side = round % 2 ? 8 : 7;
        BoardGrid board = randomBoard(random, 0.8, side);
        if (round % 3 == 0) board[round % side].assign(side, 1);  // with a tile still in flight
        for (int kind = 0; kind < 4; ++kind)
            for (const bool lastFits : {false, true}) {
                std::vector<MatchInfo> infos;
                Triples triples;
                for (const AlgoSolution& chain : ShapeChains{ChainKind(kind), lastFits}.find(
                         board, shapes, infos, false, SIZE_MAX, [](AlgoSolution&) { return true; }))
                    triples.push_back(chain.indices);
                ASSERT_EQ(sorted(triples), sorted(chainsByDefinition(ChainKind(kind), lastFits, board)));
                found[kind][lastFits] += triples.size();
            }
    }
    // Two empty results would also be equal, so each kind must have shown chains with both endings
    // over the 60 rounds.
    for (const auto& [blocked, single] : found) {
        EXPECT_GT(blocked, 0u);
        EXPECT_GT(single, 0u);
    }
}

TEST(ShapeChains, EndWithTheFirstTripleAfterTheStop) {
    std::mt19937 random(2);
    const BoardGrid board = randomBoard(random, 0.6);
    std::vector<MatchInfo> infos;
    std::atomic<bool> stopFlag = false;
    int asked = 0;
    const auto found = ShapeChains{ChainKind::FitFit, false}.find(board, shapes, infos, stopFlag, SIZE_MAX,
                                                                  [&](AlgoSolution&) {
                                                                      // The flag goes up during the third call, so a count
                                                                      // of 3 at the end means that no triple was offered
                                                                      // after it.
                                                                      stopFlag = ++asked == 3;
                                                                      return true;
                                                                  });
    EXPECT_EQ(asked, 3);
    EXPECT_GE(found.size(), 3u);  // with repeats
}
