#include "Classes/classic/solver/PatternSearch.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <iostream>

#include "Classes/analysis/Board64.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/services/Log.h"

std::vector<pattern_t> s_patternCache;

// Shapes for which there should still be room after the last placement. Their values are all 0, so at present
// they do not count.
const std::array<pattern_eval_t, 3> s_evalPatterns = {{
    {0xf800000000000000, 5, 1, 0.0},  // five cells in a row
    {0xe0e0e00000000000, 3, 3, 0.0},  // three by three cells
    {0x8080808080000000, 1, 5, 0.0},  // five cells in a column
}};

void t7_init() {
    if (LibDebug::isDebug()) engine::log("end");
}

const pattern_t& cachePattern(const pattern_t& pattern) {
    const auto place = static_cast<size_t>(pattern.index);
    if (place >= s_patternCache.size()) s_patternCache.resize(place + 1);
    return s_patternCache[place] = pattern;
}

const pattern_t* get_pattern(int index) {
    assert(index >= 0 && index < std::ssize(s_patternCache));
    return &s_patternCache[index];
}

int t7_count(const t7_t& state) {
    return std::popcount(state.board);
}

namespace {

// Returns the cells at which the top left corner of the shape can lie.
uint64_t placesFor(uint64_t mask, int width, int height, uint64_t board) {
    if (width < 1 || width > 8 || height < 1 || height > 8) return 0;
    const uint64_t row = 0xff & 0xff << (width - 1);
    uint64_t places = (row * board64::LEFT) & (~uint64_t{0} << (8 * (height - 1)));
    for (uint64_t rest = mask; rest; rest &= rest - 1) places &= ~(board << (63 - std::countr_zero(rest)));
    return places;
}

// Counts for one row of eight cells. They are worked out in advance, because the search spends most of its
// time in sumOfSquares, and not every machine has an instruction for counting bits.
struct RowCounts {
    int square;      // the square of the number of filled cells
    uint64_t cells;  // one byte for each cell: 1 if the cell is filled, else 0
};
constexpr std::array<RowCounts, 256> ROW_COUNTS = [] {
    std::array<RowCounts, 256> counts{};
    for (unsigned row = 0; row < 256; ++row) {
        counts[row].square = std::popcount(row) * std::popcount(row);
        for (int x = 0; x < 8; ++x) counts[row].cells |= uint64_t{row >> x & 1} << (8 * x);
    }
    return counts;
}();

// Counts the filled cells of each row and of each column, and returns the sum of the squares of these
// numbers.
int sumOfSquares(uint64_t board) {
    int sum = 0;
    uint64_t columns = 0;
    for (; board; board >>= 8) {
        const RowCounts& row = ROW_COUNTS[board & 0xff];
        sum += row.square;
        columns += row.cells;
    }
    for (; columns; columns >>= 8) sum += static_cast<int>((columns & 0xff) * (columns & 0xff));
    return sum;
}

// Returns how good the board is for going on with the game. A good board has few edges, nearly full lines
// and, above all, many empty cells.
double valueOf(const t7_t& state) {
    const uint64_t board = state.board;
    double value = 5.0 * (112 - board64::blastScore(board)) / 112.0 + 2.0 * (sumOfSquares(board) / 784.0) +
                   (64 - std::popcount(board));
    for (const pattern_eval_t& probe : s_evalPatterns)
        if (probe.value != 0 && can_put(state, probe)) value += probe.value;
    return value;
}

}  // namespace

bool can_put(const t7_t& state, const pattern_eval_t& probe) {
    return placesFor(probe.mask, probe.width, probe.height, state.board) != 0;
}

void simplify(t7_t& state) {
    const uint64_t rows = board64::fullRows(state.board), columns = board64::fullColumns(state.board);
    if (!(rows | columns)) return;
    const int lines = (std::popcount(rows) + std::popcount(columns)) / 8;
    state.score += lines * (5 * lines + 5);
    state.lines += lines;
    state.board &= ~(rows | columns);
}

void rec_play(const t7_t& state, int depth, move_t& run, move_t& best, uint32_t& leaves,
              uint32_t& clear_leaves) {
    const auto step = static_cast<size_t>(depth);
    const pattern_t& pattern = *get_pattern(run.patterns[step]);
    uint64_t places = placesFor(pattern.mask, pattern.width, pattern.height, state.board);
    while (places) {
        const int place = std::countl_zero(places);
        places &= ~s_dotMap[place];
        run.positions[step] = place;

        t7_t next = state;
        next.score += pattern.cells;
        next.board |= pattern.mask >> place;
        simplify(next);
        if (step + 1 < run.patterns.size()) {
            rec_play(next, depth + 1, run, best, leaves, clear_leaves);
            continue;
        }
        ++leaves;
        if (next.lines >= 1) ++clear_leaves;
        run.value = valueOf(next);
        if (run.value > best.value) {
            best.value = run.value;
            best.patterns = run.patterns;
            best.positions = run.positions;
            best.state = next;
        }
    }
}

void search_move(search_move_t& item) {
    const t7_t start = item.cur.state;
    rec_play(start, 0, item.cur, item.best, item.leaves, item.clear_leaves);
    item.fit_count = static_cast<int>(std::ranges::count_if(item.cur.patterns, [&start](int index) {
        const pattern_t& pattern = *get_pattern(index);
        return placesFor(pattern.mask, pattern.width, pattern.height, start.board) != 0;
    }));
}

void t7_dump(uint64_t board) {
    std::cout << engine::format("0x%016llx\n", static_cast<unsigned long long>(board));
}

void t7_show(uint64_t board, const std::string& label) {
    std::cout << label << " :\t ";
    t7_dump(board);
    std::cout << "\n/  0 1 2 3 4 5 6 7\n";
    for (int y = 0; y < 8; ++y) {
        std::cout << y << ' ';
        for (int x = 0; x < 8; ++x) std::cout << (board & s_dotMap[8 * y + x] ? " x" : " .");
        std::cout << '\n';
    }
}
