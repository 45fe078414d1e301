#pragma once

#include <utility>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Rates a board: counts its cells, finds its regions and its cubes, and computes two scores. A cube is a
// rectangle of empty cells, or of filled ones, that cannot grow in any direction.
struct BoardRateWork {
    // Counts the filled cells of the board, and lists its empty and its filled cells in `info`.
    static void matchFilledBoard(const BoardGrid& board, BoardInfo& info);
    // Writes the board, turned by half a turn, and the number of its filled cells to `info`. Returns 1 when
    // all 64 cells are filled, otherwise 0.
    static float matchFilledBoard(const BoardGrid& board, BoardInfo_Bit& info);
    // Appends three numbers for each candidate to lists of `info`: how many placements it has, how many of
    // these clear lines, and how many lines one placement clears at most.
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
    // Finds the next empty rectangle whose top left corner is `corner`, beginning with the widest, and writes
    // its size to `size`. `size` must be (0, 0) for the first call; call again while `size.x` is above 1.
    // Returns whether the rectangle is a cube: one that cannot grow in any direction.
    static bool oneEmptyCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size);
    // Like oneEmptyCubeMatch, but for filled rectangles.
    static bool oneFilledCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size);

    // Lists every region of connected filled cells in `info`, with the size and the top left corner of the
    // region.
    static void allConnectedMatch(const BoardGrid& board, BoardInfo& info);
    static std::vector<AlgoVec2> pointsConnected(AlgoVec2 start, const BoardGrid& board);
    static void findConnected(AlgoVec2 cell, const BoardGrid& board, std::vector<AlgoVec2>& region,
                              BoardGrid& visited);
    // Writes the size of the box around the points to `span`, and its top left corner to `corner`.
    static void pointsConnectedSize(const std::vector<AlgoVec2>& points, AlgoVec2& span, AlgoVec2& corner);
    // Returns the size and the top left corner of the box around the points.
    static std::pair<AlgoVec2, AlgoVec2> pointsBorder(const std::vector<AlgoVec2>& points);

    // Returns how much room the board offers: the areas of all empty cubes together, less 5 for each cube. A
    // cube is a rectangle that cannot grow in any direction.
    static int boardCubeScore(const BoardGrid& board, BoardInfo& info);
    // Returns the chaos degree of the board: how badly the candidates fit. It is about 0 when they fit as
    // well as on a tidy board with as many filled cells, and 100 when none fits. Returns 0 when some
    // candidate has more cells than the board has empty ones. Needs the `bestMatchCounts` of the candidates.
    static int boardChaosScore(const BoardGrid& board, const std::vector<Reshape>& shapes,
                               std::vector<MatchInfo>& infos, BoardInfo& info);
    static int boardChaosScore_Test(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                    std::vector<MatchInfo>& infos, BoardInfo& info);

    static void reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes);
};
