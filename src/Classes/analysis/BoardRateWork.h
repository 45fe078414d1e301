#pragma once
// Rates a board: its cells, its empty and filled rectangles (cubes), its regions, and two scores.
//
// A cube is recorded when it cannot grow upwards or to the left, nor downwards at its width.

#include <utility>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct BoardRateWork {
    // List and count the cells. The cell lists are appended to.
    static void matchFilledBoard(const BoardGrid& board, BoardInfo& info);
    static float matchFilledBoard(const BoardGrid& board, BoardInfo_Bit& info);
    // Appends the number of placements, of line clears and of lines cleared at once for each candidate.
    static void matchShapeBoard(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                const std::vector<MatchInfo>& infos, BoardInfo& info);
    static void allBoardInfoMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  const std::vector<MatchInfo>& infos, BoardInfo& info);

    // Holes are not rated.
    static void allEmptyHoleMatch(const BoardGrid& board, BoardInfo& info);
    static void oneEmptyHoleMatch(const BoardGrid& board, AlgoVec2 point, BoardInfo& info);

    static void allEmptyCubeMatch(const BoardGrid& board, BoardInfo& info);
    static void allFilledCubeMatch(const BoardGrid& board, BoardInfo& info);
    // One step of the search at a corner: from size (0, 0) the widest cube, then each time a narrower one
    // that may reach further down. True when `size` is one to record.
    static bool oneEmptyCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size);
    static bool oneFilledCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size);

    // Appends every region of connected filled cells.
    static void allConnectedMatch(const BoardGrid& board, BoardInfo& info);
    static std::vector<AlgoVec2> pointsConnected(AlgoVec2 start, const BoardGrid& board);
    static void findConnected(AlgoVec2 cell, const BoardGrid& board, std::vector<AlgoVec2>& region,
                              BoardGrid& visited);
    // Size and top left corner of the box around some points.
    static void pointsConnectedSize(const std::vector<AlgoVec2>& points, AlgoVec2& span, AlgoVec2& corner);
    static std::pair<AlgoVec2, AlgoVec2> pointsBorder(const std::vector<AlgoVec2>& points);

    // How much room the empty cubes offer.
    static int boardCubeScore(const BoardGrid& board, BoardInfo& info);
    // How much harder the candidates fit than on a tidy board with as many filled cells: about 0 when they
    // fit as well, 100 when none fits. Reads their bestMatchCounts.
    static int boardChaosScore(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, BoardInfo& info);
    static int boardChaosScore_Test(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos, BoardInfo& info);

    static void reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes);
};
