/*
 * Keeps values for later runs through platform(), under fixed keys or keys built from a level, a
 * day or a name. Most single numbers go through Number, which answers from memory after the first
 * read and writes each change through at once. Values for a level or a day go straight to
 * platform(), except that play counts are also held in a map. The ad lists are encrypted on the
 * way in and decrypted on the way out, and the crash count goes to store(). Keys are the only link
 * to the data of earlier runs, so a renamed key loses its value.
 */
#include "sdk/core/KestroFile.h"

#include <algorithm>

#include "_Lib/StoredNumbers.h"
#include "json11/json11.hpp"
#include "json11/parseOrNull.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace {

constexpr char crashTimesKey[] = "QXCrashTimes";

// ---- Keys of values that belong to a day, a level or the like.

std::string adShowKey(int day) {
    return "AdDayShowNum" + std::to_string(day);
}
// The level comes first: levelKey(7, "levelFailNum") gives "7levelFailNum".
std::string levelKey(int level, const char* what) {
    return std::to_string(level) + what;
}
std::string firstLevelKey(int levelType, int level, int eventType) {
    return std::to_string(levelType) + std::to_string(level) + std::to_string(eventType);
}
std::string playsKey(int level) {
    return "PlayNumForLevel:" + std::to_string(level);
}
// In version 120 the key is "KestroServerConfig120". After an app update getServerConfig()
// therefore finds no text until the new version has stored one.
std::string serverConfigKey() {
    return "KestroServerConfig" + std::to_string(platform().getAppVersion());
}
std::string adDataKey(const std::string& placement) {
    return placement + "KestroAdDataArrayString";
}

void increase(const std::string& key) {
    platform().setIntForKey(key, storedCount(platform().getIntForKey(key, 0)) + 1);
}

}  // namespace

// Since -1 stands for "not read yet", a number that really is -1 is read again at every call. This
// concerns the numbers whose `absent` is -1, such as `euCountry`: until a state is stored, each
// call looks again. An `absent` of 0 or -2 is remembered after the first read.
int KestroFile::Number::get() {
    if (value == -1) value = platform().getIntForKey(key, absent);
    return value;
}

void KestroFile::Number::set(int newValue) {
    value = newValue;
    platform().setIntForKey(key, newValue);
}

void KestroFile::Number::add(int amount) {
    set(storedCount(get()) + amount);
}

KestroFile* KestroFile::getInstance() {
    static auto* const only = [] {
        // The handler is in place only after the first getInstance(). It calls getInstance()
        // itself, so it must not run until this initialisation has ended.
        engine::CallNativeHandlers::current().nativeIsKestroHasDeviceId = [] {
            return !getInstance()->getDeviceId().empty();
        };
        return new KestroFile;
    }();
    return only;
}

// Tries memory, then storage, and makes a new text only if both are empty. Storing it at once
// gives later runs the same one.
std::string KestroFile::getRandomUUID() {
    if (randomUuid.empty()) randomUuid = platform().getStringForKey("RandomUUID");
    if (randomUuid.empty()) {
        randomUuid = tool().randomString(50);
        platform().setStringForKey("RandomUUID", randomUuid);
    }
    return randomUuid;
}

void KestroFile::setDeviceId(const std::string& id) {
    deviceId = id;
    platform().setStringForKey("UserDeviceId", id);
}

std::string KestroFile::getDeviceId() {
    // While the id is empty, each call looks in storage again, so an id that is stored later is
    // still found.
    if (deviceId.empty()) deviceId = platform().getStringForKey("UserDeviceId");
    return deviceId;
}

// In the first run get() reads 0, storage changes to 1 and `value` stays 0, so further calls
// return true at the first line. In the next run get() reads 1, and the answer is false.
bool KestroFile::isFirstLaunchGame() {
    if (newUser.value != -1) return newUser.value == 0;
    if (newUser.get() != 0) return false;
    // Changes only the stored number, not `newUser`, so that this run counts as the first one until it ends.
    platform().setIntForKey(newUser.key, 1);
    return true;
}

// A number of 0 or less counts as missing and is replaced by the current time. After that `value`
// can be read directly, because get() or set() has filled it. getFirstLaunchSec() works the same
// way with a key of its own, so each keeps the time of its own first call.
int KestroFile::getFirstLaunchMin() {
    if (firstLaunchMin.get() <= 0) saveCurTimeToFirstLaunchMin();
    return firstLaunchMin.value;
}

