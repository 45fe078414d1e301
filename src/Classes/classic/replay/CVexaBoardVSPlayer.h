#pragma once

#include "Classes/classic/replay/CVexaBoardPlayer.h"

// The board of a recorded opponent, beside the player's own. When the opponent's game ends, no game-over page
// opens.
class CVexaBoardVSPlayer : public CVexaBoardPlayer {
public:
    CVexaBoardVSPlayer(BoardScreen* screen, std::unique_ptr<Record> record)
        : CVexaBoardPlayer(screen, std::move(record), eLogModeVsOpponent) {}
    void openOver(float /*delay*/, const std::string& /*key*/) override {}
};
