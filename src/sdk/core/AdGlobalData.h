#pragma once
// What ads on one page let the others know.

#include <cstdint>
#include <map>
#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// On the main thread.
class AdGlobalData {
public:
    static AdGlobalData* getInstance();

    void onGameLaunch();
    void updateLastInstersitialAdShowTime();

    // Milliseconds since the last interstitial, or since the clock was set back behind it. Those since 1970
    // before the first one.
    int64_t getInterstitialGap();

    int64_t _lastInterstitialShowTime = 0;  // milliseconds since 1970; 0 before the first
    int _gameLaunchTime = 0;                // seconds since 1970

    bool isAdShowing() const { return _isInterstitialShowing || _isVideoShowing; }

    bool _isInterstitialShowing = false;
    bool _isVideoShowing = false;
    std::map<AdShowType, std::string> _shownPages;  // of the last full-screen ads
    bool _isKestroAdActivate = true;                // house ads may be shown
};

}  // namespace ad
