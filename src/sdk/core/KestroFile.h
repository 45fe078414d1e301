#pragma once

#include <cstdint>
#include <map>
#include <string>

// The SDK's identifiers, counters and flags, which the Java side stores for later runs. An object reads most
// values only once and then remembers them. Main thread only.
class KestroFile {
public:
    static KestroFile* getInstance();

    // ---- Identifiers, and the first launch.

    std::string getRandomUUID();  // identifies this installation; made at random on the first run
    void setDeviceId(const std::string& id);
    std::string getDeviceId();  // the device's id; empty until the Java side has delivered it
    bool isFirstLaunchGame();   // true during the whole first run
    int getFirstLaunchMin();    // minutes since 1970
    void saveCurTimeToFirstLaunchMin();
    void setFirstLaunchMin(int minutes);
    int getFirstLaunchSec();  // seconds since 1970
    void saveCurTimeToFirstLaunchSec();
    void setFirstLaunchSec(int seconds);
    int getFirstVersionCode();
    void saveFirstVersionCode();
    int64_t getFirstInstallTime() const;  // seconds since 1970, as the phone tells it

    // ---- The ad configuration that the server has sent. Each version of the app stores a text of its own.

    void setServerConfig(const std::string& text);
    std::string getServerConfig() const;
    void setServerConfigAdVersion(int version);
    int getServerConfigAdVersion() const;

    // ---- House ads, as JSON texts: one list of the apps that they advertise, and a list of ads for each
    // placement.

    std::string getAdPackageSet() const;
    void setAdPackageSet(const std::string& jsonText);
    void addAdPackage(const std::string& name);
    void setAdDataArrayString(const std::string& placement, const std::string& jsonText);
    std::string getAdDataArrayString(const std::string& placement) const;

    // ---- Numbers of ads that were shown and clicked.

    void setAdShowForDay(int day, int count);
    int getAdShowForDay(int day) const;
    void setLastSendAdShowDay(int day);
    int getLastSendAdShowDay();
    void setAdVipUserSend();
    bool getAdVipUserSend();
    void addTotalAdShowNum();
    int getTotalAdShowNum();
    void addTotalInterstitialAdClickNum();
    int getTotalInterstitialAdClickNum();
    void addTotalInterstitialAdClickNum_admob();
    int getTotalInterstitialAdClickNum_admob();
    void addTotalInterstitialAdClickNum_facebook();
    int getTotalInterstitialAdClickNum_facebook();
    void addTotalInterstitialAdValidClickNum();
    int getTotalInterstitialAdValidClickNum();
    void addTotalInterstitialAdValidClickNum_admob();
    int getTotalInterstitialAdValidClickNum_admob();
    void addTotalInterstitialAdValidClickNum_facebook();
    int getTotalInterstitialAdValidClickNum_facebook();
    void addTotalBannerAdClickNum();
    int getTotalBannerAdClickNum();

    void aLSN();  // counts a level that was started
    int gLSN();
    void aLFN();  // counts a level that was finished
    int gLFN();
    void aASSN();  // counts an ad that was due, shown or not
    int gASSN();

    // ---- Levels.

    void addLevelFailNum(int level);
    int getLevelFailNum(int level) const;
    void addLevelQuitNum(int level);
    int getLevelQuitNum(int level) const;
    void setLevelAdClick(int level, int count);
    int getLevelAdClick(int level) const;
    void setLevelAdClickSendFinished(int level);
    int getLevelAdClickSend(int level) const;
    void setFirstLevelState(int levelType, int level, int eventType);
    // Returns true until `setFirstLevelState` is called for this level and this type of event.
    bool getFirstLevelState(int levelType, int level, int eventType) const;
    void setMaxLevel(int level);  // stores the level if it is the highest so far
    // Returns the number of the latest classic game, or of the next game once the latest has ended or was
    // left. Levels of journeys are reported with numbers below 0, so they do not count.
    int getMaxLevel();
    void setCurLevel(int level);
    int getCurLevel();
    void addPlayNumForLevel(int level);
    int getPlayNumForLevel(int level);

