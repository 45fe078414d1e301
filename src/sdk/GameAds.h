#pragma once
// Advertisements as the game asks for them: by the name of a page, where the mediation keeps the rules.

#include <climits>
#include <string>

#include "engine/base/Handler.h"

using AdCallback = engine::Handler<void()>;

// 0 switches interstitials off, and every call then succeeds at once. The smallest number only asks.
bool enableInterstitialAd(int value = INT_MIN);

// One of the two is called, at once or when the ad has been closed.
void showInterstitialAd(const std::string& page, AdCallback shown, AdCallback failed);

bool hasVideoAd(const std::string& page);

// One of the three is called. A reward is earned by watching to the end.
void showVideoAd(const std::string& page, AdCallback unavailable, AdCallback rewarded, AdCallback skipped);

// Shortly after the launch, once in a run of the program.
void checkGameLaunchAd(bool allowed, const std::string& page);
void stopGameLaunchAd();

// At the end of a game, after some seconds. Unless it is allowed nothing is called, nor when the ad fails.
void dealShowOverFb(bool allowed, float delay, bool before, AdCallback shown);

// For the back key. Always true.
bool showAdReturnIsButtonValid(const std::string& place);
