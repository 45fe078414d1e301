#include "sdk/core/KestroFile.h"

#include <algorithm>

#include "engine/files/UserStore.h"
#include "json11/json11.hpp"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroTool.h"

using engine::UserStore;
using json11::Json;

namespace {

constexpr char crashTimesKey[] = "QXCrashTimes";

KestroPlatform& store() {
    return *KestroPlatform::getInstance();
}

// Keys of single levels, days and the like.
std::string adShowKey(int day) {
    return "AdDayShowNum" + std::to_string(day);
}
std::string levelKey(int level, const char* what) {
    return std::to_string(level) + what;
}
std::string firstLevelKey(int levelType, int level, int eventType) {
    return std::to_string(levelType) + std::to_string(level) + std::to_string(eventType);
}
std::string playsKey(int level) {
    return "PlayNumForLevel:" + std::to_string(level);
}
std::string serverConfigKey() {
    return "KestroServerConfig" + std::to_string(store().getAppVersion());
}
std::string adDataKey(const std::string& placement) {
    return placement + "KestroAdDataArrayString";
}

void increase(const std::string& key) {
    store().setIntForKey(key, store().getIntForKey(key, 0) + 1);
}

}  // namespace

int KestroFile::Number::get() {
    if (value == -1) value = store().getIntForKey(key, absent);
    return value;
}

void KestroFile::Number::set(int newValue) {
    value = newValue;
    store().setIntForKey(key, newValue);
}

void KestroFile::Number::add(int amount) {
    set(get() + amount);
}

KestroFile* KestroFile::getInstance() {
    static auto* const only = [] {
        engine::CallNativeHandlers::installed().nativeIsKestroHasDeviceId = [] {
            return !getInstance()->getDeviceId().empty();
        };
        return new KestroFile;
    }();
    return only;
}

std::string KestroFile::getRandomUUID() {
    if (randomUuid.empty()) randomUuid = store().getStringForKey("RandomUUID");
    if (randomUuid.empty()) {
        randomUuid = KestroTool::getInstance()->randomString(50);
        store().setStringForKey("RandomUUID", randomUuid);
    }
    return randomUuid;
}

void KestroFile::setDeviceId(const std::string& id) {
    deviceId = id;
    store().setStringForKey("UserDeviceId", id);
}

std::string KestroFile::getDeviceId() {
    if (deviceId.empty()) deviceId = store().getStringForKey("UserDeviceId");
    return deviceId;
}

bool KestroFile::isFirstLaunchGame() {
    if (newUser.value != -1) return newUser.value == 0;
    if (newUser.get() != 0) return false;
    // Only the store learns that there was a first run: this one stays the first until it ends.
    store().setIntForKey(newUser.key, 1);
    return true;
}

int KestroFile::getFirstLaunchMin() {
    if (firstLaunchMin.get() == 0) saveCurTimeToFirstLaunchMin();
    return firstLaunchMin.value;
}

void KestroFile::saveCurTimeToFirstLaunchMin() {
    setFirstLaunchMin(KestroTool::getInstance()->getCurTimeSec() / 60);
}

void KestroFile::setFirstLaunchMin(int minutes) {
    firstLaunchMin.set(minutes);
}

int KestroFile::getFirstLaunchSec() {
    if (firstLaunchSec.get() == 0) saveCurTimeToFirstLaunchSec();
    return firstLaunchSec.value;
}

void KestroFile::saveCurTimeToFirstLaunchSec() {
    setFirstLaunchSec(KestroTool::getInstance()->getCurTimeSec());
}

void KestroFile::setFirstLaunchSec(int seconds) {
    firstLaunchSec.set(seconds);
}

int KestroFile::getFirstVersionCode() {
    if (firstVersionCode.get() == 0) saveFirstVersionCode();
    return firstVersionCode.value;
}

void KestroFile::saveFirstVersionCode() {
    firstVersionCode.set(store().getAppVersion());
}

int64_t KestroFile::getFirstInstallTime() const {
    return store().getInstallTime();
}

void KestroFile::setServerConfig(const std::string& text) {
    store().setStringForKey(serverConfigKey(), text);
}

std::string KestroFile::getServerConfig() const {
    return store().getStringForKey(serverConfigKey());
}

void KestroFile::setServerConfigAdVersion(int version) {
    store().setIntForKey("KestroServerConfigAdVersion", version);
}

int KestroFile::getServerConfigAdVersion() const {
    return store().getIntForKey("KestroServerConfigAdVersion", 0);
}

std::string KestroFile::getAdPackageSet() const {
    return KestroTool::getInstance()->decrypt(store().getStringForKey("KestroAdPackageSet"));
}

