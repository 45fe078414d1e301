/*
 * Plays a triple in each order on bit boards and gathers the boards left after the third shape.
 * Both tests share one loop and hand it a placing function, which walks over the positions of one
 * shape and tries each on a copy of the board. A position counts when the shape fits and its
 * coupling rate reaches the limit; the clearing variant then removes full lines before the next
 * shape comes. The blast scores and their mean are worked out last, from the gathered boards.
 */
#include "Classes/search/FillingTest.h"

#include <numeric>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/MatchForTest.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/search/CouplingWork.h"

namespace {

using Place = void (*)(const Reshape&, BitBoard, std::vector<BitBoard>&, const MatchInfo&, bool&);

// The orders run over positions in the triple, not over candidates, so a candidate that occurs
// twice yields its boards twice: {4, 4, 7} plays 4, 4, 7 in two of the six orders.
CoupLevelInfo placeInEveryOrder(const std::vector<int>& triple, const BoardGrid& board,
                                const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                const std::atomic<bool>& stopFlag, Place place) {
    const BitBoard start = BitProcess::convBoardToBit(board);
    const auto placeOn = [&](const std::vector<BitBoard>& boards, int candidate, std::vector<BitBoard>& out) {
        bool found = false;
        for (const BitBoard board : boards) {
            // The lists can grow with each shape, so the flag is read before each board. A stop
            // drops what was gathered and gives an empty result.
            if (stopFlag) return false;
            place(shapes[candidate], board, out, infos[candidate], found);
        }
        return true;
    };

    CoupLevelInfo result;
    std::vector<BitBoard> one, two;
    for (size_t first = 0; first < triple.size(); ++first) {
        // Placing appends, so the lists of the first two steps must be emptied before reuse.
        // finalBoards is left to grow over all orders.
        one.clear();
        if (!placeOn({start}, triple[first], one)) return {};
        for (size_t second = 0; second < triple.size(); ++second) {
            if (second == first) continue;
            two.clear();
            if (!placeOn(one, triple[second], two)) return {};
            for (size_t third = 0; third < triple.size(); ++third) {
                if (third == first || third == second) continue;
                if (!placeOn(two, triple[third], result.finalBoards)) return {};
            }
        }
    }

    result.triple = triple;
    float sum = 0;
    for (const BitBoard end : result.finalBoards) {
        result.finalBlastScores.push_back(OutlineWork::boardBlastScore_Bit(end));
        sum += static_cast<float>(result.finalBlastScores.back());
    }
    // With no final board the mean would divide by zero, so averageBlast keeps its initial value.
    if (!result.finalBoards.empty())
        result.averageBlast = sum / static_cast<float>(result.finalBoards.size());
    return result;
}

bool appendBoards(const Reshape& shape, BitBoard board, std::vector<BitBoard>& boards, const MatchInfo& info,
                  bool (*process)(int, int, BitBoard&, const Reshape&)) {
    // The list may already hold boards from earlier calls, so only its growth shows that this
    // shape was placed.
    const size_t before = boards.size();
    for (int y = 0; y < info.ranges.y; ++y) {
        for (int x = 0; x < info.ranges.x; ++x) {
            BitBoard next = board;
            if (process(x, y, next, shape)) boards.push_back(next);
        }
    }
    return boards.size() > before;
}

bool placeSnugly(int x, int y, BitBoard& board, const Reshape& shape, double leastRate) {
    if (!MatchForTest::matchTest(x, y, board, shape)) return false;
    // The rate is measured before the shape is merged into the board. A float rate of 4/5 is about
    // 0.800000012, just above the double 0.8, so it passes.
    if (FillingTest::oneCouplingMatchForFilling(board, shape, {x, y}) < leastRate) return false;
    // Cells are numbered row by row, so x = 2 and y = 1 move the shape by BOARD_X + 2.
    board |= moved(shape.cellCode, x + y * BOARD_X);
    return true;
}

}  // namespace

CoupLevelInfo FillingTest::fillingTest(const std::vector<int>& triple, const BoardGrid& board,
                                       const std::vector<Reshape>& shapes,
                                       const std::vector<MatchInfo>& infos,
                                       const std::atomic<bool>& stopFlag) {
    return placeInEveryOrder(triple, board, shapes, infos, stopFlag, setBlockForFillingTest);
}

CoupLevelInfo FillingTest::fillingTestNoHit(const std::vector<int>& triple, const BoardGrid& board,
                                            const std::vector<Reshape>& shapes,
                                            const std::vector<MatchInfo>& infos,
                                            const std::atomic<bool>& stopFlag) {
    return placeInEveryOrder(triple, board, shapes, infos, stopFlag, setBlockForFillingTestNoHit);
}

void FillingTest::setBlockForFillingTest(const Reshape& shape, BitBoard board, std::vector<BitBoard>& boards,
                                         const MatchInfo& info, bool& found) {
    found = appendBoards(shape, board, boards, info, processBoardForFilling);
}

void FillingTest::setBlockForFillingTestNoHit(const Reshape& shape, BitBoard board,
                                              std::vector<BitBoard>& boards, const MatchInfo& info,
                                              bool& found) {
    found = appendBoards(shape, board, boards, info, processBoardForFillingNoHit);
}

bool FillingTest::processBoardForFilling(int x, int y, BitBoard& board, const Reshape& shape) {
    if (!placeSnugly(x, y, board, shape, 0.8)) return false;
    BitProcess::boardPointsCheckAndHitting(board);
    return true;
}

bool FillingTest::processBoardForFillingNoHit(int x, int y, BitBoard& board, const Reshape& shape) {
    return placeSnugly(x, y, board, shape, 0.6);
}

float FillingTest::oneCouplingMatchForFilling(BitBoard board, const Reshape& shape, AlgoVec2 anchor) {
    return CouplingWork::coupling(board, shape, anchor).rate;
}
