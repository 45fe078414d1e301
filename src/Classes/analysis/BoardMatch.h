#pragma once
// The placement analysis that every search starts from.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct BoardMatch {
    // Replaces `infos` by the placements and line clears of every candidate on this board.
    static void matchAllShape(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
    static void matchAllShape_Bit(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  std::vector<MatchInfo>& infos);
};
