/*
 * Sizes a new layer to the window and passes key events to its virtual functions through one
 * listener, whose pointer also records whether the keyboard is on.
 */
#include "engine/scene/Layer.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

bool Layer::init() {
    setContentSize(Director::getInstance()->getWindowSize());
    setAnchorPoint({0.5f, 0.5f});
    setIgnoreAnchorPointForPosition(true);
    return true;
}

void Layer::setKeyboardEnabled(bool enabled) {
    if (enabled == isKeyboardEnabled()) return;
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    if (!enabled) {
        dispatcher->removeListener(keyboardListener_);
        // Without this reset `isKeyboardEnabled` would still return true, and a later call with
        // true would return early and add no listener.
        keyboardListener_.reset();
        return;
    }
    keyboardListener_ = KeyboardListener::create();
    keyboardListener_->onKeyPressed = [this](KeyCode code, Event* event) { onKeyPressed(code, event); };
    keyboardListener_->onKeyReleased = [this](KeyCode code, Event* event) { onKeyReleased(code, event); };
    dispatcher->addListener(keyboardListener_, this);
}

}  // namespace engine
