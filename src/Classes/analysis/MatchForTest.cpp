/*
 * Checks one shape at one position, on a grid or on a bit board, and clears the lines it fills. On
 * a grid, the caller runs matchTest, writes the shape into the board, then calls hitTest and
 * passes its list to processHit. The bit functions add the shape's cells themselves, and
 * processBoard does all the steps in one call.
 */
#include "Classes/analysis/MatchForTest.h"

#include <algorithm>

#include "Classes/analysis/BitProcess.h"

bool MatchForTest::matchTest(int x, int y, const BoardGrid& board, const Reshape& shape) {
    for (const AlgoVec2 cell : shape.cells)
        if (board[y + cell.y][x + cell.x] == 1) return false;
    return true;
}

bool MatchForTest::matchTest(int x, int y, BitBoard board, const Reshape& shape) {
    // Cell (x, y) is bit x + y * BOARD_X, so a single shift moves the whole shape.
    return (board & moved(shape.cellCode, x + y * BOARD_X)) == 0;
}

bool MatchForTest::hitTest(int x, int y, const BoardGrid& board, const Reshape& shape,
                           std::vector<AlgoVec2>& lines) {
    // `lines` may already hold entries, so only its growth counts as a hit.
    const size_t before = lines.size();
    for (int r = y; r < y + shape.size.y; ++r)
        if (std::all_of(board[r].begin(), board[r].end(), [](int cell) { return cell == 1; }))
            lines.emplace_back(-1, r);
    for (int c = x; c < x + shape.size.x; ++c)
        if (std::all_of(board.begin(), board.end(), [c](const auto& row) { return row[c] == 1; }))
            lines.emplace_back(c, -1);
    return lines.size() > before;
}

bool MatchForTest::hitTest(int x, int y, BitBoard board, const Reshape& shape, BitBoard& lines) {
    return BitProcess::boardRanksFilledCheck(board | moved(shape.cellCode, x + y * BOARD_X), lines);
}

// (-1, 3) stands for row 3 and (3, -1) for column 3. Cleared cells become -1, which matchTest
// takes as empty.
void MatchForTest::processHit(BoardGrid& board, const std::vector<AlgoVec2>& lines) {
    for (const AlgoVec2 line : lines) {
        if (line.x == -1)
            std::fill(board[line.y].begin(), board[line.y].end(), -1);
        else
            for (std::vector<int>& row : board) row[line.x] = -1;
    }
}

void MatchForTest::processHit(BitBoard& board, BitBoard lines) {
    board &= ~lines;
}

bool MatchForTest::processBoard(int x, int y, BitBoard& board, const Reshape& shape) {
    const BitBoard cells = moved(shape.cellCode, x + y * BOARD_X);
    if ((board & cells) != 0) return false;
    board |= cells;
    BitProcess::boardPointsCheckAndHitting(board);
    return true;
}
