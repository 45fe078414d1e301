#pragma once
// Finds the placements that clear lines and rates how much they clear together.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct HitWork {
    // Keeps the placements that may complete a line: those that cannot slide both ways.
    static void canHitShape(std::vector<MatchInfo>& infos);
    static void canHitShape(std::vector<MatchInfo_Bit>& infos);

    // Lists the placements that do complete lines, with the lines.
    static void oneHitMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    static void allHitMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                            std::vector<MatchInfo>& infos);

    // Scores each of them by how closely its lines lie together.
    static void dominantMatch(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos);
    static void dominantMatch(const std::vector<Reshape>& shapes, std::vector<MatchInfo_Bit>& infos);
};
