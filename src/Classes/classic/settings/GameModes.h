#pragma once
// How a classic board is played, and what for.

// The rules. Only the normal mode has guide levels.
enum eGameMode : int {
    eGameModeNormal = 0,
    eGameModeSmall = 1,
    eGameModeBomb = 2,
    eGameModeTime = 3,
    eGameModeFlash = 4,
};

// Only a normal game is stored, resumed and reported.
enum eLogMode : int {
    eLogModeNormal = 0,
    eLogModeReplay = 1,      // a recorded game plays itself
    eLogModeVsPlayer = 2,    // the player's own board beside a recorded one
    eLogModeVsOpponent = 3,  // the recorded one
};
constexpr bool isReplayed(eLogMode mode) {
    return mode == eLogModeReplay || mode == eLogModeVsOpponent;
}

enum CVexaBoardFailReason : int {
    eFailNoRoom = 1,  // it ended on the board
    eFailLeft = 2,    // the player left it
};
