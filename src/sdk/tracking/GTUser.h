#pragma once
// Follows the player day by day and tells the statistics server.

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"
#include "sdk/tracking/GTDataUser.h"
#include "sdk/tracking/GTRecords.h"

namespace gtuser2 {

// On the main thread, after `setup`. Times are seconds unless said. Days are those of the device's time zone,
// counted from the first login; the tracker works on the first 730 and ignores what happens later.
class GTUser {
public:
    using Properties = json11::Json::object;
    using Numbers = std::map<int, int>;

    static GTUser* getInstance();

    void setup(int group);
    void onPause();
    void onResume();

    // Devices that send nothing. Name them before `setup`.
    void addStatisticsBlacklist(const std::string& deviceId) { statisticsBlacklist.push_back(deviceId); }
    bool isInStatisticsBlacklist() const { return inStatisticsBlacklist; }
    bool _isGTStatisticsUser() const;  // only players who were drawn for it are told about

    // Levels.
    void addStartLevel(int level);
    void addWinLevel(int level, int moves, const Properties& more);
    void addFailLevel(int level, const Properties& more);
    void addReplayLevel(int level, const Properties& more);
    void addQuitLevel(int level, const Properties& more);
    void setMaxLv(int level);

    // Ads, by the page that shows them.
    void shouldDisplayPlacement(const std::string& page);
    void cancelDisplayPlacement(const std::string& page);
    void hasDisplayPlacement(const std::string& page, bool isHouseAd, const std::string& adKey);
    void clickPlacement(const std::string& page);
    void kestroDisplayPlacement(const std::string& page);
    // How many ads were wanted on these pages, and how many of them with a network.
    std::pair<int, int> getInterShouldShowCount(const std::vector<std::string>& pages);

    // Numbers of the game's own, from 1 to 25; 20 to 25 are the SDK's. Others are not kept.
    void customInt(int number, int value);
    void setCustomInt(int number, int value);
    void QXInternalsetCustomInt(int number, int value);
    void setCustomIntAndNoAtOnceSendToServer(int number, int value);
    int getCustomInt(int number) const;
    void setCustomInt3(int value);  // this and the next are sent together, a frame later
    void setCustomInt4(int value);
    void setCustomInt5(int value);
    void customInt3add(int amount);
    void customInt4add(int amount);
    void customInt5add(int amount);
    void updateCustomIntDic(int key, int value);     // any key
    void updateCustomIntDic(const Numbers& values);  // without those that are 0

    // Gems, purchases and props. The tracker passes on `value1` to `value7`, whose meaning is the game's.
    void userCostGem(int count);
    void userGotGem(int count);
    void userAlterGem(int count);  // below 0: spent
    void purchase(int value1, int purchaseId, float price, int value4, const Numbers& props, int value6,
                  int value7);
    void updatePropNum(int value1, int prop, int count, int value4, const Numbers& subProps, int value6,
                       int value7);

    void dbgInfo(const std::string& text);
    void appendDbgInfo(const std::string& text);

    int getUserGroup() const { return userData.group; }
    int getTodayIndex();  // -1 on a day that is not tracked
    int getTodayGameTime();
    int getTotalGameTime();
    int getSomeDayGameTime(int day) const;
    int getSomeDayUseCount(int day) const;
    bool isOneDayUserLoginAndPlay(int day) const;
    int getUserTotalUseCount() const { return userData.totalUseCount; }
    int getUserTotalUseDays() const;
    float getUserTotalPaySum() const { return userData.totalPay; }
    int getUserTotalPayCount() const { return userData.totalPayCount; }
    int getUserTotalCostGems() const { return userData.totalCostGem; }
    int getUserTotalGotGems() const { return userData.gemCount + userData.totalCostGem; }

    // After every change: saves it, and tells the servers when it is time to.
    void packToServer();
    void neworkIsOk(engine::Handler<void(const std::string& reply)> callback) const;  // "NETWORK_FAIL": no

private:
    GTUser() = default;

    // Finds today's record, or begins it. False on a day that is not tracked.
    bool _loadCurrentDayIndex();
    bool useToday();                          // the same, and notes that the player was there
    const GTDataDay* findDay(int day) const;  // null for one without a record

    void _checkOnResumeTimeCount();
    void _checkUserTimeAndCount();
    void _addGameCount();
    void _checkIsUpdatedOldUserSubmitCount();
    void _initTodaySendCount();
    void _saveTodaySendCount() const;
    void _saveLastLevelInfo() const;
    void _saveToFile();
    void _testSendCustomIntForGameCount();

    int _getLevelSeconds();
    void endLevel(int level, FinishState state, int moves, const Properties& more);

    void setCustomIntSoon(int number, int value);

    void saveSummary() const;
    void _sendDataToServer();
    std::vector<int> _takeSendDayIndex() const;
    json11::Json _makeSendDaysData(std::vector<int>& days, size_t room) const;  // leaves those that have room
    std::string makeUpload(std::vector<int>& days);
    void onUploadAccepted(const std::string& sent, int day, const std::vector<int>& days);
    void _addSubmitCount(int day, const std::vector<int>& days);

    template <class Record>
    Record makeRecord(int value1, int value4, int value6, int value7) const;

    GTDataUser userData;
    GTDataDay* todayData = nullptr;  // in `userData`
    int todayIndex = 0;
    int lastStartLevel = -1;
    int lastStartLevelFinishState = Running;

    std::string lastSentText;  // that the server has taken
    int lastSendSuccessTime = 0;
    int todaySendCount = 0;

    std::vector<std::string> statisticsBlacklist;
    bool inStatisticsBlacklist = false;

    int lastActiveTime = 0;     // of the last pause or return
    int gameTimeMark = 0;       // up to here play time is counted
    int64_t levelStartMs = -1;  // -1: no level runs
    int64_t pauseStartMs = -1;  // -1: the game is in front
    int64_t pausedMs = 0;       // since the level began
};

}  // namespace gtuser2
