#pragma once

#include <string>

#include "sdk/ads/pages/AdFullScreenUtils.h"

namespace ad {

// Shows videos that earn the player a reward.
class AdUtilsVideo : public AdFullScreenUtils, public AdVideoShowListener {
public:
    using Callback = engine::Handler<void()>;

    AdUtilsVideo() : AdFullScreenUtils(AdShowType::VIDEO) {}

    virtual bool hasVideo(const std::string& page);

    // Shows a video for the page. `onReward` runs when the reward is earned, `onClose` when the video has
    // ended or cannot be shown. Each of them runs at most once. Does nothing while another video is showing.
    virtual void showVideo(const std::string& page, const Callback& onReward, const Callback& onClose);
    virtual void cancelVideoCallback();

    // Tells whether the last video came to the screen. False if the end of this video was never reported.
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
