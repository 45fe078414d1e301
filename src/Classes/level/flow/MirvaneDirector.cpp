/*
 * Decides which journey and level the player is at and stores the progress. setConfigFile opens
 * the store and reads what the journeys share; refreshLevelList then loads one journey's list and
 * its progress, kept under `dataId`. getDeltaBy7 checks whether the seven days are over, and
 * getNowLevelID and getHoursToNextLevels call it first, so the journey can change while a level is
 * still on the board. For that reason onEvent_blockStart records the level's journey in `played`,
 * and later reports, loss counts and progress go by that record.
 */
#include "Classes/level/flow/MirvaneDirector.h"

#include <algorithm>
#include <utility>

#include "Classes/level/data/LevelFile.h"
#include "_Lib/TextCuts.h"
#include "sdk/game/GameAds.h"
#include "sdk/game/GameEvents.h"
#include "ui/compo/CompoEvent.h"

using json11::Json;

namespace {

// Longer lists are cut to this length, because getGTID has a hundred numbers for each journey:
// level 100 of the first journey is -19900, and level 1 of the second is already -19899.
constexpr size_t mostLevels = 100;
constexpr int periodDays = 7;

std::vector<std::string> readNames(const Json& names) {
    std::vector<std::string> read;
    for (const Json& name : names.array_items()) read.push_back(name.string_value());
    return read;
}

// Returns the time that is left of the period that began at `begin`. A period lasts seven days less one
// minute. `end` may become an impossible date, such as the 35th of a month: `delta` can handle that.
LibTime leftOfPeriod(const LibTime& begin, const LibTime& now) {
    LibTime end = begin;
    end.day += periodDays;
    end.minute -= 1;
    return end.delta(now);
}

bool isInPeriod(const LibTime& begin, const LibTime& now) {
    return now.delta(begin).isValid() && leftOfPeriod(begin, now).isValid();
}

LibTime readTime(const Json& saved) {
    LibTime time;
    time.initByStr(saved.string_value());
    return time;
}

}  // namespace

std::shared_ptr<MirvaneDirector> MirvaneDirector::create() {
    auto director = std::make_shared<MirvaneDirector>();
    director->initSelf();
    return director;
}

void MirvaneDirector::initSelf() {
    init();
    onEnter();
}

// ---- Lists of levels, and the stored progress in them.

void MirvaneDirector::setThemeFile(const std::string& path) {
    themeFiles = readNames(levelfile::readJson(path)["关卡主题"]);
}

void MirvaneDirector::setConfigFile(const std::string& path, bool useFile) {
    // On a later call the open store is saved before it is replaced. The listener is added on the
    // first call only, so that it is not there twice.
    if (store) {
        saveData();
    } else {
        CompoEvent::GetOrCreateFrom(this)->addOneListener(
            CompoEvent::ToBackgroundEvent, [this](engine::Node*, engine::CustomEvent*) { saveData(); });
    }
    store = std::make_shared<LibData>();
    store->setup("2023_12_07_MirvaneDirectorData", false);
    store->loadData();

    // The shared values are read before refreshLevelList runs. That method ends with saveData,
    // which would write the defaults over them, and chooseList needs `periods`.
    const Json screens = store->getJson("uiData", Json::object());
    _clickEnterListTask = screens["_clickEnterListTask"].bool_value();
    _clickBackToHomeTask = screens["_clickBackToHomeTask"].bool_value();
    _clickSetTask = screens["_clickSetTask"].bool_value();
    periods = std::max(1, screens["_levelListID"].int_value());
    replays.clear();
    const Json counts = store->getJson("_IDToReplay", Json::array());
    for (const Json& count : counts.array_items()) replays.push_back(count.int_value());

    refreshLevelList(path, useFile);
    // Only grows, so counts beyond the end of a shorter list are kept.
    replays.resize(std::max(replays.size(), levelFiles.size()));
}

void MirvaneDirector::refreshLevelList(const std::string& path, bool useFile) {
    listPath = useFile ? path : chooseList(path);
    rootFile = removePathFast(listPath);
    const Json list = levelfile::readJson(useFile ? listPath : rootFile);
    levelFiles = readNames(list["关卡列表"]);
    levelFiles.resize(std::min(levelFiles.size(), mostLevels));
    // From here on saveData writes under this key, so the journey's values below are loaded before
    // it is called.
    dataId = list["数据ID"].string_value();

    const Json progress = store->getJson(dataId, Json::object());
    firstFinish = progress["_firstFinish"].bool_value();
    nowLevel = std::max(1, progress["_levelID"].int_value());
    firstLogin.initByStr(progress["_firstLogin"].string_value());
    if (firstLogin.isZero()) firstLogin = LibTime::current();
    laterLogin = readTime(progress["_laterLogin"]);
    saveData();
}

