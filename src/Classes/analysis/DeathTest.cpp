#include "Classes/analysis/DeathTest.h"

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/MatchForTest.h"
#include "Classes/analysis/MatchWork.h"

// The walk through all orders is written once, for boards of one word and for grids of any size. Nothing is
// stored on the way: an open board has more than a million ways to place three shapes.

namespace {

struct GridPiece {
    const Reshape* shape;
    AlgoVec2 ranges;
};

int placements(uint64_t board, const board64::Shape& piece) {
    return std::popcount(piece.anchors(board));
}

int placements(const BoardGrid& board, const GridPiece& piece) {
    int count = 0;
    for (int y = 0; y < piece.ranges.y; ++y)
        for (int x = 0; x < piece.ranges.x; ++x) count += MatchForTest::matchTest(x, y, board, *piece.shape);
    return count;
}

// Whether the test holds for some board that a placement leads to. Stops at the first.
template <class Test>
bool leadsTo(uint64_t board, const board64::Shape& piece, Test test) {
    for (uint64_t rest = piece.anchors(board); rest; rest &= rest - 1)
        if (test(board64::cleared(board | piece.at(std::countr_zero(rest))))) return true;
    return false;
}

template <class Test>
bool leadsTo(const BoardGrid& board, const GridPiece& piece, Test test) {
    BoardGrid next;
    for (int y = 0; y < piece.ranges.y; ++y)
        for (int x = 0; x < piece.ranges.x; ++x) {
            if (!MatchForTest::matchTest(x, y, board, *piece.shape)) continue;
            BoardProcess::setBlockOnBoardOnePoint(*piece.shape, board, next, {x, y});
            if (test(next)) return true;
        }
    return false;
}

template <class Board, class Piece>
bool canPlaceThree(const Board& board, const std::vector<Piece>& pieces) {
    const size_t count = pieces.size();
    for (size_t a = 0; a < count; ++a) {
        const bool found = leadsTo(board, pieces[a], [&](const Board& afterFirst) {
            for (size_t b = 0; b < count; ++b) {
                if (b == a) continue;
                const bool third = leadsTo(afterFirst, pieces[b], [&](const Board& afterSecond) {
                    for (size_t c = 0; c < count; ++c)
                        if (c != a && c != b && placements(afterSecond, pieces[c]) > 0) return true;
                    return false;
                });
                if (third) return true;
            }
            return false;
        });
        if (found) return true;
    }
    return false;
}

template <class Board, class Piece>
void countBoards(const Board& board, const std::vector<Piece>& pieces, int mode, HardLevelInfo& out) {
    const size_t count = pieces.size();
    int followUps = 0;
    out.firstCount = out.secondCount = out.thirdCount = 0;
    for (size_t a = 0; a < count; ++a) {
        out.firstCount += placements(board, pieces[a]);
        if (mode == 1) continue;
        for (size_t b = 0; b < count; ++b) {
            if (b == a) continue;
            int seconds = 0;
            std::vector<int> thirds(count);
            leadsTo(board, pieces[a], [&](const Board& afterFirst) {
                seconds += placements(afterFirst, pieces[b]);
                if (mode == 2) return false;
                return leadsTo(afterFirst, pieces[b], [&](const Board& afterSecond) {
                    for (size_t c = 0; c < count; ++c)
                        if (c != a && c != b) thirds[c] += placements(afterSecond, pieces[c]);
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
    out.matchTotal = out.firstCount + out.secondCount + out.thirdCount - followUps;
}

// Calls `walk` with the board and the indexed shapes in the fastest form that gives the right answer: a word
// loses every full line, a grid only those through the placed shape's box, which is the same unless the board
// starts with a full line.
template <class Walk>
auto onFastestBoard(const std::vector<int>& indices, const BoardGrid& board,
                    const std::vector<Reshape>& shapes, Walk walk) {
    if (board64::holds(board)) {
        const uint64_t word = board64::fromGrid(board);
        if (board64::cleared(word) == word) {
            std::vector<board64::Shape> pieces;
            for (const int i : indices) pieces.emplace_back(shapes[i]);
            return walk(word, pieces);
        }
    }
    const std::vector<MatchInfo> infos = MatchWork::canPlaceShape(board, shapes);
    std::vector<GridPiece> pieces;
    for (const int i : indices) pieces.push_back({&shapes[i], infos[i].ranges});
    return walk(board, pieces);
}

}  // namespace

bool DeathTest::deathTest(const std::vector<int>& indices, const BoardGrid& board,
                          const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&) {
    return onFastestBoard(indices, board, shapes, [](const auto& start, const auto& pieces) {
        return !canPlaceThree(start, pieces);
    });
}

void DeathTest::deathHardInfo(const std::vector<int>& indices, HardLevelInfo& out, const BoardGrid& board,
                              const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&, int mode) {
    onFastestBoard(indices, board, shapes,
                   [&](const auto& start, const auto& pieces) { countBoards(start, pieces, mode, out); });
}

bool DeathTest::deathSolutionTest(const std::vector<int>& indices, const BoardGrid& board, BoardItera& out,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>&) {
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
    const Level start{{{}}, {board}};
    Level afterThird{std::move(out.thirdPoints), std::move(out.thirdBoards)};
    for (size_t a = 0; a < indices.size(); ++a) {
        Level afterFirst;
        place(indices[a], start, afterFirst);
        for (size_t b = 0; b < indices.size(); ++b) {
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
