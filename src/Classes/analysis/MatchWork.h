#pragma once
// Finds every placement of a candidate on a board.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct MatchWork {
    // A fresh record for each shape, which knows only the range of positions to try.
    static std::vector<MatchInfo> canPlaceShape(const BoardGrid& board, const std::vector<Reshape>& shapes);
    static std::vector<MatchInfo> canPlaceShape(BitBoard board, const std::vector<Reshape>& shapes);

    // Fill fresh records with the placements. On a grid a placement counts how much of the shape's outline
    // touches filled cells or the edge; on a bit board it counts the cells it fills.
    static void oneShapeMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    static void oneShapeMatch(BitBoard board, const Reshape& shape, MatchInfo& info);
    static void allShapeMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
    static void allShapeMatch(BitBoard board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
};
