#include "sdk/analytics/log/ZubEventStorage.h"

#include <algorithm>
#include <mutex>
#include <unordered_set>
#include <vector>

#include "engine/services/TaskPool.h"
#include "sdk/analytics/log/LogSettings.h"

using engine::TaskPool;

namespace zublog {

namespace {

constexpr char listKey[] = "ZubGoogleLogEventsV2";
constexpr size_t mostEvents = 400;

using Texts = std::vector<std::string>;

std::mutex listMutex;  // held from reading the stored list to writing it back

// Appends the events to the stored list, where each stands once. Gives the earlier ones that are left.
Texts append(const Events& events) {
    Texts added;
    for (const auto& event : events) added.push_back(event->toString());
    const std::unordered_set<std::string> isAdded(added.begin(), added.end());

    const std::lock_guard guard(listMutex);
    Texts list = logStore().getTextList(listKey);
    std::erase_if(list, [&](const std::string& text) { return isAdded.contains(text); });
    size_t earlier = list.size();
    list.insert(list.end(), added.begin(), added.end());
    if (list.size() > mostEvents) {
        const size_t lost = list.size() - mostEvents;
        list.erase(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(lost));
        earlier -= std::min(earlier, lost);
    }
    logStore().setTextList(listKey, list);
    list.resize(earlier);
    return list;
}

Texts takeAll() {
    const std::lock_guard guard(listMutex);
    Texts list = logStore().getTextList(listKey);
    logStore().remove(listKey);
    return list;
}

Events eventsFrom(const Texts& list) {
    Events events;
    for (const std::string& text : list) events.push_back(ZubLogEvent::makeEventFromString(text));
    return events;
}

}  // namespace

void ZubEventStorage::persist(Events events) {
    if (events.empty()) return;
    TaskPool::getInstance()->enqueue(TaskPool::Other, {}, nullptr,
                                     [events = std::move(events)] { append(events); });
}

void ZubEventStorage::readFromFile(std::function<void(Events)> callback) {
    const auto events = std::make_shared<Events>();
    TaskPool::getInstance()->enqueue(
        TaskPool::Other, [events, callback = std::move(callback)](void*) { callback(std::move(*events)); },
        nullptr, [events] { *events = eventsFrom(takeAll()); });
}

void ZubEventStorage::onPausePersistAndRead(Events& events) {
    events.splice(events.begin(), eventsFrom(append(events)));
}

}  // namespace zublog
