#include "Classes/start/startServices.h"

#include "Classes/ZubInterstitialAd/KestroMapIconAdLayer.h"
#include "Classes/classic/settings/GameReports.h"
#include "Classes/classic/settings/GameServices.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/ShippedAds.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "KestroAd/layer/connectHouseAds.h"
#include "_Lib/debug/LibDebug.h"
#include "audio/ZubWise.h"
#include "engine_ext/ZubAd.h"
#include "sdk/ActivityBridge.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/KestroFile.h"
#include "sdk/game/GameAds.h"
#include "sdk/game/GameEvents.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroLevelStatistics.h"

namespace {

// Ads leave the game as it is.
class KestroDelegateV2 : public KestroDelegate {
    void kestroInterstitialAdCallback(const std::string& position) override {
        ZubAdLayerController::getInstance()->openCallbackAdLayer(position);
    }
    void kestroInterstitialAdOpen() override {}
    void kestroInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}
};

// For the visual logic of scene files.
class SceneAds : public zubprotocol::ZubAdImpl {
    void show(const std::string& page, Callback done) override { showInterstitialAd(page, done, done); }
    bool hasVideo(const std::string& page) override { return hasVideoAd(page); }
    void showVideo(const std::string& page, Callback reward, Callback noReward) override {
        showVideoAd(page, noReward, reward, noReward);
    }
};

void connectReports() {
    g_reports.onEvent_startLevel = onEvent_startLevel;
    g_reports.onEvent_finishLevel = onEvent_finishLevel;
    g_reports.onEvent_appendDbgInfo = onEvent_appendDbgInfo;
    g_reports.onEvent_customInt = onEvent_customInt;
    g_reports.onEvent_customInt3 = onEvent_customInt3;
    g_reports.onEvent_customInt4 = onEvent_customInt4;
    g_reports.onEvent_customInt6_25 = onEvent_customInt6_25;
    g_reports.uploadReplay = [](int group, int level, const std::string& log, int step, int score) {
        KestroLevelStatistics::getInstance()->statistics_uploadReplay(group, level, REPLAY_STATE{}, log,
                                                                      {step, 0, 0, score});
    };
    g_reports.getTodayIndex = [] { return g_gt2->getTodayIndex(); };
    g_reports.getOpenUUid = getOpenUUid;
    g_reports.getCurVersion = getCurVersion;
}

void connectServices() {
    g_services.applicationDidEnterBackground = [] {
        KestroSdk::getInstance()->applicationDidEnterBackground();
        ZubWise::getInstance()->applicationDidEnterBackground();
    };
    g_services.applicationWillEnterForeground = [] {
        KestroSdk::getInstance()->applicationWillEnterForeground();
        KestroSdk::getInstance()->applicationDidBecomeActive();
        ZubWise::getInstance()->applicationWillEnterForeground();
    };
    g_services.checkGameLaunchAd = checkGameLaunchAd;
    g_services.enableInterstitialAd = enableInterstitialAd;
    g_services.showAdReturnIsButtonValid = showAdReturnIsButtonValid;
    g_services.dealShowOverFb = dealShowOverFb;
    g_services.hasVideoAd = hasVideoAd;
    g_services.showVideoAd = showVideoAd;
    g_services.makeMapIcons = KestroMapIconAdLayer::Layer;
    g_services.showBanner = [](bool visible) {
        ad::AdUtilsBanner* const banner = ad::AdUtils::shared()->getBannerAdUtils();
        visible ? banner->visibleShow() : banner->visibleHide();
    };
    g_services.isPrivacySettingsButtonEnabled = [] {
        return KestroSdk::getInstance()->isPrivacySettingsButtonEnabled();
    };
    g_services.showGDPRPrivacySettings = [] { KestroSdk::getInstance()->showGDPRPrivacySettings(); };
    g_services.switchSoundEngine = [](bool on) {
        ZubWise::getInstance()->setSFXEnable(on);
        ZubWise::getInstance()->setBGMEnable(on);
    };
    g_services.getFirstLaunchSec = [] { return KestroFile::getInstance()->getFirstLaunchSec(); };
    g_services.getMaxLevel = [] { return KestroFile::getInstance()->getMaxLevel(); };
    g_services.getAppInfo = getAppInfo;
    LibDebug::getStatisticsState = [] { return KestroFile::getInstance()->getGTStatisticsUserState(); };
}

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
    connectReports();
    connectServices();
    zubprotocol::ZubAd::getInstance()->setZubAdImpl(std::make_shared<SceneAds>());
}
