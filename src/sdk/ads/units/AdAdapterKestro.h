#pragma once

#include "sdk/ads/units/AdAdapter.h"

namespace ad {

// A unit that loads and shows house ads like the ads of a network. Its ad id is the name of a place for house
// ads.
class AdAdapterKestro : public AdAdapter {
public:
    using AdAdapter::preload;
    using AdAdapter::show;

    bool isReady() override { return _isReady; }
    bool isHasAd() const;
    void preload(AdPreloadListener* listener) override;  // tells the listener at once whether there is an ad
    void show(AdIntersitialShowListener* listener) override;

private:
    bool _isReady = false;  // true from a successful `preload` until the ad is shown
};

}  // namespace ad
