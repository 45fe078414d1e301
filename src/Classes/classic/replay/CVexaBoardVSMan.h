#pragma once
// The player's own board beside a recorded one: it is dealt the same shapes, as long as there are any.

#include "Classes/classic/replay/CVexaBoardRecord.h"

class CVexaBoardVSMan : public CVexaBoardRecord {
public:
    CVexaBoardVSMan(BoardScreen* screen, std::unique_ptr<Record> record);

    void recordSkipToRefreshStep();  // to the next deal
    Deal getRefreshPatterns() override;

private:
    bool exhausted = false;  // the board goes on as usual
};
