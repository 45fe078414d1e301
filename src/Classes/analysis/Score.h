#pragma once
// The points for full lines, and the levels that a score reaches, in both modes.

// Returns the points for each line when a placement clears this number of lines.
constexpr int getPerLineAddScoreByCnt(int lines) {
    return 5 * lines + 5;
}

// Returns the score above which a classic game reaches this level.
constexpr int getLevelScore(int level) {
    if (level == 0) return 0;
    int score = 80;
    for (int k = 2; k <= level; ++k) score += 30 * k + 40 + 40 * (k / 10);
    return score;
}

// The highest score and the highest level that are accepted from a stored game. A damaged number could
// otherwise make the sums over all levels endless.
constexpr int mostScore = 1000000000, mostLevel = 7000;
