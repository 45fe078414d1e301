/*
 * Passes each question about the player, the app or the device to the part that knows the answer,
 * so callers need only one object. What is remembered about the player comes from `kept()`, what
 * describes the device and the installed app from `platform()`, and the language from `tool()`. No
 * result is cached here.
 */
#include "sdk/core/KestroUserData.h"

#include "sdk/core/Parts.h"

KestroUserData* KestroUserData::getInstance() {
    // Never deleted, so the pointer stays valid even while other static objects are destroyed at
    // exit.
    static auto* const only = new KestroUserData;
    return only;
}

int KestroUserData::getPlayNumForLevel(int level) const {
    return kept().getPlayNumForLevel(level);
}

int KestroUserData::getCurLevel() const {
    return kept().getCurLevel();
}

// Can be const because the level goes to `kept()` and no field of this object changes.
void KestroUserData::setCurLevel(int level) const {
    kept().setCurLevel(level);
}

int KestroUserData::getMaxLevel() const {
    return kept().getMaxLevel();
}

int KestroUserData::getLevelTotalTimeSec() const {
    return kept().getLevelTotalTimeSec();
}

int KestroUserData::getLoginGameNum() const {
    return kept().getLoginGameNum();
}

int KestroUserData::getFirstLaunchSec() const {
    return kept().getFirstLaunchSec();
}

int KestroUserData::getGameTotalTimeSec() const {
    return kept().getGameTotalTimeSec();
}

int KestroUserData::getAdShowForDay(int day) const {
    return kept().getAdShowForDay(day);
}

std::string KestroUserData::getRandomUUID() const {
    return kept().getRandomUUID();
}

int KestroUserData::getAppVersion() const {
    return platform().getAppVersion();
}

// Read from `kept()`, unlike `getAppVersion`, so the two differ after an update: with 12 stored
// and 13 installed, `getIsFirstInstallVersion` returns false.
int KestroUserData::getFirstAppVersion() const {
    return kept().getFirstVersionCode();
}

std::string KestroUserData::getDeviceName() const {
    return platform().getDeviceName();
}

std::string KestroUserData::getDeviceResolution() const {
    return platform().getDeviceResolution();
}

std::string KestroUserData::getAndroidVersion() const {
    return platform().getAndroidVersion();
}

int KestroUserData::getAndroidAPIVersion() const {
    return platform().getAndroidAPIVersion();
}

std::string KestroUserData::getCountryCode() const {
    return platform().getCountryCode();
}

std::string KestroUserData::getCurrentLanguageCode() const {
    return tool().getCurrentLanguageCode();
}
