#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "sdk/core/PlayCalendar.h"

// Notes how long and how often the game is played on each day. Counts days in two ways, both from 0. Launch
// days are periods of 24 hours that begin with the first launch. With `utc`, days are calendar days of UTC.
// Times are in seconds. Main thread only.
class GameTimeDataMonitor {
public:
    static GameTimeDataMonitor* getInstance();

    // Reads what earlier runs have stored. The destructor stores the days of this run.
    GameTimeDataMonitor();
    ~GameTimeDataMonitor();
    GameTimeDataMonitor(const GameTimeDataMonitor&) = delete;

    void onLeverStartOrEnd();
    void onApplicationPause();
    void onApplicationResume();

    int getTodayIndex() const;  // the number of the present launch day
    int getTodayPlayTimeSecUTC() const;
    int getTotalLoginDays(bool utc) const;                // number of days with play, today included
    int getPlayTimeInDaySec(int day, bool utc) const;     // seconds of play; -1 for a day without a record
    int getActiveLoginDays(bool utc) const;               // number of days with 10 minutes of play or more
    int getDaysOverMinutes(int minutes, bool utc) const;  // number of days with more than `minutes` of play
    // Ranks yesterday among the days with 10 minutes of play or more: 0 for the longest play, 100 for the
    // shortest. Also returns 100 if yesterday had less than 10 minutes of play.
    double getRankPercentForLastDay(bool utc) const;
    // Returns the number of the day on which an earlier run last paused. Negative if none ever did.
    int getLastLoginDay(bool utc) const;
    bool isLoginDay(int day) const;
    bool isLoginDayUTC(int day) const;

    // Returns on how many days from `first` to `last` the game was played; -1 if not all these days are
    // recorded.
    int loginDaysBetween(int first, int last, bool utc) const;
    // Returns on how many launch days in a row, at most, the game was played from `first` to `last`; -1 if
    // not all these days are recorded.
    int continuousLoginDayBetween(int first, int last) const;
    // Like `continuousLoginDayBetween`, but a day counts only if it has at least `minutes` of play.
    int continuousLoginDayOverTimeBetween(int first, int last, int minutes) const;

    // Returns the last launch day with play before today, and its seconds of play. If there is none, returns
    // today and its seconds.
    std::pair<int, int> getTheDayAndTimeBeforeToday() const { return launchDays.lastDayWithPlay(); }
    // Like `getTheDayAndTimeBeforeToday`, for calendar days of UTC.
    std::pair<int, int> getTheDayAndTimeBeforeTodayUTC() const { return utcDays.lastDayWithPlay(); }

    // ---- Sessions. A new session begins after a break of more than an hour, and with each launch day.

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

    // The play time by launch days, and by days of UTC. Both learn that a new day has begun only when
    // `_updateSystemDay` is called.
    PlayCalendar launchDays;
    PlayCalendar utcDays;
    NumberByDay sessionsByDay;  // number of sessions on each launch day
    const int64_t lastLoginSec;
    int sessionStartTime = 0;
};
