#pragma once

#include "engine/base/Clock.h"

// Sets the device's clock while it lives.
class SetClock {
public:
    explicit SetClock(double seconds) : now(seconds) {
        engine::Clock::setSource([this] { return now; });
    }
    ~SetClock() { engine::Clock::setSource({}); }
    SetClock(const SetClock&) = delete;

    double now;  // seconds since 1970
};
