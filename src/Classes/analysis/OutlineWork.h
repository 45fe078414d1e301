#pragma once
// Measures how ragged the filled part of a board is.
//
// The blast score counts the pairs of neighbours of which one is filled and the other empty. It is the same
// for a grid, a list of points and a bit board in either numbering.

#include <algorithm>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

inline bool contains(const std::vector<AlgoVec2>& points, AlgoVec2 point) {
    return std::find(points.begin(), points.end(), point) != points.end();
}

struct OutlineWork {
    // ---- Switches for what an outline lists of the neighbours of filled cells.
    //   eachContact  a cell once for each filled neighbour; without it only once
    //   onBoardOnly  no cells off the board
    //   doubleEdge   cells in the first row or column twice
    //   walls        the walls of the board count as filled
    // Functions with default values for the switches ignore them: they always count each contact on the
    // board.

    static void matchFilledBoard(const BoardGrid& board, BoardInfo& info);
    static void allFilledOutline(const BoardGrid& board, BoardInfo& info, bool eachContact, bool onBoardOnly,
                                 bool doubleEdge, bool walls);
    static void allFilledOutline(BitBoard board, BoardInfo_Bit& info, bool eachContact = true,
                                 bool onBoardOnly = true, bool doubleEdge = false, bool walls = false);
    static std::vector<AlgoVec2> pointsFilledOutline(const std::vector<AlgoVec2>& points, bool eachContact,
                                                     bool onBoardOnly, bool doubleEdge);
    static void pointsFilledOutline(BoardInfo& info);
    // Returns four sets: the empty cells above, below, left and right of the points.
    static std::vector<BitBoard> pointsFilledOutline_Bit(const std::vector<AlgoVec2>& points,
                                                         bool eachContact = true, bool onBoardOnly = true,
                                                         bool doubleEdge = false);

    static int boardBlastScore(const BoardGrid& board, bool eachContact, bool onBoardOnly, bool doubleEdge,
                               bool walls);
    static int boardBlastScore_Bit(const BoardGrid& board, bool eachContact = true, bool onBoardOnly = true,
                                   bool doubleEdge = false, bool walls = false);
    static int boardBlastScore_Bit(BitBoard board, bool eachContact = true, bool onBoardOnly = true,
                                   bool doubleEdge = false, bool walls = false);
    static int pointsBlastScore(const std::vector<AlgoVec2>& points);
    static int pointsCubeScore(const std::vector<AlgoVec2>& points);  // always 0

    // Appends the blast score of the board with the shape on it to `blastScores`, for every placement, and
    // 256 less that score to `blastRests`. No line is cleared before.
    static void shapeBlastScore(const BoardGrid& board, const Reshape& shape, MatchInfo& info,
                                bool eachContact = true, bool onBoardOnly = true, bool doubleEdge = false,
                                bool walls = false);
    static void shapeBlastScoreAll(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos, bool eachContact = true,
                                   bool onBoardOnly = true, bool doubleEdge = false, bool walls = false);
};
