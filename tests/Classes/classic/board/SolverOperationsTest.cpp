// The board's solver at work: what fits, which deal is hard, and the automatic play.

#include "Classes/classic/board/Game.h"

using engine::Vec2;

namespace {

// Only single cells fit, until one in the gap clears the fourth row.
const std::vector<std::string> CHESS = {"1.1.1.1.", ".1.1.1.1", "1.1.1.1.", "1111.111",
                                        "1.1.1.1.", ".1.1.1.1", "1.1.1.1.", ".1.1.1.1"};

}  // namespace

// The bar of five has no room at first. A dot in the gap at column 4 clears row 3, and then the
// bar has 8 - 5 + 1 = 4 places there: four solutions with one cleared line each.
TEST_F(Game, TheSolverFindsTheOrderInWhichShapesFit) {
    resume(state(CHESS, {BarOf5, Dot, Dot}));
    const auto shape = [this](int id) { return CVexaShape2{{-1, id}, board->getPattern({-1, id}).cells}; };
    int solves = -1, eraseCount = -1, maxErase = -1;
    EXPECT_TRUE(board->curBoardCanSolve({shape(BarOf5), shape(Dot)}, &solves, &eraseCount, &maxErase, 1));
    EXPECT_EQ(solves, 4);
    EXPECT_EQ(eraseCount, 4);
    EXPECT_EQ(maxErase, 1);
    // A failed search still writes its results, so the numbers of the search before are gone.
    EXPECT_FALSE(board->curBoardCanSolve({shape(LargeSquare)}, &solves, &eraseCount, &maxErase, 1));
    EXPECT_EQ(solves, 0);
    EXPECT_EQ(maxErase, 0);

    // An empty list counts as solved, and the results may be null.
    EXPECT_TRUE(board->curBoardCanSolve({}, nullptr, nullptr, nullptr, 1));
    const std::vector<CVexaBoard::Placement> places = board->getABestPutInfo();
    ASSERT_EQ(places.size(), 3u);
    // Placements come in playing order, not slot order: the dot leads although the bar lies in
    // slot 0.
    EXPECT_EQ(places[0], (CVexaBoard::Placement{shape(Dot).cells, Vec2(4, 3)}));
}

TEST_F(Game, TheBoardPlaysByItself) {
    resume(state(CHESS, {BarOf5, Dot, Dot}));
    const std::vector<CVexaShape2> shapes = {{{-1, BarOf5}, {}}, {{-1, Dot}, {}}, {{-1, Dot}, {}}};
    // Taken before the play starts, while the board is still the one the solver should see.
    const t7_t expected = board->getSolves(shapes, 0, false)[0].item.best.state;

    ASSERT_TRUE(board->autoPutCurShapes());
    wait(0.9f);
    // The middle dot has gone first, to clear the row that the bar in slot 0 is waiting for.
    EXPECT_EQ(dealt(), "x.x");
    EXPECT_EQ(board->getShapes()[0]->getStatus(), eShapeInSlot);
    wait(2);
    EXPECT_EQ(board->getGame().score, expected.score);
    uint64_t tiles = 0;
    // A cell's place in the map is 8 * y + x, so column 4 of row 3 is entry 28.
    for (const CEntity* tile : board->tilesArr())
        tiles |= s_dotMap[static_cast<size_t>(8 * tile->getCellY() + tile->getCellX())];
    EXPECT_EQ(tiles, expected.board);

    resume(state(CHESS, {LargeSquare, Dot, Dot}));
    EXPECT_FALSE(board->autoPutCurShapes());
    wait(1);
    EXPECT_EQ(dealt(), "xxx");
}

TEST_F(Game, DealsAreAsHardAsTheirLevel) {
    const Deal dots(3, {-1, Dot}), large(3, {-1, LargeSquare});
    int candidates = -1;

    // Nearly everything fits on a nearly empty board: the largest of ten deals is taken.
    resume(state({"1.1.1.1."}, {Dot, Dot, Dot}));
    // Draws after these three are dots, so nine-cell squares remain the largest.
    TestBoard::deals = {{Dot, Dot, Dot}, {LargeSquare, LargeSquare, LargeSquare}, {BarOf5, BarOf5, BarOf5}};
    EXPECT_EQ(board->getPatternsByLvl(3, &candidates), large);
    EXPECT_EQ(candidates, -1);

    resume(state(CHESS, {Dot, Dot, Dot}));
    // None of these twenty fits; the candidates counted below are dots, dealt once the queue is
    // empty.
    TestBoard::deals.assign(20, std::vector<int>(3, LargeSquare));
    EXPECT_EQ(board->getPatternsByLvl(5, &candidates), dots);
    EXPECT_EQ(candidates, 30);

    // Among deals of which none can be placed there is nothing to choose.
    TestBoard::deals.assign(51, std::vector<int>(3, LargeSquare));
    // Reset from 30, so that -1 shows the count was left alone.
    candidates = -1;
    EXPECT_EQ(board->getPatternsByLvl(1, &candidates), large);
    EXPECT_EQ(candidates, -1);
    EXPECT_TRUE(TestBoard::deals.empty());
}

TEST_F(Game, TheAnalysisShowsWhichPatternsFit) {
    resume(state(CHESS, {Dot, Dot, Dot}));
    const std::string report = writtenBy([&] { board->analysisCurBoard(); });
    // Eight bits make a row, highest bit first: e0 is 11100000, so three of them are a 3 x 3
    // square.
    EXPECT_NE(report.find("<---pattern idx:17 Can't put!!!---> :\t 0xe0e0e00000000000\n"), std::string::npos);
    EXPECT_NE(report.find("<---pattern idx:18 ---> :\t 0x8000000000000000\n"), std::string::npos);
}
