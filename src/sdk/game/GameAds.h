#pragma once
// How the game shows ads, each on a page that the ad configuration names.

#include <string>

#include "engine/base/Handler.h"

using AdCallback = engine::Handler<void()>;

// Who shows the ads of a page: the SDK. Tests put their own in its place.
struct PageAds {
    // One callback is called when the show has ended or did not take place.
    engine::Handler<void(const std::string& page, const engine::Handler<void(bool isShown)>& ended)>
        showInterstitial;
    engine::Handler<bool(const std::string& page)> hasVideo;
    engine::Handler<void(const std::string& page, const AdCallback& rewarded, const AdCallback& skipped,
                         const AdCallback& notShown)>
        showVideo;

    static PageAds& current();
    PageAds();
};

// Switched off, the game goes on as if each ad had been shown. `INT_MIN` only asks; both give the setting.
bool enableInterstitialAd(int value);
bool enableVideoAd(int value);

void showInterstitialAd(const std::string& page, const AdCallback& onDone, const AdCallback& onFail);

bool hasVideoAd(const std::string& page);

// One of the three is called. A reward is earned by watching to the end. One that its network does not show
// counts as no video, after a minute at most.
void showVideoAd(const std::string& page, const AdCallback& onNoVideo, const AdCallback& onRewarded,
                 const AdCallback& onSkipped);

// Shows an interstitial soon after the launch, once in a run.
void checkGameLaunchAd(bool isLaunch, const std::string& page);
void stopRequestGameLaunchAD();  // the player has begun to play

// Shows an interstitial after `delay` seconds; `onDone` is called unless it fails. The first one shows it on
// the page "Before" or "After", and only if `show` is set.
void dealShowOverFb(bool show, float delay, bool before, const AdCallback& onDone);
void dealShowOverFb2(const std::string& page, float delay, const AdCallback& onDone);

constexpr bool shouldPreloadBeforeAd() {
    return true;
}

void showBannerAd(bool visible);

// For the back key: shows an interstitial, and the key always counts.
bool showAdReturnIsButtonValid(const std::string& unused);
