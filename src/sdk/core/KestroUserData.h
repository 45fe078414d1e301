#pragma once

#include <string>

// Tells the game and the SDK about the player, the app and the device. Main thread only. Times are in
// seconds.
class KestroUserData {
public:
    static KestroUserData* getInstance();

    // ---- Levels.

    int getPlayNumForLevel(int level) const;
    // Returns when the player entered the present level, in seconds since 1970; -1 between levels.
    int getCurEnterLevelTimeSec() const { return enterLevelTime; }
    void setCurEnterLevelTimeSec(int time) { enterLevelTime = time; }
    int getCurLevel() const;
    void setCurLevel(int level) const;
    void setCurLevelLeave() const {}
    int getMaxLevel() const;
    int getLevelTotalTimeSec() const;

    // ---- The present run of the game.

    int getCurPlayGameTimeSec() const { return playTime; }
    void addCurPlayGameTimeSec(int seconds) { playTime += seconds; }
    // Returns when the SDK started in this run, in seconds since 1970; -1 before.
    int getCurLoginGameTimeSec() const { return loginTime; }
    void setCurLoginGameTimeSec(int time) { loginTime = time; }

    // ---- All runs of the game together.

    int getLoginGameNum() const;
    int getFirstLaunchSec() const;  // seconds since 1970
    int getGameTotalTimeSec() const;
    int getAdShowForDay(int day) const;
    std::string getRandomUUID() const;

    // ---- The app and the device.

    int getAppVersion() const;       // version code
    int getFirstAppVersion() const;  // version code of the first version installed
    bool getIsFirstInstallVersion() const { return getAppVersion() == getFirstAppVersion(); }
    std::string getDeviceName() const;
    std::string getDeviceResolution() const;
    std::string getAndroidVersion() const;
    int getAndroidAPIVersion() const;
    std::string getCountryCode() const;
    std::string getCurrentLanguageCode() const;

private:
    KestroUserData() = default;

    int loginTime = -1;
    int enterLevelTime = -1;
    int playTime = 0;
};
