#pragma once

#include <string>

#include "engine/base/Handler.h"

namespace ad {

class AdAdapter;

// The functions by which units load and show house ads. The code of house ads sets them when the game starts,
// because this folder must not depend on it. Until then there are no house ads.
struct HouseAds {
    using Text = const std::string&;

    engine::Handler<void(Text placement, Text adKey)> addAdInit;
    engine::Handler<bool(Text placement)> hasInterstitial;  // whether the place has an ad that can be shown
    // Opens an ad and tells the unit what becomes of it. Returns false when there is no ad.
    engine::Handler<bool(Text placement, AdAdapter* unit)> openInterstitial;

    static HouseAds& current() {
        static auto& only = *new HouseAds;
        return only;
    }
};

}  // namespace ad
