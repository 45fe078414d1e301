#pragma once
// How the nodes of this folder hear touches, and which touches belong to them.

#include <memory>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

namespace engine {

// Whether the node and all its ancestors are visible.
bool isShown(const Node* node);

// Whether a touch lies on the node's content rectangle, edges included, and inside every scroll view around
// it. Never on a hidden one: its page may have gone under the finger.
bool isTouchOn(const Node* node, const Touch* touch);

// A swallowing listener at the owner's place that feeds the owner's four touch operations. Of several fingers
// the last one that the owner has claimed counts, so that two on a button press it once.
template <class Owner>
RefPtr<TouchListener> listenToTouches(Owner* owner) {
    RefPtr<TouchListener> listener(TouchListener::create());
    listener->setSwallowTouches(true);
    const auto finger = std::make_shared<const Touch*>();  // compared, never read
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
