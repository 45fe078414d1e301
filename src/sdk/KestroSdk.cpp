#include "sdk/KestroSdk.h"

#include <algorithm>

#include "engine/services/Log.h"
#include "jni/Natives.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/bridge/ZubGoogleRemoteConfig.h"
#include "sdk/core/GameTimeDataMonitor.h"
#include "sdk/core/KestroAppConfig.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroLanguage.h"
#include "sdk/core/KestroServerConfig.h"
#include "sdk/core/KestroTime.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/LogManager.h"
#include "sdk/core/ServerSendController.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/core/ZubMusic.h"
#include "sdk/net/KestroNet.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

namespace {

constexpr int sdkVersion = 3;
constexpr int longestPlay = 36000;  // more is a device that slept with the game in front
constexpr int errorsOnly = 4;

constexpr auto serverConfigReport = static_cast<NET_ACT>(7);

// Stopwatches.
constexpr char gameTime[] = "GameTotalTime";  // since the launch, the last return or the last end of a level
constexpr char launchTime[] = "LaunchTime";
constexpr char levelTime[] = "LevelTotalTime";
constexpr char shotTime[] = "CurShootTime";

KestroTool& tool() {
    return *KestroTool::getInstance();
}

void addPlayTime() {
    // Below 0 when the clock was set back.
    const int seconds = std::clamp(tool().getIntervalTimeForStart(gameTime), 0, longestPlay);
    KestroFile::getInstance()->addGameTotalTimeSec(seconds);
    KestroUserData::getInstance()->addCurPlayGameTimeSec(seconds);
}

// The ad configuration comes scrambled, with parameters of the server in it.
void takeServerConfig(const std::string& reply) {
    std::string problem;
    const Json data = Json::parse(reply, problem)["data"];
    const Json config = Json::parse(tool().decrypt(data["adJson"].string_value()), problem);
    if (!problem.empty()) return;
    if (config.object_items().contains("ad")) {
        const std::string text = config.dump();
        KestroServerConfig::getInstance()->setServerConfig(text);
        KestroServerConfig::getInstance()->updateJsonParameters(text);
    }
    if (data.object_items().contains("adVersion")) {
        KestroFile::getInstance()->setServerConfigAdVersion(string2Int(data["adVersion"].string_value()));
    }
}

// The first launch is noted by the getters.
void countLaunch() {
    KestroFile* const file = KestroFile::getInstance();
    file->getFirstLaunchMin();
    file->getFirstLaunchSec();
    file->getFirstVersionCode();
    file->addLoginGameNum();
    KestroUserData::getInstance()->setCurLoginGameTimeSec(tool().getCurTimeSec());
}

void startTiktok() {
    const KestroAppConfig& config = *KestroAppConfig::getInstance();
    if (!config.isInitSDK("tiktok")) return;
    KestroPlatform::getInstance()->initTiktokSDK(config.getTiktokAppId(), config.getTiktokTTAppId());
}

}  // namespace

KestroSdk* KestroSdk::getInstance() {
    static KestroSdk only;
    return &only;
}

void KestroSdk::init(KestroDelegate* game, int levelType, int userGroup) {
    const std::set<int> groups = KestroAppConfig::getInstance()->getAdTestGroup();
    _init(game, levelType, userGroup, tool().getABTestRandomValue("DXQ_Evolution_AdTest", groups));
}

// Each part of the SDK may rely on those started before it.
void KestroSdk::_init(KestroDelegate* game, int levelType, int userGroup, int testValue) {
    delegate = game;
    group = userGroup;
    adTestValue = testValue;
    backgrounded = false;
    engine::CallNativeHandlers::installed().nativeKestroInterstitialAdCallback =
        [this](const std::string& position) {
            if (delegate) delegate->kestroInterstitialAdCallback(position);
        };

    KestroTime::getInstance()->calibrateTime();
    zubgoogle::ZubGoogleRemoteConfig::getInstance();
    KestroServerConfig::getInstance()->init(testValue);
    KestroPlatform::getInstance()->setGameLaunchFinished();
    KestroLanguage::getInstance();
    countLaunch();
    GameTimeDataMonitor::getInstance();
    KestroPlatform::getInstance()->setReturnLevelType(levelType);
    tool().setStartTime(gameTime);
    tool().setStartTime(launchTime);
    requestConfigDataFromServer();
    startTiktok();
    kestro::ZubMusic::getInstance()->onGameLaunch();
}

void KestroSdk::requestDeviceId() {
    if (KestroFile::getInstance()->getDeviceId().empty()) KestroPlatform::getInstance()->requestDeviceId();
}

void KestroSdk::applicationDidEnterBackground() {
    ServerSendController::getInstance()->resetAllOnPause();
    addPlayTime();
    GameTimeDataMonitor::getInstance()->onApplicationPause();
    backgrounded = true;
}

void KestroSdk::applicationWillEnterForeground() {
    backgrounded = false;
    GameTimeDataMonitor::getInstance()->onApplicationResume();
    tool().setStartTime(gameTime);
}

void KestroSdk::applicationDidBecomeActive() {
    kestro::ZubMusic::getInstance()->onAppBecomeActive();
}

void KestroSdk::levelStart(int level) {
    tool().setStartTime(levelTime);
    KestroFile::getInstance()->addPlayNumForLevel(level);
    GameTimeDataMonitor::getInstance()->onLeverStartOrEnd();
}

void KestroSdk::levelEnd(int /*level*/, int /*gameState*/) {
    KestroFile::getInstance()->addLevelTotalTimeSec(tool().getIntervalTimeForStart(levelTime));
    addPlayTime();
    GameTimeDataMonitor::getInstance()->onLeverStartOrEnd();
    tool().setStartTime(gameTime);
}

void KestroSdk::levelShootStart() {
    tool().setStartTimeMsec(shotTime);
    GameTimeDataMonitor::getInstance()->onLeverStartOrEnd();
}

void KestroSdk::levelShootEnd() {
    GameTimeDataMonitor::getInstance()->onLeverStartOrEnd();
}

void KestroSdk::setLogMode(bool on) {
    tool().SetLogMode(on);
    KestroPlatform::getInstance()->setLogMode(on);
    if (!on) kestro::LogManager::getInstance()->setAllLogMode(errorsOnly, "");
}

bool KestroSdk::isLogMode() const {
    return tool().IsLogMode();
}

void KestroSdk::requestConfigDataFromServer() {
    const KestroPlatform& platform = *KestroPlatform::getInstance();
    KestroFile& file = *KestroFile::getInstance();
    const std::string request =
        engine::format(R"({"sdkVersion":"%d","appVersion":"%d","adVersion":"%d","packname":"%s","uid":"%s"})",
                       sdkVersion, platform.getAppVersion(), file.getServerConfigAdVersion(),
                       platform.getPackageName().c_str(), file.getRandomUUID().c_str());
    KestroNet::getInstance()->sendHttp(serverConfigReport, UrlEncodeHelper::url_encode(request),
                                       takeServerConfig, 1, 5);
}
