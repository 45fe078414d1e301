#include "Classes/start/startServices.h"

#include "Classes/classic/settings/PlayerGroups.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/ShippedAds.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "KestroAd/layer/connectHouseAds.h"
#include "engine_ext/ZubAd.h"
#include "lumora/zintra/BTManger.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/game/GameAds.h"
#include "sdk/game/GameEvents.h"
#include "sdk/tracking/GTUser.h"

namespace {

// Receives what the SDK reports about ads. Opens a house ad when the SDK asks for one, and ignores all other
// reports.
class KestroDelegateV2 : public KestroDelegate {
    void kestroInterstitialAdCallback(const std::string& position) override {
        ZubAdLayerController::getInstance()->openCallbackAdLayer(position);
    }
    void kestroInterstitialAdOpen() override {}
    void kestroInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}
};

// Shows the ads that the behaviour trees of scene files ask for. If a video has brought no reward, their
// global variable "rewardVideo" tells why: it was "shown", but not to its end, or it was "missing".
class SceneAds : public zubprotocol::ZubAdImpl {
    void show(const std::string& page, Callback done) override { showInterstitialAd(page, done, done); }
    bool hasVideo(const std::string& page) override { return hasVideoAd(page); }
    void showVideo(const std::string& page, Callback reward, Callback noReward) override {
        // Only an answer sets the variable, since an older video may still fail while this one is shown.
        const auto ended = [](const char* how, const AdCallback& answer) {
            return [how, answer] {
                BTManger::getInstance()->setGlobalDataVar("rewardVideo", how);
                answer();
            };
        };
        showVideoAd(page, ended("missing", noReward), ended("shown", reward), ended("shown", noReward));
    }
};

}  // namespace

void startServices() {
    static KestroDelegateV2 delegate;
    unpackShippedAds();
    connectHouseAds();
    ad::AdUtils::shared()->setOnResumePage("Back");
    KestroSdk::getInstance()->init(&delegate, g_group, g_group);
    KestroTableViewAdController::getInstance()->init("20");
    KestroSdk::getInstance()->requestDeviceId();
    g_gt2 = gtuser2::GTUser::getInstance();
    g_rga = zubAnalytics::ZubGoogleAnalytics::getInstance();
    zubprotocol::ZubAd::getInstance()->setZubAdImpl(std::make_shared<SceneAds>());
}
