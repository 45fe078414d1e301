#pragma once
// What the dealing layer knows of the running game and of the player.

#include <map>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// What a board tells the dealing layer about the running game. Fields that have no meaning for the board are
// 0.
struct sGameInfo {
    BoardGrid board;
    int score = 0;
    int wave = 0;  // number of deals in this game so far; 0 in a new game
    int emptyCount = 0;
    int filledCount = 0;
    int timeUsed = 0;  // seconds played, including the time in the background
    int highScore = 0;

    // ---- Classic mode.

    int videoLooked = 0;  // videos watched for new shapes in this game; a relive counts as two
    int levelNo = 0;      // number of the player's game, from 1
    int combo = 0;

    // ---- The latest placement.

    int placedSlot = 0;
    engine::Vec2 putPos;
    int linesCleared = 0;  // number of rows and columns that the placement has cleared

    // ---- Level mode.

    int levelId = 0;
    int goalProgress = 0;  // how far the level's goals are reached, in percent
    int replayCount = 0;

    // ---- The slots below the board.

    std::vector<int> slotShapeIds;  // global id of the shape in each slot; -1 for an empty slot
};

// What the dealing layer knows of the latest deal and of the board.
struct sGameStrategyInfo {
    std::vector<int> dealtShapeIds;  // global ids of the dealt shapes, by slot; -1 once the shape is placed
    BoardGrid lastBoard;             // the board before the latest placement
    int hunLuanDu = 0;               // chaos degree: how badly the shapes fit the board
    int hasHighHit = 0;  // 1 when some shape of the current template can complete three lines or more at once
    // 1 when some shape can complete three or more lines at once, and these lines lie close together.
    int hasDominantHighHit = 0;
};

// The player's record. Dates are numbers such as 20240626.
struct sStatInfo {
    int todayID = 0;  // the date to which `todaySessions` and `bestScoreToday` belong
    int todaySessions = 0;
    int bestScoreToday = 0;
    std::map<int, int> weekBestScores;    // best score of each of the last seven dates played
    std::vector<int> historyScoresStack;  // final scores of the last ten games, oldest first
    // Sum of the scores of the player's first five games after the guide levels; 0 until the fifth has ended.
    int front5LevelTotalScore = 0;

    // ---- Figures that are not stored.

    int weekBest = 0;               // the highest score that `weekBestScores` has held since the app started
    std::vector<int> recentScores;  // scores of the last five games since the app started, newest first
    int sessionCount = 0;           // games finished since the app started
};
