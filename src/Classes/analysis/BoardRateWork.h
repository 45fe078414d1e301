#pragma once
// Rates a board: its cells, its empty and filled rectangles (cubes), its regions, and two scores.
//
// A cube is listed only when it cannot grow in any direction.

#include <utility>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct BoardRateWork {
    // Counts the filled cells, and appends to the lists of empty and of filled cells.
    static void matchFilledBoard(const BoardGrid& board, BoardInfo& info);
    // Counts the filled cells. Returns 1 when all 64 cells are filled, otherwise 0.
    static float matchFilledBoard(const BoardGrid& board, BoardInfo_Bit& info);
    // Appends three numbers for each candidate: its placements, those of them that clear lines, and the most
    // lines that one placement clears.
    static void matchShapeBoard(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                const std::vector<MatchInfo>& infos, BoardInfo& info);
    static void allBoardInfoMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  const std::vector<MatchInfo>& infos, BoardInfo& info);

    // Does nothing: holes are not rated.
    static void allEmptyHoleMatch(const BoardGrid& board, BoardInfo& info);
    // Does nothing: holes are not rated.
    static void oneEmptyHoleMatch(const BoardGrid& board, AlgoVec2 point, BoardInfo& info);

    static void allEmptyCubeMatch(const BoardGrid& board, BoardInfo& info);
    static void allFilledCubeMatch(const BoardGrid& board, BoardInfo& info);
    // Goes one step in the search for empty cubes with this top left corner. The first call takes the size
    // (0, 0) and finds the widest cube; each further call makes it narrower by one column and, if possible,
    // higher. Returns whether the cube is to be listed.
    static bool oneEmptyCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size);
    // Goes one step in the search for filled cubes, in the same way as oneEmptyCubeMatch.
    static bool oneFilledCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size);

    // Appends every region of connected filled cells, with its size and its top left corner.
    static void allConnectedMatch(const BoardGrid& board, BoardInfo& info);
    static std::vector<AlgoVec2> pointsConnected(AlgoVec2 start, const BoardGrid& board);
    static void findConnected(AlgoVec2 cell, const BoardGrid& board, std::vector<AlgoVec2>& region,
                              BoardGrid& visited);
    // Writes the size and the top left corner of the box around the points.
    static void pointsConnectedSize(const std::vector<AlgoVec2>& points, AlgoVec2& span, AlgoVec2& corner);
    // Returns the size and the top left corner of the box around the points.
    static std::pair<AlgoVec2, AlgoVec2> pointsBorder(const std::vector<AlgoVec2>& points);

    // Returns how much room the empty cubes offer: the sum of their areas, less 5 for each cube.
    static int boardCubeScore(const BoardGrid& board, BoardInfo& info);
    // Returns how badly the candidates fit, compared with a tidy board that has as many filled cells: about 0
    // when they fit as well as there, 100 when none fits. But 0 when a candidate has more cells than the
    // board has empty ones. Needs the candidates' `bestMatchCounts`.
    static int boardChaosScore(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, BoardInfo& info);
    static int boardChaosScore_Test(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos, BoardInfo& info);

    static void reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes);
};
