#pragma once

#include <string>

#include "sdk/core/AdType.h"

namespace ad {

// Calls the ad networks through the app's Java side. Their answers carry the same ad id and arrive at
// `AdReports`. Prices are money for 1000 shows. Main thread only.
class AdPlatformUtils {
public:
    static void initPlatformAdapters(int network, const std::string& appId);
    static void initPlatformAdapters(int network, const std::string& appId, const std::string& extra);
    static void init(const std::string& adKey, const std::string& adId, AdType type);

    // ---- Requests that wait for their turn in `PreloadLimiter`.

    static void preload(const std::string& adId);
    static void preload(const std::string& adId, const std::string& identifier);
    static void bidQueryPrice(const std::string& adId);

    // ---- Bids of the networks.

    static void bidNotifyWin(const std::string& adId, float price);
    static void bidNotifyLoss(const std::string& adId, float price);
    // Tells the network that nobody waits for its price or its ad any more.
    static void destructCallback(const std::string& adId);
    // Asks for the token that the bidding server needs for this unit.
    static void notifyAddRequestTiming(const std::string& adId, AdShowType showType);

    // ---- Showing ads.

    static void show(const std::string& adId);
    static void showVideo(const std::string& adId) { show(adId); }
    static void showWithAlpha(const std::string& adId, float alpha);
    static void showBanner(const std::string& adId) { show(adId); }
    static void visibleShowBanner(const std::string& adId);  // shows a hidden banner again
    static void visibleHideBanner(const std::string& adId);
    static bool release(const std::string& adId);

    static void nativeAdShow(const std::string& adId);
    static void nativeAdClicked(const std::string& adId);
    static void nativeAdClosed(const std::string& adId);
    static void nativeAdChoiceClicked(const std::string& adId);
    static std::string getNativeAdContent(const std::string& adId);
    static std::string getFacebookAdCacheDir();

    // ---- The player's consent (GDPR), and settings for all networks.

    static void initGDPRCMP(const std::string& rulesetId);
    // Asks the player for consent. If `show` is false, the player is not asked, and the game goes on as after
    // an answer.
    static void autoShowPrivacyBanner(bool show);
    static void manualShowGDPRBanner();

    static void setMuteAd(bool mute);
    static void setDebugMode(bool on);
};

}  // namespace ad
