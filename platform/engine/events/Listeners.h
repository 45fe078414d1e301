#pragma once
// Listeners for touches, keys and custom events. Each function may be left unset.

#include <functional>
#include <string>

#include "engine/base/Ref.h"
#include "engine/events/Event.h"
#include "engine/events/KeyCode.h"
#include "engine/events/Touch.h"

namespace engine {

class EventListener : public Ref {
public:
    // A listener that is switched off hears nothing until it is switched on again.
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }

private:
    bool enabled_ = true;
};

// Hears one finger at a time. Without `onTouchBegan` nothing is claimed.
class TouchListener : public EventListener {
public:
    static TouchListener* create() { return createObject<TouchListener>(); }
    bool init() { return true; }

    // Whoever claims a touch keeps the listeners behind from being asked. Read after "began" has answered.
    void setSwallowTouches(bool swallow) { swallow_ = swallow; }
    bool isSwallowTouches() const { return swallow_; }

    std::function<bool(Touch*, Event*)> onTouchBegan;
    std::function<void(Touch*, Event*)> onTouchMoved;
    std::function<void(Touch*, Event*)> onTouchEnded;
    std::function<void(Touch*, Event*)> onTouchCancelled;

private:
    bool swallow_ = false;
};

class KeyboardListener : public EventListener {
public:
    static KeyboardListener* create() { return createObject<KeyboardListener>(); }
    bool init() { return true; }

    std::function<void(KeyCode, Event*)> onKeyPressed;
    std::function<void(KeyCode, Event*)> onKeyReleased;
};

class CustomListener : public EventListener {
public:
    using Callback = std::function<void(CustomEvent*)>;

    static CustomListener* create(std::string name, Callback callback) {
        return createObject<CustomListener>(std::move(name), std::move(callback));
    }
    bool init(std::string name, Callback callback) {
        name_ = std::move(name);
        this->callback = std::move(callback);
        return true;
    }
    const std::string& getEventName() const { return name_; }

    Callback callback;

private:
    std::string name_;
};

}  // namespace engine
