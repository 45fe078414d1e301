#pragma once
// The records that a classic board keeps of its game, besides tiles and shapes.

#include <array>
#include <vector>

#include "Classes/analysis/Score.h"
#include "Classes/board/EraseLines.h"
#include "Classes/shapes/GuideLevels.h"

// The present game in numbers. It is stored with the board.
struct BoardGame {
    int level = 0;                    // the level that the score has reached
    int lastScore = 0;                // score that the player had to pass for the present level
    int armScore = getLevelScore(1);  // score that the player must pass for the next level
    int score = 0;
    bool over = false;           // whether no dealt shape fits on the board
    bool newRecord = false;      // whether the score is the best so far
    bool recordPraised = false;  // whether the player has seen the new record celebrated
    // Number of placements, as reports tell it. The last placement before a deal of the dealing layer does
    // not count. Quick placements count as one if the board has not checked for the end of the game between
    // them.
    int step = 0;
    int wave = 0;        // number of deals so far
    int combo = 0;       // number of placements in a row that cleared lines
    int enterCount = 0;  // how often the game was opened

    // eraseCnt[n]: number of placements that cleared n lines. The last entry also counts those that cleared
    // more.
    std::array<int, 7> eraseCnt{};
    double eraseIntervalTotal = 0;  // sum of the milliseconds between placements that cleared lines

    // Sum of the milliseconds that placed shapes were in the hand. Counted only while the game is recorded.
    double putIntervalTotal = 0;
    int putCnt = 0;  // number of placed shapes; counted only while the game is recorded

    int trashUsed = 0;        // number of deals bought with coins
    int videoLooked = 0;      // number of videos watched for new shapes; each relive counts as two
    int justVideoLooked = 0;  // 1 if the last deal was the reward for a video, else 0
};

// The best game of a board type and mode.
struct HighScore {
    int score = 0;
    double time = 0;      // when the player reached the best score, in seconds since 1970
    double playTime = 0;  // seconds played since the player reached the best score
    // The level that the best score has reached. One more if the score was read from the store.
    int level = 1;
};

// What the last placement did.
struct BoardPlacement {
    std::vector<engine::Vec2> cells;
    engine::Vec2 cell;  // the board's cell under the top left of the shape's grid
    int color = 1;
    int slot = 0;
    FullLines full;  // the lines that the placement completed
};

struct BoardGuide {
    bool running = false;
    sGuideLvlCfg level;
    size_t dealt = 0;  // how many shapes of the guide level have been dealt
};
