#pragma once

#include <memory>

#include "Classes/classic/board/CVexaBoard.h"

// The base of the boards that use a recorded game: begins in the state in which that game began, and reads
// its deals and moves.
class CVexaBoardRecord : public CVexaBoard {
public:
    CVexaBoardRecord(BoardScreen* screen, std::unique_ptr<Record> record, eLogMode logMode);

    const Record& getPlayedRecord() const { return *played; }

    // Returns whether the dealing layer dealt in a recorded game. The log does not say so, but the layer
    // knows more shapes than a board, and deals one of these before long.
    static bool isDealtByLayer(const Record& record);

protected:
    // Returns the recorded operation with this index. Null if there is none, or if it could not be read.
    OpBase* operationAt(int index) const;
    int getOperationCount() const { return static_cast<int>(played->operations.size()); }

    // If the next recorded operation is a deal, returns its shapes as pattern records and moves on to the
    // operation after it. Returns an empty deal if the next operation is something else, or if the board does
    // not know the shapes.
    Deal takeDeal();

    // Returns a deal by the board's own rules, or an empty one if the dealing layer deals.
    Deal dealAsUsual();

    const std::unique_ptr<Record> played;  // the recorded game
};
