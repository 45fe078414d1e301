#pragma once
// How units, bidders, auctions and the classes that show ads tell each other what happens.

#include <string>

namespace ad {

class AdAdapter;

// An object that is told how the loading of ads goes. `unit` is the unit that reports.
class AdPreloadListener {
public:
    virtual ~AdPreloadListener() = default;
    virtual void onLoadSuccess(AdAdapter* /*unit*/) {}
    virtual void onLoadDelay(AdAdapter* /*unit*/) {}
    virtual void onLoadTimeout(AdAdapter* /*unit*/) {}
    virtual void onLoadFail(AdAdapter* /*unit*/) {}
    virtual void onExpired(AdAdapter* /*unit*/) {}
    // Called when the winner of an auction has loaded its ad or failed to do so.
    virtual void onAdBidderPreloadFinish() {}
};

class AdIntersitialShowListener {
public:
    virtual ~AdIntersitialShowListener() = default;
    virtual void onIntersitialReadyToShow() {}
    virtual void onIntersitialAdShown(AdAdapter* /*unit*/) {}
    virtual void onIntersitialAdShowFailed(std::string /*message*/) {}
    virtual void onIntersitialAdClosed(AdAdapter* /*unit*/) {}
    virtual void onIntersitialAdClicked(AdAdapter* /*unit*/) {}
};

class AdVideoShowListener {
public:
    virtual ~AdVideoShowListener() = default;
    virtual void onVideoReadyToShow() {}
    virtual void onVideoAdShown(AdAdapter* /*unit*/) {}
    virtual void onVideoAdRewardGot(AdAdapter* /*unit*/) {}
    virtual void onVideoAdRewardCanceled(AdAdapter* /*unit*/) {}
    virtual void onVideoAdClosed(AdAdapter* /*unit*/) {}
    virtual void onVideoAdClicked(AdAdapter* /*unit*/) {}
};

class AdBannerShowListener {
public:
    virtual ~AdBannerShowListener() = default;
    virtual void onBannerAdReadyToShow() {}
    virtual void onBannerAdShown(AdAdapter* unit) = 0;
    virtual void onBannerAdShowFailed(std::string message) = 0;
    virtual void onBannerAdClicked(AdAdapter* unit) = 0;
};

}  // namespace ad
