#pragma once
// Shows videos that earn the player a reward.

#include <string>

#include "sdk/ads/pages/AdFullScreenUtils.h"

namespace ad {

class AdUtilsVideo : public AdFullScreenUtils, public AdVideoShowListener {
public:
    using Callback = engine::Handler<void()>;

    AdUtilsVideo() : AdFullScreenUtils(AdShowType::VIDEO) {}

    virtual bool hasVideo(const std::string& page);

    // Each callback runs once at most: the reward's when it is earned, the other when the video ends or
    // cannot play. While a video plays, neither is called.
    virtual void showVideo(const std::string& page, const Callback& onReward, const Callback& onClose);
    virtual void cancelVideoCallback();

    // False when the last video has not come to the screen, or was lost there.
    bool wasSeen() const { return _wasSeen; }

    void onVideoAdShown(AdAdapter* unit) override;
    void onVideoAdRewardGot(AdAdapter* unit) override;
    void onVideoAdRewardCanceled(AdAdapter* unit) override;
    void onVideoAdClosed(AdAdapter* unit) override;
    void onVideoAdClicked(AdAdapter* unit) override;

private:
    void _showVideo(const AdBiddable& biddable);
    void setShowing(bool showing);
    void onAdLost() override;

    bool _wasSeen = false;
    Callback _rewardCallback;
    Callback _closeCallback;
};

}  // namespace ad
