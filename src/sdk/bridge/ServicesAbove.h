#pragma once
// What the SDK's core asks of services that are built on it.

#include <string>

#include "engine/base/Handler.h"

// `KestroSdk` connects them to the services before it starts these. A function that is not set does nothing
// and answers false or with an empty text.
struct ServicesAbove {
    // Ads.
    engine::Handler<bool()> isAdShowing;    // an interstitial or a video covers the game
    engine::Handler<void()> pauseResumeAd;  // the player leaves for another app: no ad on the way back
    engine::Handler<void(bool mute)> setMuteAd;
    engine::Handler<std::string()> getAdConfigFileName;
    engine::Handler<void(const std::string& packageName, const std::string& fileName)>
        checkAdConfigPackageName;

    // The tracker of returning players.
    engine::Handler<void(int index, int value)> setIntSpare;
    engine::Handler<void(int levelType)> setLevelType;
    engine::Handler<void()> resetSendDay;
    engine::Handler<void()> handSendRequest;

    // Level statistics: when the current level was entered, in seconds since 1970; -1 before the first one.
    engine::Handler<int()> getCurEnterLevelTimeSec = [] { return -1; };

    static ServicesAbove& connected();
};
