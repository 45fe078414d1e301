#include "_Lib/CompoThenHelper.h"

#include <vector>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "engine/services/Log.h"

using namespace engine;

static EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

CompoThenHelper* CompoThenHelper::GetOrCreateFrom(Node* node, const std::string& label) {
    CompoThenHelper* helper = Compo::GetOrCreateFrom(node);
    if (helper->label.empty()) helper->label = label;
    return helper;
}

// ---- Events of every frame

void CompoThenHelper::addPerFrameEvent(const std::string& key, const std::function<void()>& event,
                                       bool callNow) {
    if (!event) return;
    if (callNow) event();
    perFrameEvents[key] = event;
    removedPerFrameEvents.erase(key);
    run();
}

void CompoThenHelper::removePerFrameEvent(const std::string& key) {
    if (perFrameEvents.count(key)) removedPerFrameEvents.insert(key);
}

// The second timer does nothing. Its key says that the node is updated for its events.
void CompoThenHelper::run() {
    constexpr const char* runs = "CompoThenHelper::addPerFrameEvent_isRun";
    Node* node = getOwner();
    if (!node || node->isScheduled(runs)) return;
    node->schedule(&Node::update);
    node->schedule([](float) {}, 100, runs);
}

// Events that are added meanwhile are called from the next frame on.
void CompoThenHelper::update(float /*seconds*/) {
    if (perFrameEvents.empty()) return;
    const auto events = perFrameEvents;
    for (const auto& [key, event] : events) {
        if (getOwner()) event();
    }
    for (const std::string& key : removedPerFrameEvents) perFrameEvents.erase(key);
    removedPerFrameEvents.clear();
}

// ---- The end of the node

std::string CompoThenHelper::getDeleteEvent() const {
    return format("%s%p", ToDeleteEvent, static_cast<const void*>(getOwner()));
}

CustomListener* CompoThenHelper::addDeleteListener(CustomListener::Callback callback, int priority,
                                                   int count) {
    CustomListener* listener = CustomListener::create(getDeleteEvent(), std::move(callback));
    dispatcher().addListener(listener, priority);
    deleteListeners.emplace(listener, count);
    return listener;
}

void CompoThenHelper::removeListener(CustomListener* listener) {
    deleteListeners.erase(listener);
    dispatcher().removeListener(listener);
}

void CompoThenHelper::dispatchDeleteEvent() {
    if (!getOwner()->isBeingDestroyed()) return;
    dispatcher().dispatchCustomEvent(getDeleteEvent());
    std::vector<CustomListener*> finished;
    for (auto& [listener, count] : deleteListeners) {
        if (count-- <= 1) finished.push_back(listener);
    }
    for (CustomListener* listener : finished) removeListener(listener);
}

void CompoThenHelper::onRemove() {
    dispatchDeleteEvent();
    for (const auto& [listener, count] : deleteListeners) dispatcher().removeListener(listener);
    deleteListeners.clear();
}

// ---- Other events

void CompoThenHelper::DispatchEvent(const std::string& name, void* data) {
    dispatcher().dispatchCustomEvent(Name + name, data);
}

// An instant event goes past the dispatcher to functions kept by name, and this component keeps none.
void CompoThenHelper::dispatchEventInstant(const std::string& name, bool instant) {
    if (!instant) DispatchEvent(name, nullptr);
}
