#pragma once
// Places a sequence of patterns on a board in every possible way and keeps the best.
//
// Cell (x, y) is bit 63 - (8 * y + x), so the top row is the highest byte and a shape moves right and down by
// a shift to the right. Threads can search at the same time without locks, because all tables are filled
// before the first search.

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// s_dotMap[8 * y + x] is the bit of cell (x, y).
inline constexpr std::array<uint64_t, 64> s_dotMap = [] {
    std::array<uint64_t, 64> dots{};
    for (int i = 0; i < 64; ++i) dots[i] = uint64_t{1} << (63 - i);
    return dots;
}();

// A board in the course of a search.
struct t7_t {
    uint64_t board = 0;
    int game_score = 0;  // the score when the search began
    int score = 0;       // points earned since the search began, for placed cells and for cleared lines
    int lines = 0;       // lines cleared since the search began
};

// A shape as the solver knows it.
struct pattern_t {
    int index = 0;  // the shape's index in `s_patternCache`
    int cells = 0;
    int width = 0;
    int height = 0;
    uint64_t mask = 0;  // the cells, moved to the top left corner
    int min_x = 0;      // leftmost column with cells on the shape's grid; this is column 0 in `mask`
    int min_y = 0;      // topmost row with cells on the shape's grid; this is row 0 in `mask`
};

// A shape for which there should still be room after the last placement.
struct pattern_eval_t {
    uint64_t mask = 0;
    int width = 0;
    int height = 0;
    double value = 0;  // added to the value of the board if the shape fits after the last placement
};

// Some patterns in a fixed order, and one way to place them.
struct move_t {
    double value = 0;  // how good the board is after all patterns were placed
    std::vector<int> patterns;
    // For each pattern the cell 8 * y + x of its top left corner; -1 before the search.
    std::vector<int> positions;
    t7_t state;
};

// A search for the best way to place some patterns in one order.
struct search_move_t {
    move_t cur;                 // the patterns to place; its `state` is the board to start from
    move_t best;                // the best way found; before the search a copy of `cur` with value 0
    int fit_count = 0;          // how many of the patterns fit on the board before any of them is placed
    uint32_t clear_leaves = 0;  // in how many ways all patterns can be placed so that a line is cleared
    uint32_t leaves = 0;        // in how many ways all patterns can be placed
};

extern std::vector<pattern_t> s_patternCache;
extern const std::array<pattern_eval_t, 3> s_evalPatterns;

// Writes to the log of debug programs that the solver is ready.
void t7_init();

// Stores the pattern under its index, which must not be negative. Pointers that `get_pattern` has returned
// before are no longer valid.
const pattern_t& cachePattern(const pattern_t& pattern);
// Returns the pattern that was stored under this index; there must be one.
const pattern_t* get_pattern(int index);

// Returns the number of filled cells.
int t7_count(const t7_t& state);
bool can_put(const t7_t& state, const pattern_eval_t& probe);

// Clears all full lines at once. n lines earn n * (5n + 5) points.
void simplify(t7_t& state);

// Places the patterns of `run`, from number `depth` on, in every possible way. Keeps the best way in `best`.
// Counts all ways in `leaves`, and those that clear a line in `clear_leaves`.
void rec_play(const t7_t& state, int depth, move_t& run, move_t& best, uint32_t& leaves,
              uint32_t& clear_leaves);

// Finds the best way to place the patterns of `item`. Adds to `leaves` and `clear_leaves` without setting
// them to 0 first.
void search_move(search_move_t& item);

// Prints the board as a number.
void t7_dump(uint64_t board);
// Prints the board as a number and as a picture.
void t7_show(uint64_t board, const std::string& label);
