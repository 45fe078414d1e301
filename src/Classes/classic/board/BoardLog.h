#pragma once
// Writes the log of a classic game while it is played.

#include <cstdint>
#include <vector>

#include "Classes/classic/record/Record.h"
#include "Classes/classic/solver/DealRanking.h"

class BoardLog {
public:
    explicit BoardLog(Record begun);

    void addDeal(const Deal& records);
    void addRelive() { record.addAOp(std::make_unique<OpRelive>()); }

    // ---- Moves. What the shape does by itself after one is no time that the player waits.
    void beginMove(engine::Vec2 position);
    void followMove(engine::Vec2 position);
    int endMove(int slot, engine::Vec2 cell, engine::Vec2 position, bool placed);  // milliseconds in the hand
    void addAnimation(float seconds) { lastOperation += static_cast<int>(seconds * 1000); }

    Record record;

private:
    int heldFor() const;

    int64_t lastOperation;           // milliseconds; the end of the last move
    int64_t pickUp = 0;              // milliseconds
    std::vector<engine::Vec2> path;  // of the shape in the hand
    std::vector<int> times;          // milliseconds since the pick-up
};
