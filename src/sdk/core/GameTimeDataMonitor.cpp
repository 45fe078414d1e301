#include "sdk/core/GameTimeDataMonitor.h"

#include <algorithm>
#include <climits>

#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "json11/parseOrNull.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"

using engine::UserStore;
using json11::Json;
using Days = GameTimeDataMonitor::Days;

namespace {

constexpr char playTimeKey[] = "GameLoginAndPlayTimeVector";
constexpr char playTimeUtcKey[] = "GameLoginAndPlayTimeVector_UTC";
constexpr char sessionsKey[] = "GameLoginAndSessionNum";

// Play time that the lists in the store do not have yet.
constexpr char unsavedTimeKey[] = "GameDataTimeMonitorTodayPlayTime";
constexpr char unsavedTimeUtcKey[] = "GameDataTimeMonitorTodayPlayTime_UTC";

constexpr char lastPauseKey[] = "GDTM_LastLoginSec";
constexpr char lastGameTimeKey[] = "GDTM_LastGameTime";
constexpr char sessionStartKey[] = "GDTM_CurrentSessionStartTime";

constexpr char timerKey[] = "GameDataTimeMonitor_ScheduleCountUserLoginAndPlayTime";
constexpr int tickSeconds = 5;
constexpr int sessionGap = 3600;
constexpr int activeDay = 600;  // seconds of play
constexpr int secondsADay = 86400;

UserStore& store() {
    return *UserStore::getInstance();
}

int now() {
    return KestroTool::getInstance()->getCurTimeSec();
}

int launchDayNow() {
    return std::max(0, KestroTool::getInstance()->getIntervalDayForFirstLaunch() - 1);
}

int utcDayNow() {
    return std::max(0, KestroTool::getInstance()->getIntervalDayForFirstLaunchUTC());
}

bool has(const Days& days, int day) {
    return day >= 0 && day < static_cast<int>(days.size());
}

int valueOn(const Days& days, int day) {
    return has(days, day) ? days[day].int_value() : 0;
}

// How many days have that much. The day `end` is not looked at any more.
int countFrom(const Days& days, int seconds, int first = 0, int end = INT_MAX) {
    int count = 0;
    for (int day = first; day < end && has(days, day); ++day) count += valueOn(days, day) >= seconds;
    return count;
}

Days readDays(const char* key) {
    return json11::parseOrNull(store().getText(key)).array_items();
}

// -1 for days without a record.
int longestRun(const Days& days, int first, int last, int seconds) {
    if (first < 0 || last >= static_cast<int>(days.size())) return -1;
    int longest = 0;
    for (int day = first, run = 0; day <= last; ++day) {
        run = valueOn(days, day) >= seconds ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    return longest;
}

// Today always counts.
int loginDays(const Days& days, int today) {
    return 1 + countFrom(days, 1, 0, today);
}

}  // namespace

GameTimeDataMonitor* GameTimeDataMonitor::getInstance() {
    static GameTimeDataMonitor only;
    return &only;
}

GameTimeDataMonitor::GameTimeDataMonitor()
    : todayIndex(launchDayNow()), lastLoginSec(store().getInt(lastPauseKey)), todayIndexUTC(utcDayNow()) {
    _readVector();
    _checkVectorSize();
    _checkNoSaveData();
    _saveVector();
    _updateTotalLoginDay();
    _readTodayPlayTime();
    _scheduler();
    _updateSessionLevelCount();
}

GameTimeDataMonitor::~GameTimeDataMonitor() {
    engine::Director::getInstance()->getScheduler()->unschedule(timerKey, this);
    onLeverStartOrEnd();
}

void GameTimeDataMonitor::onLeverStartOrEnd() {
    _setValueToArray(todayIndex, todayPlayTime, playTimeByDay);
    _setValueToArray(todayIndexUTC, todayPlayTimeUTC, playTimeByDayUTC);
    _saveVector();
    store().setInt(unsavedTimeKey, 0);
    store().setInt(unsavedTimeUtcKey, 0);
}

void GameTimeDataMonitor::onApplicationPause() {
    onLeverStartOrEnd();
    store().setInt(lastPauseKey, now());
    store().setInt(lastGameTimeKey, now());
}

void GameTimeDataMonitor::onApplicationResume() {
    _updateSessionLevelCount();
}

int GameTimeDataMonitor::getPlayTimeInDaySec(int day, bool utc) const {
    const Days& days = utc ? playTimeByDayUTC : playTimeByDay;
    return has(days, day) ? valueOn(days, day) : -1;
}

int GameTimeDataMonitor::getActiveLoginDays(bool utc) const {
    return countFrom(utc ? playTimeByDayUTC : playTimeByDay, activeDay);
}

int GameTimeDataMonitor::getDaysOverMinutes(int minutes, bool utc) const {
    return countFrom(utc ? playTimeByDayUTC : playTimeByDay, minutes * 60 + 1);
}

double GameTimeDataMonitor::getRankPercentForLastDay(bool utc) const {
    const Days& days = utc ? playTimeByDayUTC : playTimeByDay;
    const int today = utc ? todayIndexUTC : todayIndex;
    const int yesterdaysTime = valueOn(days, today - 1);
    if (yesterdaysTime < activeDay) return 100;
    const int longer = countFrom(days, yesterdaysTime + 1, 0, today);
    return longer == 0 ? 0 : 100.0 * longer / (countFrom(days, activeDay, 0, today) - 1);
}

int GameTimeDataMonitor::getLastLoginDay(bool utc) const {
    const int first = KestroFile::getInstance()->getFirstLaunchSec();
    return static_cast<int>(utc ? lastLoginSec / secondsADay - first / secondsADay
                                : (lastLoginSec - first) / secondsADay);
}

bool GameTimeDataMonitor::isLoginDay(int day) const {
    QXASSERT(has(playTimeByDay, day), "Day index is wrong");
    return valueOn(playTimeByDay, day) != 0;
}

bool GameTimeDataMonitor::isLoginDayUTC(int day) const {
    return valueOn(playTimeByDayUTC, day) != 0;
}

int GameTimeDataMonitor::loginDaysBetween(int first, int last, bool utc) const {
    const Days& days = utc ? playTimeByDayUTC : playTimeByDay;
    if (first < 0 || last >= static_cast<int>(days.size())) return -1;
    return countFrom(days, 1, first, last + 1);
}

int GameTimeDataMonitor::continuousLoginDayBetween(int first, int last) const {
    return longestRun(playTimeByDay, first, last, 1);
}

int GameTimeDataMonitor::continuousLoginDayOverTimeBetween(int first, int last, int minutes) const {
    return longestRun(playTimeByDay, first, last, minutes * 60);
}

std::pair<int, int> GameTimeDataMonitor::getTheDayAndTimeBeforeToday() const {
    return _getTheDayAndTimeBeforeToday(playTimeByDay, todayIndex);
}

std::pair<int, int> GameTimeDataMonitor::getTheDayAndTimeBeforeTodayUTC() const {
    return _getTheDayAndTimeBeforeToday(playTimeByDayUTC, todayIndexUTC);
}

int GameTimeDataMonitor::getTotalSessionCount() const {
    int sum = 0;
    for (const Json& sessions : sessionsByDay) sum += sessions.int_value();
    return sum;
}

int GameTimeDataMonitor::getTodaySessionCount() {
    if (todayIndex >= static_cast<int>(sessionsByDay.size())) _updateSessionLevelCount();
    return valueOn(sessionsByDay, todayIndex);
}

std::string GameTimeDataMonitor::getCurrentSessionId() {
    const int session = getTodaySessionCount();
    return std::to_string(todayIndex) + "_" + std::to_string(session);
}

int GameTimeDataMonitor::getIntervalDayForLastSession() const {
    if (valueOn(sessionsByDay, todayIndex) > 1) return 0;
    for (int day = todayIndex - 1; day >= 0; --day) {
        if (valueOn(sessionsByDay, day) > 0) return todayIndex - day;
    }
    return 0;
}

void GameTimeDataMonitor::_readVector() {
    playTimeByDay = readDays(playTimeKey);
    playTimeByDayUTC = readDays(playTimeUtcKey);
    sessionsByDay = readDays(sessionsKey);
}

void GameTimeDataMonitor::_saveVector() {
    store().setText(playTimeKey, Json(playTimeByDay).dump());
    store().setText(playTimeUtcKey, Json(playTimeByDayUTC).dump());
    store().setText(sessionsKey, Json(sessionsByDay).dump());
}

// After a run that was killed: its last tick tells on which day its unsaved time was played.
void GameTimeDataMonitor::_checkNoSaveData() {
    const int lastTick = store().getInt(lastGameTimeKey);
    const int sinceFirstLaunch = lastTick / 60 - KestroFile::getInstance()->getFirstLaunchMin();
    const int utcDay = KestroTool::getInstance()->getIntervalDayForFirstLaunchUTC(lastTick);
    const auto restore = [&](const char* key, Days& days, int today, int dayOfLastTick) {
        const int day = lastTick == 0 ? _getTheDayAndTimeBeforeToday(days, today).first
                                      : std::clamp(dayOfLastTick, 0, today);
        const int seconds = store().getInt(key);
        if (seconds > valueOn(days, day)) _setValueToArray(day, seconds, days);
        store().setInt(key, 0);
    };
    restore(unsavedTimeKey, playTimeByDay, todayIndex, sinceFirstLaunch / (secondsADay / 60));
    restore(unsavedTimeUtcKey, playTimeByDayUTC, todayIndexUTC, utcDay);
}

void GameTimeDataMonitor::_readTodayPlayTime() {
    todayPlayTime = valueOn(playTimeByDay, todayIndex);
    todayPlayTimeUTC = valueOn(playTimeByDayUTC, todayIndexUTC);
}

void GameTimeDataMonitor::_updateTotalLoginDay() {
    if (has(playTimeByDay, todayIndex)) totalLoginDays = loginDays(playTimeByDay, todayIndex);
    if (has(playTimeByDayUTC, todayIndexUTC)) totalLoginDaysUTC = loginDays(playTimeByDayUTC, todayIndexUTC);
}

void GameTimeDataMonitor::_scheduler() {
    const auto tick = [this](float) {
        todayPlayTime += tickSeconds;
        todayPlayTimeUTC += tickSeconds;
        _setValueToArray(todayIndex, todayPlayTime, playTimeByDay);
        _setValueToArray(todayIndexUTC, todayPlayTimeUTC, playTimeByDayUTC);
        store().setInt(unsavedTimeKey, todayPlayTime);
        store().setInt(unsavedTimeUtcKey, todayPlayTimeUTC);
        store().setInt(lastGameTimeKey, now());
        _updateSystemDay();
    };
    engine::Director::getInstance()->getScheduler()->schedule(tick, this, tickSeconds, false, timerKey);
}

void GameTimeDataMonitor::_updateSessionLevelCount() {
    lastGameTime = store().getInt(lastGameTimeKey);
    const int day = launchDayNow();
    resizeVector(sessionsByDay, day);
    const int sessions = valueOn(sessionsByDay, day);
    if (now() - lastGameTime <= sessionGap && sessions != 0) {
        sessionStartTime = store().getInt(sessionStartKey);
        return;
    }
    _setValueToArray(day, sessions + 1, sessionsByDay);
    sessionStartTime = now();
    store().setInt(sessionStartKey, sessionStartTime);
}

void GameTimeDataMonitor::_updateSystemDay() {
    const int day = launchDayNow(), utcDay = utcDayNow();
    if (day != todayIndex || utcDay != todayIndexUTC) {
        onLeverStartOrEnd();  // the next tick writes over the ended day's unsaved time
        const bool isNewDay = day > todayIndex;
        todayIndex = day;
        todayIndexUTC = utcDay;
        _checkVectorSize();
        _readTodayPlayTime();
        if (isNewDay) _updateSessionLevelCount();
    }
    _updateTotalLoginDay();
}

void GameTimeDataMonitor::_checkVectorSize() {
    resizeVector(playTimeByDay, todayIndex);
    resizeVector(sessionsByDay, todayIndex);
    resizeVector(playTimeByDayUTC, todayIndexUTC);
}

void GameTimeDataMonitor::_setValueToArray(int index, int value, Days& days) {
    if (index < 0) return;
    resizeVector(days, index);
    days[index] = value;
}

std::pair<int, int> GameTimeDataMonitor::_getTheDayAndTimeBeforeToday(const Days& days, int index) const {
    for (int day = has(days, index) ? index - 1 : -1; day >= 0; --day) {
        if (valueOn(days, day) > 0) return {day, valueOn(days, day)};
    }
    return {index, valueOn(days, index)};
}

void resizeVector(Days& days, int index) {
    if (index >= static_cast<int>(days.size())) days.resize(static_cast<size_t>(index) + 1, 0);
}
