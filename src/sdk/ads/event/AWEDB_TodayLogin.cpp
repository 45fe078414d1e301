/*
 * Keeps the login count, the day it belongs to and the last pause in the store. Starting and
 * resuming share one check, and a timer catches a day that changes during play.
 */
#include "sdk/ads/event/AWEDB_TodayLogin.h"

#include <algorithm>

#include "_Lib/StoredNumbers.h"
#include "engine/scene/scheduler.h"
#include "sdk/core/Parts.h"

namespace ad::event {

namespace {

// With a pause at 1000, a return at 2199 continues the login and one at 2200 counts.
constexpr int longestBreak = 1199;  // seconds; the return after a longer break counts as a new login
constexpr float secondsBetweenChecks = 60;

constexpr char dayKey[] = "awedb_tl_2313_lastDayIndex";
constexpr char countKey[] = "awedb_tl_2313_todayLoginCount";
constexpr char pauseKey[] = "awedb_tl_2313_lastPauseTime";

}  // namespace

AWEDB_TodayLogin::~AWEDB_TodayLogin() {
    // The timer holds a pointer to this object.
    engine::scheduler().unscheduleAll(this);
}

void AWEDB_TodayLogin::onInit() {
    lastDayIndex = store().getInt(dayKey, -1);
    todayLoginCount = storedCount(store().getInt(countKey));
    lastPauseTime = std::max(store().getInt(pauseKey, -1), -1);
    // Must follow the three reads, because it saves the fields and would overwrite the stored
    // values.
    onResume();
    engine::scheduler().schedule(&AWEDB_TodayLogin::_scheduleCheck, this, secondsBetweenChecks, false);
}

void AWEDB_TodayLogin::onPause() {
    lastPauseTime = tool().getCurTimeSec();
    // Saved at once, so the break can still be measured if the game is ended while paused.
    _saveData();
}

void AWEDB_TodayLogin::onResume() {
    // A new day already counts this return as login 1; checking the break too could make it 2.
    if (!_updateLastDayIndex()) _updateTodayLoginCount();
    _saveData();
}

void AWEDB_TodayLogin::_scheduleCheck(float) {
    if (_updateLastDayIndex()) _saveData();
}

bool AWEDB_TodayLogin::_updateLastDayIndex() {
    const int yesterday = tool().getIntervalDayForFirstLaunch() - 1;
    // Any change begins a new count, even to a smaller index.
    if (yesterday == lastDayIndex) return false;
    lastDayIndex = yesterday;
    todayLoginCount = 1;
    return true;
}

void AWEDB_TodayLogin::_updateTodayLoginCount() {
    if (lastPauseTime == -1) {
        todayLoginCount = 1;
    } else if (tool().getCurTimeSec() - lastPauseTime > longestBreak) {
        ++todayLoginCount;
    }
}

void AWEDB_TodayLogin::_saveData() const {
    store().setInt(dayKey, lastDayIndex);
    store().setInt(countKey, todayLoginCount);
    store().setInt(pauseKey, lastPauseTime);
}

}  // namespace ad::event
