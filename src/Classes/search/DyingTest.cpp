#include "Classes/search/DyingTest.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/DeathTest.h"
#include "Classes/analysis/OutlineWork.h"

// Every test walks the placements depth first and keeps one board a level, so it needs no memory to speak of.
// The walks are written once for the two kinds of play below. Both know the shapes of the triple by their
// positions in it and offer:
//   start                  the board before the first shape
//   places(shape, board)   how many placements the shape has
//   each(shape, board, f)  calls f(anchor, next board) for every placement, row by row, until f gives false;
//                          tells whether f never did
//   blastScore(board)
namespace {

class WordPlay {
public:
    using Board = uint64_t;
    const Board start;

    WordPlay(Board start, const std::vector<int>& triple, const std::vector<Reshape>& shapes) : start(start) {
        for (const int candidate : triple) patterns.emplace_back(shapes[candidate]);
    }

    int places(size_t shape, Board board) const { return std::popcount(patterns[shape].anchors(board)); }

    template <class Visit>
    bool each(size_t shape, Board board, Visit visit) const {
        for (uint64_t anchors = patterns[shape].anchors(board); anchors; anchors &= anchors - 1) {
            const int anchor = std::countr_zero(anchors);
            if (!visit(AlgoVec2(anchor % 8, anchor / 8),
                       board64::cleared(board | patterns[shape].at(anchor))))
                return false;
        }
        return true;
    }

    static int blastScore(Board board) { return board64::blastScore(board); }

private:
    std::vector<board64::Shape> patterns;
};

// For boards of other sizes, and for those that start with a full line, which stays until a shape touches it.
class GridPlay {
public:
    using Board = BoardGrid;
    const Board& start;

    GridPlay(const Board& start, const std::vector<int>& triple, const std::vector<Reshape>& shapes,
             const std::vector<MatchInfo>& infos)
        : start(start), triple(triple), shapes(shapes), infos(infos) {}

    int places(size_t shape, const Board& board) const {
        int count = 0;
        each(shape, board, [&](AlgoVec2, const Board&) { return ++count; });
        return count;
    }

    template <class Visit>
    bool each(size_t shape, const Board& board, Visit visit) const {
        std::vector<std::vector<AlgoVec2>> anchors;
        std::vector<BoardGrid> boards;
        bool placed;
        const int candidate = triple[shape];
        BoardProcess::setBlockOnBoard(shapes[candidate], board, anchors, boards, infos[candidate], placed);
        for (size_t i = 0; i < boards.size(); ++i)
            if (!visit(anchors[i][0], boards[i])) return false;
        return true;
    }

    static int blastScore(const Board& board) { return OutlineWork::boardBlastScore_Bit(board); }

private:
    const std::vector<int>& triple;
    const std::vector<Reshape>& shapes;
    const std::vector<MatchInfo>& infos;
};

template <class Test>
auto withPlay(const std::vector<int>& triple, const BoardGrid& board, const std::vector<Reshape>& shapes,
              const std::vector<MatchInfo>& infos, Test test) {
    if (board64::holds(board)) {
        const uint64_t word = board64::fromGrid(board);
        if (word == board64::cleared(word)) return test(WordPlay(word, triple, shapes));
    }
    return test(GridPlay(board, triple, shapes, infos));
}

// Calls visit(a, b, c) for every ordered choice of three of `count` positions, until it gives false.
template <class Visit>
bool eachOrder(size_t count, Visit visit) {
    for (size_t a = 0; a < count; ++a)
        for (size_t b = 0; b < count; ++b)
            for (size_t c = 0; c < count; ++c)
                if (a != b && a != c && b != c && !visit(a, b, c)) return false;
    return true;
}

enum class Ending { None, One, Several, Stopped };

// On what boards the complete placements end. `anchors` becomes the first of them.
template <class Play>
Ending ending(const Play& play, size_t count, std::vector<AlgoVec2>& anchors,
              const std::atomic<bool>* stopFlag = nullptr) {
    std::optional<typename Play::Board> end;
    const auto stopped = [stopFlag] { return stopFlag && stopFlag->load(std::memory_order_relaxed); };
    const bool same = eachOrder(count, [&](size_t a, size_t b, size_t c) {
        return !stopped() && play.each(a, play.start, [&](AlgoVec2 first, const auto& one) {
            return !stopped() && play.each(b, one, [&](AlgoVec2 second, const auto& two) {
                return !stopped() && play.each(c, two, [&](AlgoVec2 third, const auto& three) {
                    if (end) return three == *end;
                    end = three;
                    anchors = {first, second, third};
                    return true;
                });
            });
        });
    });
    if (stopped()) return Ending::Stopped;
    return !end ? Ending::None : same ? Ending::One : Ending::Several;
}

// Whether the shapes can be placed one after another.
template <class Play, class... Shapes>
bool playable(const Play& play, const typename Play::Board& board, size_t shape, Shapes... following) {
    if constexpr (sizeof...(following) == 0)
        return play.places(shape, board) > 0;
    else
        return !play.each(shape, board,
                          [&](AlgoVec2, const auto& next) { return !playable(play, next, following...); });
}

int clamped(int64_t count) {
    return static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
}

// Adds to the counts of `info`. A shape that follows others adds, for every board on which it fits, all the
// placements found since the first of these boards. With `lowestScore` the boards themselves are rated too.
template <class Play>
void addHardness(const Play& play, size_t count, HardLevelInfo& info, int* lowestScore = nullptr) {
    int64_t first = info.firstCount, second = info.secondCount, third = info.thirdCount, followUps = 0;
    const auto rate = [&](size_t shape, const auto& board) {
        return !lowestScore || play.each(shape, board, [&](AlgoVec2, const auto& next) {
            *lowestScore = std::min(*lowestScore, Play::blastScore(next));
            return true;
        });
    };
    for (size_t a = 0; a < count; ++a) {
        const int places = play.places(a, play.start);
        if (places == 0) continue;
        first += places;
        rate(a, play.start);
        for (size_t b = 0; b < count; ++b) {
            if (b == a) continue;
            ++followUps;
            int64_t found = 0;
            play.each(a, play.start, [&](AlgoVec2, const auto& one) {
                const int places = play.places(b, one);
                found += places;
                if (places > 0) second += found;
                return rate(b, one);
            });
        }
    }
    eachOrder(count, [&](size_t a, size_t b, size_t c) {
        int64_t found = 0;
        return play.each(a, play.start, [&](AlgoVec2, const auto& one) {
            return play.each(b, one, [&](AlgoVec2, const auto& two) {
                const int places = play.places(c, two);
                found += places;
                if (places > 0) ++followUps, third += found;
                return rate(c, two);
            });
        });
    });
    info.firstCount = clamped(first);
    info.secondCount = clamped(second);
    info.thirdCount = clamped(third);
    info.matchTotal = clamped(first + second + third - followUps);
}

}  // namespace

