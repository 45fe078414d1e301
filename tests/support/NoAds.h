#pragma once

#include "sdk/game/GameAds.h"

// Leaves the game's pages without ads, until a test brings some.
inline void removeAds() {
    PageAds& ads = PageAds::current();
    ads.showInterstitial = [](const std::string&, const auto& ended) { ended(false); };
    ads.hasVideo = nullptr;
    ads.showVideo = nullptr;
}
