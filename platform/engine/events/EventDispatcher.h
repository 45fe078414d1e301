#pragma once
// Hands touches, keys and custom events to listeners.

#include <memory>
#include <string>

#include "engine/events/Listeners.h"

namespace engine {

class Node;

// Listeners are called in this order: fixed priorities below 0, ascending; listeners of nodes, the front-most
// node first; fixed priorities from 0 up. Equal ones are called in the order in which they were added. The
// dispatcher retains a listener until it is removed.
class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();

    // Adds a listener that has its turn at the node's place in the scene. It is called only while the node
    // runs, is not paused and belongs to the running scene, and is removed when the node is destroyed.
    void addListener(EventListener* listener, Node* node);

    // Adds a listener with a fixed priority. It belongs to no node and is called in every scene.
    void addListener(EventListener* listener, int priority);

    // Makes and adds a custom listener with the fixed priority 1.
    CustomListener* addCustomListener(const std::string& name, CustomListener::Callback callback);

    // The listener is not called any more, not even for the present event. An unknown pointer does no harm,
    // even if its object is destroyed.
    void removeListener(EventListener* listener);
    void removeCustomListeners(const std::string& name);
    void removeListenersOf(const Node* node);

    // Calls the listeners of this name, until one stops the event, before it returns. They may dispatch
    // events themselves. `data` is not used after the call.
    void dispatchCustomEvent(const std::string& name, void* data = nullptr);

    enum class TouchPhase { Began, Moved, Ended, Cancelled };
    void dispatchTouch(Touch* touch, TouchPhase phase);
    void dispatchKey(KeyCode code, bool pressed);

    // Ends all present touches. The listeners that have claimed them get `onTouchCancelled`.
    void cancelTouches();

    // Called when a node stops running or is paused. Its listeners hear no more of the touches that they have
    // claimed.
    void dropTouchesOf(const Node* node);

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
