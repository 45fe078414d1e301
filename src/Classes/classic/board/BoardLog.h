#pragma once

#include <cstdint>
#include <vector>

#include "Classes/classic/record/Record.h"
#include "Classes/classic/solver/DealRanking.h"

// Writes the log of a classic game while it is played.
class BoardLog {
public:
    explicit BoardLog(Record begun);

    void addDeal(const Deal& records);
    void addRelive() { record.addAOp(std::make_unique<OpRelive>()); }

    // ---- The player's moves.

    void beginMove(engine::Vec2 position);
    void followMove(engine::Vec2 position);
    // Ends the move and returns the milliseconds that the shape was in the hand.
    int endMove(int slot, engine::Vec2 cell, engine::Vec2 position, bool placed);
    // Tells the log how long the animation after a move takes. The log does not count this time as part of
    // the player's pause before the next move.
    void addAnimation(float seconds) { lastOperation += static_cast<int>(seconds * 1000); }

    Record record;

private:
    int heldFor() const;

    int64_t lastOperation;           // when the last move and its animation ended, in milliseconds
    int64_t pickUp = 0;              // when the shape in the hand was picked up, in milliseconds
    std::vector<engine::Vec2> path;  // the points through which the shape in the hand has moved
    std::vector<int> times;          // for each point of `path`, the milliseconds since the pick-up
};
