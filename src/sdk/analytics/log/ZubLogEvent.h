#pragma once

#include <rapidjson/document.h>

#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <string>

#include "json11/json11.hpp"

namespace zublog {

class ZubLogEvent;

// A list of events. An event does not change once it is made, so threads may share it.
using Events = std::list<std::shared_ptr<const ZubLogEvent>>;

// One event of the remote log.
class ZubLogEvent {
public:
    using Pointer = std::shared_ptr<const ZubLogEvent>;
    using Texts = std::map<std::string, std::string>;

    // Reads the id of the latest event, and what `makeEvent` tells about the player. Call it before the first
    // event of a run.
    static void initInSingleThread();

    // Makes an event of the remote log. Adds the player, the app and the time to its properties.
    static Pointer makeEvent(const std::string& name, const Texts& properties = {});

    // Makes an event of the remote log from an analytics event. Adds only the name and the id, because the
    // properties already tell the player, the app and the time. All values become texts.
    static Pointer makeEventFromFirebase(const std::string& name, const json11::Json::object& properties);

    // Reads the text that `toString` returns: the id, "|" and the payload. A damaged payload becomes null.
    static Pointer makeEventFromString(const std::string& text);
    static uint32_t idIn(const std::string& text);
    std::string toString() const;

    uint32_t id() const { return number; }  // the event's number; later events have higher ones
    const rapidjson::Document& payload() const { return document; }

    bool operator<(const ZubLogEvent& other) const { return number < other.number; }
    bool operator>(const ZubLogEvent& other) const { return number > other.number; }

private:
    explicit ZubLogEvent(uint32_t id) : number(id), document(rapidjson::kObjectType) {}

    void add(const std::string& key, const std::string& text);

    uint32_t number;
    rapidjson::Document document;
};

}  // namespace zublog
