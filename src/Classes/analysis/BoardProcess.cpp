/*
 * Tries a shape at the positions of a range and turns the fitting ones into new boards. Two
 * forEachFit templates do the searching and hand each fit to a lambda, which appends to the
 * caller's vectors. For a grid the lambda receives just the point and builds the board through
 * setBlockOnBoardOnePoint or its NoHit form. For a bit board it receives the finished board, with
 * full lines already cleared. Nothing is kept between calls.
 */
#include "Classes/analysis/BoardProcess.h"

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/MatchForTest.h"

namespace {

using Sequence = BoardProcess::Sequence;

// Calls visit(point) for every position in `ranges` at which the shape fits. Returns whether the shape fits
// anywhere.
template <class Visit>
bool forEachFit(const BoardGrid& board, const Reshape& shape, AlgoVec2 ranges, Visit visit) {
    bool any = false;
    for (int y = 0; y < ranges.y; ++y)
        for (int x = 0; x < ranges.x; ++x)
            if (MatchForTest::matchTest(x, y, board, shape)) {
                any = true;
                visit(AlgoVec2(x, y));
            }
    return any;
}

// Converts the shape for use on a 64-bit board. Its anchors are limited to the positions in `ranges`.
board64::Shape pieceOf(const Reshape& shape, AlgoVec2 ranges) {
    // Unlike the Shape constructor, this takes cellCode as it is and does not look at the shape's
    // size. Only `range` keeps cells from running over the right edge into the next row, so
    // `ranges` must match the shape: for one 3 wide and 2 high it is (6, 7), which allows x from 0
    // to 5 and y from 0 to 6.
    board64::Shape piece;
    piece.cells = static_cast<uint64_t>(shape.cellCode);
    piece.range = board64::anchorRange(ranges);
    return piece;
}

// Calls visit(point, next) for every position in `ranges` at which the shape fits. `next` is the board after
// that placement, without its full lines. Returns whether the shape fits anywhere.
template <class Visit>
bool forEachFit(BitBoard board, const Reshape& shape, AlgoVec2 ranges, Visit visit) {
    bool any = false;
    if (boardIsOneWord()) {
        const board64::Shape piece = pieceOf(shape, ranges);
        const auto word = static_cast<uint64_t>(board);
        // Each step removes the lowest set bit, so the anchors come in the same order as in the
        // loops below. With cells 0b11 and only bit 0 of the board filled, anchor 0 is blocked and
        // anchor 1 is the first to fit. Anchor 19 stands for the point (3, 2).
        for (uint64_t rest = piece.anchors(word); rest; rest &= rest - 1) {
            const int anchor = std::countr_zero(rest);
            any = true;
            visit(AlgoVec2(anchor % 8, anchor / 8), board64::cleared(word | piece.at(anchor)));
        }
        return any;
    }
    // Each position starts from a fresh copy, because processBoard gets the same variable that is
    // then passed to `visit` as the new board.
    for (int y = 0; y < ranges.y; ++y)
        for (int x = 0; x < ranges.x; ++x)
            if (BitBoard next = board; MatchForTest::processBoard(x, y, next, shape)) {
                any = true;
                visit(AlgoVec2(x, y), next);
            }
    return any;
}

Sequence extended(const Sequence& prefix, AlgoVec2 point) {
    Sequence sequence;
    // Reserving before the assignment leaves room for the extra point, so push_back needs no
    // second allocation.
    sequence.reserve(prefix.size() + 1);
    sequence = prefix;
    sequence.push_back(point);
    return sequence;
}

}  // namespace

void BoardProcess::setBlockOnBoardOnePoint(const Reshape& shape, const BoardGrid& board, BoardGrid& out,
                                           AlgoVec2 point) {
    // `board` is read only by the copy inside this call, which is why `out` may be the same grid.
    // The line test has to follow, because it looks at `out` with the shape in place.
    setBlockOnBoardOnePointNoHit(shape, board, out, point);
    std::vector<AlgoVec2> lines;
    if (MatchForTest::hitTest(point.x, point.y, out, shape, lines)) MatchForTest::processHit(out, lines);
}

void BoardProcess::setBlockOnBoardOnePointNoHit(const Reshape& shape, const BoardGrid& board, BoardGrid& out,
                                                AlgoVec2 point) {
    out = board;
    for (const AlgoVec2 cell : shape.cells) out[point.y + cell.y][point.x + cell.x] = 1;
}

void BoardProcess::setBlockOnBoard(const Reshape& shape, const Sequence& prefix, const BoardGrid& board,
                                   std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                   const MatchInfo& info, bool& placed) {
    // `|=` does not short-circuit, so the search runs and appends even when `placed` is already
    // true. The two lists stay in step only if they had equal lengths before. `board` must not be
    // an element of `boards`, nor `prefix` one of `sequences`, because appending can move the
    // elements while they are still needed.
    placed |= forEachFit(board, shape, info.ranges, [&](AlgoVec2 point) {
        sequences.push_back(extended(prefix, point));
        setBlockOnBoardOnePoint(shape, board, boards.emplace_back(), point);
    });
}

