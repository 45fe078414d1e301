#pragma once
// What the SDK's core asks of services that are built on it.

#include "engine/base/Handler.h"

// `KestroSdk` connects them to the services before it starts these. A function that is not set does nothing
// and answers false.
struct ServicesAbove {
    engine::Handler<bool()> isAdShowing;    // an interstitial or a video covers the game
    engine::Handler<void()> pauseResumeAd;  // the player leaves for another app: no ad on the way back

    // The tracker of returning players.
    engine::Handler<void(int index, int value)> setIntSpare;
    engine::Handler<void(int levelType)> setLevelType;
    engine::Handler<void()> resetSendDay;
    engine::Handler<void()> handSendRequest;

    static ServicesAbove& connected();
};