void KestroFile::saveCurTimeToFirstLaunchMin() {
    setFirstLaunchMin(tool().getCurTimeSec() / 60);
}

void KestroFile::setFirstLaunchMin(int minutes) {
    firstLaunchMin.set(minutes);
}

int KestroFile::getFirstLaunchSec() {
    if (firstLaunchSec.get() <= 0) saveCurTimeToFirstLaunchSec();
    return firstLaunchSec.value;
}

void KestroFile::saveCurTimeToFirstLaunchSec() {
    setFirstLaunchSec(tool().getCurTimeSec());
}

void KestroFile::setFirstLaunchSec(int seconds) {
    firstLaunchSec.set(seconds);
}

// Here 0 means missing, so the version in which this is first called is the one that is kept.
int KestroFile::getFirstVersionCode() {
    if (firstVersionCode.get() == 0) saveFirstVersionCode();
    return firstVersionCode.value;
}

void KestroFile::saveFirstVersionCode() {
    firstVersionCode.set(platform().getAppVersion());
}

int64_t KestroFile::getFirstInstallTime() const {
    return platform().getInstallTime();
}

void KestroFile::setServerConfig(const std::string& text) {
    platform().setStringForKey(serverConfigKey(), text);
}

std::string KestroFile::getServerConfig() const {
    return platform().getStringForKey(serverConfigKey());
}

void KestroFile::setServerConfigAdVersion(int version) {
    platform().setIntForKey("KestroServerConfigAdVersion", version);
}

int KestroFile::getServerConfigAdVersion() const {
    return platform().getIntForKey("KestroServerConfigAdVersion", 0);
}

std::string KestroFile::getAdPackageSet() const {
    return tool().decrypt(platform().getStringForKey("KestroAdPackageSet"));
}

void KestroFile::setAdPackageSet(const std::string& jsonText) {
    platform().setStringForKey("KestroAdPackageSet", tool().encrypt(jsonText));
}

void KestroFile::addAdPackage(const std::string& name) {
    // json11 gives an empty array for a value that is not an array, so such a stored text is
    // replaced by a list with just this name. `packages` is a copy, which is why the whole list is
    // written back below.
    Json::array packages = json11::parseOrNull(getAdPackageSet()).array_items();
    const auto isSame = [&](const Json& known) { return known.string_value() == name; };
    if (std::any_of(packages.begin(), packages.end(), isSame)) return;
    packages.push_back(name);
    setAdPackageSet(Json(packages).dump());
}

void KestroFile::setAdDataArrayString(const std::string& placement, const std::string& jsonText) {
    platform().setStringForKey(adDataKey(placement), tool().encrypt(jsonText));
}

std::string KestroFile::getAdDataArrayString(const std::string& placement) const {
    return tool().decrypt(platform().getStringForKey(adDataKey(placement)));
}

void KestroFile::setAdShowForDay(int day, int count) {
    platform().setIntForKey(adShowKey(day), count);
}

int KestroFile::getAdShowForDay(int day) const {
    return storedCount(platform().getIntForKey(adShowKey(day), 0));
}

void KestroFile::setLastSendAdShowDay(int day) {
    lastAdShowDay.set(day);
}

int KestroFile::getLastSendAdShowDay() {
    return lastAdShowDay.get();
}

void KestroFile::setAdVipUserSend() {
    adVipUserSent = true;
    platform().setBoolForKey("isAdVipUserSend", true);
}

// Remembers only true. While the flag is false, each call asks storage again.
bool KestroFile::getAdVipUserSend() {
    if (!adVipUserSent) adVipUserSent = platform().getBoolForKey("isAdVipUserSend");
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

// The total and the counts for admob and facebook are separate numbers. This one does not raise
// the total, so a caller that wants both must count both.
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
    return platform().getIntForKey(levelKey(level, "levelFailNum"), 0);
}

void KestroFile::addLevelQuitNum(int level) {
    increase(levelKey(level, "levelQuitNum"));
}

int KestroFile::getLevelQuitNum(int level) const {
    return platform().getIntForKey(levelKey(level, "levelQuitNum"), 0);
}

void KestroFile::setLevelAdClick(int level, int count) {
    platform().setIntForKey(levelKey(level, "LevelAdClick"), count);
}

int KestroFile::getLevelAdClick(int level) const {
    return platform().getIntForKey(levelKey(level, "LevelAdClick"), 0);
}

