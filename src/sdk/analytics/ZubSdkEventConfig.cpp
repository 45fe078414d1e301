/*
 * Loads the event configuration once into static tables and answers from them. For an event,
 * `isSendEvent` decides whether it goes out, `checkBaseEventProperties` trims its properties, and
 * `addBaseEventProperties` completes them, in that order. Each of these loads the tables on
 * demand, so callers need no setup call.
 */
#include "sdk/analytics/ZubSdkEventConfig.h"

#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/analytics/log/TimeText.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace {

constexpr char fileName[] = "sdk_event.json";

// A missing or mistyped list gives an empty set, because json11 returns an empty array for values
// that are not arrays.
std::set<std::string> namesIn(const Json& list) {
    std::set<std::string> names;
    for (const Json& name : list.array_items()) names.insert(name.string_value());
    return names;
}

}  // namespace

bool ZubSdkEventConfig::_isInitCompleted = false;
ZubSdkEventConfig::Names ZubSdkEventConfig::_baseProperties;
ZubSdkEventConfig::Names ZubSdkEventConfig::_activatedEvents;
// An event without an entry here is not filtered. An entry with an empty set is different: it
// leaves only base properties.
std::unordered_map<std::string, ZubSdkEventConfig::Names> ZubSdkEventConfig::_activatedEventsProperties;

void ZubSdkEventConfig::_checkInitState() {
    if (_isInitCompleted) return;
    // Set before reading, so a missing or damaged file is not tried again in this run.
    _isInitCompleted = true;
    const engine::FileUtils& files = *engine::FileUtils::getInstance();
    QXASSERT(files.fileExists(fileName), "BigQuery事件配置文件sdk_event.json不存在", AssertLevel::Stop);
    const Json config = json11::parseOrNull(files.readText(fileName));  // null when the file is damaged
    _baseProperties = namesIn(config["base_properties"]);
    for (const auto& [name, properties] : config["activated"].object_items()) {
        _activatedEvents.insert(name);
        // Being named is enough to activate an event; only an array restricts it. With {"A": [],
        // "B": true}, both are sent, A without properties of its own and B with all of them.
        if (properties.is_array()) _activatedEventsProperties[name] = namesIn(properties);
    }
}

bool ZubSdkEventConfig::isSendEvent(const std::string& name) {
    _checkInitState();
    return _activatedEvents.contains(name);
}

void ZubSdkEventConfig::checkBaseEventProperties(const std::string& name, Json::object& properties) {
    _checkInitState();
    const auto own = _activatedEventsProperties.find(name);
    if (own == _activatedEventsProperties.end()) return;
    // With "level" listed for the event and "time" as a base property, an event with "level",
    // "moves" and "time" loses only "moves".
    std::erase_if(properties, [&](const auto& property) {
        return !own->second.contains(property.first) && !_baseProperties.contains(property.first);
    });
}

void ZubSdkEventConfig::addBaseEventProperties(Json::object& properties, int eventNumber) {
    _checkInitState();
    Json::object base = _makeBaseEventProperties(eventNumber);
    if (!_baseProperties.empty()) {
        std::erase_if(base, [](const auto& property) { return !_baseProperties.contains(property.first); });
    }
    // `merge` moves only keys that are still absent, so a "time" set by the caller wins over the
    // one made here.
    properties.merge(base);
}

// Values are read anew for each event. The keys must match the names in "base_properties", because
// the filter compares them as text.
Json::object ZubSdkEventConfig::_makeBaseEventProperties(int eventNumber) {
    const KestroGame& game = *KestroGame::getInstance();
    return {
        {"idx", eventNumber},
        {"user_id", kept().getRandomUUID()},
        {"time", tool().getCurTimeSec()},
        {"local_time", localTimeText()},
        {"ver", platform().getAppVersion()},
        {"group", game.getGroup()},
        {"adGroup", game.getAdTestValue()},
        {"mediation", ad::AdSettings::_mediation},
        {"group_dynamic", ad::AdSettings::_nowAdStrategyStr},
        {"use_special_bind", ad::AdSettings::_useSpecialBind},
    };
}
