#pragma once
// A house ad that takes part among the ads of the networks.

#include "sdk/ads/units/AdAdapter.h"

namespace ad {

// Its ad id names the place of the house ads.
class AdAdapterKestro : public AdAdapter {
public:
    using AdAdapter::preload;
    using AdAdapter::show;

    bool isReady() override { return _isReady; }
    bool isHasAd() const;
    void preload(AdPreloadListener* listener) override;  // answers at once
    void show(AdIntersitialShowListener* listener) override;

private:
    bool _isReady = false;  // each ad is loaded anew before it is shown
};

}  // namespace ad
