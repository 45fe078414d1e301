/*
 * Picks the analytics events out of the recorded Java calls and splits each into its name and
 * parsed properties. sentNames() and sentText() both go through sent(), which uses up what was
 * recorded, so a test asks once per step.
 */
#pragma once
// The events that the Java side got.

#include "json11/parseOrNull.h"
#include "platform/jni/JavaTest.h"

struct SentEvent {
    std::string name;
    json11::Json properties;
};

class EventTest : public JavaTest {
protected:
    // Since the last time.
    static std::vector<SentEvent> sent() {
        const std::string start = "platform.SendGoogleAnalyticsEventLog,";
        std::vector<SentEvent> events;
        for (const std::string& call : calls()) {
            if (!call.starts_with(start)) continue;
            // The name ends at the first comma after the prefix, as later commas belong to the
            // JSON: "ANA_kAdClick,{...}" gives ANA_kAdClick.
            const size_t end = call.find(',', start.size());
            events.push_back(
                {call.substr(start.size(), end - start.size()), json11::parseOrNull(call.substr(end + 1))});
        }
        return events;
    }

    static std::vector<std::string> sentNames() {
        std::vector<std::string> names;
        for (const SentEvent& event : sent()) names.push_back(event.name);
        return names;
    }

    // Of the one event that was sent.
    static std::string sentText() {
        const std::vector<SentEvent> events = sent();
        return events.size() == 1 ? events[0].name + " " + events[0].properties.dump()
                                  : std::to_string(events.size()) + " events";
    }
};
