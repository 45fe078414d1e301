/*
 * Calls functions kept under string keys whenever the node is updated, and tells listeners when
 * the node ends. Adding a function makes sure that the updates are scheduled, while a removal is
 * only noted and carried out at the end of a pass. The end is a custom event whose name contains
 * the node's address, so listeners added here hear of this node alone. onRemove sends it if
 * ownerEnds agrees, then takes the remaining listeners out of the dispatcher.
 */
#include "_Lib/NodeEvents.h"

#include <utility>
#include <vector>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "engine/services/Log.h"

using namespace engine;

static EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

void NodeEvents::keepLabel(const std::string& text) {
    if (label.empty()) label = text;
}

// ---- Calls in every frame

void NodeEvents::addPerFrameEvent(const std::string& key, Handler<void()> event, bool callNow) {
    if (!event) return;
    if (callNow) event();
    perFrameEvents[key] = std::move(event);
    run();
}

void NodeEvents::removePerFrameEvent(const std::string& key) {
    if (perFrameEvents.count(key)) removedPerFrameEvents.insert(key);
}

std::string NodeEvents::getRunningMark() const {
    // Cuts the name at its last underscore, so "Box_7" gives "Box::addPerFrameEvent_isRun". A name
    // without one stays whole, because substr takes npos as the full length.
    return getName().substr(0, getName().rfind('_')) + "::addPerFrameEvent_isRun";
}

void NodeEvents::run() {
    Node* const node = getOwner();
    if (!node || node->isScheduled(getRunningMark())) return;
    node->schedule(&Node::update);
    node->schedule([](float) {}, 100, getRunningMark());
}

// Calls the events. An event that is added meanwhile is first called in the next frame. If an event closes
// the screen, the events after it are not called, because what they use may be gone.
void NodeEvents::update(float /*seconds*/) {
    if (perFrameEvents.empty()) return;
    // Loops over a copy, because an event may add or replace entries in the map while it runs.
    const auto events = perFrameEvents;
    for (const auto& [key, event] : events) {
        if (getOwner() && getOwner()->getReferenceCount() > 0) event();
    }
    for (const std::string& key : removedPerFrameEvents) perFrameEvents.erase(key);
    removedPerFrameEvents.clear();
}

// ---- The end of the node

std::string NodeEvents::getDeleteEvent() const {
    return getDeleteEventStem() + format("%p", static_cast<const void*>(getOwner()));
}

CustomListener* NodeEvents::addDeleteListener(CustomListener::Callback callback, int priority, int count) {
    CustomListener* const listener = CustomListener::create(getDeleteEvent(), std::move(callback));
    dispatcher().addListener(listener, priority);
    deleteListeners.emplace(listener, count);
    return listener;
}

void NodeEvents::removeListener(EventListener* listener) {
    const auto found = deleteListeners.find(listener);
    if (found != deleteListeners.end()) deleteListeners.erase(found);
    dispatcher().removeListener(listener);
}

void NodeEvents::dispatchDeleteEvent() {
    if (!ownerEnds()) return;
    dispatcher().dispatchCustomEvent(getDeleteEvent());
    std::vector<RefPtr<EventListener>> finished;
    for (auto& [listener, count] : deleteListeners) {
        // With a count of 2, the first call leaves 1 and the second finishes the listener; 0 or
        // less finishes it at the first. Finished listeners are collected, because removeListener
        // erases from the map that this loop walks.
        if (count-- <= 1) finished.push_back(listener);
    }
    for (EventListener* listener : finished) removeListener(listener);
}

void NodeEvents::onRemove() {
    dispatchDeleteEvent();
    for (const auto& [listener, count] : deleteListeners) dispatcher().removeListener(listener);
    deleteListeners.clear();
}
