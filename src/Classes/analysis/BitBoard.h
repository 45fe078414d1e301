#pragma once
// Boards as sets of bits: the size of the board under analysis and the masks of its lines.
//
// Cell (x, y) is bit x + y * BOARD_X (the board numbering), so the 8 x 8 board of the game fills the low
// 64 bits; Board64.h has the fast operations for that case. Points of a shape's outline lie up to one cell
// outside its box and are numbered (x + 1) + (y + 1) * BOARD_X (the outline numbering).

#include <array>
#include <atomic>
#include <bit>
#include <cstdint>
#include <mutex>

using BitBoard = unsigned __int128;

// Bit number `n`, or the empty set when there is no such bit.
constexpr BitBoard bitAt(int n) {
    return n >= 0 && n < 128 ? BitBoard(1) << n : 0;
}

constexpr int bitCount(BitBoard set) {
    return std::popcount(static_cast<uint64_t>(set)) + std::popcount(static_cast<uint64_t>(set >> 64));
}

// Every bit k becomes bit k + steps. Rows do not matter, and bits past either end are lost.
constexpr BitBoard moved(BitBoard set, int steps) {
    if (steps >= 128 || steps <= -128) return 0;
    return steps >= 0 ? set << steps : set >> -steps;
}

// Rows and row length of the board refreshed last. Boards analysed at the same time have the same size.
inline std::atomic<int> BOARD_X = 8;
inline std::atomic<int> BOARD_Y = 8;

// The lines and borders of one board size. Never changed once it is made.
struct BoardMasks {
    int width = 0;
    int height = 0;
    std::array<BitBoard, 128> rows{};  // a line beyond the 128th bit is empty
    std::array<BitBoard, 128> columns{};
    std::array<BitBoard, 129> topRows{};  // the first n rows together, and the first n columns
    std::array<BitBoard, 129> leftColumns{};
    BitBoard above = 0, below = 0, left = 0, right = 0;
    BitBoard border = 0;  // the four together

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

// The masks in use. A reader may keep the reference: a change of size leaves older masks as they are.
inline const BoardMasks& boardMasks() {
    return *detail::masksInUse.load(std::memory_order_acquire);
}

// Takes the masks of this size into use.
void generateCodeMask(int width, int height);
extern std::mutex codeMaskMutex;

// Whether the board has 8 x 8 cells, so that one word holds it and Board64.h applies.
inline bool boardIsOneWord() {
    const BoardMasks& masks = boardMasks();
    return masks.width == 8 && masks.height == 8;
}

// The masks in use under the names the searches know. Lines that the board does not have are empty.
struct LineMasks {
    std::array<BitBoard, 128> BoardMasks::*lines;
    int BoardMasks::*count;
    int size() const { return boardMasks().*count; }
    BitBoard operator[](int i) const { return i >= 0 && i < 128 ? (boardMasks().*lines)[i] : 0; }
};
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
