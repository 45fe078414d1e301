#pragma once
// Picks random empty cells of a board.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct GetBlock {
    // Returns a solution without shapes, whose `algoPoints` are the cells that getRandomBlock picks.
    static AlgoSolution getBlock(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 const std::vector<MatchInfo>& infos, const BoardInfo& boardInfo);

    // Returns a quarter of the empty cells, in random order.
    static std::vector<AlgoVec2> getRandomBlock(const BoardGrid& board);

    // Always returns an empty list. So do getShapeBlock and getFileBlock.
    static std::vector<AlgoVec2> getRegularBlock(const BoardGrid& board);
    static std::vector<AlgoVec2> getShapeBlock(const BoardGrid& board);
    static std::vector<AlgoVec2> getFileBlock(const BoardGrid& board);
};
