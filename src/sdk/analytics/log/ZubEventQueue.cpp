#include "sdk/analytics/log/ZubEventQueue.h"

namespace zublog {

// Adds events and drops duplicates. When the app pauses, events are stored but also stay in the queue, so
// they may be added a second time.
void ZubEventQueue::addEvent(Events events) {
    const auto byId = [](const auto& first, const auto& second) { return *first < *second; };
    events.sort(byId);
    waiting.sort(byId);
    waiting.merge(events, byId);
    waiting.unique([](const auto& first, const auto& second) {
        return first->id() == second->id() && first->toString() == second->toString();
    });
}

void ZubEventQueue::clearEvents(const std::set<uint32_t>& ids) {
    waiting.remove_if([&](const auto& event) { return ids.contains(event->id()); });
}

}  // namespace zublog
