#pragma once
// Picks random empty cells of a board.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct GetBlock {
    static AlgoSolution getBlock(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 const std::vector<MatchInfo>& infos, const BoardInfo& boardInfo);

    // A quarter of the empty cells, in random order.
    static std::vector<AlgoVec2> getRandomBlock(const BoardGrid& board);

    // These kinds have no cells.
    static std::vector<AlgoVec2> getRegularBlock(const BoardGrid& board);
    static std::vector<AlgoVec2> getShapeBlock(const BoardGrid& board);
    static std::vector<AlgoVec2> getFileBlock(const BoardGrid& board);
};
