#include "sdk/analytics/log/ZubEventQueue.h"

namespace zublog {

void ZubEventQueue::addEvent(Events events) {
    const auto byId = [](const auto& first, const auto& second) { return *first < *second; };
    events.sort(byId);
    waiting.sort(byId);
    waiting.merge(events, byId);
}

void ZubEventQueue::clearEvents(const std::set<uint32_t>& ids) {
    waiting.remove_if([&](const auto& event) { return ids.contains(event->id()); });
}

}  // namespace zublog
