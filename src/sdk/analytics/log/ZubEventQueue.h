#pragma once

#include <cstdint>
#include <set>
#include <utility>

#include "sdk/analytics/log/ZubLogEvent.h"

namespace zublog {

// Holds the events that wait for their upload. Main thread only.
class ZubEventQueue {
public:
    void addEvent(ZubLogEvent::Pointer event) { waiting.push_back(std::move(event)); }
    void addEvent(Events events);  // adds events, sorts all by id and drops duplicates
    void clearEvents(const std::set<uint32_t>& ids);
    int size() const { return static_cast<int>(waiting.size()); }

    Events exportAllEvents() { return std::exchange(waiting, {}); }
    Events& getNowEventList() { return waiting; }

private:
    Events waiting;
};

}  // namespace zublog
