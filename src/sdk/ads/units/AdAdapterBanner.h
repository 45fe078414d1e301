#pragma once

#include "sdk/ads/units/AdAdapter.h"

namespace ad {

// A unit for banners. A banner that is on the screen can be hidden and shown again without loading it anew.
class AdAdapterBanner : public AdAdapter {
public:
    using AdAdapter::preload;

    void releaseRes() override;
    bool isReady() override;
    bool isExpired() override;
    void preload() override;

    void showBanner(AdBannerShowListener* listener) override;  // shows a new banner; `listener` may be null
    void visibleShow() override;
    void visibleHide() override;
    void pauseBanner() override;
    void resumeBanner() override;

    void sdkCallbackOnAdLoaded() override;
    void sdkCallbackOnAdLoadError(bool flag, std::string message) override;
    void sdkCallbackOnAdShow() override;
    void sdkCallbackChangeLoadedState2Failed() override;

private:
    AdBannerShowListener* _bannerListener = nullptr;
    bool _isLoaded = false;  // an ad has loaded and was not shown yet
};

}  // namespace ad
