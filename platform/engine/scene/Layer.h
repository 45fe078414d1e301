#pragma once

#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"

namespace engine {

// A node as large as the window. The classes of the game's screens are derived from it.
class Layer : public Node {
public:
    static Layer* create() { return createObject<Layer>(); }
    bool init() override;

    // Screens override these functions to react to touches and keys. Here they do nothing.
    virtual bool onTouchBegan(Touch* /*touch*/, Event* /*event*/) { return false; }
    virtual void onTouchMoved(Touch* /*touch*/, Event* /*event*/) {}
    virtual void onTouchEnded(Touch* /*touch*/, Event* /*event*/) {}
    virtual void onTouchCancelled(Touch* /*touch*/, Event* /*event*/) {}
    virtual void onKeyPressed(KeyCode /*code*/, Event* /*event*/) {}
    virtual void onKeyReleased(KeyCode /*code*/, Event* /*event*/) {}

    // The flags for touches and the accelerometer are only stored and have no effect. Screens add listeners
    // of their own.
    virtual void setTouchEnabled(bool enabled) { touchEnabled_ = enabled; }
    bool isTouchEnabled() const { return touchEnabled_; }
    virtual void setAccelerometerEnabled(bool enabled) { accelerometerEnabled_ = enabled; }
    bool isAccelerometerEnabled() const { return accelerometerEnabled_; }

    // Adds or removes a key listener that calls `onKeyPressed` and `onKeyReleased`.
    virtual void setKeyboardEnabled(bool enabled);
    bool isKeyboardEnabled() const { return keyboardListener_; }

private:
    bool touchEnabled_ = false;
    bool accelerometerEnabled_ = false;
    RefPtr<KeyboardListener> keyboardListener_;
};

}  // namespace engine
