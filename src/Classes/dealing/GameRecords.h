#pragma once
// What the dealing layer knows of the running game and of the player.

#include <map>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// The running game, as its board sees it. A field that a board has no use for is 0.
struct sGameInfo {
    BoardGrid board;
    int score = 0;
    int wave = 0;  // deals so far; 0 in a new game
    int emptyCount = 0;
    int filledCount = 0;
    int timeUsed = 0;  // whole seconds since the game began
    int highScore = 0;

    // Classic mode.
    int videoLooked = 0;  // relives in this game
    int levelNo = 0;      // from 1
    int combo = 0;

    // The placement just made.
    int placedSlot = 0;
    engine::Vec2 putPos;
    int linesCleared = 0;  // rows and columns together

    // Level mode.
    int levelId = 0;
    int goalProgress = 0;  // percent
    int replayCount = 0;

    std::vector<int> slotShapeIds;  // global shape ids; -1 for an empty slot
};

// What the latest deal and the latest analysis found.
struct sGameStrategyInfo {
    std::vector<int> dealtShapeIds;  // global shape ids by slot; -1 once the shape is placed
    BoardGrid lastBoard;             // before the latest placement
    int hunLuanDu = 0;               // chaos degree: how badly the shapes fit the board
    int hasHighHit = 0;              // 0 or 1, as in SubThreadReturn
    int hasDominantHighHit = 0;
};

// The player's record. Dates are numbers such as 20240626.
struct sStatInfo {
    int todayID = 0;  // the date that the next two belong to
    int todaySessions = 0;
    int bestScoreToday = 0;
    std::map<int, int> weekBestScores;    // by date, of the last seven dates played
    std::vector<int> historyScoresStack;  // final scores of the last ten games, oldest first
    int front5LevelTotalScore = 0;        // of the player's first five games together

    // Of this run of the app; not stored.
    int weekBest = 0;               // the highest that weekBestScores has held
    std::vector<int> recentScores;  // of the last five games, newest first
    int sessionCount = 0;
};