bool DyingTest::dyingTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                          const BoardGrid& board, const std::vector<Reshape>& shapes,
                          const std::vector<MatchInfo>& infos) {
    return trapTest(triple, anchors, board, shapes, infos, 0, false);
}

bool DyingTest::dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos) {
    return dyingTest_Bit(triple, anchors, board, shapes, infos, std::atomic<bool>(false));
}

bool DyingTest::dyingTest_Bit(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                              const BoardGrid& board, const std::vector<Reshape>& shapes,
                              const std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag) {
    return withPlay(triple, board, shapes, infos, [&](const auto& play) {
        std::vector<AlgoVec2> found;
        if (ending(play, triple.size(), found, &stopFlag) != Ending::One) return false;
        anchors.clear();
        return true;
    });
}

bool DyingTest::trapTest(const std::vector<int>& triple, std::vector<AlgoVec2>& anchors,
                         const BoardGrid& board, const std::vector<Reshape>& shapes,
                         const std::vector<MatchInfo>& infos, int mode, bool twoOrders) {
    return withPlay(triple, board, shapes, infos, [&](const auto& play) {
        std::vector<AlgoVec2> found;
        const Ending end = ending(play, triple.size(), found);
        if (mode != 1 && mode != 2) {
            if (end == Ending::One) anchors = found;
            return end == Ending::One;
        }
        int ways = 0;
        if (mode == 1)
            for (size_t a = 0; a < triple.size(); ++a)
                for (size_t b = 0; b < triple.size(); ++b) ways += a != b && playable(play, play.start, a, b);
        else
            eachOrder(triple.size(), [&](size_t a, size_t b, size_t c) {
                ways += playable(play, play.start, a, b, c);
                return true;
            });
        return end != Ending::Several && ways == (twoOrders ? 2 : 1);
    });
}

void DyingTest::trapHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                             const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                             int mode) {
    DeathTest::deathHardInfo(triple, info, board, shapes, infos, mode);
}

void DyingTest::trapHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                 const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                 int) {
    withPlay(triple, board, shapes, infos, [&](const auto& play) { addHardness(play, triple.size(), info); });
}

void DyingTest::trapHardInfo_Bit_Coup(const std::vector<int>& triple, HardLevelInfo& info,
                                      const BoardGrid& board, const std::vector<Reshape>& shapes,
                                      const std::vector<MatchInfo>& infos, int) {
    int lowestScore = 256;
    withPlay(triple, board, shapes, infos,
             [&](const auto& play) { addHardness(play, triple.size(), info, &lowestScore); });
    info.trapHardness = 256 - lowestScore;
}

bool DyingTest::dyingSolutionTest(const std::vector<int>& triple, const BoardGrid& board, BoardItera& record,
                                  const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos) {
    record.board = board;
    std::vector<BoardGrid>& ends = record.thirdBoards;
    const GridPlay play(board, triple, shapes, infos);
    const bool same = eachOrder(triple.size(), [&](size_t a, size_t b, size_t c) {
        return play.each(a, board, [&](AlgoVec2 first, const BoardGrid& one) {
            return play.each(b, one, [&](AlgoVec2 second, const BoardGrid& two) {
                return play.each(c, two, [&](AlgoVec2 third, const BoardGrid& three) {
                    record.thirdPoints.push_back({first, second, third});
                    if (ends.empty() || three != ends.front()) ends.push_back(three);
                    return ends.size() == 1;
                });
            });
        });
    });
    return same && ends.size() == 1;
}
