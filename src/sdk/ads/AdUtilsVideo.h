#pragma once
// Shows videos that earn the player a reward.

#include <string>

#include "sdk/ads/AdShowUtils.h"

namespace ad {

class AdUtilsVideo : public AdShowUtils, public AdVideoShowListener {
public:
    using Callback = engine::Handler<void()>;

    AdUtilsVideo() : AdShowUtils(AdShowType::VIDEO) {}
    void init(const json11::Json& section);

    virtual bool hasVideo(const std::string& page);

    // Each callback runs once at most: the reward's when it is earned, the other when the video ends or
    // cannot play. While a video plays, neither is called.
    virtual void showVideo(const std::string& page, const Callback& onReward, const Callback& onClose);
    virtual void cancelVideoCallback();

    float getMaxReadyPrice(const std::string& page) const;  // 0 when nothing is ready
    std::string getCurrentShowingPageName() const;          // "Unknown" before the first

    void onVideoAdShown(AdAdapter* unit) override;
    void onVideoAdRewardGot(AdAdapter* unit) override;
    void onVideoAdRewardCanceled(AdAdapter* unit) override;
    void onVideoAdClosed(AdAdapter* unit) override;
    void onVideoAdClicked(AdAdapter* unit) override;

private:
    void _showVideo(const std::string& page);

    AdPages _pages;
    AdPage* _currentPage = nullptr;  // of the last show
    Callback _rewardCallback;
    Callback _closeCallback;
    bool _isShowing = false;
};

}  // namespace ad