// Returns the file that lists the levels of the present period. Without a theme file, that is `path`.
std::string MirvaneDirector::chooseList(const std::string& path) const {
    return themeFiles.empty() ? path : listOfPeriod(periods);
}

// With 5 files, period 7 gives index 6 % 5 = 1, the second file. Periods count from 1, so the
// index does not become negative.
const std::string& MirvaneDirector::listOfPeriod(int period) const {
    return themeFiles[static_cast<size_t>(period - 1) % themeFiles.size()];
}

void MirvaneDirector::saveData() {
    if (!store) return;
    Json::object progress = {
        {"_levelID", nowLevel}, {"_firstFinish", firstFinish}, {"_firstLogin", firstLogin.toSaveStr()}};
    if (!laterLogin.isZero()) progress["_laterLogin"] = laterLogin.toSaveStr();
    store->setJson(dataId, progress);
    store->setJson("uiData", Json::object{{"_clickEnterListTask", _clickEnterListTask},
                                          {"_clickBackToHomeTask", _clickBackToHomeTask},
                                          {"_clickSetTask", _clickSetTask},
                                          {"_levelListID", periods}});
    store->setJson("_IDToReplay", replays);
    store->saveData();
}

LibTime MirvaneDirector::getDeltaBy7() {
    const LibTime now = LibTime::current();
    if (!now.delta(firstLogin).isValid()) followClockBack(now);
    // Ends a time of wrong clock. Say the journey began on 10 May and the clock was then set to 1
    // May: `laterLogin` is 10 May and `firstLogin` 1 May. When the clock shows 12 May again, the
    // period from 1 May is over but the one from 10 May is not, so 10 May becomes the start again.
    if (!isInPeriod(firstLogin, now) && isInPeriod(laterLogin, now))
        firstLogin = std::exchange(laterLogin, {});
    const LibTime left = leftOfPeriod(firstLogin, now);
    if (left.isValid()) return left;

    // Goes one journey on, however many weeks have passed. refreshLevelList loads the start that
    // this journey may have from an earlier round, so the new start is set after turnTo.
    turnTo(periods + 1);
    firstLogin = now;
    laterLogin = {};
    saveData();
    LibTime end = now;
    end.day += periodDays;
    return end.delta(now);
}

// Called when the clock shows a time before the start of the present journey. Less than a day before means
// another time zone: the journey begins again. If the time lies within the seven days of an earlier journey,
// the clock had been ahead, and the earlier journey comes back. Otherwise the clock is wrong now. The present
// journey begins again, and `laterLogin` keeps its true start until the clock is right.
void MirvaneDirector::followClockBack(const LibTime& now) {
    if (firstLogin.delta(now).day > 0) {
        // Looks back only as far as there are other journeys. In period 12 with 5 files that is 4
        // periods, since the fifth would be the present journey again; in period 3 it is 2.
        // Without a theme file this is -1 and the loop does not run, so listOfPeriod is not called
        // on an empty list.
        const int remembered = std::min(periods, static_cast<int>(themeFiles.size())) - 1;
        for (int back = 1; back <= remembered; ++back) {
            const Json list = levelfile::readJson(removePathFast(listOfPeriod(periods - back)));
            const Json progress = store->getJson(list["数据ID"].string_value(), Json::object());
            // refreshLevelList has loaded the start of the earlier journey by then, so this
            // returns before `firstLogin` is set to `now`.
            if (isInPeriod(readTime(progress["_firstLogin"]), now)) return turnTo(periods - back);
        }
        laterLogin = firstLogin;
    }
    firstLogin = now;
}

void MirvaneDirector::turnTo(int period) {
    // Set first, because chooseList picks the file by it.
    periods = period;
    refreshLevelList(listPath, false);
    replays.assign(levelFiles.size(), 0);
}

std::optional<int> MirvaneDirector::getHoursToNextLevels() {
    const LibTime left = getDeltaBy7();
    int hours = left.day * 24 + left.hour;
    const int journeys = static_cast<int>(themeFiles.size());
    // Each journey that is already finished adds a week. With 2 days and 5 hours left this starts
    // at 53; if the next journey is finished and the one after is not, the result is 53 + 168 =
    // 221. A journey never played counts as being at level 1.
    for (int ahead = 1; ahead < journeys; ++ahead, hours += periodDays * 24) {
        const Json list = levelfile::readJson(removePathFast(listOfPeriod(periods + ahead)));
        const size_t count = std::min(list["关卡列表"].array_items().size(), mostLevels);
        const Json progress = store->getJson(list["数据ID"].string_value(), Json::object());
        if (std::max(1, progress["_levelID"].int_value()) <= static_cast<int>(count)) return hours;
    }
    return {};
}

