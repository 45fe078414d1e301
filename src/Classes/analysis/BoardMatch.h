#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Finds where each candidate fits on a board and which lines it clears there. Searches for shapes begin with
// this analysis.
struct BoardMatch {
    // Replaces `infos` by an analysis of every candidate: where it fits on this board, and which lines it
    // clears there.
    static void matchAllShape(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos);
    // Does the same as matchAllShape.
    static void matchAllShape_Bit(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  std::vector<MatchInfo>& infos);
};
