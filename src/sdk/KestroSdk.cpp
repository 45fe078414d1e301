/*
 * Starts the singletons of the SDK in a fixed order and then relays the app's life-cycle calls to
 * them. `init` starts the hot update and draws the ad test value, then `_init` installs the
 * callbacks, creates the parts and sends the first reports. Lower parts reach higher ones only
 * through the function tables that `connectParts` fills, so these are filled before the parts
 * start. The pause and resume methods later drive the same singletons, and `backgrounded` tells a
 * real return from another foreground call. The server's ad configuration comes back through
 * `takeServerConfig`.
 */
#include "sdk/KestroSdk.h"

#include <iostream>
#include <set>
#include <utility>

#include "AdSource/AdSourceUtils.h"
#include "AdSource/JavaAnswers.h"
#include "AdSource/UnityEventManager.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "jni/Natives.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/loading/AdPreloader.h"
#include "sdk/ads/pages/AdConfig.h"
#include "sdk/ads/pages/AdReports.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/pages/AdWorthRequestController.h"
#include "sdk/ads/pages/ZubMusic.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/worth/AdTimeCountUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/AdFacts.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/analytics/UserBehaviorData.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/analytics/log/zublog.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/bridge/ReturnTracker.h"
#include "sdk/bridge/ZubGoogleRemoteConfig.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroLanguage.h"
#include "sdk/core/KestroServerConfig.h"
#include "sdk/core/KestroTime.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/LogManager.h"
#include "sdk/core/Parts.h"
#include "sdk/core/PlayTime.h"
#include "sdk/core/ServerSendController.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/core/ToService.h"
#include "sdk/hot_update/HotUpdateController.h"
#include "sdk/net/KestroNet.h"
#include "sdk/tracking/AdNotices.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroLevelStatistics.h"
#include "sdk/tracking/KestroRetained.h"
#include "sdk/tracking/LevelActionStatistics.h"
#include "storage/UrlEncodeHelper.h"

using ad::event::AdWorthEventDataUtils;
using adsource::AdSourceUtils;
using json11::Json;
using QXHotUpdate::HotUpdateController;
using zubAnalytics::ZubGoogleAnalytics;