void BoardProcess::setBlockOnBoard(const Reshape& shape, const Sequence& prefix, BitBoard board,
                                   std::vector<Sequence>& sequences, std::vector<BitBoard>& boards,
                                   const MatchInfo& info, bool& placed) {
    // Assigns the flag, so a caller that goes through many boards has to combine the results
    // itself.
    placed = forEachFit(board, shape, info.ranges, [&](AlgoVec2 point, BitBoard next) {
        sequences.push_back(extended(prefix, point));
        boards.push_back(next);
    });
}

void BoardProcess::setBlockOnBoard(const Reshape& shape, const BoardGrid& board,
                                   std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                   const MatchInfo& info, bool& placed) {
    // The version called here can only set the flag to true, so an old value must be removed
    // first.
    placed = false;
    setBlockOnBoard(shape, {}, board, sequences, boards, info, placed);
}

void BoardProcess::setBlockOnBoard(const Reshape& shape, BitBoard board, std::vector<Sequence>& sequences,
                                   std::vector<BitBoard>& boards, const MatchInfo& info, bool& placed) {
    setBlockOnBoard(shape, {}, board, sequences, boards, info, placed);
}

void BoardProcess::setBlockOnBoardOnlyBoard(const Reshape& shape, const BoardGrid& board,
                                            std::vector<BoardGrid>& boards, const MatchInfo& info,
                                            bool& placed) {
    placed = forEachFit(board, shape, info.ranges, [&](AlgoVec2 point) {
        setBlockOnBoardOnePoint(shape, board, boards.emplace_back(), point);
    });
}

void BoardProcess::setBlockOnBoardOnlyBoard(const Reshape& shape, BitBoard board,
                                            std::vector<BitBoard>& boards, const MatchInfo& info,
                                            bool& placed) {
    // The boards are not compared, so two positions that lead to the same board add it twice.
    placed = forEachFit(board, shape, info.ranges, [&](AlgoVec2, BitBoard next) { boards.push_back(next); });
}

void BoardProcess::setBlockOnBoardOnlyCheck(const Reshape& shape, const BoardGrid& board,
                                            const MatchInfo& info, bool& placed) {
    // The loops run only while `placed` is false. A true value left by an earlier call would end
    // the search before the first test.
    placed = false;
    for (int y = 0; y < info.ranges.y && !placed; ++y)
        for (int x = 0; x < info.ranges.x && !placed; ++x)
            placed = MatchForTest::matchTest(x, y, board, shape);
}

void BoardProcess::setBlockOnBoardOnlyCheck(const Reshape& shape, BitBoard board, const MatchInfo& info,
                                            bool& placed) {
    if (boardIsOneWord()) {
        placed = pieceOf(shape, info.ranges).fits(static_cast<uint64_t>(board));
        return;
    }
    placed = false;
    for (int y = 0; y < info.ranges.y && !placed; ++y)
        for (int x = 0; x < info.ranges.x && !placed; ++x)
            placed = MatchForTest::matchTest(x, y, board, shape);
}

void BoardProcess::setBlockOnBoardNoHit(const Reshape& shape, const BoardGrid& board,
                                        std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                        const MatchInfo& info, bool& placed) {
    placed |= forEachFit(board, shape, info.ranges, [&](AlgoVec2 point) {
        sequences.push_back({point});
        setBlockOnBoardOnePointNoHit(shape, board, boards.emplace_back(), point);
    });
}

std::vector<AlgoVec2> BoardProcess::emptyBlockOnBoard(const BoardGrid& board) {
    std::vector<AlgoVec2> cells;
    // A cell that holds 0 is not empty here; filledBlockOnBoard lists it. So each cell appears in
    // exactly one of the two lists.
    for (size_t y = 0; y < board.size(); ++y)
        for (size_t x = 0; x < board[y].size(); ++x)
            if (board[y][x] == -1) cells.emplace_back(static_cast<int>(x), static_cast<int>(y));
    return cells;
}

std::vector<AlgoVec2> BoardProcess::filledBlockOnBoard(const BoardGrid& board) {
    std::vector<AlgoVec2> cells;
    // Takes any value but -1, while board64::fromGrid takes only 1. The two agree on grids made of
    // 1 and -1.
    for (size_t y = 0; y < board.size(); ++y)
        for (size_t x = 0; x < board[y].size(); ++x)
            if (board[y][x] != -1) cells.emplace_back(static_cast<int>(x), static_cast<int>(y));
    return cells;
}
