#include "sdk/analytics/log/ZubEventQueue.h"

namespace zublog {

// An event may come back from storage while it is still waiting: a pause stores it and keeps it.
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
