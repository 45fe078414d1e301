#pragma once
// How long and how often the game is played on each day since the first launch.

#include <cstdint>
#include <string>
#include <utility>

#include "sdk/core/PlayCalendar.h"

// Days are counted in two ways, both from 0: launch days, spells of 24 hours from the first launch on, and
// with `utc` calendar days of UTC. Times are seconds. On the main thread.
class GameTimeDataMonitor {
public:
    static GameTimeDataMonitor* getInstance();

    // An object sees what the run before it has kept, and keeps its own days when it ends.
    GameTimeDataMonitor();
    ~GameTimeDataMonitor();
    GameTimeDataMonitor(const GameTimeDataMonitor&) = delete;

    void onLeverStartOrEnd();
    void onApplicationPause();
    void onApplicationResume();

    int getTodayIndex() const;  // launch day
    int getTodayPlayTimeSecUTC() const;
    int getTotalLoginDays(bool utc) const;                // today always counts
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
    std::pair<int, int> getTheDayAndTimeBeforeToday() const { return launchDays.lastDayWithPlay(); }
    std::pair<int, int> getTheDayAndTimeBeforeTodayUTC() const { return utcDays.lastDayWithPlay(); }

    // Sessions: spells of play with no gap above an hour.
    int getTotalSessionCount() const;
    int getTodaySessionCount();
    std::string getCurrentSessionId();  // as in "12_3": the third session of day 12
    int getIntervalDayForLastSession() const;
    int getCurrentSessionStartTime() const { return sessionStartTime; }  // seconds since 1970

private:
    const PlayCalendar& calendar(bool utc) const { return utc ? utcDays : launchDays; }
    void _checkNoSaveData();
    void _scheduler();
    void _updateSessionLevelCount();
    void _updateSystemDay();

    // Their today is that of the last tick, which may be over.
    PlayCalendar launchDays;
    PlayCalendar utcDays;
    NumberByDay sessionsByDay;  // launch days
    const int64_t lastLoginSec;
    int sessionStartTime = 0;
};
