#pragma once
// The facade of the ad mediation.

#include <string>

#include "engine/base/Handler.h"

namespace ad {

struct InterstitialShowResult {
    bool success = false;
    int code = 0;
    std::string message;
};

class AdUtilsInterstitial {
public:
    void show(const std::string& /*page*/, engine::Handler<void(const InterstitialShowResult&)> ended) {
        ended({.message = "no mediation"});
    }
};

class AdUtilsVideo {
public:
    bool hasVideo(const std::string& /*page*/) const { return false; }
    void showVideo(const std::string& /*page*/, engine::Handler<void()> /*rewarded*/,
                   engine::Handler<void()> closed) {
        closed();
    }
};

// No network is connected, so no ad is ever ready.
class AdUtils {
public:
    static AdUtils* shared() {
        static AdUtils utils;
        return &utils;
    }

    // Whose interstitial comes when the player returns to the game.
    void setOnResumePage(const std::string& page) { onResumePage = page; }

    AdUtilsInterstitial* getInterstitialUtils() { return &interstitials; }
    AdUtilsVideo* getVideoUtils() { return &videos; }

private:
    std::string onResumePage = "Before";
    AdUtilsInterstitial interstitials;
    AdUtilsVideo videos;
};

}  // namespace ad
