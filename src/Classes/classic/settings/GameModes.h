#pragma once
// The modes of a classic board: which rules hold, and whether the board shows a normal game or a recorded
// one.

// The rules of a game. Only the normal mode has guide levels.
enum eGameMode : int {
    eGameModeNormal = 0,
    eGameModeSmall = 1,
    eGameModeBomb = 2,
    eGameModeTime = 3,
    eGameModeFlash = 4,
};

// What a board is for. Only a normal game is stored, resumed and reported.
enum eLogMode : int {
    eLogModeNormal = 0,
    eLogModeReplay = 1,      // a recorded game plays itself
    eLogModeVsPlayer = 2,    // the player's own board beside a recorded one
    eLogModeVsOpponent = 3,  // the recorded board beside the player's own
};
constexpr bool isReplayed(eLogMode mode) {
    return mode == eLogModeReplay || mode == eLogModeVsOpponent;
}

enum CVexaBoardFailReason : int {
    eFailNoRoom = 1,  // the game ended by itself, mostly because no shape fitted
    eFailLeft = 2,    // the player left the game
};
