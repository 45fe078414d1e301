#pragma once
// What a classic board remembers, apart from its tiles and shapes.

#include <array>
#include <vector>

#include "Classes/board/EraseLines.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "Classes/shapes/GuideLevels.h"

// The running game in numbers. It is stored with the board.
struct BoardGame {
    int level = 0;                    // reached by the score
    int lastScore = 0;                // that level began above it
    int armScore = getLevelScore(1);  // the next one begins above it
    int score = 0;
    bool over = false;  // no dealt shape fits
    bool newRecord = false;
    bool recordPraised = false;  // the player has seen it
    int step = 0;        // placements that neither a deal nor another one followed at once
    int wave = 0;        // deals
    int combo = 0;       // placements in a row that cleared lines
    int enterCount = 0;  // how often the game was opened

    std::array<int, 7> eraseCnt{};  // by lines cleared: so many placements
    double eraseIntervalTotal = 0;  // milliseconds between placements that cleared lines

    // Only a board that keeps a log counts them.
    double putIntervalTotal = 0;  // milliseconds that placed shapes were in the hand
    int putCnt = 0;

    int trashUsed = 0;        // deals bought with coins
    int videoLooked = 0;      // advertisements watched for new shapes
    int justVideoLooked = 0;  // 1 from such a deal to the next
};

// The best game of a board type and mode.
struct HighScore {
    int score = 0;
    double time = 0;      // when it was reached, in seconds since 1970
    double playTime = 0;  // seconds played since
    int level = 1;        // that the score reaches
};

// The last placement.
struct BoardPlacement {
    std::vector<engine::Vec2> cells;
    engine::Vec2 cell;  // of the top left of the shape's grid
    int color = 1;
    int slot = 0;
    FullLines full;  // that it completed
};

struct BoardGuide {
    bool running = false;
    sGuideLvlCfg level;
    size_t dealt = 0;  // shapes of the level
};
