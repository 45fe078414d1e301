#include "sdk/core/AdGlobalData.h"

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

}  // namespace ad
