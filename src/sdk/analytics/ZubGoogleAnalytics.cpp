/*
 * Turns app events into numbered analytics events and hands them to the platform and to the remote
 * log. The handlers fill a property object and pass it to `addOtherEventInfoAndSend`, which drops,
 * numbers, filters and completes it before sending. Creating the instance loads the stored event
 * counters first, then registers the player and reports the start of the app. The user store
 * carries the counters and the values reported last from run to run, so that unchanged values are
 * not reported again.
 */
#include "sdk/analytics/ZubGoogleAnalytics.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "_Lib/StoredNumbers.h"
#include "engine/base/Clock.h"
#include "sdk/analytics/ZubSdkEventConfig.h"
#include "sdk/analytics/log/ZubLogRequestHandle.h"
#include "sdk/analytics/log/zublog.h"
#include "sdk/core/DeviceIdUtils.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace zubAnalytics {

namespace {

// Keys in the user store.
constexpr char eventCountKey[] = "ana20201231_logindex";
constexpr char adCountKey[] = "ana20201231_adlogindex";
// Holds the mark that `_registUser` sets after its report. With a changed key the mark would not
// be found, and players who are already registered would be reported again.
constexpr char registeredKey[] = "ana20201231_k1reg";
constexpr char startCountKey[] = "kAppStartTimesKey";
constexpr char countryKey[] = "ana20201231_k2cou";
constexpr char addressKey[] = "onGotIPAndServerTime_ZubANAEventLog";
constexpr char advertisingIdKey[] = "zubAnalytics_saveUserIdfa";

ZubGoogleAnalytics* _myZubGoogleAnalytics = nullptr;

// Created on first use, so that devices can be named at any time during startup. The list is never
// destroyed, so it stays usable while the program shuts down.
std::vector<std::string>& blacklist() {
    static auto& only = *new std::vector<std::string>;
    return only;
}

}  // namespace

void ZubGoogleAnalytics::addAnalyticsBlacklist(const std::string& deviceId) {
    blacklist().push_back(deviceId);
}

// An empty id matches nothing, even if an empty text was listed. This function only sets the flag;
// a later call with an unlisted id does not clear it.
void ZubGoogleAnalytics::isInAnalyticsBlacklist(const std::string& deviceId) {
    if (!deviceId.empty() && std::ranges::count(blacklist(), deviceId) > 0) isBlacklisted = true;
}

// Returns the only instance. It is set before `_init` runs, because `_init` sends events, and sending them
// asks for the instance.
ZubGoogleAnalytics* ZubGoogleAnalytics::getInstance() {
    if (!_myZubGoogleAnalytics) {
        _myZubGoogleAnalytics = new ZubGoogleAnalytics;
        // The callback reads the global pointer when it runs, so the pointer must be set before
        // the log can call it.
        zublog::ZubLogRequestHandle::onUpload = [](const std::string& event, const Texts& figures) {
            _myZubGoogleAnalytics->_onZubANACustomEvent(event, figures);
        };
        _myZubGoogleAnalytics->_init();
    }
    return _myZubGoogleAnalytics;
}

// The counters must be loaded before `_registUser`, because that call may already send an event:
// with 41 stored, the event gets number 42. Without the loading it would get number 1 and
// overwrite the stored count.
void ZubGoogleAnalytics::_init() {
    logIndex = static_cast<uint32_t>(store().getInt(eventCountKey));
    adLogIndex = static_cast<uint32_t>(store().getInt(adCountKey));
    _registUser();
    sessionStartMs = engine::Clock::milliseconds();
    savedUserIdfa = store().getText(advertisingIdKey);
    platform().SetGoogleAnalyticsUserID(kept().getRandomUUID());
    isInAnalyticsBlacklist(DeviceIdUtils::getDeviceId());
    onAppStart();
}

// Reports the player once for each installation: as new, or as updated if an earlier version of the app was
// installed first.
void ZubGoogleAnalytics::_registUser() {
    if (store().getBool(registeredKey)) return;
    const KestroUserData& user = *KestroUserData::getInstance();
    const bool isNew = user.getIsFirstInstallVersion();
    Properties properties = {{"first_version", user.getFirstAppVersion()},
                             {"device_memory", platform().getTotalMemory()}};
    addOtherEventInfoAndSend(isNew ? ANA_kRegistUser : ANA_kUpdateUser, properties);
    store().setBool(registeredKey, true);
    // Players who come from an earlier version get only the update event here.
    if (isNew) _sendTestLoginDayWeightWorthEvent();
}

