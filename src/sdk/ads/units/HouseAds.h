#pragma once
// Lets house ads take part among the ads of the networks. This folder must not use the code of house ads.
// Instead that code sets its functions here when the game starts.

#include <string>

#include "engine/base/Handler.h"

namespace ad {

class AdAdapter;

// The functions of house ads. While they are not set, there are no house ads.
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
