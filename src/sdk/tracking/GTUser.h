#pragma once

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

// Follows the player day by day and reports to the statistics server. Call `setup` before anything else. Main
// thread only. Days are those of the device's time zone, counted from the first login. The tracker works on
// the first 730 days and ignores what happens later. Times are in seconds, unless a comment says otherwise.
class GTUser {
public:
    using Properties = json11::Json::object;
    using Numbers = std::map<int, int>;

    static GTUser* getInstance();

    void setup(int group);
    void onPause();
    void onResume();

    // Switches off the reports to the statistics server on the device with this id. Call this before `setup`.
    void addStatisticsBlacklist(const std::string& deviceId) { statisticsBlacklist.push_back(deviceId); }
    bool isInStatisticsBlacklist() const { return inStatisticsBlacklist; }
    // Whether the player was chosen, at random, to take part in the statistics. Only then does the
    // statistics server get reports.
    bool _isGTStatisticsUser() const;

    // ---- Levels.

    void addStartLevel(int level);
    void addWinLevel(int level, int moves, const Properties& more);
    void addFailLevel(int level, const Properties& more);
    void addReplayLevel(int level, const Properties& more);
    void addQuitLevel(int level, const Properties& more);
    void setMaxLv(int level);

    // ---- Ads, by the page that shows them.

    void shouldDisplayPlacement(const std::string& page);
    void cancelDisplayPlacement(const std::string& page);
    void hasDisplayPlacement(const std::string& page, bool isHouseAd, const std::string& adKey);
    void clickPlacement(const std::string& page);
    void kestroDisplayPlacement(const std::string& page);
    // Returns how many ads should have been shown on these pages. The second number counts only those that
    // were due while there was a network.
    std::pair<int, int> getInterShouldShowCount(const std::vector<std::string>& pages);

    // ---- Numbers 1 to 25 for reports. The game sets 3 to 19, the SDK sets the others.

    void customInt(int number, int value);
    void setCustomInt(int number, int value);
    void QXInternalsetCustomInt(int number, int value);
    void setCustomIntAndNoAtOnceSendToServer(int number, int value);
    int getCustomInt(int number) const;
    // Sets the game's own number 3. The change is reported a frame later, together with other changes.
    void setCustomInt3(int value);
    // Sets the game's own number 4. The change is reported a frame later, together with other changes.
    void setCustomInt4(int value);
    void setCustomInt5(int value);
    void customInt3add(int amount);
    void customInt4add(int amount);
    void customInt5add(int amount);
    void updateCustomIntDic(int key, int value);     // sets the number that reports contain under this key
    void updateCustomIntDic(const Numbers& values);  // sets numbers of reports by their keys; ignores zeros

    // ---- Gems, purchases and props. `value1` to `value7` are passed on unchanged; only the game knows their
    // meaning.

    void userCostGem(int count);
    void userGotGem(int count);
    void userAlterGem(int count);  // adds gems; a negative `count` tells how many were spent
    void purchase(int value1, int purchaseId, float price, int value4, const Numbers& props, int value6,
                  int value7);
    void updatePropNum(int value1, int prop, int count, int value4, const Numbers& subProps, int value6,
                       int value7);

    // ---- Notes for the reports.

    void dbgInfo(const std::string& text);
    void appendDbgInfo(const std::string& text);

    // ---- What the tracker has counted.

    int getUserGroup() const { return userData.group; }
    int getTodayIndex();  // days since the first login; -1 on a day that is not tracked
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

    // ---- Reports.

    // Saves all data, and reports to the servers unless the last report is too recent. Called after most
    // changes, but not after changes about ads, which are only saved.
    void packToServer();
    // Asks whether the statistics server can be reached. `callback` gets the server's reply, or
    // "NETWORK_FAIL".
    void neworkIsOk(engine::Handler<void(const std::string& reply)> callback) const;

private:
    GTUser() = default;

    // Finds the record of today, or makes it. Returns false on a day that is not tracked.
    bool _loadCurrentDayIndex();
    bool useToday();  // calls `_loadCurrentDayIndex`, and notes that the player uses the app today
    const GTDataDay* findDay(int day) const;  // returns the record of a day; null if there is none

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
    // Returns the texts of today and of as many other days as fit into `room` characters. Afterwards `days`
    // holds only these days.
    json11::Json _makeSendDaysData(std::vector<int>& days, size_t room) const;
    std::string makeUpload(std::vector<int>& days);
    void onUploadAccepted(const std::string& sent, int day, const std::vector<int>& days);
    void _addSubmitCount(int day, const std::vector<int>& days);

    template <class Record>
    Record makeRecord(int value1, int value4, int value6, int value7) const;

    GTDataUser userData;
    GTDataDay* todayData = nullptr;  // the record of today in `userData`
    int todayIndex = 0;
    int lastStartLevel = -1;
    int lastStartLevelFinishState = Running;

    std::string lastSentText;  // the last upload that the server has accepted
    int lastSendSuccessTime = 0;
    int todaySendCount = 0;

    std::vector<std::string> statisticsBlacklist;
    bool inStatisticsBlacklist = false;

    int lastActiveTime = 0;     // when the game last went to the background or came back
    int gameTimeMark = 0;       // the play time up to this moment has been counted
    int64_t levelStartMs = -1;  // when the level began; -1: no level runs
    int64_t pauseStartMs = -1;  // when the pause began; -1: the game is in front
    int64_t pausedMs = 0;       // time in the background since the level began
};

}  // namespace gtuser2
