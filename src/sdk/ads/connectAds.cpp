#include "sdk/ads/connectAds.h"

#include <memory>

#include "sdk/ads/AdConditionGameResume.h"
#include "sdk/ads/AdConfig.h"
#include "sdk/ads/AdReports.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/bridge/ServicesAbove.h"

namespace ad {

void connectAds() {
    using Callback = engine::Handler<void()>;

    ServicesAbove& services = ServicesAbove::connected();
    services.isAdShowing = [] {
        return AdUtils::shared()->getAdShowing() || AdUtils::shared()->getAdShowingVideo();
    };
    services.pauseResumeAd = [] { AdConditionGameResume::shared()->pauseBySDK(); };
    services.setMuteAd = [](bool mute) { AdUtils::shared()->setMuteAd(mute); };

    services.getAdConfigFileName = AdConfig::getAdConfigFileName;
    services.checkAdConfigPackageName = AdConfig::checkAdConfigPackageName;
    services.getAdMediation = [] { return AdConfig::_mediation; };
    services.getAdStrategy = [] { return AdConfig::_nowAdStrategyStr; };
    services.isSpecialBindUsed = [] { return AdConfig::_useSpecialBind; };

    services.showInterstitial = [](const std::string& page, const engine::Handler<void(bool)>& ended) {
        AdUtils::shared()->getInterstitialUtils()->show(
            page, [ended](const InterstitialShowResult& result) { ended(result.success); });
    };
    services.hasVideo = [](const std::string& page) {
        return AdUtils::shared()->getVideoUtils()->hasVideo(page);
    };
    // A video also closes after it has earned its reward.
    services.showVideo = [](const std::string& page, const Callback& rewarded, const Callback& skipped) {
        const auto isRewarded = std::make_shared<bool>(false);
        const auto reward = [isRewarded, rewarded] {
            *isRewarded = true;
            rewarded();
        };
        const auto close = [isRewarded, skipped] {
            if (!*isRewarded) skipped();
        };
        AdUtils::shared()->getVideoUtils()->showVideo(page, reward, close);
    };

    installAdReports();
}

}  // namespace ad
