#pragma once
// Functions by which the bridge calls the tracker of returning players.

#include "engine/base/Handler.h"

// The functions of the tracker that the bridge calls. `KestroSdk` sets them, because the tracker is built on
// the bridge. A function that is not set does nothing.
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
