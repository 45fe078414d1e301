#pragma once
// What a classic board remembers, apart from its tiles and shapes.

#include <array>
#include <cstdint>
#include <memory>
#include <queue>
#include <vector>

#include "Classes/classic/board/FullLines.h"
#include "Classes/classic/record/Record.h"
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
    int step = 0;        // placements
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

// The shape in the hand. It stays there until it has landed on the board or in its slot.
struct BoardDrag {
    int slot = -1;
    engine::Vec2 point;       // where it is drawn, among the shapes; (-1, -1) until it moves
    int64_t touchBegan = 0;   // milliseconds
    bool ending = false;      // it was let go of, and lands or flies back
    bool previewing = false;  // its landing is shown on the board
    FullLines preview;        // what that landing would clear
};

struct BoardPlacement {
    std::vector<engine::Vec2> cells;
    engine::Vec2 cell;  // of the top left of the shape's grid
    int color = 1;
    int slot = 0;
};

struct BoardGuide {
    bool running = false;
    sGuideLvlCfg level;
    size_t step = 0;
    size_t dealt = 0;  // shapes of the level

    // A step that is still to be played. An order entry of -1 ends the script.
    bool hasStep() const { return step < level.order.size() && level.order[step] != -1; }
};

// The state of the board's own dealer.
struct BoardDealer {
    int easyDraws = 0;      // that still follow a relive
    std::queue<int> queue;  // patterns in a shuffled order, for rules that deal each once
    int diedDeals = 0;      // deals that could not be placed at first
    int totalTries = 0;
    int mostTries = 0;
    bool lastUnsolvable = false;
};

// The log of a game that is recorded.
struct BoardLog {
    bool recording = false;
    std::unique_ptr<Record> record;
    int64_t lastOperation = 0;       // milliseconds; the end of the last move
    std::vector<engine::Vec2> path;  // of the shape in the hand
    std::vector<int> times;          // milliseconds since the pick-up
};

// Feedback of the clears, for players who see the large effects.
struct BoardFeedback {
    int combo = 0;  // 1 to 5, and round again
    int life = 3;   // placements without a clear that the combo outlives
    bool recordShown = false;
};
