#pragma once
// A classic board that begins as a recorded game did, and has that game's log.

#include <memory>

#include "Classes/classic/board/CVexaBoard.h"

class CVexaBoardRecord : public CVexaBoard {
public:
    CVexaBoardRecord(BoardScreen* screen, std::unique_ptr<Record> record, eLogMode logMode);

    const Record& getPlayedRecord() const { return *played; }

protected:
    OpBase* operationAt(int index) const;  // null behind the end, and for what could not be read
    int getOperationCount() const { return static_cast<int>(played->operations.size()); }

    // The shapes as pattern records when the next operation is a deal, which is then over. Empty when the
    // board does not know them.
    Deal takeDeal();

    Deal dealAsUsual();  // empty: the board knows better

    const std::unique_ptr<Record> played;
};
