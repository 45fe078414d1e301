/*
 * Ties listeners for named events to the life of a component. Listening and dispatching both put
 * the prefix Name before the event's name, so the two sides meet in the shared dispatcher. Each
 * listener is kept together with its callback, which allows a direct call without the dispatcher
 * and the removal of all listeners at the end.
 */
#include "ui/compo/CompoEvent.h"

#include <algorithm>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

using namespace engine;

static EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

CompoEvent* CompoEvent::GetOrCreateFrom(Ref* object, const std::string& label) {
    CompoEvent* const component = Compo::GetOrCreateFrom(object);
    if (component) component->keepLabel(label);
    return component;
}

void CompoEvent::onRemove() {
    // The listeners hold a pointer to this component, so they must leave the dispatcher before it
    // is gone.
    for (const auto& [listener, callback] : listenerCallbacks) dispatcher().removeListener(listener);
    NodeEvents::onRemove();
    listenerCallbacks.clear();
}

// ---- Events by name

void CompoEvent::DispatchEvent(const std::string& name, void* data) {
    dispatcher().dispatchCustomEvent(Name + name, data);
}

void CompoEvent::addOneListener(const std::string& name, EventCallback callback, bool dispatchNow) {
    CustomListener* const listener = dispatcher().addCustomListener(
        Name + name, [this, callback](CustomEvent* event) { callback(getOwner(), event); });
    listenerCallbacks.emplace_back(listener, callback);
    // The new entry must already be in the list: the search from the back then finds exactly this
    // callback.
    if (dispatchNow) dispatchEventInstant(name, true);
}

void CompoEvent::dispatchEventInstant(const std::string& name, bool onlyThis) {
    if (!onlyThis) return DispatchEvent(name);
    // Searches from the newest entry. Of two listeners for one name only the later one is called,
    // and without a match nothing happens.
    const auto last =
        std::find_if(listenerCallbacks.rbegin(), listenerCallbacks.rend(),
                     [&](const auto& entry) { return entry.first->getEventName() == Name + name; });
    if (last != listenerCallbacks.rend()) last->second(getOwner(), nullptr);
}

bool CompoEvent::ownerEnds() const {
    const Node* const owner = getOwner();
    return !owner->getUserObject() && !owner->getProgramState() && !owner->getBatchNode();
}

// ---- Calls in every frame

void CompoEvent::removePerFrameEvent(const std::string& name) {
    if (!name.empty()) return NodeEvents::removePerFrameEvent(name);
    // The loop runs over perFrameEvents itself, so the base method must not erase entries during
    // the call.
    for (const auto& [known, event] : perFrameEvents) NodeEvents::removePerFrameEvent(known);
}

bool CompoEvent::isStop() const {
    return !perFrameEvents.empty() && !getOwner()->isScheduled(getRunningMark());
}

void CompoEvent::ReadMe() {
    const auto listen = [](float) {
        Node* const node = Node::create();
        Director::getInstance()->getRunningScene()->addChild(node);
        GetOrCreateFrom(node)->addOneListener(ToForegroundEvent, [](Node*, CustomEvent*) {});
    };
    getOwner()->scheduleOnce(listen, 0.1f, "ReadMe");
}
