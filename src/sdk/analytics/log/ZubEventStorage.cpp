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

std::mutex listMutex;  // held from reading the stored list to writing it back

std::mutex unwrittenMutex;
Events& unwritten() {  // handed over to be stored, in that order
    static auto& only = *new Events;
    return only;
}

Events takeUnwritten() {
    const std::lock_guard guard(unwrittenMutex);
    return std::exchange(unwritten(), {});
}

// Each stands once in the list.
void put(const Events& events, TextList& list) {
    TextList added;
    for (const auto& event : events) added.push_back(event->toString());
    const std::unordered_set<std::string> isAdded(added.begin(), added.end());
    std::erase_if(list, [&](const std::string& text) { return isAdded.contains(text); });
    list.insert(list.end(), added.begin(), added.end());
}

// Stores what waits for it and then these events. Gives the earlier ones that are left.
TextList store(const Events& events) {
    const std::lock_guard guard(listMutex);
    TextList list = logStore().getTextList(listKey);
    put(takeUnwritten(), list);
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

template <class Condition>
void eraseStored(Condition isUnwanted) {
    const std::lock_guard guard(listMutex);
    TextList list = logStore().getTextList(listKey);
    if (std::erase_if(list, isUnwanted) > 0) logStore().setTextList(listKey, list);
}

// The service refuses a whole batch for one damaged event, so those are lost.
Events eventsFrom(const TextList& list) {
    Events events;
    for (const std::string& text : list) {
        ZubLogEvent::Pointer event = ZubLogEvent::makeEventFromString(text);
        if (event->payload().IsObject()) events.push_back(std::move(event));
    }
    return events;
}

Events readAll() {
    Events events;
    eraseStored([&events](const std::string& text) {
        Events one = eventsFrom({text});
        const bool isDamaged = one.empty();
        events.splice(events.end(), one);
        return isDamaged;
    });
    return events;
}

}  // namespace

void ZubEventStorage::persist(Events events) {
    if (events.empty()) return;
    {
        const std::lock_guard guard(unwrittenMutex);
        unwritten().splice(unwritten().end(), events);
    }
    TaskPool::getInstance()->enqueue(TaskPool::Other, {}, nullptr, [] { store({}); });
}

void ZubEventStorage::readFromFile(std::function<void(Events)> callback) {
    const auto events = std::make_shared<Events>();
    TaskPool::getInstance()->enqueue(
        TaskPool::Other, [events, callback = std::move(callback)](void*) { callback(std::move(*events)); },
        nullptr, [events] { *events = readAll(); });
}

void ZubEventStorage::remove(std::set<uint32_t> ids) {
    TaskPool::getInstance()->enqueue(TaskPool::Other, {}, nullptr, [ids = std::move(ids)] {
        eraseStored([&ids](const std::string& text) { return ids.contains(ZubLogEvent::idIn(text)); });
    });
}

void ZubEventStorage::onPausePersistAndRead(Events& events) {
    events.splice(events.begin(), eventsFrom(store(events)));
}

}  // namespace zublog
