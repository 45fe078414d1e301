#pragma once
// Which events are sent and what they tell, from "sdk_event.json".

#include <set>
#include <string>
#include <unordered_map>

#include "json11/json11.hpp"

// Read once, by the first event, on the main thread. Without the file no event passes the filter.
class ZubSdkEventConfig {
public:
    static bool isSendEvent(const std::string& name);

    // Takes away what the event's own list does not name. Base properties may stay.
    static void checkBaseEventProperties(const std::string& name, json11::Json::object& properties);

    // Adds what every event tells. What the event says itself stays.
    static void addBaseEventProperties(json11::Json::object& properties, int eventNumber);

    // Reads the file, if that has not been done yet.
    static void _checkInitState();

private:
    using Names = std::set<std::string>;

    static json11::Json::object _makeBaseEventProperties(int eventNumber);

    static bool _isInitCompleted;
    static Names _baseProperties;  // all of them when empty
    static Names _activatedEvents;
    static std::unordered_map<std::string, Names> _activatedEventsProperties;
};
