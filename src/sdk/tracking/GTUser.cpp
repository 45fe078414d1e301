#include "sdk/tracking/GTUser.h"

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "_Lib/StoredNumbers.h"
#include "engine/base/Clock.h"
#include "engine/scene/scheduler.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/DeviceIdUtils.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/tracking/LocalEventLogDB.h"

using zubAnalytics::ZubGoogleAnalytics;

namespace gtuser2 {

namespace {

constexpr int longestBreak = 120;  // seconds; after a longer break, a new use of the app is counted
constexpr int useCountNumber = 22;
constexpr int confirmedDay = 3;  // a day that was confirmed this many times is not sent again

constexpr char lastLevelKey[] = "user_data_gt_last_startLevel_201";
constexpr char lastStateKey[] = "user_data_gt_last_startLevel_finishState_201";
constexpr char sendDayKey[] = "user_date_gt_today_index";
constexpr char sendCountKey[] = "user_date_gt_today_send_to_server_count";
constexpr char migratedKey[] = "user_date_gt_is_updated_hasSubmit";
constexpr char useCountTimer[] = "log_custom_for_gt_use_count";

bool isFirstDayOfApp() {
    return (getTime() - kept().getFirstInstallTime()) / 3600 < 24;
}

}  // namespace

GTUser* GTUser::getInstance() {
    static auto* const only = new GTUser;
    return only;
}

void GTUser::setup(int group) {
    userData.init();
    userData.group = group;
    const std::string device = DeviceIdUtils::getDeviceId();
    if (std::count(statisticsBlacklist.begin(), statisticsBlacklist.end(), device) > 0) {
        inStatisticsBlacklist = true;
        kept().setGTStatisticsUser(false);
    }
    useToday();
    lastSentText.clear();
    lastSendSuccessTime = 0;
    lastActiveTime = 0;
    lastStartLevel = store().getInt(lastLevelKey, -1);
    lastStartLevelFinishState = store().getInt(lastStateKey);
    levelStartMs = pauseStartMs = -1;
    pausedMs = 0;
    _checkOnResumeTimeCount();
    _checkIsUpdatedOldUserSubmitCount();
    _initTodaySendCount();
    _testSendCustomIntForGameCount();
}

void GTUser::onResume() {
    _checkOnResumeTimeCount();
    packToServer();
}

void GTUser::onPause() {
    lastActiveTime = getTime();
    pauseStartMs = engine::Clock::milliseconds();
    useToday();
    packToServer();
}

bool GTUser::_loadCurrentDayIndex() {
    todayIndex = localDayTo19000101(getTime()) - localDayTo19000101(userData.firstLoginTime);
    if (todayIndex < 0 || todayIndex >= trackedDays) return false;
    const auto [day, isNew] = userData.days.try_emplace(todayIndex);
    todayData = &day->second;
    if (isNew) {
        todaySendCount = 0;
        _saveTodaySendCount();
    }
    return true;
}

bool GTUser::useToday() {
    if (!_loadCurrentDayIndex()) return false;
    todayData->loginGame();
    return true;
}

const GTDataDay* GTUser::findDay(int day) const {
    const auto found = userData.days.find(day);
    return day <= todayIndex && found != userData.days.end() ? &found->second : nullptr;
}

// Called when the game starts or comes back to the front. After a long break, counts a new use of the app.
// The time away never counts as play time.
void GTUser::_checkOnResumeTimeCount() {
    const int now = getTime();
    if (lastActiveTime == 0 || now - lastActiveTime > longestBreak) _addGameCount();
    gameTimeMark = lastActiveTime = now;
    if (pauseStartMs != -1) pausedMs += engine::Clock::milliseconds() - pauseStartMs;
    pauseStartMs = -1;
}

// Adds the time since `gameTimeMark` to the play time, and sets the mark to the present time. Leaves the
// time out if it is negative, or a day or longer: then the clock must have been changed.
void GTUser::_checkUserTimeAndCount() {
    const int now = getTime();
    const int seconds = now - gameTimeMark;
    gameTimeMark = now;
    if (seconds < 1 || seconds >= secondsADay || !useToday()) return;
    todayData->gameTime += seconds;
    userData.totalMin += seconds;
}

void GTUser::_addGameCount() {
    if (!useToday()) return;
    ++todayData->useCount;
    ++userData.totalUseCount;
    todayData->interruptedLevels.push_back({lastStartLevel, lastStartLevelFinishState});
    _saveToFile();
    db::LocalEventLogDB::getInstance()->recordEventLog(db::LOG_EVENT_GT_LOGIN);
}

// Marks the days whose figures an earlier version of the game has sent, so that they are not sent again.
// Those versions sent the figures of each day only once.
void GTUser::_checkIsUpdatedOldUserSubmitCount() {
    if (!_loadCurrentDayIndex() || store().getBool(migratedKey)) return;
    const auto first = userData.submitCounts.begin();
    std::replace(first, first + todayIndex, 1, confirmedDay);
    store().setBool(migratedKey, true);
    _saveToFile();
}

void GTUser::_initTodaySendCount() {
    const bool isSameDay = store().getInt(sendDayKey) == todayIndex;
    todaySendCount = isSameDay ? storedCount(store().getInt(sendCountKey)) : 0;
    _saveTodaySendCount();
}

void GTUser::_saveTodaySendCount() const {
    store().setInt(sendDayKey, todayIndex);
    store().setInt(sendCountKey, todaySendCount);
}

void GTUser::_saveLastLevelInfo() const {
    store().setInt(lastLevelKey, lastStartLevel);
    store().setInt(lastStateKey, lastStartLevelFinishState);
}

void GTUser::_saveToFile() {
    store().setText(userDataKey, userData.toJsonString());
}

void GTUser::_testSendCustomIntForGameCount() {
    if (!appConfig().isTestOpen(useCountTimer, true) || !isFirstDayOfApp()) return;
    const auto tell = [this](float) {
        if (isFirstDayOfApp()) {
            QXInternalsetCustomInt(useCountNumber, userData.totalUseCount);
        } else {
            engine::scheduler().unschedule(useCountTimer, this);
        }
    };
    engine::scheduler().schedule(tell, this, 60, false, useCountTimer);
}

void GTUser::addStartLevel(int level) {
    ZubGoogleAnalytics::getInstance()->onLevelStart(level);
    // `levelStartMs` is needed on untracked days, too: analytics is told how long each level took.
    levelStartMs = engine::Clock::milliseconds();
    pauseStartMs = -1;
    pausedMs = 0;
    if (!useToday()) return;
    ++todayData->startCount;
    todayData->levels.push_back({.level = level});
    packToServer();
    lastStartLevel = level;
    lastStartLevelFinishState = Running;
    _saveLastLevelInfo();
}

void GTUser::addWinLevel(int level, int moves, const Properties& more) {
    endLevel(level, Won, moves, more);
}

void GTUser::addFailLevel(int level, const Properties& more) {
    endLevel(level, Failed, 0, more);
}

void GTUser::addReplayLevel(int level, const Properties& more) {
    endLevel(level, Replayed, 0, more);
}

void GTUser::addQuitLevel(int level, const Properties& more) {
    endLevel(level, Quit, 0, more);
}

void GTUser::endLevel(int level, FinishState state, int moves, const Properties& more) {
    const int seconds = _getLevelSeconds();
    ZubGoogleAnalytics::getInstance()->onLevelEnd(
        level, static_cast<ZubGoogleAnalytics::ANA_LEVEL_END_TYPE>(state), seconds, moves, more);
    if (!useToday()) return;
    switch (state) {
        case Won:
            ++todayData->winCount;
            break;
        case Failed:
            ++todayData->failCount;
            break;
        case Replayed:
            ++todayData->replayCount;
            break;
        case Quit:
            ++todayData->quitCount;
            break;
        case Running:
            break;
    }
    if (level == lastStartLevel) {
        if (!todayData->levels.empty()) todayData->levels.back() = {level, state, seconds};
        lastStartLevelFinishState = state;
        _saveLastLevelInfo();
    }
    packToServer();
}

int GTUser::_getLevelSeconds() {
    const int64_t played = levelStartMs == -1 ? 0 : engine::Clock::milliseconds() - levelStartMs - pausedMs;
    levelStartMs = pauseStartMs = -1;
    pausedMs = 0;
    // `played` is negative if the clock was set back.
    return static_cast<int>(std::max<int64_t>(0, played / 1000));
}

// Sets the highest level for the reports of this run. `KestroFile` stores it.
void GTUser::setMaxLv(int level) {
    userData.maxLevel = level;
}

void GTUser::shouldDisplayPlacement(const std::string& page) {
    kept().aASSN();
    if (!_loadCurrentDayIndex()) return;
    todayData->shouldDisplayPlacement(page);
    if (platform().isNetworkAvailable()) {
        todayData->netShouldDisplayPlacement(page);
        ZubGoogleAnalytics::getInstance()->onInternetOKShouldShowAd(page);
    }
    _saveToFile();
}

void GTUser::cancelDisplayPlacement(const std::string& page) {
    if (!platform().isNetworkAvailable() || !_loadCurrentDayIndex()) return;
    todayData->cancelDisplayPlacement(page);
    _saveToFile();
}

void GTUser::hasDisplayPlacement(const std::string& page, bool isHouseAd, const std::string& /*adKey*/) {
    if (!_loadCurrentDayIndex()) return;
    todayData->hasDisplayPlacement(page);
    if (isHouseAd) todayData->kestroDisplayPlacement(page);
    ++userData.totalAdShow;
    _saveToFile();
}

void GTUser::clickPlacement(const std::string& page) {
    if (!_loadCurrentDayIndex()) return;
    todayData->clickPlacement(page);
    _saveToFile();
}

void GTUser::kestroDisplayPlacement(const std::string& page) {
    if (!_loadCurrentDayIndex()) return;
    todayData->kestroDisplayPlacement(page);
    _saveToFile();
}

std::pair<int, int> GTUser::getInterShouldShowCount(const std::vector<std::string>& pages) {
    std::pair<int, int> counts;
    if (!_loadCurrentDayIndex()) return counts;
    for (const auto& [day, data] : userData.days) {
        if (day > todayIndex) break;
        for (const std::string& page : pages) {
            const auto placement = data.placements.find(page);
            if (placement == data.placements.end()) continue;
            counts.first += placement->second.shouldDisplay;
            counts.second += placement->second.netShouldDisplay;
        }
    }
    return counts;
}

int GTUser::getTodayIndex() {
    return _loadCurrentDayIndex() ? todayIndex : -1;
}

int GTUser::getTodayGameTime() {
    return _loadCurrentDayIndex() ? todayData->gameTime : 0;
}

int GTUser::getTotalGameTime() {
    return _loadCurrentDayIndex() ? userData.totalMin : 0;
}

int GTUser::getSomeDayGameTime(int day) const {
    const GTDataDay* const data = findDay(day);
    return data ? data->gameTime : 0;
}

int GTUser::getSomeDayUseCount(int day) const {
    const GTDataDay* const data = findDay(day);
    return data ? data->useCount : 0;
}

bool GTUser::isOneDayUserLoginAndPlay(int day) const {
    const GTDataDay* const data = findDay(day);
    return data && data->isUsed &&
           data->startCount + data->winCount + data->failCount + data->replayCount + data->quitCount > 1;
}

int GTUser::getUserTotalUseDays() const {
    return static_cast<int>(std::count_if(userData.days.begin(), userData.days.end(),
                                          [](const auto& day) { return day.second.isUsed; }));
}

}  // namespace gtuser2
