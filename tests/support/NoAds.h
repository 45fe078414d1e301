#pragma once
// For tests of the game: pages without ads, until a test brings some.

#include "sdk/game/GameAds.h"

inline void removeAds() {
    PageAds& ads = PageAds::current();
    ads.showInterstitial = [](const std::string&, const auto& ended) { ended(false); };
    ads.hasVideo = nullptr;
    ads.showVideo = nullptr;
}
