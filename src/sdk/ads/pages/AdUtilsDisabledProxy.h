#pragma once
// Classes that stand in for the ads while ads are switched off. They answer at once that there is nothing to
// show.

#include "sdk/ads/pages/AdUtils.h"

namespace ad {

class AdUtilsInterstitialDisabledProxy : public AdUtilsInterstitial {
public:
    void show(const std::string& page, const ShowCallback& callback) override;
    void disableAdPage(const std::string& /*page*/) override {}
    std::vector<std::string> getPageNames() const override { return {}; }
};

class AdUtilsVideoDisabledProxy : public AdUtilsVideo {
public:
    bool hasVideo(const std::string& /*page*/) override { return false; }
    void showVideo(const std::string& page, const Callback& onReward, const Callback& onClose) override;
};

class AdUtilsBannerDisabledProxy : public AdUtilsBanner {
public:
    void visibleShow() override {}
    void visibleHide() override {}
    bool isBannerVisible() const override { return false; }
    void onLevelStartCheckIsShowOnlyInLevelReady() override {}
    void setRefreshFacebook(bool /*refresh*/) override {}
};

class AdUtilsDisabledProxy : public AdUtils {
public:
    explicit AdUtilsDisabledProxy(AdUtils* realUtils);

    float getAvgPriceOfAdShow(AdShowType /*type*/, int /*count*/) const override { return -1; }
    float getCurrentMaxReadyPrice(AdShowType /*type*/, const std::string& /*page*/) const override {
        return -1;
    }

    // ---- Calls that reach the real ads.

    void passGDPRCheck() override { _realUtils->passGDPRCheck(); }
    void enableAdSystem(bool save) override { _realUtils->enableAdSystem(save); }
    void disableAdSystem(bool save) override { _realUtils->disableAdSystem(save); }
    void remoteConfigUpdateCompleted() override { _realUtils->remoteConfigUpdateCompleted(); }

    // ---- Calls that do nothing.

    void onPause() override {}
    void onResume() override {}
    void preloadAllAdWithPageCheckFalse() override {}
    void setMuteAd(bool /*mute*/) override {}

private:
    AdUtils* const _realUtils;
};

}  // namespace ad
