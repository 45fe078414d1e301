#include "sdk/analytics/log/ZubEventStorage.h"

#include <algorithm>
#include <mutex>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/services/TaskPool.h"
#include "sdk/analytics/log/LogSettings.h"

using engine::TaskPool;

namespace zublog {

namespace {

constexpr char listKey[] = "ZubGoogleLogEventsV2";
constexpr size_t mostEvents = 400;

using TextList = std::vector<std::string>;

std::mutex listMutex;  // held while the stored list is read, changed and written back

// Changes to the stored list that have not been made yet. The next call of `store` makes them.
struct Changes {
    Events added;
    std::set<uint32_t> removed;
};

std::mutex changesMutex;
Changes& changes() {
    static auto& only = *new Changes;
    return only;
}

Changes takeChanges() {
    const std::lock_guard guard(changesMutex);
    return std::exchange(changes(), {});
}

// Adds events to the end of the list. Events that the list already has are moved to the end.
void put(const Events& events, TextList& list) {
    TextList added;
    for (const auto& event : events) added.push_back(event->toString());
    const std::unordered_set<std::string> isAdded(added.begin(), added.end());
    std::erase_if(list, [&](const std::string& text) { return isAdded.contains(text); });
    list.insert(list.end(), added.begin(), added.end());
}

// Brings the stored list up to date with the changes that still wait, then adds `events` to it. Returns the
// events that were stored earlier.
TextList store(const Events& events) {
    const std::lock_guard guard(listMutex);
    TextList list = logStore().getTextList(listKey);
    const Changes waiting = takeChanges();
    put(waiting.added, list);
    std::erase_if(list,
                  [&](const std::string& text) { return waiting.removed.contains(ZubLogEvent::idIn(text)); });
    put(events, list);
    size_t earlier = list.size() - events.size();
    if (list.size() > mostEvents) {
        const size_t lost = list.size() - mostEvents;
        list.erase(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(lost));
        earlier -= std::min(earlier, lost);
    }
    logStore().setTextList(listKey, list);
    list.resize(earlier);
    return list;
}

// Reads events from their texts. Leaves out damaged events, because the service refuses a whole batch if one
// event in it is damaged.
Events eventsFrom(const TextList& list) {
    Events events;
    for (const std::string& text : list) {
        ZubLogEvent::Pointer event = ZubLogEvent::makeEventFromString(text);
        if (event->payload().IsObject()) events.push_back(std::move(event));
    }
    return events;
}

Events readAll() {
    const std::lock_guard guard(listMutex);
    TextList list = logStore().getTextList(listKey);
    Events events;
    const size_t damaged = std::erase_if(list, [&events](const std::string& text) {
        Events one = eventsFrom({text});
        const bool isDamaged = one.empty();
        events.splice(events.end(), one);
        return isDamaged;
    });
    if (damaged > 0) logStore().setTextList(listKey, list);
    return events;
}

void storeSoon() {
    TaskPool::getInstance()->enqueue(TaskPool::Other, {}, nullptr, [] { store({}); });
}

}  // namespace

void ZubEventStorage::persist(Events events) {
    if (events.empty()) return;
    {
        const std::lock_guard guard(changesMutex);
        changes().added.splice(changes().added.end(), events);
    }
    storeSoon();
}

void ZubEventStorage::readFromFile(std::function<void(Events)> callback) {
    const auto events = std::make_shared<Events>();
    TaskPool::getInstance()->enqueue(
        TaskPool::Other, [events, callback = std::move(callback)](void*) { callback(std::move(*events)); },
        nullptr, [events] { *events = readAll(); });
}

void ZubEventStorage::remove(std::set<uint32_t> ids) {
    if (ids.empty()) return;
    {
        const std::lock_guard guard(changesMutex);
        changes().removed.merge(ids);
    }
    storeSoon();
}

void ZubEventStorage::onPausePersistAndRead(Events& events) {
    events.splice(events.begin(), eventsFrom(store(events)));
}

}  // namespace zublog
