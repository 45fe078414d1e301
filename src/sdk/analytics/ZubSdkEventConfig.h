#pragma once

#include <set>
#include <string>
#include <unordered_map>

#include "json11/json11.hpp"

// Decides which events are sent, and with which properties. Reads "sdk_event.json" for this when the first
// event is about to be sent. Without the file `isSendEvent` is always false. Main thread only.
class ZubSdkEventConfig {
public:
    static bool isSendEvent(const std::string& name);

    // Removes the properties that "sdk_event.json" lists neither for this event nor as base properties. If
    // the file has no list for the event, all properties stay.
    static void checkBaseEventProperties(const std::string& name, json11::Json::object& properties);

    // Adds the properties that every event carries. Properties that the event already has keep their values.
    static void addBaseEventProperties(json11::Json::object& properties, int eventNumber);

    // Reads "sdk_event.json", if that has not been done yet.
    static void _checkInitState();

private:
    using Names = std::set<std::string>;

    static json11::Json::object _makeBaseEventProperties(int eventNumber);

    static bool _isInitCompleted;
    static Names _baseProperties;  // names of the base properties that are sent; empty: all
    static Names _activatedEvents;
    static std::unordered_map<std::string, Names> _activatedEventsProperties;
};
