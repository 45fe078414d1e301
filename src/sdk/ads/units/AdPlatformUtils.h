#pragma once
// Calls of the ad networks in the app's Java side. Answers come through `AdReports`, with the same ad id.

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// On the main thread. Prices are money for 1000 shows.
class AdPlatformUtils {
public:
    static void initPlatformAdapters(int network, const std::string& appId);
    static void initPlatformAdapters(int network, const std::string& appId, const std::string& extra);
    static void init(const std::string& adKey, const std::string& adId, AdType type);

    // These wait their turn in `PreloadLimiter`.
    static void preload(const std::string& adId);
    static void preload(const std::string& adId, const std::string& identifier);
    static void bidQueryPrice(const std::string& adId);

    static void bidNotifyWin(const std::string& adId, float price);
    static void bidNotifyLoss(const std::string& adId, float price);
    static void destructCallback(const std::string& adId);  // nobody waits for its answer any more
    static void notifyAddRequestTiming(const std::string& adId, AdShowType showType);  // asks for a bid token

    static void show(const std::string& adId);
    static void showVideo(const std::string& adId) { show(adId); }
    static void showWithAlpha(const std::string& adId, float alpha);
    static void showBanner(const std::string& adId) { show(adId); }
    static void visibleShowBanner(const std::string& adId);  // one that was shown before
    static void visibleHideBanner(const std::string& adId);
    static bool release(const std::string& adId);

    static void nativeAdShow(const std::string& adId);
    static void nativeAdClicked(const std::string& adId);
    static void nativeAdClosed(const std::string& adId);
    static void nativeAdChoiceClicked(const std::string& adId);
    static std::string getNativeAdContent(const std::string& adId);
    static std::string getFacebookAdCacheDir();

    // Consent.
    static void initGDPRCMP(const std::string& rulesetId);
    static void autoShowPrivacyBanner(bool show);  // not shown: as if the player had answered
    static void manualShowGDPRBanner();

    static void setMuteAd(bool mute);
    static void setDebugMode(bool on);
};

}  // namespace ad
