#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Finds the placements that clear lines, and rates how closely these lines lie together.
struct HitWork {
    // Fills `canHitPoints` with the placements that may complete a line: those from which the shape cannot
    // move sideways, or cannot move up or down.
    static void canHitShape(std::vector<MatchInfo>& infos);
    // Sets `canHit` to 1 when some placement may complete a line, otherwise to 0.
    static void canHitShape(std::vector<MatchInfo_Bit>& infos);

    // Tries the placements in `canHitPoints`. `hitPoints` receives those that complete lines; `hitLines`,
    // `hitCounts` and `hitRates` tell which lines and how many.
    static void oneHitMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    static void allHitMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                            std::vector<MatchInfo>& infos);

    // Scores each placement that clears lines by how closely those lines lie together. Marks shapes that can
    // clear three or more lines at once as `dominant`.
    static void dominantMatch(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos);
    static void dominantMatch(const std::vector<Reshape>& shapes, std::vector<MatchInfo_Bit>& infos);
};