namespace {

constexpr int sdkVersion = 3;
constexpr int errorsOnly = 4;

UserBehaviorData& behavior() {
    return *UserBehaviorData::getInstance();
}

// Unscrambles the ad configuration in the server's reply and stores it.
void takeServerConfig(const std::string& reply) {
    // Both parses share `problem`. json11 writes to it only on failure, so an error of the first
    // parse survives a good second one and a single check covers both. A reply that is not JSON
    // yields null values here, whose `string_value` is empty, and no exception.
    std::string problem;
    const Json data = Json::parse(reply, problem)["data"];
    const Json config = Json::parse(tool().decrypt(data["adJson"].string_value()), problem);
    if (!problem.empty()) return;
    if (config.object_items().contains("ad")) {
        const std::string text = config.dump();
        KestroServerConfig::getInstance()->setServerConfig(text);
        KestroServerConfig::getInstance()->updateJsonParameters(text);
    }
    // Reached only if both texts could be parsed. A broken reply thus leaves the stored version
    // alone, and the next `requestConfigDataFromServer` sends the old number again.
    if (data.object_items().contains("adVersion")) {
        kept().setServerConfigAdVersion(string2Int(data["adVersion"].string_value()));
    }
}

// Counts this launch. At the first launch, `getFirstLaunchMin`, `getFirstLaunchSec` and `getFirstVersionCode`
// also store what they return.
void countLaunch() {
    kept().getFirstLaunchMin();
    kept().getFirstLaunchSec();
    kept().getFirstVersionCode();
    kept().addLoginGameNum();
    KestroUserData::getInstance()->setCurLoginGameTimeSec(tool().getCurTimeSec());
}

void startTiktok() {
    if (!appConfig().isInitSDK("tiktok")) return;
    platform().initTiktokSDK(appConfig().getTiktokAppId(), appConfig().getTiktokTTAppId());
}

void onMainThread(std::function<void()> function) {
    engine::scheduler().runOnMainThread(std::move(function));
}

// Lets the hot update ask the player to update the app when the server demands it. The hot update calls its
// observers on a thread of its own, but the dialog must be opened on the main thread. The first call of
// `HotUpdateController::getInstance` also starts the hot update.
void _addOnAskUpgradeTrigger() {
    HotUpdateController::getInstance()->askUpgradeObservers.append(
        [](const QXHotUpdate::AskForUpdateConfig& question) {
            // Copies the one flag it needs. `question` is a reference that may be gone by the time
            // the main thread runs this.
            onMainThread([mustUpdate = question.isForce] {
                std::cout << "【热更】Ask for upgrade trigger." << std::endl;
                platform().showUpdateGameDialog(platform().getPackageName(), mustUpdate);
            });
        });
}

// Reached through `AdNotices` when a level begins. Both flags are cleared before the controller
// and the banner are called, so these start from a state without an ad on screen.
void onLevelStart(int level) {
    ad::AdUtils& ads = *ad::AdUtils::shared();
    ads.setAdShowing(false);
    ads.setAdShowingVideo(false);
    ad::AdWorthRequestController::getInstance()->onLevelStart(level);
    ad::AdUtilsBanner& banner = *ads.getBannerAdUtils();
    // Skipped when the Facebook refresh is on, a switch that `_init` takes from the app's
    // configuration.
    if (!banner.isRefreshFacebook()) banner.onLevelStartCheckIsShowOnlyInLevelReady();
}

// If an ad has paused the game, tells `AdUtils` again whether an interstitial or a video is showing.
// `AdUtils` may have lost this: when a level begins or the player comes back, it is told that no ad is
// showing.
void markOpeningAd() {
    if (!ad::AdConditionGameResume::shared()->isPausedBySDK()) return;
    ad::AdUtils& ads = *ad::AdUtils::shared();
    // Asks the interstitial and the video objects themselves, because the flags in `AdUtils` are
    // what may be out of date.
    ads.setAdShowing(ads.getInterstitialUtils()->isShowing());
    ads.setAdShowingVideo(ads.getVideoUtils()->isShowing());
}

// Gives the lower parts of the SDK the functions with which they call higher parts.
void connectParts() {
    KestroRetained& returns = *KestroRetained::getInstance();
    // Captures the singleton that `returns` refers to, not the local name, so the callback can
    // still use it after this function has ended.
    AdSourceUtils::onSourceGot = [&returns] {
        returns.resetSendDay();
        returns.handSendRequest();
    };
    AdSourceUtils::onCountryGot = [](const std::string&) {
        ad::AdWorthUtils::getInstance()->refreshOnCountryChanged();
    };
    // Assigns the whole table at once, here and in the two below. An entry that is not listed goes
    // back to its default, so a new function has to be added to the list.
    ReturnTracker::current() = {.setIntSpare = toService(&KestroRetained::setIntSpare),
                                .setLevelType = toService(&KestroRetained::setLevelType),
                                .resetSendDay = toService(&KestroRetained::resetSendDay),
                                .handSendRequest = toService(&KestroRetained::handSendRequest)};
    AdFacts::current() = {
        .getOtherIdx = [](ad::AdShowType type) { return ad::AdPreloader::getOtherIdx(type); },
        .isNewSession = [] { return ad::pricing()._isNewSession; },
        .knownCountry = toService(&ad::AdWorthUtils::knownCountry),
        .getAdShowInfoInMins = toService(&AdWorthEventDataUtils::getAdShowInfoInMins)};
    // Levels and purchases are noticed in the tracking code, which calls these entries and so
    // needs to know nothing of the ad classes.
    AdNotices::current() = {
        .levelStarted = onLevelStart,
        .levelWon = [] { ad::AdUtils::shared()->preloadAllAdWithPageCheckFalse(); },
        .levelEnds = ad::AdConfig::autoCheckPrivacyBanner,
        .levelEnded = toService(&AdWorthEventDataUtils::updatetLastStartLevelTimeStampSeconds),
        .purchased = toService(&AdWorthEventDataUtils::updatePurchaseIncreaseValue),
        .getSumOfTheDailyValue = toService(&AdWorthEventDataUtils::getSumOfTheDailyValue)};
}

}  // namespace

// Built at the first call and kept until the program ends.
KestroSdk* KestroSdk::getInstance() {
    static KestroSdk only;
    return &only;
}

