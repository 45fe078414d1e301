#pragma once
// Finds every placement of a candidate on a board.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct MatchWork {
    // Returns a new record for each shape, which holds only the range of positions to try.
    static std::vector<MatchInfo> canPlaceShape(const BoardGrid& board, const std::vector<Reshape>& shapes);
    // Returns the same records as for a grid of 8 x 8 cells, whatever the board size in use.
    static std::vector<MatchInfo> canPlaceShape(BitBoard board, const std::vector<Reshape>& shapes);

    // Adds the placements of the shape to a record that canPlaceShape has made. `matchCounts` tells how many
    // cells of its outline are filled or off the board.
    static void oneShapeMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    // Adds the placements of the shape to a record that canPlaceShape has made. On a bit board `matchCounts`
    // tells how many cells the shape fills.
    static void oneShapeMatch(BitBoard board, const Reshape& shape, MatchInfo& info);
    static void allShapeMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
    static void allShapeMatch(BitBoard board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
};
