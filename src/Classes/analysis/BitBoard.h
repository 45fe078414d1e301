#pragma once
// Boards as sets of bits, and the masks of the lines for the present board size.
//
// In the board numbering, cell (x, y) is bit x + y * BOARD_X, so the game's 8 x 8 board fills the low 64
// bits; Board64.h has faster operations for it. Outlines of shapes lie up to one cell outside the shape's
// box. So in the outline numbering, point (x, y) is bit (x + 1) + (y + 1) * BOARD_X.

#include <array>
#include <atomic>
#include <bit>
#include <cstdint>
#include <mutex>

using BitBoard = unsigned __int128;

// Returns the set that holds only bit number `n`, or the empty set when there is no such bit.
constexpr BitBoard bitAt(int n) {
    return n >= 0 && n < 128 ? BitBoard(1) << n : 0;
}

constexpr int bitCount(BitBoard set) {
    return std::popcount(static_cast<uint64_t>(set)) + std::popcount(static_cast<uint64_t>(set >> 64));
}

// Returns the set with every bit k moved to k + `steps`. Bits may pass from one row to the next, and those
// that leave the 128 bits are lost.
constexpr BitBoard moved(BitBoard set, int steps) {
    if (steps >= 128 || steps <= -128) return 0;
    return steps >= 0 ? set << steps : set >> -steps;
}

// The number of columns of the board under analysis, on which the board numbering depends. Set by
// BlockAlgo::refreshBoard. Boards that are analysed at the same time must have the same size.
inline std::atomic<int> BOARD_X = 8;
inline std::atomic<int> BOARD_Y = 8;  // the number of rows of the board under analysis

// The cells of each row, column and edge of a board, for one board size. These masks never change.
struct BoardMasks {
    int width = 0;
    int height = 0;
    // rows[n]: the cells of row n. Empty when there is no such row or when the row lies past bit 127.
    std::array<BitBoard, 128> rows{};
    std::array<BitBoard, 128> columns{};      // columns[n]: the cells of column n
    std::array<BitBoard, 129> topRows{};      // topRows[n]: the cells of the first n rows
    std::array<BitBoard, 129> leftColumns{};  // leftColumns[n]: the cells of the first n columns
    // The cells of the first row, last row, first column and last column.
    BitBoard above = 0, below = 0, left = 0, right = 0;
    BitBoard border = 0;  // the cells at all four edges

    constexpr BoardMasks(int width, int height) : width(width), height(height) {
        for (int y = 0; y < height && y < 128; ++y)
            for (int x = 0; x < width && x < 128; ++x) {
                const BitBoard cell = bitAt(x + y * width);
                rows[y] |= cell;
                columns[x] |= cell;
                if (y == 0) above |= cell;
                if (y == height - 1) below |= cell;
                if (x == 0) left |= cell;
                if (x == width - 1) right |= cell;
            }
        border = above | below | left | right;
        for (int i = 0; i < 128; ++i) {
            topRows[i + 1] = topRows[i] | rows[i];
            leftColumns[i + 1] = leftColumns[i] | columns[i];
        }
    }
};

namespace detail {
inline constexpr BoardMasks squareOfEight{8, 8};
inline constinit std::atomic<const BoardMasks*> masksInUse = &squareOfEight;
}  // namespace detail

// Returns the masks for the present board size. The masks stay valid and unchanged when another size is set.
inline const BoardMasks& boardMasks() {
    return *detail::masksInUse.load(std::memory_order_acquire);
}

// Sets the board size for which `boardMasks` returns the masks. Does not change BOARD_X and BOARD_Y.
void generateCodeMask(int width, int height);
extern std::mutex codeMaskMutex;

// Returns whether the present board size is 8 x 8. Then one 64-bit word holds a board, and the functions in
// Board64.h can be used.
inline bool boardIsOneWord() {
    const BoardMasks& masks = boardMasks();
    return masks.width == 8 && masks.height == 8;
}

// The masks of all rows or of all columns for the present board size. Can be read like an array; lines that
// the board does not have are empty.
struct LineMasks {
    std::array<BitBoard, 128> BoardMasks::*lines;
    int BoardMasks::*count;
    int size() const { return boardMasks().*count; }
    BitBoard operator[](int i) const { return i >= 0 && i < 128 ? (boardMasks().*lines)[i] : 0; }
};
// The cells at one edge of the board, or at all four, for the present board size. Can be read like a
// BitBoard.
struct BorderMask {
    BitBoard BoardMasks::*border;
    operator BitBoard() const { return boardMasks().*border; }
};
inline constexpr LineMasks ROW_BITCODE{&BoardMasks::rows, &BoardMasks::height};
inline constexpr LineMasks COL_BITCODE{&BoardMasks::columns, &BoardMasks::width};
inline constexpr BorderMask ABOVE_BORDER{&BoardMasks::above};
inline constexpr BorderMask BELOW_BORDER{&BoardMasks::below};
inline constexpr BorderMask LEFT_BORDER{&BoardMasks::left};
inline constexpr BorderMask RIGHT_BORDER{&BoardMasks::right};
inline constexpr BorderMask ALL_BORDER{&BoardMasks::border};
