/*
 * Notes the times of the launch and of interstitials from the engine's clock, and works out the
 * time since the last interstitial.
 */
#include "sdk/core/AdGlobalData.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace ad {

AdGlobalData* AdGlobalData::getInstance() {
    static AdGlobalData only;
    return &only;
}

void AdGlobalData::onGameLaunch() {
    _gameLaunchTime = static_cast<int>(engine::Clock::seconds());
}

void AdGlobalData::updateLastInstersitialAdShowTime() {
    _lastInterstitialShowTime = engine::Clock::milliseconds();
}

int64_t AdGlobalData::getInterstitialGap() {
    const int64_t now = engine::Clock::milliseconds();
    // If the clock went back from 5000 to 3000, the stored time becomes 3000. The gap is then 0
    // and grows again from there.
    _lastInterstitialShowTime = std::min(_lastInterstitialShowTime, now);
    return now - _lastInterstitialShowTime;
}

}  // namespace ad
