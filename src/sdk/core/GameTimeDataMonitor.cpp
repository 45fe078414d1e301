/*
 * Measures play time with a timer that credits 5 seconds per tick to two calendars, one by launch
 * days and one by days of UTC. A third list counts sessions by launch day. At the start, time that
 * the last run left unsaved is assigned to its day before the timer runs. Each tick also notes the
 * present time and checks whether a day has ended. That note later tells how long a break was, and
 * so whether a new session begins.
 */
#include "sdk/core/GameTimeDataMonitor.h"

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "_Lib/StoredNumbers.h"
#include "engine/scene/scheduler.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace {

// The store keeps the play time under these names. Under a changed name, the days of earlier runs
// would not be found.
constexpr PlayCalendar::Keys launchDayKeys = {"GameLoginAndPlayTimeVector",
                                              "GameDataTimeMonitorTodayPlayTime"};
constexpr PlayCalendar::Keys utcDayKeys = {"GameLoginAndPlayTimeVector_UTC",
                                           "GameDataTimeMonitorTodayPlayTime_UTC"};
constexpr char sessionsKey[] = "GameLoginAndSessionNum";
constexpr char lastPauseKey[] = "GDTM_LastLoginSec";
constexpr char lastGameTimeKey[] = "GDTM_LastGameTime";
constexpr char sessionStartKey[] = "GDTM_CurrentSessionStartTime";

constexpr char timerKey[] = "GameDataTimeMonitor_ScheduleCountUserLoginAndPlayTime";
constexpr int tickSeconds = 5;
constexpr int sessionGap = 3600;

int launchDayNow() {
    // Turns a count that begins with 1 into an index that begins with 0. Smaller results, as after
    // the clock was set back, also become 0, because the day serves as an index into a vector.
    return std::max(0, tool().getIntervalDayForFirstLaunch() - 1);
}

int utcDayNow() {
    // This count already begins with 0, so nothing is subtracted.
    return std::max(0, tool().getIntervalDayForFirstLaunchUTC());
}

int dayNow(bool utc) {
    return utc ? utcDayNow() : launchDayNow();
}

}  // namespace

GameTimeDataMonitor* GameTimeDataMonitor::getInstance() {
    static GameTimeDataMonitor only;
    return &only;
}

GameTimeDataMonitor::GameTimeDataMonitor()
    : launchDays(launchDayKeys, launchDayNow()),
      utcDays(utcDayKeys, utcDayNow()),
      sessionsByDay(readDays(sessionsKey)),
      lastLoginSec(store().getInt(lastPauseKey)) {
    resizeVector(sessionsByDay, getTodayIndex());
    // Must come before the first tick, which overwrites the noted time by which the unsaved
    // seconds find their day.
    _checkNoSaveData();
    onLeverStartOrEnd();
    _scheduler();
    _updateSessionLevelCount();
}

GameTimeDataMonitor::~GameTimeDataMonitor() {
    // The timer's function holds `this`, so it must be stopped before the object is gone.
    engine::scheduler().unschedule(timerKey, this);
    onLeverStartOrEnd();
}

void GameTimeDataMonitor::onLeverStartOrEnd() {
    launchDays.save();
    utcDays.save();
    saveDays(sessionsKey, sessionsByDay);
}

void GameTimeDataMonitor::onApplicationPause() {
    onLeverStartOrEnd();
    // The next run reads this value once, as `lastLoginSec`. The other note also moves with each
    // tick and serves to measure breaks.
    store().setInt(lastPauseKey, getTime());
    store().setInt(lastGameTimeKey, getTime());
}

void GameTimeDataMonitor::onApplicationResume() {
    _updateSessionLevelCount();
}

int GameTimeDataMonitor::getTodayIndex() const {
    return launchDayNow();
}

int GameTimeDataMonitor::getTodayPlayTimeSecUTC() const {
    return utcDays.timeOn(utcDayNow());
}

int GameTimeDataMonitor::getTotalLoginDays(bool utc) const {
    // The 1 stands for today, which counts even before the first tick has credited any time to it.
    return 1 + calendar(utc).countDays(1, 0, dayNow(utc));
}

int GameTimeDataMonitor::getPlayTimeInDaySec(int day, bool utc) const {
    return calendar(utc).has(day) ? calendar(utc).timeOn(day) : -1;
}

int GameTimeDataMonitor::getActiveLoginDays(bool utc) const {
    return calendar(utc).countDays(PlayCalendar::activeDay);
}

int GameTimeDataMonitor::getDaysOverMinutes(int minutes, bool utc) const {
    // `countDays` takes a minimum, so one second more makes it "more than": 10 minutes become 601
    // seconds.
    return calendar(utc).countDays(minutes * 60 + 1);
}

double GameTimeDataMonitor::getRankPercentForLastDay(bool utc) const {
    return calendar(utc).rankOf(dayNow(utc) - 1);
}

int GameTimeDataMonitor::getLastLoginDay(bool utc) const {
    const int first = kept().getFirstLaunchSec();
    // For UTC, both times are cut to whole days before the subtraction; otherwise only the
    // difference is. With a first launch at 86000 and a pause at 87000, midnight lies between
    // them, so UTC gives 1 - 0 = 1, but launch days give 1000 / 86400 = 0.
    return static_cast<int>(utc ? lastLoginSec / secondsADay - first / secondsADay
                                : (lastLoginSec - first) / secondsADay);
}

