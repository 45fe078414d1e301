#pragma once
// What the game asks of the company's services and of the phone. Start-up connects it to the SDK; what is
// not connected does nothing, and no advertisement is ever ready.

#include <string>

#include "engine/base/Handler.h"

namespace engine {
class Node;
}

struct GameServices {
    using Callback = engine::Handler<void()>;

    // ---- The app's life.
    engine::Handler<void()> applicationDidEnterBackground;
    engine::Handler<void()> applicationWillEnterForeground;

    // ---- Advertisements, by the name of a page.
    engine::Handler<void(bool allowed, const std::string& page)> checkGameLaunchAd;  // once, after the launch
    engine::Handler<void()> stopRequestGameLaunchAD;  // it comes no more
    engine::Handler<bool(int on)> enableInterstitialAd;
    engine::Handler<bool(const std::string& place)> showAdReturnIsButtonValid;  // for the back key
    // At the end of a game, after some seconds. `shown` is called unless it was not allowed or the ad failed.
    engine::Handler<void(bool allowed, float delay, bool before, const Callback& shown)> dealShowOverFb;
    engine::Handler<bool(const std::string& page)> hasVideoAd;
    // One of the three is called. A reward is earned by watching to the end.
    engine::Handler<void(const std::string& page, const Callback& unavailable, const Callback& rewarded,
                         const Callback& skipped)>
        showVideoAd = [](const std::string&, const Callback& unavailable, const Callback&, const Callback&) {
            unavailable();
        };

    engine::Handler<void(bool visible)> showBanner;
    engine::Handler<engine::Node*()> makeMapIcons;  // of the company's other games

    // ---- Consent to advertisements.
    engine::Handler<bool()> isPrivacySettingsButtonEnabled;
    engine::Handler<void()> showGDPRPrivacySettings;

    engine::Handler<void(bool on)> switchSoundEngine;  // effects and music

    // ---- The player.
    engine::Handler<int()> getFirstLaunchSec;  // since 1970
    engine::Handler<int()> getMaxLevel;        // the highest that was played

    engine::Handler<std::string(bool withPackage)> getAppInfo;  // how the game names itself in reports
};

inline GameServices g_services;
