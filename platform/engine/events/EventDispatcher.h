#pragma once
// Hands touches, keys and custom events to listeners, in order of their places.

#include <memory>
#include <string>

#include "engine/events/Listeners.h"

namespace engine {

class Node;

// Order: fixed priorities below 0, ascending; then the scene, front-most node first; then fixed priorities
// from 0 up. Equal places in order of adding. The dispatcher holds a listener from adding to removing.
class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();

    // At the node's place in the scene: hears events only while the node runs, is not paused and belongs to
    // the running scene. Removed when the node is destroyed.
    void addListener(EventListener* listener, Node* node);

    // At a fixed place, tied to no node and no scene.
    void addListener(EventListener* listener, int priority);

    // A new custom listener with fixed priority 1.
    CustomListener* addCustomListener(const std::string& name, CustomListener::Callback callback);

    // Takes effect at once. The pointer is looked up, never read.
    void removeListener(EventListener* listener);
    void removeCustomListeners(const std::string& name);
    void removeListenersOf(Node* node);

    // Synchronous, may nest; `data` is valid during the call only.
    void dispatchCustomEvent(const std::string& name, void* data = nullptr);

    enum class TouchPhase { Began, Moved, Ended, Cancelled };
    void dispatchTouch(Touch* touch, TouchPhase phase);
    void dispatchKey(KeyCode code, bool pressed);

    // Ends every touch under way with "cancelled".
    void cancelTouches();

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
