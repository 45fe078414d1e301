/*
 * Converts boards between grids and sets of bits, and finds filled lines. Two bit orders are in
 * use: `convBoardToBit` and `convUint64ToBoard` use the board numbering, while `convBoardToUint64`
 * and `convBitToBoard` use its reverse, so these are the pairs that undo each other. The
 * conversions take the size from BOARD_X and BOARD_Y but the line checks take it from
 * `boardMasks`, so both must be set to the same size.
 */
#include "Classes/analysis/BitProcess.h"

namespace {

// Calls visit(value, number) for every cell of the grid that also lies on a board of the present size.
// `number` is the cell's bit in the board numbering.
template <class Visit>
void forEachCell(const BoardGrid& board, Visit visit) {
    const int width = BOARD_X;
    // Missing rows, and below missing cells of short rows, are not visited, so their bits stay
    // clear in the results.
    const int height = std::min<int>(BOARD_Y, static_cast<int>(board.size()));
    for (int y = 0; y < height; ++y) {
        const int length = std::min<int>(width, static_cast<int>(board[y].size()));
        for (int x = 0; x < length; ++x) visit(board[y][x], x + y * width);
    }
}

// `numberOf` turns a cell's number in the board numbering into the bit to read from `board`.
// Numbers outside 0 to 127 give an empty mask, so those cells become 0.
template <class Number>
BoardGrid gridOf(BitBoard board, Number numberOf) {
    const int width = BOARD_X, height = BOARD_Y;
    BoardGrid grid(height, std::vector<int>(width));
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) grid[y][x] = (board & bitAt(numberOf(x + y * width))) != 0;
    return grid;
}

}  // namespace

BitBoard BitProcess::encodingPoints(const std::vector<AlgoVec2>& points) {
    return AlgoVec2::pointsToUintCode(points);
}

std::vector<AlgoVec2> BitProcess::decodingPoints(BitBoard cells) {
    return AlgoVec2::unitCodeToPoints(cells);
}

BitBoard BitProcess::convBoardToBit(const BoardGrid& board) {
    if (boardIsOneWord() && board64::holds(board)) return board64::fromGrid(board);
    BitBoard cells = 0;
    forEachCell(board, [&](int value, int number) {
        // Only the value 1 counts as filled; 2 or -1 leaves the bit clear.
        if (value == 1) cells |= bitAt(number);
    });
    return cells;
}

BitBoard BitProcess::convBoardToUint64(const BoardGrid& board) {
    // On an 8 x 8 board `last` is 63, so cell (0, 0) becomes bit 63 and cell (7, 7) becomes bit 0.
    const int last = BOARD_X * BOARD_Y - 1;
    BitBoard cells = 0;
    forEachCell(board, [&](int value, int number) {
        if (value == 1) cells |= bitAt(last - number);
    });
    return cells;
}

BoardGrid BitProcess::convUint64ToBoard(BitBoard board) {
    return gridOf(board, [](int number) { return number; });
}

BoardGrid BitProcess::convBitToBoard(BitBoard board) {
    return gridOf(board, [last = BOARD_X * BOARD_Y - 1](int number) { return last - number; });
}

// A -1 in one coordinate selects the kind of line: (-1, 3) asks about row 3 and (5, -1) about
// column 5. Without a -1 the answer is false.
bool BitProcess::boardRankFilledCheck(BitBoard board, AlgoVec2 line) {
    const BoardMasks& masks = boardMasks();
    const auto full = [&](const std::array<BitBoard, 128>& lines, int count, int i) {
        // The range is checked first, because the empty mask of a line that the board doesn't have
        // would pass as full.
        return i >= 0 && i < std::min(count, 128) && (lines[i] & ~board) == 0;
    };
    if (line.x == -1) return full(masks.rows, masks.height, line.y);
    return line.y == -1 && full(masks.columns, masks.width, line.x);
}

BitBoard BitProcess::fullLines(BitBoard board) {
    const BoardMasks& masks = boardMasks();
    BitBoard lines = 0;
    // Entries past the board's last line are empty: they pass the test but add no cells. Lines are
    // tested against the unchanged `board`, so a row and a column that cross can both count; on an
    // 8 x 8 board, they give 15 cells together.
    for (const BitBoard row : masks.rows)
        if ((row & ~board) == 0) lines |= row;
    for (const BitBoard column : masks.columns)
        if ((column & ~board) == 0) lines |= column;
    return lines;
}
