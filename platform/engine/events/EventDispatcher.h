#pragma once

#include <memory>
#include <string>

#include "engine/events/Listeners.h"

namespace engine {

class Node;

// Hands touches, keys and custom events to listeners, in this order: first those with a fixed priority below
// 0, then those of nodes, then those with a fixed priority from 0 up. Lower priorities come before higher
// ones, and nodes in front before those behind them. Listeners with the same priority are called in the order
// in which they were added. The dispatcher retains each listener until the listener is removed.
class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();

    // Adds a listener that belongs to a node. Listeners of nodes further in front are called earlier. The
    // listener is called only while its node runs, is not paused and is part of the running scene. It is
    // removed when the node is destroyed.
    void addListener(EventListener* listener, Node* node);

    // Adds a listener with a fixed priority. It belongs to no node and is called in every scene.
    void addListener(EventListener* listener, int priority);

    // Makes and adds a custom listener with the fixed priority 1.
    CustomListener* addCustomListener(const std::string& name, CustomListener::Callback callback);

    // Removes a listener, which is not called any more, not even for the present event. Does nothing for a
    // pointer to a listener that was never added or is already destroyed.
    void removeListener(EventListener* listener);
    void removeCustomListeners(const std::string& name);
    void removeListenersOf(const Node* node);

    // Calls the listeners of the event `name` at once, until one of them stops the event. Listeners may
    // dispatch further events. `data` is not used after this function has returned.
    void dispatchCustomEvent(const std::string& name, void* data = nullptr);

    void dispatchTouch(Touch* touch, TouchPhase phase);
    void dispatchKey(KeyCode code, bool pressed);

    // Ends all present touches. The listeners that have claimed them get `onTouchCancelled`.
    void cancelTouches();

    // Takes the claimed touches away from the node's listeners: the listeners are not called for these
    // touches any more. Called when the node stops running or is paused.
    void dropTouchesOf(const Node* node);

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
