/*
 * Checks the search that places patterns on a board of 64 bits, and the solver that runs it for
 * the shapes of a deal in their different orders. Boards and patterns are drawn as text and turned
 * into bits, and the patterns are put into a shared cache that has to be filled before anything is
 * searched. The expected scores and positions are worked out by hand from the drawings.
 */
#include "Classes/classic/solver/ShapeOrders.h"

#include <gtest/gtest.h>

#include <bit>

namespace {

// Eight rows of eight, '#' is a filled cell.
uint64_t boardOf(const std::vector<std::string>& rows) {
    // Cell x, y has the index 8 * y + x, and index 0 is the highest bit. Rows that are short or
    // missing count as empty, so a drawing may stop after its last filled cell.
    uint64_t board = 0;
    for (size_t y = 0; y < rows.size(); ++y)
        for (size_t x = 0; x < rows[y].size(); ++x)
            if (rows[y][x] == '#') board |= s_dotMap[8 * y + x];
    return board;
}

// The values are indices into the pattern cache. The jump to 300 leaves a gap from 3 to 299 that
// nobody fills.
enum { Dot, Row3, Column2, Square3 = 300, TooHigh };  // sheets may be long

// Each pattern is drawn in the upper left corner, where its mask is expected to lie. The width is
// taken from the first row, so all rows of a drawing must be equally long.
void fillCache() {
    const auto add = [](int index, std::vector<std::string> rows) {
        const uint64_t mask = boardOf(rows);
        cachePattern({.index = index,
                      .cells = std::popcount(mask),
                      .width = static_cast<int>(rows[0].size()),
                      .height = static_cast<int>(rows.size()),
                      .mask = mask});
    };
    add(Dot, {"#"});
    add(Row3, {"###"});
    add(Column2, {"#", "#"});
    add(Square3, {"###", "###", "###"});
    // Nine rows cannot be drawn in a mask of eight, so this one is entered by hand. Its mask is a
    // column of eight cells that would fit, and only the height of 9 tells the search to refuse
    // it.
    cachePattern({.index = TooHigh, .cells = 9, .width = 1, .height = 9, .mask = 0x8080808080808080});
}

// The positions start at -1, one for each pattern, and the best state starts as a copy of the
// current one. The search leaves its results in the same item.
search_move_t searched(uint64_t board, const std::vector<int>& patterns) {
    fillCache();
    search_move_t item;
    item.cur.patterns = patterns;
    item.cur.positions.assign(patterns.size(), -1);
    item.cur.state.board = board;
    item.best = item.cur;
    search_move(item);
    return item;
}

// The second number of the description is the index of the pattern, which the solver test reads
// back from there.
std::vector<CVexaShape2> shapesOf(const std::vector<int>& patterns) {
    std::vector<CVexaShape2> shapes;
    for (const int pattern : patterns) shapes.push_back({{-1, pattern}, {}});
    return shapes;
}

// No two free cells are neighbours, so a row of three fits nowhere, not even after a dot has
// filled a cell.
const std::vector<std::string> CHESS_BOARD = {"#.#.#.#.", ".#.#.#.#", "#.#.#.#.", ".#.#.#.#",
                                              "#.#.#.#.", ".#.#.#.#", "#.#.#.#.", ".#.#.#.#"};

}  // namespace

// Row and column are found before either is removed: if the row went first, the column crossing it
// would have a gap and stay. The score is 10 * n * (n + 1) / 2 for n lines, so 10, 30 and 60.
TEST(PatternSearch, ClearsFullLinesAtOnce) {
    const struct {
        std::vector<std::string> board, left;
        int lines, score;
    } cases[] = {
        {{"########", "#......."}, {"........", "#......."}, 1, 10},
        {{"########", "#.......", "#.......", "#.......", "#.......", "#.......", "#.......", "#......#"},
         {"", "", "", "", "", "", "", ".......#"},
         2,
         30},
        {{"########", "########", "#.......", "#.......", "#.......", "#.......", "#.......", "#......."},
         {""},
         3,
         60},
        {{"#######."}, {"#######."}, 0, 0},
    };
    for (const auto& [board, left, lines, score] : cases) {
        // Starting from 1 shows that lines and points are added to what is there. The game's own
        // score of 7 must not change.
        t7_t state{.board = boardOf(board), .game_score = 7, .score = 1, .lines = 1};
        simplify(state);
        EXPECT_EQ(state.board, boardOf(left));
        EXPECT_EQ(state.lines, 1 + lines);
        EXPECT_EQ(state.score, 1 + score);
        EXPECT_EQ(state.game_score, 7);
    }
}

