/*
 * Decides whether three shapes fit on a board one after another, and counts or lists the ways. The
 * plain test and the counting run on the board form that `placing::onFastestBoard` hands them, so
 * their code is generic. The listing works on grids instead and goes level by level: the boards
 * left after one shape are the starting points for the next.
 */
#include "Classes/analysis/DeathTest.h"

#include "Classes/analysis/MatchWork.h"
#include "Classes/analysis/Placing.h"

namespace {

using placing::leadsTo;
using placing::places;

template <class Board, class Shape>
void countBoards(const Board& board, const std::vector<Shape>& shapes, int mode, HardLevelInfo& out) {
    const size_t count = shapes.size();
    int followUps = 0;
    out.firstCount = out.secondCount = out.thirdCount = 0;
    for (size_t a = 0; a < count; ++a) {
        out.firstCount += places(board, shapes[a]);
        if (mode == 1) continue;
        for (size_t b = 0; b < count; ++b) {
            if (b == a) continue;
            int seconds = 0;
            // Holds one sum for each third shape. The entries for a and b stay 0 and add nothing
            // below.
            std::vector<int> thirds(count);
            leadsTo(board, shapes[a], [&](const Board& afterFirst, AlgoVec2) {
                seconds += places(afterFirst, shapes[b]);
                if (mode == 2) return false;
                return leadsTo(afterFirst, shapes[b], [&](const Board& afterSecond, AlgoVec2) {
                    for (size_t c = 0; c < count; ++c)
                        if (c != a && c != b) thirds[c] += places(afterSecond, shapes[c]);
                    return false;
                });
            });
            out.secondCount += seconds;
            if (mode == 2) continue;
            followUps += seconds > 0;
            for (const int third : thirds) {
                out.thirdCount += third;
                followUps += third > 0;
            }
        }
    }
    // Each ordered pair or triple of shapes that has at least one way takes 1 off the total. With
    // 2 first, 5 second and 4 third ways that come from one pair and one triple, the total is 2 +
    // 5 + 4 - 2 = 9. In modes 1 and 2 `followUps` stays 0, so the total is the plain sum.
    out.matchTotal = out.firstCount + out.secondCount + out.thirdCount - followUps;
}

}  // namespace

bool DeathTest::deathTest(const std::vector<int>& indices, const BoardGrid& board,
                          const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&) {
    // The lambda's own `shapes` hides the parameter, so a, b and c are positions in the list
    // handed to the lambda.
    return placing::onFastestBoard(indices, board, shapes, [](const auto& start, const auto& shapes) {
        return !placing::someOrder(shapes.size(), [&](size_t a, size_t b, size_t c) {
            return placing::canPlace(start, shapes[a], shapes[b], shapes[c]);
        });
    });
}

void DeathTest::deathHardInfo(const std::vector<int>& indices, HardLevelInfo& out, const BoardGrid& board,
                              const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&, int mode) {
    placing::onFastestBoard(indices, board, shapes, [&](const auto& start, const auto& shapes) {
        countBoards(start, shapes, mode, out);
    });
}

bool DeathTest::deathSolutionTest(const std::vector<int>& indices, const BoardGrid& board, BoardItera& out,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&) {
    // `sequences[i]` belongs to `boards[i]`, so both lists must keep the same length and order.
    struct Level {
        std::vector<BoardProcess::Sequence> sequences;
        std::vector<BoardGrid> boards;
    };
    const std::vector<MatchInfo> infos = MatchWork::canPlaceShape(board, shapes);
    const auto place = [&](int shape, const Level& from, Level& to) {
        bool placed = false;
        for (size_t i = 0; i < from.boards.size(); ++i)
            BoardProcess::setBlockOnBoard(shapes[shape], from.sequences[i], from.boards[i], to.sequences,
                                          to.boards, infos[shape], placed);
    };
    // A single board with an empty sequence lets the first shape go through the same step as the
    // later ones.
    const Level start{{{}}, {board}};
    // Takes over the caller's lists, which are handed back at the end. Entries already in them
    // would count as ways.
    Level afterThird{std::move(out.thirdPoints), std::move(out.thirdBoards)};
    for (size_t a = 0; a < indices.size(); ++a) {
        Level afterFirst;
        place(indices[a], start, afterFirst);
        for (size_t b = 0; b < indices.size(); ++b) {
            // Compares positions, not shape numbers, so `indices` may name a shape twice. Three
            // entries give 3 * 2 * 1 = 6 orders; fewer than three give no way at all.
            if (b == a) continue;
            Level afterSecond;
            place(indices[b], afterFirst, afterSecond);
            for (size_t c = 0; c < indices.size(); ++c)
                if (c != a && c != b) place(indices[c], afterSecond, afterThird);
        }
    }
    out.board = board;
    out.thirdPoints = std::move(afterThird.sequences);
    out.thirdBoards = std::move(afterThird.boards);
    return out.thirdBoards.empty();
}
