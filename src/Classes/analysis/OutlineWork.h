#pragma once

#include <algorithm>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

inline bool contains(const std::vector<AlgoVec2>& points, AlgoVec2 point) {
    return std::find(points.begin(), points.end(), point) != points.end();
}

// Measures how ragged the filled part of a board is.
//
// The blast score is the number of pairs of neighbours of which one is filled and the other empty. It is the
// same whether the board is a grid, a list of points or a bit board, and also if the board was turned by half
// a turn.
struct OutlineWork {
    // ---- Outlines. An outline lists the neighbours of filled cells. These switches change the list:
    //   eachContact  lists a cell once for each of its filled neighbours; otherwise each cell comes once
    //   onBoardOnly  leaves out cells off the board
    //   doubleEdge   lists cells with x < 1 or y < 1 twice: the first column and row, and cells before them
    //   walls        treats the walls of the board as filled cells
    // Functions that have default values for the switches ignore them: they list a cell on the board once for
    // each of its filled neighbours.

    static void matchFilledBoard(const BoardGrid& board, BoardInfo& info);
    static void allFilledOutline(const BoardGrid& board, BoardInfo& info, bool eachContact, bool onBoardOnly,
                                 bool doubleEdge, bool walls);
    static void allFilledOutline(BitBoard board, BoardInfo_Bit& info, bool eachContact = true,
                                 bool onBoardOnly = true, bool doubleEdge = false, bool walls = false);
    static std::vector<AlgoVec2> pointsFilledOutline(const std::vector<AlgoVec2>& points, bool eachContact,
                                                     bool onBoardOnly, bool doubleEdge);
    static void pointsFilledOutline(BoardInfo& info);
    // Returns four sets: the empty cells above, below, left and right of the given points.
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
    static int pointsCubeScore(const std::vector<AlgoVec2>& points);  // always returns 0

    // For each placement of the shape, appends to `blastScores` the blast score that the board then has, and
    // to `blastRests` 256 minus this score. Full lines are not cleared before the board is scored.
    static void shapeBlastScore(const BoardGrid& board, const Reshape& shape, MatchInfo& info,
                                bool eachContact = true, bool onBoardOnly = true, bool doubleEdge = false,
                                bool walls = false);
    static void shapeBlastScoreAll(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos, bool eachContact = true,
                                   bool onBoardOnly = true, bool doubleEdge = false, bool walls = false);
};
