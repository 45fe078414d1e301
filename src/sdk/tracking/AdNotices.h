#pragma once

#include "engine/base/Handler.h"

// Functions by which tracking tells the ads about levels and purchases, and asks what ads have earned.
// Tracking cannot call the ads directly, because the ads are built on tracking. `KestroSdk` sets these
// functions; a function that is not set does nothing and returns 0.
struct AdNotices {
    engine::Handler<void(int level)> levelStarted;
    engine::Handler<void()> levelWon;
    // Called before `levelEnded` when the player finishes, fails or gives up a level, but not when the player
    // replays it.
    engine::Handler<void(int level)> levelEnds;
    engine::Handler<void()> levelEnded;
    engine::Handler<void(float price)> purchased;
    engine::Handler<float()> getSumOfTheDailyValue;  // what ads have earned in the player's first week

    static AdNotices& current() {
        static auto& only = *new AdNotices;
        return only;
    }
};
