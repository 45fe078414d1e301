#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// Knows which ad is showing, on whatever page, and when the last interstitial was shown. Main thread only.
class AdGlobalData {
public:
    static AdGlobalData* getInstance();

    void onGameLaunch();
    void updateLastInstersitialAdShowTime();

    // Returns the milliseconds since an interstitial last opened or closed, or since 1970 if there was none
    // yet. Returns 0 if the clock was set back to an earlier time.
    int64_t getInterstitialGap();

    // When an interstitial last opened or closed, in milliseconds since 1970; 0 before the first one.
    int64_t _lastInterstitialShowTime = 0;
    int _gameLaunchTime = 0;  // when the game started, in seconds since 1970

    bool isAdShowing() const { return _isInterstitialShowing || _isVideoShowing; }

    bool _isInterstitialShowing = false;
    bool _isVideoShowing = false;
    // For each type of full-screen ad, the page that showed the last one.
    std::map<AdShowType, std::string> _shownPages;
    bool _isKestroAdActivate = true;  // whether house ads may be shown
};

}  // namespace ad
