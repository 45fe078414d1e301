#pragma once
// A classic board that begins as a recorded game did, and has that game's log.

#include <memory>

#include "Classes/classic/board/CVexaBoard.h"

class CVexaBoardRecord : public CVexaBoard {
public:
    CVexaBoardRecord(BoardScreen* screen, std::unique_ptr<Record> record, eLogMode logMode);

    const Record& getPlayedRecord() const { return *played; }

protected:
    // Returns null for an index past the end, and for an operation that could not be read.
    OpBase* operationAt(int index) const;
    int getOperationCount() const { return static_cast<int>(played->operations.size()); }

    // Returns the shapes of the next operation as pattern records, if it is a deal, and steps over it.
    // Returns an empty deal if it is not one, or if the board does not know the shapes.
    Deal takeDeal();

    // Returns a deal by the board's own rules, or an empty one if the dealing layer deals.
    Deal dealAsUsual();

    const std::unique_ptr<Record> played;  // the recorded game
};
