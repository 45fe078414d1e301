#include "ui/compo/CompoEvent.h"

#include <algorithm>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"

using namespace engine;

// Scheduled while the owner's updates are: a clean-up drops both.
static const std::string runningMark = "CompoEvent::addPerFrameEvent_isRun";

static EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

CompoEvent* CompoEvent::GetOrCreateFrom(Ref* object, const std::string& label) {
    CompoEvent* const component = Compo::GetOrCreateFrom(object);
    if (component && component->label.empty()) component->label = label;
    return component;
}

void CompoEvent::onRemove() {
    for (const auto& [listener, callback] : listenerCallbacks) dispatcher().removeListener(listener);
    dispatchDeleteEvent();
    for (const auto& [listener, count] : deleteListeners) dispatcher().removeListener(listener);
    listenerCallbacks.clear();
    deleteListeners.clear();
}

// ---- Events by name

void CompoEvent::DispatchEvent(const std::string& name, void* data) {
    dispatcher().dispatchCustomEvent(Name + name, data);
}

void CompoEvent::addOneListener(const std::string& name, EventCallback callback, bool dispatchNow) {
    CustomListener* const listener = dispatcher().addCustomListener(
        Name + name, [this, callback](CustomEvent* event) { callback(getOwner(), event); });
    listenerCallbacks.emplace_back(listener, callback);
    if (dispatchNow) dispatchEventInstant(name, true);
}

void CompoEvent::dispatchEventInstant(const std::string& name, bool onlyThis) {
    if (!onlyThis) return DispatchEvent(name);
    const auto last =
        std::find_if(listenerCallbacks.rbegin(), listenerCallbacks.rend(),
                     [&](const auto& entry) { return entry.first->getEventName() == Name + name; });
    if (last != listenerCallbacks.rend()) last->second(getOwner(), nullptr);
}

// ---- The owner's end

std::string CompoEvent::deleteEventName() const {
    return ToDeleteEvent + format("%p", static_cast<const void*>(getOwner()));
}

EventListener* CompoEvent::addDeleteListener(CustomListener::Callback callback, int priority, int count) {
    CustomListener* const listener = CustomListener::create(deleteEventName(), std::move(callback));
    dispatcher().addListener(listener, priority);
    deleteListeners[listener] = count;
    return listener;
}

void CompoEvent::removeListener(EventListener* listener) {
    const auto found = deleteListeners.find(listener);
    if (found != deleteListeners.end()) deleteListeners.erase(found);
    dispatcher().removeListener(listener);
}

// A node under destruction has let go of these three before its components leave it. One that holds any of
// them lives on.
void CompoEvent::dispatchDeleteEvent() {
    const Node* const owner = getOwner();
    if (owner->getUserObject() || owner->getProgramState() || owner->getBatchNode()) return;
    dispatcher().dispatchCustomEvent(deleteEventName());

    std::vector<RefPtr<EventListener>> ended;
    for (auto& [listener, count] : deleteListeners) {
        if (--count <= 0) ended.push_back(listener);
    }
    for (EventListener* listener : ended) removeListener(listener);
}

// ---- Calls in every frame

void CompoEvent::addPerFrameEvent(const std::string& name, Handler<void()> callback, bool runNow) {
    if (!callback) return;
    if (runNow) callback();
    perFrameEvents[name] = std::move(callback);
    run();
}

void CompoEvent::removePerFrameEvent(const std::string& name) {
    for (const auto& [known, callback] : perFrameEvents) {
        if (name.empty() || name == known) perFrameRemovals.insert(known);
    }
}

void CompoEvent::run() {
    getOwner()->scheduleUpdate();
    getOwner()->schedule([](float) {}, 100, runningMark);
}

bool CompoEvent::isStop() const {
    return !perFrameEvents.empty() && !getOwner()->isScheduled(runningMark);
}

void CompoEvent::update(float /*seconds*/) {
    const auto called = perFrameEvents;  // they may add others, which come with the next frame
    for (const auto& [name, callback] : called) {
        if (getOwner() && getOwner()->getReferenceCount() > 0) callback();  // one may have closed the screen
    }
    for (const std::string& name : perFrameRemovals) perFrameEvents.erase(name);
    perFrameRemovals.clear();
}

void CompoEvent::ReadMe() {
    const auto listen = [](float) {
        Node* const node = Node::create();
        Director::getInstance()->getRunningScene()->addChild(node);
        GetOrCreateFrom(node)->addOneListener(ToForegroundEvent, [](Node*, CustomEvent*) {});
    };
    getOwner()->scheduleOnce(listen, 0.1f, "ReadMe");
}
