#pragma once

#include "engine/base/Handler.h"

// The functions through which the bridge calls the tracker of returning players. The bridge cannot include
// the tracker, because the tracker uses the bridge. `KestroSdk` sets the functions. A function that is not
// set does nothing.
struct ReturnTracker {
    engine::Handler<void(int index, int value)> setIntSpare;
    engine::Handler<void(int levelType)> setLevelType;
    engine::Handler<void()> resetSendDay;
    engine::Handler<void()> handSendRequest;

    static ReturnTracker& current() {
        static auto& only = *new ReturnTracker;
        return only;
    }
};
