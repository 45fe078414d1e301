/*
 * Builds events as flat JSON objects whose values are texts, and converts them to and from the
 * single line in which they are stored. Each new event takes its id from a counter whose latest
 * value is stored as well, so that ids go on rising from one run to the next. `initInSingleThread`
 * must run before the first event is made: it loads this counter and the details of player and app
 * that `makeEvent` adds. Events read back from the storage keep their old id and do not touch the
 * counter.
 */
#include "sdk/analytics/log/ZubLogEvent.h"

#include <cstdlib>
#include <mutex>

#include "engine/services/Log.h"
#include "sdk/analytics/log/LogSettings.h"
#include "sdk/analytics/log/TimeText.h"
#include "sdk/analytics/log/zublog.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace zublog {

namespace {

constexpr char counterKey[] = "zub_google_log_count";

std::mutex counterMutex;  // guards the counter and its stored copy
uint32_t counter = 0;     // id of the latest event

// What `makeEvent` tells about the player and the app.
struct Sender {
    std::string user, appVersion, group, package;
};

// Made at the first use and never destroyed, so it stays readable while the program exits.
Sender& sender() {
    static auto& only = *new Sender;
    return only;
}

// Stores the new value before returning it, so an id that is in use is already recorded. With a
// stored 41, the next event gets 42 and 42 is stored.
uint32_t nextId() {
    const std::lock_guard guard(counterMutex);
    logStore().setUInt32(counterKey, ++counter);
    return counter;
}

// Turns true into "1", 3.0 into "3" and 2.5 into "2.500000". Null, arrays and objects give an
// empty text, so their key stays in the event without a value.
std::string asText(const Json& value) {
    if (value.is_string()) return value.string_value();
    if (value.is_bool()) return value.bool_value() ? "1" : "0";
    if (!value.is_number()) return "";
    const bool isWhole = value.number_value() == value.int_value();
    return isWhole ? std::to_string(value.int_value()) : engine::format("%f", value.number_value());
}

}  // namespace

void ZubLogEvent::initInSingleThread() {
    sender() = {kept().getRandomUUID(), std::to_string(platform().getAppVersion()),
                std::to_string(KestroGame::getInstance()->getGroup()), platform().getPackageName()};
    const std::lock_guard guard(counterMutex);
    counter = logStore().getUInt32(counterKey, counter);
}

// Copies key and text into the document's own memory, so callers may pass temporary strings.
// `AddMember` does not look for an equal key, so each key should be added once.
void ZubLogEvent::add(const std::string& key, const std::string& text) {
    const auto value = [this](const std::string& bytes) {
        return rapidjson::Value(bytes.data(), static_cast<rapidjson::SizeType>(bytes.size()),
                                document.GetAllocator());
    };
    document.AddMember(value(key), value(text), document.GetAllocator());
}

ZubLogEvent::Pointer ZubLogEvent::makeEvent(const std::string& name, const Texts& properties) {
    const std::shared_ptr<ZubLogEvent> event(new ZubLogEvent(nextId()));
    event->add("event_name", name);
    for (const auto& [key, text] : properties) event->add(key, text);
    event->add("local_time", localTimeText());
    event->add("zub_idx", std::to_string(event->number));
    event->add("time", std::to_string(tool().getCurTimeSec()));
    event->add("user_id", sender().user);
    event->add("ver", sender().appVersion);
    event->add("pkg_n", sender().package);
    event->add("group", sender().group);
    event->add("plt", "Android");
    return event;
}

ZubLogEvent::Pointer ZubLogEvent::makeEventFromFirebase(const std::string& name,
                                                        const Json::object& properties) {
    const std::shared_ptr<ZubLogEvent> event(new ZubLogEvent(nextId()));
    event->add("event_name", name);
    event->add("zub_idx", std::to_string(event->number));
    for (const auto& [key, value] : properties) event->add(key, asText(value));
    return event;
}

ZubLogEvent::Pointer ZubLogEvent::makeEventFromString(const std::string& text) {
    // Only the first "|" separates, so the payload may contain more of them. Without any "|", the
    // whole text is parsed as the payload.
    const size_t separator = text.find('|');
    const std::shared_ptr<ZubLogEvent> event(new ZubLogEvent(idIn(text)));
    const std::string payload = text.substr(separator == std::string::npos ? 0 : separator + 1);
    // A null payload is the sign of damage: the storage keeps only events whose payload is an
    // object.
    if (event->document.Parse(payload.data(), payload.size()).HasParseError()) event->document.SetNull();
    return event;
}

// `strtoul` stops at the first character that is not a digit, so "42|{}" gives 42 without parsing
// the payload. A text that does not start with a number gives 0.
uint32_t ZubLogEvent::idIn(const std::string& text) {
    return static_cast<uint32_t>(std::strtoul(text.c_str(), nullptr, 10));
}

// The queue and the storage compare these texts to find duplicates, so the same event must give
// the same text each time.
std::string ZubLogEvent::toString() const {
    return std::to_string(number) + "|" + stringifyRapidJsonDoc(document);
}

}  // namespace zublog