void KestroFile::setAdPackageSet(const std::string& jsonText) {
    store().setStringForKey("KestroAdPackageSet", KestroTool::getInstance()->encrypt(jsonText));
}

void KestroFile::addAdPackage(const std::string& name) {
    std::string problem;
    Json::array packages = Json::parse(getAdPackageSet(), problem).array_items();
    const auto isSame = [&](const Json& known) { return known.string_value() == name; };
    if (std::any_of(packages.begin(), packages.end(), isSame)) return;
    packages.push_back(name);
    setAdPackageSet(Json(packages).dump());
}

void KestroFile::setAdDataArrayString(const std::string& placement, const std::string& jsonText) {
    store().setStringForKey(adDataKey(placement), KestroTool::getInstance()->encrypt(jsonText));
}

std::string KestroFile::getAdDataArrayString(const std::string& placement) const {
    return KestroTool::getInstance()->decrypt(store().getStringForKey(adDataKey(placement)));
}

void KestroFile::setAdShowForDay(int day, int count) {
    store().setIntForKey(adShowKey(day), count);
}

int KestroFile::getAdShowForDay(int day) const {
    return store().getIntForKey(adShowKey(day), 0);
}

void KestroFile::setLastSendAdShowDay(int day) {
    lastAdShowDay.set(day);
}

int KestroFile::getLastSendAdShowDay() {
    return lastAdShowDay.get();
}

void KestroFile::setAdVipUserSend() {
    adVipUserSent = true;
    store().setBoolForKey("isAdVipUserSend", true);
}

bool KestroFile::getAdVipUserSend() {
    if (!adVipUserSent) adVipUserSent = store().getBoolForKey("isAdVipUserSend");
    return adVipUserSent;
}

void KestroFile::addTotalAdShowNum() {
    adsShown.add(1);
}

int KestroFile::getTotalAdShowNum() {
    return adsShown.get();
}

void KestroFile::addTotalInterstitialAdClickNum() {
    interstitialClicks.add(1);
}

int KestroFile::getTotalInterstitialAdClickNum() {
    return interstitialClicks.get();
}

void KestroFile::addTotalInterstitialAdClickNum_admob() {
    interstitialClicksAdmob.add(1);
}

int KestroFile::getTotalInterstitialAdClickNum_admob() {
    return interstitialClicksAdmob.get();
}

void KestroFile::addTotalInterstitialAdClickNum_facebook() {
    interstitialClicksFacebook.add(1);
}

int KestroFile::getTotalInterstitialAdClickNum_facebook() {
    return interstitialClicksFacebook.get();
}

void KestroFile::addTotalInterstitialAdValidClickNum() {
    validClicks.add(1);
}

int KestroFile::getTotalInterstitialAdValidClickNum() {
    return validClicks.get();
}

void KestroFile::addTotalInterstitialAdValidClickNum_admob() {
    validClicksAdmob.add(1);
}

int KestroFile::getTotalInterstitialAdValidClickNum_admob() {
    return validClicksAdmob.get();
}

void KestroFile::addTotalInterstitialAdValidClickNum_facebook() {
    validClicksFacebook.add(1);
}

int KestroFile::getTotalInterstitialAdValidClickNum_facebook() {
    return validClicksFacebook.get();
}

void KestroFile::addTotalBannerAdClickNum() {
    bannerClicks.add(1);
}

int KestroFile::getTotalBannerAdClickNum() {
    return bannerClicks.get();
}

void KestroFile::aLSN() {
    levelStarts.add(1);
}

int KestroFile::gLSN() {
    return levelStarts.get();
}

void KestroFile::aLFN() {
    levelFinishes.add(1);
}

int KestroFile::gLFN() {
    return levelFinishes.get();
}

void KestroFile::aASSN() {
    adsWanted.add(1);
}

int KestroFile::gASSN() {
    return adsWanted.get();
}

void KestroFile::addLevelFailNum(int level) {
    increase(levelKey(level, "levelFailNum"));
}

int KestroFile::getLevelFailNum(int level) const {
    return store().getIntForKey(levelKey(level, "levelFailNum"), 0);
}

void KestroFile::addLevelQuitNum(int level) {
    increase(levelKey(level, "levelQuitNum"));
}

int KestroFile::getLevelQuitNum(int level) const {
    return store().getIntForKey(levelKey(level, "levelQuitNum"), 0);
}

void KestroFile::setLevelAdClick(int level, int count) {
    store().setIntForKey(levelKey(level, "LevelAdClick"), count);
}

