/*
 * Loads the worth events from the configuration, checks at set moments which of them are due, and
 * sends those. The first `getInstance` reads the files and starts a repeating tick; game start and
 * the moments around interstitials come in through public calls, and these paths meet in
 * `_sendEvent`. The tick also empties the Facebook queue and watches for a new day. A new day or a
 * newly downloaded file replaces the events and loads their counters again. While events are read,
 * keys gather in the shared sets of ConfigReaders.h until `initNamedKeys` hands them to the
 * counters.
 */
#include "sdk/ads/event/AdWorthEventUtils.h"

#include <algorithm>

#include "_Lib/ValueOf.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/scheduler.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/hot_update/FileUpdates.h"

using json11::Json;

namespace ad::event {

namespace {

constexpr char fileName[] = "ad_worth_event.json";
constexpr char adjustFileName[] = "adjust_name_token_map.json";
constexpr char oldestVersion[] = "9.2.2";
constexpr char timerKey[] = "AdWorthDataUtils_ScheduleCountTimeInGameForEvent";
constexpr float secondsBetweenTicks = 3;

Json readFile(const char* name) {
    return json11::parseOrNull(engine::FileUtils::getInstance()->readText(name));
}

// The sets tell duplicates within one reading only. If they kept their keys, the next reading
// would report each repeated key as a duplicate.
void _dropInitIndexSet() {
    for (std::set<int>* const keys : {&kEventNumSet, &kConditionTimeKey, &kConditionWorthKey,
                                      &kSendPlatformTimeKey, &kSendPlatformWorthKey, &kFacebookEvents}) {
        keys->clear();
    }
    kFirebaseEvents.clear();
}

}  // namespace

// Returns the only object. Calls `_init` only after the object is made, because the conditions that `_init`
// reads call `getInstance` themselves.
AdWorthEventUtils* AdWorthEventUtils::getInstance() {
    static AdWorthEventUtils only;
    if (!only.isStarted) {
        // Set before `_init` runs, so that a nested `getInstance` skips this block instead of
        // starting `_init` again without end.
        only.isStarted = true;
        only._init();
    }
    return &only;
}

void AdWorthEventUtils::_init() {
    _read();
    facebookQueue.read();
    _scheduler();
    _addConfigUpdateListener();
}

// Starts the regular checks, except for players who began with a version of the game that had no worth
// events.
void AdWorthEventUtils::_scheduler() {
    // Only the ticks are left out for these players. The events are read all the same, and the
    // calls at game start and around interstitials still check them.
    if (kept().getFirstVersionCode() < appConfig().getAdSourceStartUseEventAppVersion()) return;
    engine::scheduler().schedule([this](float) { onTick(); }, this, secondsBetweenTicks, false, timerKey);
}

void AdWorthEventUtils::_addConfigUpdateListener() {
    QXHotUpdate::listenForNewFile(fileName, [] { getInstance()->_reinitializeEvent(); });
}

void AdWorthEventUtils::onTick() {
    // Returns before `today` changes, so a day that begins offline is noticed later: with `today`
    // at 4, the first tick online on day 5 still sees a new day.
    if (!platform().isNetworkAvailable()) return;
    counters().updateCommonValue();
    const int day = getUserDays(TimeType::UTC);
    // On the first tick `today` is empty, which doesn't count as a new day;
    // `sendTotalWorthForEventByGame` handles the day on which the game starts.
    const bool isNewDay = today && day != *today;
    today = day;
    if (isNewDay) {
        // Reloading comes first because it replaces the event objects, and the checks below must
        // run on the new ones.
        _reinitializeEvent();
        _sendEvent(AWESendingTime::dayFirstLogin);
    }
    _sendEvent(AWESendingTime::update);
    facebookQueue.sendFirst();
}

void AdWorthEventUtils::_reinitializeEvent() {
    _releaseAll();
    _read();
}

void AdWorthEventUtils::_releaseAll() {
    // Without this, events whose numbers are gone from the new file would stay active, since
    // `_initEvents` only adds or replaces.
    events.clear();
    counters().clearAllKeysWhenRestart();
    _dropInitIndexSet();
    weightedWorthTimeType.clear();
}

// The order matters: the extras put weight rules and tables in place before events are created,
// and `_initAdJust` asks the finished events for their platforms.
void AdWorthEventUtils::_read() {
    const Json file = readFile(fileName);
    QXASSERT(!file.is_null(), "【AWE】配置文件解析出错，请检查配置文件");
    // For a file that can't be parsed this is an empty object, so the steps below find nothing and
    // create no events. The reference points into `file`, which must outlive it.
    const Members& members = file.object_items();
    _checkVersion(members);
    _initExtras(members);
    _initEvents(members);
    _initAdJust();
}

void AdWorthEventUtils::_checkVersion(const Members& file) const {
    QXASSERT(file.contains("version"), "【AWE】当前ad_worth_event.json版本没有verison字段");
    // Passes false for `isRequired` because the line above already checks that the field is there.
    QXASSERT(compareWithMinVersion(_initString("version", "", file, false), oldestVersion),
             "【AWE】当前ad_worth_event.json版本低于最小版本，请更新配置文件后运行！");
}

void AdWorthEventUtils::_initExtras(const Members& file) const {
    const Members& extras = membersOf(file, "extras");
    QXASSERT(file.contains("extras"), "【AWE】没有Extras字段!将配置文件升级至9.2.2版本以上");
    QXASSERT(extras.contains("condition_config"),
             "【AWE】extras没有condition_config字段!将配置文件升级至9.2.2版本以上");
    _initConditionConfig(membersOf(extras, "condition_config"));
}

void AdWorthEventUtils::_initConditionConfig(const Members& config) const {
    for (const auto& [name, parameters] : membersOf(config, "weightWorth")) {
        counters().createWorthRightType(name, parameters.object_items());
    }
    if (const auto levels = config.find("worthLevels"); levels != config.end()) {
        // Levels are appended, so a second reading of 1 and 2 would otherwise give 1, 2, 1, 2.
        // Without the setting, this function leaves the list alone.
        counters().worthLevels.clear();
        for (const Json& level : levels->second.array_items()) {
            counters().worthLevels.push_back(static_cast<float>(level.number_value()));
        }
    }
    for (const auto& [name, table] : membersOf(config, "specificDayMinPlayMinutes")) {
        counters().addSpecificDayMinPlayMinutesConfigs(name, readIntTable(table.object_items()));
    }
    for (const auto& [name, table] : membersOf(config, "playTimeRatioOfDay1")) {
        counters().addPlayTimeRatioOfDay1Configs(name, _jsonObject2IntFloatMap(table.object_items()));
    }
}

void AdWorthEventUtils::_initEvents(const Members& file) {
    for (const auto& [name, members] : membersOf(file, "events")) {
        const auto number = readWholeNumber(name);
        // The name of an event is its number: "12" becomes event 12, while "12a" is skipped.
        if (!number) continue;
        if (AdWorthEvent* const event = AdWorthEvent::create(members.object_items(), *number)) {
            events[*number] = event;
        }
    }
    initNamedKeys();
}

void AdWorthEventUtils::initNamedKeys() {
    // `merge` moves only keys that the target lacks. With 1 and 2 from conditions and 2 and 3 from
    // platforms, the counters 1, 2 and 3 are each loaded once; the leftover 2 is dropped at the
    // end.
    kConditionTimeKey.merge(kSendPlatformTimeKey);
    kConditionWorthKey.merge(kSendPlatformWorthKey);
    counters().initAllTimeKey(kConditionTimeKey);
    counters().initAllWorthKey(kConditionWorthKey);
    _dropInitIndexSet();
}

void AdWorthEventUtils::_initAdJust() {
    const bool isUsed = std::any_of(events.begin(), events.end(), [](const auto& event) {
        return event.second->getSendPlatformNames().contains("adJust");
    });
    // The token file is read only if at least one event goes to this platform.
    if (isUsed) _readAdJustConfigFromFile();
}

void AdWorthEventUtils::_readAdJustConfigFromFile() {
    const Json tokens = readFile(adjustFileName);
    for (const auto& [name, token] : tokens.object_items()) {
        adjustTokens[name] = token.string_value();
    }
}

void AdWorthEventUtils::sendTotalWorthForEventByGame() {
    if (!platform().isNetworkAvailable()) return;
    _sendEvent(AWESendingTime::gameStart);
    if (getUserDays(TimeType::UTC) != days().getLastLoginDay(true)) {
        _sendEvent(AWESendingTime::dayFirstLogin);
    }
}

void AdWorthEventUtils::sendEventsInTimePoint(AWESendingTime time) {
    if (platform().isNetworkAvailable()) _sendEvent(time);
}

// Doesn't test the connection, so callers must do it first. Events are checked in ascending order
// of their numbers. Nothing called from the loop may reload the events, because that would
// invalidate the iterator.
void AdWorthEventUtils::_sendEvent(AWESendingTime time) {
    for (const auto& [number, event] : events) {
        if (event->isSendAtThisTime(time) && event->checkEventSend(false)) event->sendMsgToPlatform();
    }
}

bool AdWorthEventUtils::getEventResult(int eventNumber) const {
    const auto found = events.find(eventNumber);
    return found != events.end() && found->second->checkEventSend(true);
}

bool AdWorthEventUtils::getEventHasBeSent(int eventNumber) const {
    const auto found = events.find(eventNumber);
    return found != events.end() && found->second->isEventHasBeenSent();
}

std::string AdWorthEventUtils::getAdjustEventTokenWithName(const std::string& name) const {
    return valueOf(adjustTokens, name);
}

void AdWorthEventUtils::sendAdJustEvent(const std::string& token, float value) const {
    platform().sendAdjustPriceEvent(token, value);
}

void AdWorthEventUtils::sendTiktokEvent(const std::string& name, float value) const {
    platform().sendTiktokEvent(name, value);
}

}  // namespace ad::event
