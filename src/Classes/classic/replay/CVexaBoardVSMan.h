#pragma once
// The player's own board beside a recorded one: it is dealt the same shapes, as long as there are any.

#include "Classes/classic/replay/CVexaBoardRecord.h"

class CVexaBoardVSMan : public CVexaBoardRecord {
public:
    CVexaBoardVSMan(BoardScreen* screen, std::unique_ptr<Record> record);

    void recordSkipToRefreshStep();  // moves on to the next recorded deal
    Deal getRefreshPatterns() override;

private:
    bool exhausted = false;  // no recorded deal is left, so the board deals as usual
};
