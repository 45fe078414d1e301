#pragma once
// The board of a recorded opponent, beside the player's own. Its end opens no game-over page.

#include "Classes/classic/replay/CVexaBoardPlayer.h"

class CVexaBoardVSPlayer : public CVexaBoardPlayer {
public:
    CVexaBoardVSPlayer(BoardScreen* screen, std::unique_ptr<Record> record)
        : CVexaBoardPlayer(screen, std::move(record), eLogModeVsOpponent) {}
    void openOver(float /*delay*/, const std::string& /*key*/) override {}
};