TEST(PatternSearch, TriesEveryPlacement) {
    // A row of three has 8 - 3 + 1 = 6 places in each of the eight rows.
    EXPECT_EQ(searched(0, {Row3}).leaves, 6u * 8);
    // Five cells on an empty board can never fill a line of eight.
    EXPECT_EQ(searched(0, {Row3, Column2}).clear_leaves, 0u);
    EXPECT_EQ(searched(0, {TooHigh}).leaves, 0u);

    // The board is full except for its first cell. The dot completes all eight rows and eight
    // columns, and these 16 lines bring 10 * 16 * 17 / 2 = 16 * 85 points, with 1 more on top.
    const search_move_t last = searched(~s_dotMap[0], {Dot});
    EXPECT_EQ(last.leaves, 1u);
    EXPECT_EQ(last.clear_leaves, 1u);
    EXPECT_EQ(last.best.positions, (std::vector{0}));
    EXPECT_EQ(last.best.state.board, 0u);
    EXPECT_EQ(last.best.state.score, 1 + 16 * 85);
    EXPECT_EQ(last.best.value, 5.0 + 64);

    // Each fits by itself, but not the second after the first.
    const search_move_t none =
        searched(~boardOf({"", ".#", ".#", ".....#"}) | s_dotMap[0], {Column2, Column2});
    EXPECT_EQ(none.fit_count, 2);
}

// Of the equal corners the first one in the order of reading wins.
TEST(PatternSearch, KeepsTheBestBoard) {
    const search_move_t corner = searched(0, {Square3});
    EXPECT_EQ(corner.best.positions, (std::vector{0}));
    EXPECT_EQ(corner.best.value, 5.0 * (112 - 6) / 112 + 2 * (6 * 9 / 784.0) + 55);

    // Five cells of the fourth row are filled, so the row of three completes it at 8 * 3 + 5 = 29.
    // The dot, which is placed earlier, goes to the first free cell.
    const search_move_t line = searched(boardOf({"", "", "", "#####"}), {Dot, Row3});
    EXPECT_EQ(line.best.state.lines, 1);
    EXPECT_EQ(line.best.positions, (std::vector{0, 29}));
}

// The second cell has the index 9, the tenth bit from the top, which makes the 4 in the number.
TEST(PatternSearch, PrintsBoards) {
    testing::internal::CaptureStdout();
    t7_show(boardOf({"#.......", ".#......"}), "two");
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "two :\t 0x8040000000000000\n\n"
              "/  0 1 2 3 4 5 6 7\n"
              "0  x . . . . . . .\n"
              "1  . x . . . . . .\n"
              "2  . . . . . . . .\n"
              "3  . . . . . . . .\n"
              "4  . . . . . . . .\n"
              "5  . . . . . . . .\n"
              "6  . . . . . . . .\n"
              "7  . . . . . . . .\n");
}

// The orders come sorted, 3! = 6 of them. Nothing to order gives an empty list, not a list with
// one empty order.
TEST(ShapeOrders, ListsAllOrders) {
    EXPECT_EQ(allCombination(3), (std::vector<std::vector<int>>{
                                     {0, 1, 2}, {0, 2, 1}, {1, 0, 2}, {1, 2, 0}, {2, 0, 1}, {2, 1, 0}}));
    EXPECT_TRUE(allCombination(0).empty());
}

TEST(ShapeOrders, SolvesABoardForItsShapes) {
    fillCache();
    const uint64_t board = boardOf({"", "#####...", "", "######..", "######..", "", "", ""});
    const std::vector<CVexaShape2> different = shapesOf({Dot, Row3, Column2});
    // The solver has to keep the same rules with and without threads, so both runs go through the
    // same checks.
    for (const bool threaded : {false, true}) {
        const std::vector<sSolveInfo> solutions = solveShapes(board, 12, different, threaded);
        ASSERT_FALSE(solutions.empty());
        for (const sSolveInfo& solution : solutions) {
            // Only the first solution is promised to be the best. The rest need not be sorted.
            EXPECT_LE(solution.item.best.value, solutions[0].item.best.value);
            EXPECT_EQ(solution.item.best.state.game_score, 12);
            EXPECT_EQ(solution.lines, solution.item.best.state.lines);
            ASSERT_EQ(solution.points.size(), 3u);
            for (size_t k = 0; k < 3; ++k) {
                EXPECT_EQ(solution.order[k]->desc[1], solution.item.best.patterns[k]);
                // The solver gives the position as column and row, the search as an index, where
                // 29 means column 5 of row 3.
                EXPECT_EQ(solution.points[k].x + 8 * solution.points[k].y, solution.item.best.positions[k]);
            }
        }
    }
    // Orders that differ only by swapping equal shapes count once: 3! / 2! = 3 with two dots, and
    // 1 with three.
    EXPECT_EQ(solveShapes(0, 0, shapesOf({Dot, Dot, Row3}), true).size(), 3u);
    EXPECT_EQ(solveShapes(0, 0, shapesOf({Dot, Dot, Dot}), true).size(), 1u);
    EXPECT_TRUE(solveShapes(boardOf(CHESS_BOARD), 0, shapesOf({Row3, Dot}), true).empty());
    EXPECT_TRUE(solveShapes(0, 0, {}, true).empty());
}
