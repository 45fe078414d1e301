#pragma once
// The tracker of returning players, as far as the bridge hands something on to it.

#include "engine/base/Handler.h"

// The tracker is built on the bridge, so `KestroSdk` sets these. One that is not set does nothing.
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
