#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Finds every placement of a candidate on a board.
struct MatchWork {
    // Returns a new record for each shape. In each, only `ranges` is set: where the shape's box lies on the
    // board.
    static std::vector<MatchInfo> canPlaceShape(const BoardGrid& board, const std::vector<Reshape>& shapes);
    // Returns a new record for each shape. In each, only `ranges` is set: where the shape's box lies on a
    // board of 8 x 8 cells, whatever the present board size.
    static std::vector<MatchInfo> canPlaceShape(BitBoard board, const std::vector<Reshape>& shapes);

    // Adds all placements of the shape to `info`, a record that canPlaceShape has made. `matchCounts` tells
    // how many cells of the shape's outline are filled or off the board.
    static void oneShapeMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    // Adds all placements of the shape to `info`, a record that canPlaceShape has made. On a bit board,
    // `matchCounts` tells how many cells the shape fills.
    static void oneShapeMatch(BitBoard board, const Reshape& shape, MatchInfo& info);
    static void allShapeMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
    static void allShapeMatch(BitBoard board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
};