int KestroFile::getLevelAdClick(int level) const {
    return store().getIntForKey(levelKey(level, "LevelAdClick"), 0);
}

void KestroFile::setLevelAdClickSendFinished(int level) {
    store().setIntForKey(levelKey(level, "IsLevelAdClickSend"), 1);
}

int KestroFile::getLevelAdClickSend(int level) const {
    return store().getIntForKey(levelKey(level, "IsLevelAdClickSend"), 0);
}

void KestroFile::setFirstLevelState(int levelType, int level, int eventType) {
    store().setIntForKey(firstLevelKey(levelType, level, eventType), 99);
}

bool KestroFile::getFirstLevelState(int levelType, int level, int eventType) const {
    return store().getIntForKey(firstLevelKey(levelType, level, eventType), 0) == 0;
}

void KestroFile::setMaxLevel(int level) {
    if (level > maxLevel.get()) maxLevel.set(level);
}

int KestroFile::getMaxLevel() {
    return maxLevel.get();
}

void KestroFile::setCurLevel(int level) {
    currentLevel.set(level);
}

int KestroFile::getCurLevel() {
    return currentLevel.get();
}

void KestroFile::addPlayNumForLevel(int level) {
    const int plays = getPlayNumForLevel(level) + 1;
    playsByLevel[level] = plays;
    store().setIntForKey(playsKey(level), plays);
}

int KestroFile::getPlayNumForLevel(int level) {
    int& plays = playsByLevel[level];
    if (plays == 0) plays = store().getIntForKey(playsKey(level), 0);
    return plays;
}

void KestroFile::addLoginGameNum() {
    logins.add(1);
}

int KestroFile::getLoginGameNum() {
    return logins.get();
}

void KestroFile::addGameTotalTimeSec(int seconds) {
    gameTotalTimeSec.add(seconds);
}

int KestroFile::getGameTotalTimeSec() {
    return gameTotalTimeSec.get();
}

void KestroFile::addLevelTotalTimeSec(int seconds) {
    levelTotalTimeSec.add(seconds);
}

int KestroFile::getLevelTotalTimeSec() {
    return levelTotalTimeSec.get();
}

void KestroFile::setSendScreenRecordFinished(int level) {
    store().setBoolForKey(levelKey(level, "SendScreenRecordFinished"), true);
}

bool KestroFile::isSendScreenRecordFinished(int level) const {
    return store().getBoolForKey(levelKey(level, "SendScreenRecordFinished"));
}

void KestroFile::setDeviceInfoSendFinish_levelStatistics(bool /*finished*/) {
    levelDeviceInfoSent.set(1);
}

bool KestroFile::isDeviceInfoSendFinished_levelStatistics() {
    return levelDeviceInfoSent.get() != 0;
}

void KestroFile::setLevelStatisticsUser(bool takesPart) {
    levelStatisticsUser.set(takesPart);
}

int KestroFile::getLevelStatisticsUserState() {
    return levelStatisticsUser.get();
}

void KestroFile::setGTStatisticsUser(bool takesPart) {
    gtStatisticsUser.set(takesPart);
}

int KestroFile::getGTStatisticsUserState() {
    return gtStatisticsUser.get();
}

void KestroFile::setGT2StatisticsUser(bool takesPart) {
    gt2StatisticsUser.set(takesPart);
}

int KestroFile::getGT2StatisticsUserState() {
    return gt2StatisticsUser.get();
}

void KestroFile::setDeviceInfoSendFinish(bool finished) {
    deviceInfoSent = finished;
    store().setIntForKey("UserBehaviorIsDeviceInfoSendFinished", finished);
}

bool KestroFile::isDeviceInfoSendFinished() {
    if (!deviceInfoSent) {
        deviceInfoSent = store().getIntForKey("UserBehaviorIsDeviceInfoSendFinished", 0) == 1;
    }
    return deviceInfoSent;
}

void KestroFile::setIs2DayLoginUser(int value) {
    secondDayLogin.set(value);
}

int KestroFile::getIs2DayLoginUser() {
    return secondDayLogin.get();
}

void KestroFile::setIsEUCountryState(int value) {
    euCountry.set(value);
}

int KestroFile::getIsEUCountryState() {
    return euCountry.get();
}

std::string KestroFile::getIpCountryCode() const {
    return store().getStringForKey("returnCountry");
}

void KestroFile::addCrashRecord() {
    UserStore* const settings = UserStore::getInstance();
    settings->setInt(crashTimesKey, getCrashTimes() + 1);
    settings->flush();
}

int KestroFile::getCrashTimes() const {
    return UserStore::getInstance()->getInt(crashTimesKey);
}
