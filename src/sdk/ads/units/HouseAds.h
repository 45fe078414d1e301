#pragma once
// House ads among the ads of the networks. They are built on these, so they join in here when they start.

#include <string>

#include "engine/base/Handler.h"

namespace ad {

class AdAdapter;

// Until it is connected there are no house ads.
struct HouseAds {
    using Text = const std::string&;

    engine::Handler<void(Text placement, Text adKey)> addAdInit;
    engine::Handler<bool(Text placement)> hasInterstitial;  // with all its pictures
    // The unit hears what becomes of it. False when there is none.
    engine::Handler<bool(Text placement, AdAdapter* unit)> openInterstitial;

    static HouseAds& current() {
        static auto& only = *new HouseAds;
        return only;
    }
};

}  // namespace ad