    // ---- Runs and play time.

    void addLoginGameNum();
    int getLoginGameNum();
    void addGameTotalTimeSec(int seconds);
    int getGameTotalTimeSec();
    void addLevelTotalTimeSec(int seconds);
    int getLevelTotalTimeSec();

    // ---- What has been reported, and whether the player takes part in statistics: -1 not decided yet, 0 no,
    // 1 yes.

    void setSendScreenRecordFinished(int level);
    bool isSendScreenRecordFinished(int level) const;
    void setDeviceInfoSendFinish_levelStatistics(bool finished);  // stores true, whatever `finished` is
    bool isDeviceInfoSendFinished_levelStatistics();
    void setLevelStatisticsUser(bool takesPart);
    int getLevelStatisticsUserState();
    void setGTStatisticsUser(bool takesPart);
    int getGTStatisticsUserState();
    void setGT2StatisticsUser(bool takesPart);
    int getGT2StatisticsUserState();
    void setDeviceInfoSendFinish(bool finished);
    bool isDeviceInfoSendFinished();
    void setIs2DayLoginUser(int value);
    // Returns whether the player came back on the day after the first launch: 1 yes, 0 no, -2 not known yet.
    int getIs2DayLoginUser();
    void setIsEUCountryState(int value);
    int getIsEUCountryState();
    std::string getIpCountryCode() const;

    // Counts a crash. The number of crashes is kept in `engine::UserStore`, not on the Java side.
    void addCrashRecord();
    int getCrashTimes() const;

private:
    // A number that the Java side stores. It is read at its first use and then remembered.
    struct Number {
        const char* key;
        int absent = 0;
        int value = -1;  // the number as it was last read or set; -1: not read yet

        int get();
        void set(int newValue);
        void add(int amount);
    };

    Number newUser{"isNewUser_1"};
    Number lastAdShowDay{"LastAdShowDay"};
    bool adVipUserSent = false;
    Number levelStarts{"mLSN"};
    Number levelFinishes{"mLFN"};
    Number adsWanted{"mASSN"};
    Number maxLevel{"CurMaxLevel"};
    Number adsShown{"TotalAdShowNum"};
    Number interstitialClicks{"TotalInterstitialAdClickNum"};
    Number interstitialClicksAdmob{"TotalInterstitialAdClickNum0"};
    Number interstitialClicksFacebook{"TotalInterstitialAdClickNum1"};
    Number validClicks{"TotalInterstitialAdValidClickNum"};
    Number validClicksAdmob{"TotalInterstitialAdValidClickNum0"};
    Number validClicksFacebook{"TotalInterstitialAdValidClickNum1"};
    Number bannerClicks{"TotalBannerAdClickNum"};
    Number firstVersionCode{"StatisticsFirstVersionCode"};
    Number levelDeviceInfoSent{"isSendDeviceInfoFinished"};
    Number levelStatisticsUser{"isLevelStatisticsUserState", -1};
    Number gtStatisticsUser{"IsGTStatisticsUserState", -1};
    Number gt2StatisticsUser{"IsGT2StatisticsUserState", -1};
    Number secondDayLogin{"Is2DayLoginUser", -2};
    Number euCountry{"IsEUCountryState", -1};
    std::string randomUuid;
    std::string deviceId;
    Number firstLaunchMin{"KestroFirstLaunchMin"};
    Number firstLaunchSec{"KestroFirstLaunchSec"};
    Number gameTotalTimeSec{"KestroGameTotalTimeSec"};
    Number levelTotalTimeSec{"KestroLevelTotalTimeSec"};
    Number logins{"KestroLoginGameNum"};
    Number currentLevel{"KestroCurrentLevel"};
    bool deviceInfoSent = false;
    std::map<int, int> playsByLevel;
};