// Starts the hot update. Sets the player's group first, because each request to the server contains it.
void KestroSdk::startHotUpdate(int userGroup) {
    // Sets the flag and tests its old value in one step, so a second call does nothing. If the
    // game has already called this with another group, the call from `init` changes nothing here,
    // but `_init` still sets the group that it is given.
    if (std::exchange(hotUpdateStarted, true)) return;
    // The game object and the test value are not known yet, so null and 0 hold their places until
    // `_init` calls this again with the real ones.
    KestroGame::getInstance()->init(nullptr, userGroup, 0);
    _addOnAskUpgradeTrigger();
    appConfig().takeUpdate();
}

void KestroSdk::init(KestroDelegate* game, int levelType, int userGroup) {
    startHotUpdate(userGroup);
    // Read after `startHotUpdate`, which puts installed updates into effect, so that an updated
    // configuration can change the test groups.
    const std::set<int> groups = appConfig().getAdTestGroup();
    _init(game, levelType, userGroup, tool().getABTestRandomValue("DXQ_Evolution_AdTest", groups));
}

// Starts the parts of the SDK. Their order matters: each may use those that were started before it.
void KestroSdk::_init(KestroDelegate* game, int levelType, int userGroup, int testValue) {
    KestroGame::getInstance()->init(game, userGroup, testValue);
    backgrounded = false;
    // Keeps the bare pointer for the rest of the run, which is why `game` must outlive it. A null
    // `game` is allowed, and the callback then does nothing.
    engine::CallNativeHandlers::current().nativeKestroInterstitialAdCallback =
        [game](const std::string& position) {
            if (game) game->kestroInterstitialAdCallback(position);
        };

    // These three calls only install callbacks. They come before the parts below, which may call
    // through them as soon as they start.
    installAdSourceAnswers();
    ad::installAdReports();
    connectParts();
    KestroTime::getInstance()->calibrateTime();
    // Created before `AdConfig` is initialised, because that can take its mediation from the
    // remote configuration.
    zubgoogle::ZubGoogleRemoteConfig::getInstance();
    ad::AdConfig::initAdConfig();
    ad::AdTimeCountUtils::getInstance();
    KestroServerConfig::getInstance()->init(testValue);
    ad::AdUtils::rememberUnits();
    platform().setGameLaunchFinished();
    KestroLanguage::getInstance();
    countLaunch();
    GameTimeDataMonitor::getInstance();
    ad::AdWorthUtils::getInstance();
    ad::AdWorthDataUtils::getInstance();
    AdWorthEventDataUtils::getInstance();
    ad::event::AdWorthEventUtils::getInstance();
    // Comes before `requestAllSource`, whose answer goes through `onSourceGot` to this object.
    KestroRetained::getInstance()->init();
    gtuser2::GTUser::getInstance()->setup(userGroup);
    AdSourceUtils::getInstance()->requestAllSource();
    KestroRetained::getInstance()->setGroup1_10(userGroup);
    ad::AdFlowLogHandle::setAdRequestLogMode(true);
    ad::AdFlowLogHandle::setFlowLogMode(true);
    // Set before `AdUtils` is initialised and before any level starts, since `onLevelStart`
    // decides by it whether to check the banner.
    ad::AdUtils::shared()->getBannerAdUtils()->setRefreshFacebook(appConfig().isRefreshFacebookAd());
    ad::AdUtils::shared()->init();
    if (appConfig().isUseAdSdk()) ad::AdWorthUtils::getInstance()->readEcpmFromServer();
    // Only a new installation reports the start of level 0.
    if (kept().isFirstLaunchGame()) {
        KestroLevelStatistics::getInstance()->levelStart_statistics(levelType, 0);
    }
    platform().setReturnLevelType(levelType);
    // Begins a stretch of play that `addPlayTime` closes when the app goes to the background.
    // Coming back begins a new one.
    startPlayTime();
    tool().setStartTime("LaunchTime");
    behavior().sendUserInfo();
    behavior().sendGameOutInfo(true);
    ZubGoogleAnalytics::getInstance();
    requestConfigDataFromServer();
    zublog::confirmLoggingState();
    // A launch counts as a resume here. Later returns make the same call from
    // `applicationWillEnterForeground`.
    KestroRetained::getInstance()->applicationOnResume();
    UnityEventManager::GetUnityEventManager()->SendSessionEventByAuto();
    UnityEventManager::GetUnityEventManager()->scanUnityEventRevenue();
    ad::event::AdWorthEventUtils::getInstance()->sendTotalWorthForEventByGame();
    ad::AdConfig::initGDPR();
    // Consent is checked once at launch for the level reached so far, and again whenever a level
    // ends, through `AdNotices`.
    ad::AdConfig::autoCheckPrivacyBanner(KestroUserData::getInstance()->getCurLevel());
    startTiktok();
    kestro::ZubMusic::getInstance()->onGameLaunch();
}