void KestroFile::setLevelAdClickSendFinished(int level) {
    platform().setIntForKey(levelKey(level, "IsLevelAdClickSend"), 1);
}

int KestroFile::getLevelAdClickSend(int level) const {
    return platform().getIntForKey(levelKey(level, "IsLevelAdClickSend"), 0);
}

// getFirstLevelState() only compares with 0, so any other number would have the same effect as 99.
void KestroFile::setFirstLevelState(int levelType, int level, int eventType) {
    platform().setIntForKey(firstLevelKey(levelType, level, eventType), 99);
}

bool KestroFile::getFirstLevelState(int levelType, int level, int eventType) const {
    return platform().getIntForKey(firstLevelKey(levelType, level, eventType), 0) == 0;
}

// With nothing stored the highest level is 0, so a level of 0 or less is not stored. After 5,
// calls with 3 or -2 leave 5.
void KestroFile::setMaxLevel(int level) {
    if (level > maxLevel.get()) maxLevel.set(level);
}

int KestroFile::getMaxLevel() {
    return storedCount(maxLevel.get());
}

void KestroFile::setCurLevel(int level) {
    currentLevel.set(level);
}

int KestroFile::getCurLevel() {
    return currentLevel.get();
}

void KestroFile::addPlayNumForLevel(int level) {
    // getPlayNumForLevel() loads the count of earlier runs first. Starting from the map alone
    // would overwrite it.
    const int plays = storedCount(getPlayNumForLevel(level)) + 1;
    playsByLevel[level] = plays;
    platform().setIntForKey(playsKey(level), plays);
}

int KestroFile::getPlayNumForLevel(int level) {
    // The map creates a 0 for a level that is new to it, and 0 also means "not read yet". A level
    // without plays is therefore looked up at every call, and one with plays only once. `plays` is
    // a reference, so the number read lands in the map.
    int& plays = playsByLevel[level];
    if (plays == 0) plays = platform().getIntForKey(playsKey(level), 0);
    return plays;
}

void KestroFile::addLoginGameNum() {
    logins.add(1);
}

int KestroFile::getLoginGameNum() {
    return logins.get();
}

// Expects the seconds to add, not a new total: calls with 60 and 30 add 90.
void KestroFile::addGameTotalTimeSec(int seconds) {
    gameTotalTimeSec.add(seconds);
}

int KestroFile::getGameTotalTimeSec() {
    return storedCount(gameTotalTimeSec.get());
}

void KestroFile::addLevelTotalTimeSec(int seconds) {
    levelTotalTimeSec.add(seconds);
}

int KestroFile::getLevelTotalTimeSec() {
    return levelTotalTimeSec.get();
}

void KestroFile::setSendScreenRecordFinished(int level) {
    platform().setBoolForKey(levelKey(level, "SendScreenRecordFinished"), true);
}

bool KestroFile::isSendScreenRecordFinished(int level) const {
    return platform().getBoolForKey(levelKey(level, "SendScreenRecordFinished"));
}

void KestroFile::setDeviceInfoSendFinish_levelStatistics(bool /*finished*/) {
    levelDeviceInfoSent.set(1);
}

bool KestroFile::isDeviceInfoSendFinished_levelStatistics() {
    return levelDeviceInfoSent.get() != 0;
}

// Stores true as 1 and false as 0. The undecided state -1 comes from a missing key, and this
// method cannot bring it back.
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

// Stores false as well, so that isDeviceInfoSendFinished(), which asks storage again while the
// flag is false, does not find an old 1 there.
void KestroFile::setDeviceInfoSendFinish(bool finished) {
    deviceInfoSent = finished;
    platform().setIntForKey("UserBehaviorIsDeviceInfoSendFinished", finished);
}

bool KestroFile::isDeviceInfoSendFinished() {
    if (!deviceInfoSent) {
        deviceInfoSent = platform().getIntForKey("UserBehaviorIsDeviceInfoSendFinished", 0) == 1;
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
    return platform().getStringForKey("returnCountry");
}

// Flushes at once, because a crash may end the process before a later save. The count is not kept
// in a member, so getCrashTimes() asks store() each time.
void KestroFile::addCrashRecord() {
    store().setInt(crashTimesKey, storedCount(getCrashTimes()) + 1);
    store().flush();
}

int KestroFile::getCrashTimes() const {
    return store().getInt(crashTimesKey);
}
