#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Picks random empty cells of a board.
struct GetBlock {
    // Returns a solution without shapes. Its `algoPoints` are a random quarter of the empty cells.
    static AlgoSolution getBlock(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 const std::vector<MatchInfo>& infos, const BoardInfo& boardInfo);

    // Returns a quarter of the empty cells, in random order.
    static std::vector<AlgoVec2> getRandomBlock(const BoardGrid& board);

    // Always returns an empty list.
    static std::vector<AlgoVec2> getRegularBlock(const BoardGrid& board);
    static std::vector<AlgoVec2> getShapeBlock(const BoardGrid& board);
    static std::vector<AlgoVec2> getFileBlock(const BoardGrid& board);
};
