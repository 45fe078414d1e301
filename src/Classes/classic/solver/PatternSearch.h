#pragma once
// Places a sequence of patterns on a board in every possible way and keeps the best.
//
// Cell (x, y) is bit 63 - (8 * y + x), so the top row is the highest byte and a shape moves right and down by
// a shift to the right. Search and tables are free of locks: the tables are filled before the first search.

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// The bit of cell number 8 * y + x.
inline constexpr std::array<uint64_t, 64> s_dotMap = [] {
    std::array<uint64_t, 64> dots{};
    for (int i = 0; i < 64; ++i) dots[i] = uint64_t{1} << (63 - i);
    return dots;
}();

// A board in the course of a search.
struct t7_t {
    uint64_t board = 0;
    int game_score = 0;  // when the search began
    int score = 0;       // earned since: a point a cell, and the lines
    int lines = 0;       // cleared since
};

struct pattern_t {
    int index = 0;  // its place in the cache
    int cells = 0;
    int width = 0;
    int height = 0;
    uint64_t mask = 0;  // the cells, moved to the top left
    int min_x = 0;      // where they began
    int min_y = 0;
};

// A shape whose room on the final board is worth something.
struct pattern_eval_t {
    uint64_t mask = 0;
    int width = 0;
    int height = 0;
    double value = 0;
};

// Patterns in the order in which they are placed.
struct move_t {
    double value = 0;  // of the board that they leave
    std::vector<int> patterns;
    std::vector<int> positions;  // for each the cell 8 * y + x of its top left corner; -1 before the search
    t7_t state;
};

struct search_move_t {
    move_t cur;                 // its state is the board to start from
    move_t best;                // begins as a copy of cur with value 0
    int fit_count = 0;          // patterns that fit on the first board by themselves
    uint32_t clear_leaves = 0;  // complete placements that cleared a line
    uint32_t leaves = 0;        // complete placements
};

extern std::vector<pattern_t> s_patternCache;
extern const std::array<pattern_eval_t, 3> s_evalPatterns;

// Tells developers that the solver is ready.
void t7_init();

// The cache grows with the largest index, which is not negative. What `get_pattern` gave is void afterwards.
const pattern_t& cachePattern(const pattern_t& pattern);
const pattern_t* get_pattern(int index);  // of one that was cached

int t7_count(const t7_t& state);
bool can_put(const t7_t& state, const pattern_eval_t& probe);

// Clears all full lines at once; n of them earn n * (5n + 5).
void simplify(t7_t& state);

void rec_play(const t7_t& state, int depth, move_t& run, move_t& best, uint32_t& leaves,
              uint32_t& clear_leaves);

// One whole search. It adds to the counters.
void search_move(search_move_t& item);

// Print the board, as a number and as a picture.
void t7_dump(uint64_t board);
void t7_show(uint64_t board, const std::string& label);
