/*
 * Checks the conversion of placements back to the coordinates a shape was handed in with, the text
 * format of saved boards, and the random choice of empty cells.
 */
#include "Classes/analysis/DataProcess.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <fstream>
#include <set>
#include <sstream>

#include "Classes/analysis/Boards.h"
#include "Classes/analysis/GetBlock.h"
#include "support/TextFile.h"

TEST(DataProcess, PlacementsMoveTheShapeAsItWasHandedIn) {
    const std::vector<Reshape> candidates = ReShapeFunc::reshapeAllShape({{{0, 0}}, {{3, 2}, {4, 2}}});
    AlgoSolution solution;
    // Points follow the list of indices, not the candidates. The first point belongs to candidate
    // 1, whose corner was at {3, 2}, so {5, 0} becomes {2, -2}.
    solution.indices = {1, 0};
    solution.algoPoints = {{5, 0}, {1, 1}};
    DataProcess::processPointOffset(candidates, solution);
    EXPECT_EQ(solution.algoPoints, (std::vector<AlgoVec2>{{2, -2}, {1, 1}}));
    EXPECT_EQ(solution.points, (std::vector<engine::Vec2>{{2, -2}, {1, 1}}));
}

TEST(DataProcess, BoardsSurviveATextFile) {
    const TextFile file;
    const std::string& path = file.path;
    const std::vector<BoardGrid> boards{{{1, -1}, {-1, 1}}, {{1, 1}, {1, 1}}};
    DataProcess::saveAllBoardToFile(path, boards);

    std::stringstream text;
    text << std::ifstream(path).rdbuf();
    EXPECT_EQ(text.str(), "1 -1 \n-1 1 \n\n1 1 \n1 1 \n\n");

    std::vector<BoardGrid> loaded;
    DataProcess::loadAllBoardFromFile(path, loaded);
    EXPECT_EQ(loaded, boards);
    BoardGrid one;
    DataProcess::loadOneBoardFromFile(path, one);
    // The loader for one board does not stop at blank lines: four rows and two blank lines make
    // six rows.
    EXPECT_EQ(one.size(), 6u);

    // Leading blank lines make no board, and a row ends at the first text that is not a number. A
    // line with a lone space is an empty row, not a divider, and the last row needs no line break.
    std::ofstream(path) << "\n\n1 2 x 3\n\n\n \n4";
    loaded.clear();
    DataProcess::loadAllBoardFromFile(path, loaded);
    EXPECT_EQ(loaded, (std::vector<BoardGrid>{{{1, 2}}, {{}, {4}}}));

    std::remove(path.c_str());
    DataProcess::loadAllBoardFromFile(path, loaded);
    // A file that cannot be opened leaves the list as it was.
    EXPECT_EQ(loaded.size(), 2u);
}

TEST(GetBlock, PicksAQuarterOfTheEmptyCells) {
    const std::vector<AlgoVec2> cells = GetBlock::getRandomBlock(emptyBoard());
    std::set<std::pair<int, int>> different;
    for (const AlgoVec2 cell : cells) different.emplace(cell.x, cell.y);
    EXPECT_EQ(cells.size(), 16u);
    EXPECT_EQ(different.size(), 16u);
    // Three empty cells make no full quarter, so nothing is picked.
    EXPECT_TRUE(GetBlock::getRandomBlock(drawnBoard("...#")).empty());
}
