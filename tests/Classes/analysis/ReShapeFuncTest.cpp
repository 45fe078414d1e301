/*
 * Checks what is worked out once for each shape: its cells moved to the origin, the outlines on
 * each side as points and as bit codes, and the table of best placement counts by number of filled
 * cells.
 */
#include "Classes/analysis/ReShapeFunc.h"

#include <gtest/gtest.h>

#include "Classes/analysis/Boards.h"

using Points = std::vector<AlgoVec2>;

TEST(ReShapeFunc, AShapeMovesToTheOriginAndKnowsItsOutlines) {
    const Reshape shape = ReShapeFunc::reshapeAllShape({{{3, 2}, {3, 3}, {4, 3}}})[0];

    EXPECT_EQ(shape.cells, (Points{{0, 0}, {0, 1}, {1, 1}}));
    EXPECT_EQ(shape.size, AlgoVec2(2, 2));
    EXPECT_EQ(shape.offset, AlgoVec2(3, 2));
    EXPECT_EQ(shape.dispersion, 30000);
    // Three cells have twelve sides, and four of them face each other. Of the other eight, two
    // meet at {1, 0}, which is listed once.
    EXPECT_EQ(shape.outline, (Points{{0, -1}, {-1, 0}, {1, 0}, {0, 2}, {-1, 1}, {1, 2}, {2, 1}}));
    EXPECT_EQ(shape.aboveOutline, (Points{{0, -1}, {1, 0}}));
    EXPECT_EQ(shape.belowOutline, (Points{{0, 2}, {1, 2}}));
    EXPECT_EQ(shape.leftOutline, (Points{{-1, 0}, {-1, 1}}));
    EXPECT_EQ(shape.rightOutline, (Points{{1, 0}, {2, 1}}));
    EXPECT_EQ(shape.innerOutline, (Points{{1, 0}}));

    const auto bits = [](std::initializer_list<int> numbers) {
        BitBoard set = 0;
        for (const int n : numbers) set |= bitAt(n);
        return set;
    };
    // Cells are numbered y * 8 + x. The outline codes are shifted by one cell in x and y so that
    // -1 gets a number too: {1, 0} becomes {2, 1}, which is 10. The box codes leave that inner
    // cell out.
    EXPECT_TRUE(shape.cellCode == bits({0, 8, 9}));
    EXPECT_TRUE(shape.innerOutlineCode == bits({10}));
    EXPECT_TRUE(shape.aboveBoxCode == bits({1}));
    EXPECT_TRUE(shape.belowBoxCode == bits({25, 26}));
    EXPECT_TRUE(shape.leftBoxCode == bits({8, 16}));
    EXPECT_TRUE(shape.rightBoxCode == bits({19}));
}

TEST(ReShapeFunc, BestPlacementsShrinkAsTheBoardFills) {
    std::vector<Reshape> candidates = drawnShapes({"##/##", "#./##", "#", "#####"});
    ReShapeFunc::reshapesBestMatchCounts(emptyBoard(), candidates);

    const auto expectEnds = [](const Reshape& shape, std::vector<int> first, std::vector<int> last) {
        const std::vector<int>& counts = shape.bestMatchCounts;
        // The size is checked first because the iterators below would run past shorter lists.
        ASSERT_EQ(counts.size(), 64u);
        EXPECT_EQ(std::vector<int>(counts.begin(), counts.begin() + first.size()), first);
        EXPECT_EQ(std::vector<int>(counts.end() - last.size(), counts.end()), last);
    };
    // The first entry need not be the number of places on an empty board: the square has 49 there
    // and starts at 48, while the corner starts at 49.
    expectEnds(candidates[0], {48, 47, 46, 45, 44, 43, 42, 42, 41, 40}, {1, 0, 0, 0});
    expectEnds(candidates[1], {49, 48, 47, 46}, {1, 0, 0});
    expectEnds(candidates[2], {63, 62, 61, 60, 59, 58, 57, 56, 56}, {56, 56});
    expectEnds(candidates[3], {31, 30, 29, 28, 28, 28, 28, 28, 27}, {3, 2, 1, 0, 0, 0, 0, 0});
}
