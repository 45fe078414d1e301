#pragma once
// Functions that tell whether a touch is on a node, and that pass touches on to widgets.

#include <memory>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

namespace engine {

// Returns whether the node and all its ancestors are visible.
bool isShown(const Node* node);

// Returns whether a touch is on the node's content rectangle, edges included, and inside every scroll view
// around it. Always false for a hidden node: its page may have closed while the finger was down.
bool isTouchOn(const Node* node, const Touch* touch);

// Passes touches to the owner's four touch functions. A touch that the owner claims does not reach the nodes
// behind the owner. Only the finger that was claimed last counts, so that two fingers on a button press it
// once.
template <class Owner>
RefPtr<TouchListener> listenToTouches(Owner* owner) {
    RefPtr<TouchListener> listener(TouchListener::create());
    listener->setSwallowTouches(true);
    // The touch that was claimed last. It is only compared, because it may be gone.
    const auto finger = std::make_shared<const Touch*>();
    listener->onTouchBegan = [owner, finger](Touch* touch, Event* event) {
        const bool claimed = owner->onTouchBegan(touch, event);
        if (claimed) *finger = touch;
        return claimed;
    };
    listener->onTouchMoved = [owner, finger](Touch* touch, Event* event) {
        if (touch == *finger) owner->onTouchMoved(touch, event);
    };
    listener->onTouchEnded = [owner, finger](Touch* touch, Event* event) {
        if (touch == *finger) owner->onTouchEnded(touch, event);
    };
    listener->onTouchCancelled = [owner, finger](Touch* touch, Event* event) {
        if (touch == *finger) owner->onTouchCancelled(touch, event);
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, owner);
    return listener;
}

}  // namespace engine
