#pragma once
// When the ads started and when the last interstitial was on screen.

#include <cstdint>

namespace ad {

// On the main thread.
class AdGlobalData {
public:
    static AdGlobalData* getInstance();

    void onGameLaunch();
    void updateLastInstersitialAdShowTime();

    int64_t _lastInterstitialShowTime = 0;  // milliseconds since 1970; 0 before the first
    int _gameLaunchTime = 0;                // seconds since 1970
};

}  // namespace ad
