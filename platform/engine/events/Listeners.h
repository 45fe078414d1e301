#pragma once
// Listeners for touches, keys and custom events. Handlers that a listener does not need may stay empty.

#include <string>
#include <utility>

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/events/Event.h"
#include "engine/events/KeyCode.h"
#include "engine/events/Touch.h"

namespace engine {

class EventListener : public Ref {};

// Gets the touches of each finger separately. `onTouchBegan` claims a touch by returning true. The other
// handlers are called only for claimed touches.
class TouchListener : public EventListener {
public:
    static TouchListener* create() { return createObject<TouchListener>(); }

    // Sets whether touches that this listener claims are kept from the listeners after it. `onTouchBegan` may
    // still change this for the touch that has just begun.
    void setSwallowTouches(bool swallow) { swallow_ = swallow; }
    bool isSwallowTouches() const { return swallow_; }

    Handler<bool(Touch*, Event*)> onTouchBegan;
    Handler<void(Touch*, Event*)> onTouchMoved;
    Handler<void(Touch*, Event*)> onTouchEnded;
    Handler<void(Touch*, Event*)> onTouchCancelled;

private:
    bool swallow_ = false;
};

class KeyboardListener : public EventListener {
public:
    static KeyboardListener* create() { return createObject<KeyboardListener>(); }

    Handler<void(KeyCode, Event*)> onKeyPressed;
    Handler<void(KeyCode, Event*)> onKeyReleased;
};

class CustomListener : public EventListener {
public:
    using Callback = Handler<void(CustomEvent*)>;

    static CustomListener* create(std::string name, Callback callback) {
        return createObject<CustomListener>(std::move(name), std::move(callback));
    }
    CustomListener(std::string name, Callback callback)
        : name_(std::move(name)), callback_(std::move(callback)) {}
    const std::string& getEventName() const { return name_; }

    void call(CustomEvent* event) const { callback_(event); }

private:
    std::string name_;
    Callback callback_;
};

}  // namespace engine
