#pragma once
// How the nodes of this folder hear touches, and which touches belong to them.

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

namespace engine {

// Whether the node and all its ancestors are visible.
bool isShown(const Node* node);

// Whether a touch lies on the node's content rectangle, edges included, and inside every scroll view around
// it. Never on a hidden one: its page may have gone under the finger.
bool isTouchOn(const Node* node, const Touch* touch);

// A swallowing listener at the owner's place that feeds the owner's four touch operations.
template <class Owner>
RefPtr<TouchListener> listenToTouches(Owner* owner) {
    RefPtr<TouchListener> listener(TouchListener::create());
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [owner](Touch* touch, Event* event) {
        return owner->onTouchBegan(touch, event);
    };
    listener->onTouchMoved = [owner](Touch* touch, Event* event) { owner->onTouchMoved(touch, event); };
    listener->onTouchEnded = [owner](Touch* touch, Event* event) { owner->onTouchEnded(touch, event); };
    listener->onTouchCancelled = [owner](Touch* touch, Event* event) {
        owner->onTouchCancelled(touch, event);
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, owner);
    return listener;
}

}  // namespace engine