// The number sent includes this start, and it is stored before the event goes out.
void ZubGoogleAnalytics::onAppStart() {
    const int starts = storedCount(store().getInt(startCountKey)) + 1;
    store().setInt(startCountKey, starts);
    Properties properties = {{"app_start_time", starts}};
    addOtherEventInfoAndSend(ANA_kAppStart, properties);
}

// Restarts the session clock, so that time spent in the background is not part of the next
// `session_time`.
void ZubGoogleAnalytics::onAppResume() {
    sessionStartMs = engine::Clock::milliseconds();
    Properties properties;
    addOtherEventInfoAndSend(ANA_kAppOnResume, properties);
}

void ZubGoogleAnalytics::onAppPause() {
    const int64_t seconds = (engine::Clock::milliseconds() - sessionStartMs) / 1000;
    // Whole seconds, cut off rather than rounded: 61,999 ms give 61. If the clock was set back and
    // the difference is negative, 0 is reported.
    Properties properties = {{"session_time", std::max(0, static_cast<int>(seconds))}};
    addOtherEventInfoAndSend(ANA_kAppOnPause, properties);
    // If a second pause comes without a resume, it reports only the time since this one.
    sessionStartMs = engine::Clock::milliseconds();
}

// Reports changes only, also across runs: with "US" stored, another "US" sends nothing, while "DE"
// is sent and then replaces it.
void ZubGoogleAnalytics::onAdWorthCountryGot(const std::string& country) {
    const std::string reported = store().getText(countryKey);
    if (!reported.empty() && reported == country) return;
    Properties properties = {{"country", country}};
    addOtherEventInfoAndSend(ANA_kUpdateCountry, properties);
    store().setText(countryKey, country);
}

void ZubGoogleAnalytics::onGotIPAndServerTime(const std::string& address, int /*serverTime*/) {
    if (store().getText(addressKey) == address) return;
    store().setText(addressKey, address);
    Properties properties = {{"ip", address}};
    addOtherEventInfoAndSend(ANA_kGotIP, properties);
}

// Compares with the copy in memory, which `_init` loaded from the store, so both must be updated
// together.
void ZubGoogleAnalytics::onGotUserIDFA(const std::string& advertisingId) {
    if (advertisingId == savedUserIdfa) return;
    savedUserIdfa = advertisingId;
    store().setText(advertisingIdKey, advertisingId);
    Properties properties = {{"user_idfa", advertisingId}};
    addOtherEventInfoAndSend(ANA_kGotUserIDFA, properties);
}

void ZubGoogleAnalytics::addOtherEventInfoAndSend(const std::string& name, ANA_LOG_EVENT_TYPE type,
                                                  Properties& properties, bool checkConfig) {
    // Leaves before the counter moves, so dropped events use up no number.
    if (isBlacklisted || (checkConfig && !ZubSdkEventConfig::isSendEvent(name))) return;
    ++logIndex;
    // Stored before sending, so that the next run continues after this number.
    store().setInt(eventCountKey, static_cast<int>(logIndex));
    store().setInt(adCountKey, static_cast<int>(adLogIndex));
    // The filter must run before the base properties are added. If the file lists no base
    // properties but has a list for this event, the reverse order would remove the base properties
    // again.
    ZubSdkEventConfig::checkBaseEventProperties(name, properties);
    ZubSdkEventConfig::addBaseEventProperties(properties, static_cast<int>(logIndex));
    // A custom event takes this way only while the log is closed or filtered; other types always
    // take it. The log call below is made in either case.
    if (type != ANA_kCustomEvent || !zublog::isLoggingOpen() || zublog::isfiltered) {
        platform().SendGoogleAnalyticsEventLog(name, Json(properties).dump());
    }
    zublog::sendFirebaseEvent(name, type, properties);
}

void ZubGoogleAnalytics::addOtherEventInfoAndSend(ANA_LOG_EVENT_TYPE type, Properties& properties) {
    addOtherEventInfoAndSend(_getEventNameWithEventType(type), type, properties, true);
}

// The table is built once from the event list: 9 gives "ANA_kAppOnResume". A number that is not
// listed, such as 13, gives "ANA_kUnknown", so entry 0 must stay in the list, or `at` would throw.
std::string ZubGoogleAnalytics::_getEventNameWithEventType(ANA_LOG_EVENT_TYPE type) {
    static const std::unordered_map<int, const char*> names = {
#define AS_PAIR(number, name) {number, #name},
        ANALYTICS_EVENTS(AS_PAIR)
#undef AS_PAIR
    };
    const auto found = names.find(type);
    return found == names.end() ? names.at(ANA_kUnknown) : found->second;
}

}  // namespace zubAnalytics
