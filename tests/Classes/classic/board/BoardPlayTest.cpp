// Shapes in the player's hand, and what they do to the board.

#include "Classes/classic/board/Game.h"

using engine::Vec2;

using Rows = std::vector<std::string>;

TEST_F(Game, AShapeIsDraggedOntoTheBoardAndScoresItsCells) {
    resume(state({}, {LargeSquare, Dot, Dot}));
    ASSERT_TRUE(pickUp(0));
    carryTo({2, 3}, {10, -12});
    EXPECT_LOOKS_LIKE(screen, "InTheHand");
    letGo();
    wait(0.15f);

    EXPECT_EQ(board->getGame().score, 9);
    EXPECT_EQ(dealt(), ".xx");
    const char color = rows()[3][2];
    const std::string three(3, color);
    EXPECT_EQ(rows(), (Rows{"........", "........", "........", ".." + three + "...", ".." + three + "...",
                            ".." + three + "...", "........", "........"}));
}

TEST_F(Game, FullLinesClear) {
    resume(state(
        {"1111.111", "2...3..2", "2...3..2", "2...3..2", "2...3..2", "2...3..2", "2...3..2", "2...3..2"},
        {Dot, Dot, Dot}));
    ASSERT_TRUE(pickUp(1));
    carryTo({4, 0}, {4, 6});
    EXPECT_LOOKS_LIKE(screen, "AboutToClear");
    letGo();
    wait(0.4f);
    EXPECT_LOOKS_LIKE(screen, "Clearing");
}
