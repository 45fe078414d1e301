#pragma once
// How the game shows ads, each on a page that the ad configuration names.

#include <string>

#include "engine/base/Handler.h"

using AdCallback = engine::Handler<void()>;

// The functions that show the ads of a page. At first they are those of the SDK; tests replace them.
struct PageAds {
    // Shows an interstitial. `ended` is called when the ad has closed, or when no ad could be shown.
    engine::Handler<void(const std::string& page, const engine::Handler<void(bool isShown)>& ended)>
        showInterstitial;
    engine::Handler<bool(const std::string& page)> hasVideo;
    engine::Handler<void(const std::string& page, const AdCallback& rewarded, const AdCallback& skipped,
                         const AdCallback& notShown)>
        showVideo;

    static PageAds& current();
    PageAds();
};

// Switches interstitials off if `value` is 0, and on if it is another number. `INT_MIN` changes nothing.
// Returns whether interstitials are on. While they are off, the game goes on as if they had been shown.
bool enableInterstitialAd(int value);
// Like `enableInterstitialAd`, for videos. While videos are off, the player always gets the reward.
bool enableVideoAd(int value);

void showInterstitialAd(const std::string& page, const AdCallback& onDone, const AdCallback& onFail);

bool hasVideoAd(const std::string& page);

// Shows a video and calls one of the three callbacks. The player earns the reward by watching to the end. If
// the network does not show the video, `onNoVideo` is called after a minute at most.
void showVideoAd(const std::string& page, const AdCallback& onNoVideo, const AdCallback& onRewarded,
                 const AdCallback& onSkipped);

// The first call with `isLaunch` set shows an interstitial a moment later. All other calls do nothing.
void checkGameLaunchAd(bool isLaunch, const std::string& page);
void stopRequestGameLaunchAD();  // cancels the interstitial of `checkGameLaunchAd`

// Shows an interstitial after `delay` seconds, or does nothing if `show` is false. The ad page is "Before" if
// `before` is set, otherwise "After". Calls `onDone` when the ad has closed, but not if no ad could be shown.
void dealShowOverFb(bool show, float delay, bool before, const AdCallback& onDone);
// Shows an interstitial of the ad page `page` after `delay` seconds. Calls `onDone` when the ad has closed,
// but not if no ad could be shown.
void dealShowOverFb2(const std::string& page, float delay, const AdCallback& onDone);

constexpr bool shouldPreloadBeforeAd() {
    return true;
}

void showBannerAd(bool visible);

// Called when the player presses the back key on the game screen: shows an interstitial. Always returns true.
bool showAdReturnIsButtonValid(const std::string& unused);