bool GameTimeDataMonitor::isLoginDay(int day) const {
    QXASSERT(launchDays.has(day), "Day index is wrong");
    return launchDays.timeOn(day) != 0;
}

bool GameTimeDataMonitor::isLoginDayUTC(int day) const {
    return utcDays.timeOn(day) != 0;
}

int GameTimeDataMonitor::loginDaysBetween(int first, int last, bool utc) const {
    return calendar(utc).countDaysBetween(first, last);
}

int GameTimeDataMonitor::continuousLoginDayBetween(int first, int last) const {
    return launchDays.longestRunBetween(first, last, 1);
}

int GameTimeDataMonitor::continuousLoginDayOverTimeBetween(int first, int last, int minutes) const {
    return launchDays.longestRunBetween(first, last, minutes * 60);
}

int GameTimeDataMonitor::getTotalSessionCount() const {
    int sum = 0;
    for (int day = 0; day < std::ssize(sessionsByDay); ++day) sum += valueOn(sessionsByDay, day);
    return sum;
}

int GameTimeDataMonitor::getTodaySessionCount() {
    // When a launch day has just begun, the list may lack it until the next tick. The update adds
    // the day and its first session, so this getter can change the data.
    if (getTodayIndex() >= static_cast<int>(sessionsByDay.size())) _updateSessionLevelCount();
    return valueOn(sessionsByDay, getTodayIndex());
}

std::string GameTimeDataMonitor::getCurrentSessionId() {
    const int session = getTodaySessionCount();
    return std::to_string(getTodayIndex()) + "_" + std::to_string(session);
}

int GameTimeDataMonitor::getIntervalDayForLastSession() const {
    // With two sessions today, the one before the present session was today as well. Otherwise the
    // search goes back day by day: on day 12, with the last session on day 9, the result is 3.
    // Without an earlier session it is 0.
    if (valueOn(sessionsByDay, getTodayIndex()) > 1) return 0;
    for (int day = getTodayIndex() - 1; day >= 0; --day) {
        if (valueOn(sessionsByDay, day) > 0) return getTodayIndex() - day;
    }
    return 0;
}

// Restores the play time that the last run had not saved when it was killed. That run noted the time every 5
// seconds. Its last note tells to which day the play time belongs.
void GameTimeDataMonitor::_checkNoSaveData() {
    const int lastTick = storedTime(store().getInt(lastGameTimeKey));
    const int sinceFirstLaunch = lastTick / 60 - kept().getFirstLaunchMin();
    const int utcDay = tool().getIntervalDayForFirstLaunchUTC(lastTick);
    const auto takeOver = [lastTick](PlayCalendar& days, int dayOfLastTick) {
        // Without a note, the time goes to the last day with play. The clamp keeps the day within
        // the calendar if the clock was changed between the runs.
        days.takeOverUnsavedTime(lastTick == 0 ? days.lastDayWithPlay().first
                                               : std::clamp(dayOfLastTick, 0, days.getToday()));
    };
    // Both numbers are in minutes. A last tick 1500 minutes after the first launch gives 1500 /
    // 1440, which is day 1.
    takeOver(launchDays, sinceFirstLaunch / (secondsADay / 60));
    takeOver(utcDays, utcDay);
}

void GameTimeDataMonitor::_scheduler() {
    const auto tick = [this](float) {
        // The time is credited before the day is checked, so the tick during which a day ends
        // still counts for the old day.
        launchDays.addPlayTime(tickSeconds);
        utcDays.addPlayTime(tickSeconds);
        store().setInt(lastGameTimeKey, getTime());
        _updateSystemDay();
    };
    engine::scheduler().schedule(tick, this, tickSeconds, false, timerKey);
}

void GameTimeDataMonitor::_updateSessionLevelCount() {
    const int lastGameTime = storedTime(store().getInt(lastGameTimeKey));
    const int day = launchDayNow();
    resizeVector(sessionsByDay, day);
    const int sessions = valueOn(sessionsByDay, day);
    // When the day changes during play, the last note is only moments old. Then `sessions == 0`
    // alone starts the new day's first session.
    const bool isNew = getTime() - lastGameTime > sessionGap || sessions == 0;
    if (isNew) sessionsByDay[static_cast<size_t>(day)] = sessions + 1;
    // If the clock was ahead when the session began, the stored start lies in the future. Then the session
    // counts from now on.
    sessionStartTime = isNew ? getTime() : std::min(store().getInt(sessionStartKey), getTime());
    store().setInt(sessionStartKey, sessionStartTime);
}

void GameTimeDataMonitor::_updateSystemDay() {
    const int day = launchDayNow(), utcDay = utcDayNow();
    // Either number can change alone: a launch day ends at the hour of the first launch, a day of
    // UTC at midnight.
    if (day == launchDays.getToday() && utcDay == utcDays.getToday()) return;
    // Saves the day that has ended, before the next tick overwrites its unsaved time.
    onLeverStartOrEnd();
    // Must be worked out before `setToday` replaces the old number. A new day of UTC alone starts
    // no session, nor does a launch day that went down because the clock was set back.
    const bool isNewDay = day > launchDays.getToday();
    launchDays.setToday(day);
    utcDays.setToday(utcDay);
    resizeVector(sessionsByDay, day);
    if (isNewDay) _updateSessionLevelCount();
}
