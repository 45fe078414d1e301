#pragma once
// How long and how often the game is played on each day since the first launch.

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "json11/json11.hpp"

// Days are counted in two ways, both from 0: launch days, spells of 24 hours from the first launch on, and
// with `utc` calendar days of UTC. Times are seconds. On the main thread.
class GameTimeDataMonitor {
public:
    using Days = std::vector<json11::Json>;  // a number for each day

    static GameTimeDataMonitor* getInstance();

    void onLeverStartOrEnd();
    void onApplicationPause();
    void onApplicationResume();

    int getTodayPlayTimeSecUTC() const { return todayPlayTimeUTC; }
    int getTotalLoginDays(bool utc) const { return utc ? totalLoginDaysUTC : totalLoginDays; }
    int getPlayTimeInDaySec(int day, bool utc) const;     // -1 for a day without a record
    int getActiveLoginDays(bool utc) const;               // with 10 minutes or more
    int getDaysOverMinutes(int minutes, bool utc) const;  // with more than that
    double getRankPercentForLastDay(bool utc) const;      // yesterday's: 0 the longest play, 100 the shortest
    int getLastLoginDay(bool utc) const;                  // of the last pause of an earlier run
    bool isLoginDay(int day) const;
    bool isLoginDayUTC(int day) const;

    // Both days included; -1 for days without a record.
    int loginDaysBetween(int first, int last, bool utc) const;
    int continuousLoginDayBetween(int first, int last) const;
    int continuousLoginDayOverTimeBetween(int first, int last, int minutes) const;

    // The last day with play before today, and its seconds; today's when there is none.
    std::pair<int, int> getTheDayAndTimeBeforeToday() const;
    std::pair<int, int> getTheDayAndTimeBeforeTodayUTC() const;

    // Sessions: spells of play with no gap above an hour.
    int getTotalSessionCount() const;
    int getTodaySessionCount();
    std::string getCurrentSessionId();  // as in "12_3": the third session of day 12
    int getIntervalDayForLastSession() const;
    int getCurrentSessionStartTime() const { return sessionStartTime; }  // seconds since 1970

    int todayIndex = 0;  // launch day

private:
    GameTimeDataMonitor();
    ~GameTimeDataMonitor();

    void _readVector();
    void _saveVector();
    void _checkNoSaveData();
    void _readTodayPlayTime();
    void _updateTotalLoginDay();
    void _scheduler();
    void _updateSessionLevelCount();
    void _updateSystemDay();
    void _checkVectorSize();
    void _setValueToArray(int index, int value, Days& days);
    std::pair<int, int> _getTheDayAndTimeBeforeToday(const Days& days, int index) const;

    int todayPlayTime = 0;
    int totalLoginDays = 0;
    int64_t lastLoginSec = 0;
    int lastGameTime = 0;
    int sessionStartTime = 0;
    int todayIndexUTC = 0;
    int todayPlayTimeUTC = 0;
    int totalLoginDaysUTC = 0;
    Days playTimeByDay;
    Days playTimeByDayUTC;
    Days sessionsByDay;
};

// Adds zeros until the index exists.
void resizeVector(GameTimeDataMonitor::Days& days, int index);
