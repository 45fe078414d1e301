#pragma once

#include "Classes/classic/replay/CVexaBoardRecord.h"

// The player's own board beside a recorded game. The player gets the same shapes as in the recorded game,
// until the recorded deals are used up.
class CVexaBoardVSMan : public CVexaBoardRecord {
public:
    CVexaBoardVSMan(BoardScreen* screen, std::unique_ptr<Record> record);

    void recordSkipToRefreshStep();  // skips recorded operations until the next one is a deal
    Deal getRefreshPatterns() override;

private:
    bool exhausted = false;  // whether no recorded deal is left; then the board deals as usual
};
