#pragma once
// What tracking tells the ads, which are built on it.

#include "engine/base/Handler.h"

// `KestroSdk` sets them. One that is not set does nothing and answers 0.
struct AdNotices {
    engine::Handler<void(int level)> levelStarted;
    engine::Handler<void()> levelWon;
    engine::Handler<void(int level)> levelEnds;  // before the reports about it
    engine::Handler<void()> levelEnded;
    engine::Handler<void(float price)> purchased;
    engine::Handler<float()> getSumOfTheDailyValue;  // what ads have earned in the first days

    static AdNotices& current() {
        static auto& only = *new AdNotices;
        return only;
    }
};