// ---- The present level.

int MirvaneDirector::getNowLevelID() {
    getDeltaBy7();
    return nowLevel;
}

std::string MirvaneDirector::getNowLevelFile() const {
    return editorPath.empty() ? getListedLevelFile() : editorPath;
}

std::string MirvaneDirector::getNowLevelFileForEditor() const {
    return editorFile.empty() ? getListedLevelFile() : editorFile;
}

std::string MirvaneDirector::getListedLevelFile() const {
    if (levelFiles.empty()) return {};
    // With all 30 levels finished `nowLevel` is 31, and this still gives the last file.
    return levelFiles[std::min(nowLevel, getLevelCount()) - 1];
}

bool MirvaneDirector::setLevelFileForEditor(const std::string& path) {
    const auto found = std::ranges::find(levelFiles, removePathFast(path));
    if (found == levelFiles.end()) return false;
    nowLevel = static_cast<int>(found - levelFiles.begin()) + 1;
    editorPath = path;
    editorFile = *found;
    return true;
}

std::string MirvaneDirector::removePathFast(const std::string& path) {
    return TextCuts::removePathFast(path);
}

void MirvaneDirector::setFirstFinish() {
    firstFinish = false;
    saveData();
}

int MirvaneDirector::getReplayCount(int level) const {
    const bool isListed = level >= 1 && level <= static_cast<int>(replays.size());
    return isListed ? replays[level - 1] : 0;
}

int MirvaneDirector::triggerReplayCount(int level) {
    if (replays.empty() || !isPlayedNow()) return 0;
    // A level outside the list is counted for the nearest entry, whereas getReplayCount gives 0
    // for it.
    const int index = std::clamp(level, 1, static_cast<int>(replays.size())) - 1;
    const int count = ++replays[index];
    saveData();
    return count;
}

// ---- Reports and ads.

int MirvaneDirector::getGTID(int level) const {
    // In period 3 of 5 journeys, level 7 gives 300 + 7 - 20100 = -19793. From period 5 on the
    // first term stays 500.
    return std::min(periods, static_cast<int>(themeFiles.size())) * 100 + level - 20100;
}

bool MirvaneDirector::isPlayedNow() const {
    return played.dataId.empty() || played.dataId == dataId;
}

int MirvaneDirector::getReportNumber(int level) const {
    return played.dataId.empty() ? getGTID(level) : played.reportBase + level;
}

void MirvaneDirector::onEvent_blockStart(int level) {
    // Comes before the report, because getReportNumber would otherwise use the journey of the
    // level played before.
    played = {dataId, getLevelCount(), getGTID(0)};
    onEvent_startLevel(group, getReportNumber(level), "");
}

void MirvaneDirector::onEvent_blockQuit(int level) {
    onEvent_quitLevel(group, getReportNumber(level), "");
}

void MirvaneDirector::onEvent_blockFinish(int level, int /*step*/, int /*score*/) {
    onEvent_finishLevel(group, getReportNumber(level), "", "", 0, 0, 0, 0, 0);
    if (isPlayedNow()) {
        nowLevel = level + 1;
        if (level >= getLevelCount()) firstFinish = true;
        return saveData();
    }
    // The next journey has begun while this level was played. The progress is stored for the level's own
    // journey, which goes on from there when its turn comes again.
    Json::object progress = store->getJson(played.dataId, Json::object()).object_items();
    // Changes a copy of the stored object, so its other values, such as the start time, remain.
    // saveData would not do here: it writes the present journey's values under the present key.
    progress["_levelID"] = level + 1;
    if (level >= played.levels) progress["_firstFinish"] = true;
    store->setJson(played.dataId, progress);
    store->saveData();
}

void MirvaneDirector::onEvent_blockFail(int level) {
    onEvent_failLevel(group, getReportNumber(level), "", "");
}

void MirvaneDirector::onEvent_blockReplay(int level) {
    onEvent_replayLevel(group, getReportNumber(level), "");
}

void MirvaneDirector::onAD_blockFail() {
    showInterstitialAd("Block3dLevelFail", nullptr, nullptr);
}

void MirvaneDirector::onAD_blockSuccess() {
    showInterstitialAd("Block3dLevelSuccess", nullptr, nullptr);
}