void KestroSdk::requestDeviceId() {
    if (kept().getDeviceId().empty()) platform().requestDeviceId();
}

// Tells the parts of the SDK that the app is in the background. Analytics is not told if a full-screen ad is
// the reason.
void KestroSdk::applicationDidEnterBackground() {
    // Comes first, so that the steps below, above all the question whether analytics should hear
    // of the pause, see corrected flags.
    markOpeningAd();
    ServerSendController::getInstance()->resetAllOnPause();
    ad::AdUtils::shared()->onPause();
    gtuser2::GTUser::getInstance()->onPause();
    ad::AdTimeCountUtils::getInstance()->onAppPause();
    addPlayTime();
    days().onApplicationPause();
    LevelActionStatistics::getInstance()->onPause();
    behavior().sendUserInfo();
    behavior().sendGameOutInfo(false);
    behavior().sendPlayLevelInfo();
    KestroRetained::getInstance()->applicationOnPause();
    if (!ad::AdGlobalData::getInstance()->isAdShowing()) ZubGoogleAnalytics::getInstance()->onAppPause();
    backgrounded = true;
    zublog::onPause();
}

void KestroSdk::applicationWillEnterForeground() {
    // Worked out before `backgrounded` is cleared and before `AdUtils` resumes, because resuming
    // may reset what is known of a showing ad. A foreground call without a pause before it, as at
    // launch, is no return. Neither is one while a full-screen ad is up, which matches the pause
    // that analytics was not told of.
    const bool isReturn = backgrounded && !ad::AdGlobalData::getInstance()->isAdShowing();
    if (isReturn) ZubGoogleAnalytics::getInstance()->onAppResume();
    backgrounded = false;
    ad::AdUtils::shared()->onResume();
    days().onApplicationResume();
    gtuser2::GTUser::getInstance()->onResume();
    startPlayTime();
    ad::AdTimeCountUtils::getInstance()->onAppResume();
    KestroRetained::getInstance()->applicationOnResume();
    UnityEventManager::GetUnityEventManager()->scanUnityEventLogSend();
    zublog::onResume();
    HotUpdateController::getInstance()->onResume();
}

void KestroSdk::applicationDidBecomeActive() {
    kestro::ZubMusic::getInstance()->onAppBecomeActive();
}

void KestroSdk::setLogMode(bool on) {
    tool().SetLogMode(on);
    platform().setLogMode(on);
    // Only switching off reaches the `LogManager`, which then gets the level in `errorsOnly` for
    // all logs.
    if (!on) kestro::LogManager::getInstance()->setAllLogMode(errorsOnly, "");
}

bool KestroSdk::isLogMode() const {
    return tool().IsLogMode();
}

void KestroSdk::showGDPRPrivacySettings() {
    ad::AdConfig::manualShowGDPRBanner();
}

bool KestroSdk::isPrivacySettingsButtonEnabled() const {
    return ad::AdConfig::shouldShowGDPR();
}

void KestroSdk::requestConfigDataFromServer() {
    // Numbers are sent as quoted text too, as in "sdkVersion":"3". The `c_str` pointers belong to
    // temporaries that live until `format` has returned, so they must not be moved out of this
    // expression.
    const std::string request =
        engine::format(R"({"sdkVersion":"%d","appVersion":"%d","adVersion":"%d","packname":"%s","uid":"%s"})",
                       sdkVersion, platform().getAppVersion(), kept().getServerConfigAdVersion(),
                       platform().getPackageName().c_str(), kept().getRandomUUID().c_str());
    // The JSON is full of quotes and braces, so it is encoded before it travels.
    KestroNet::getInstance()->sendHttp(REPORT_SERVER_CONFIG, UrlEncodeHelper::url_encode(request),
                                       takeServerConfig, 1, 5);
}
