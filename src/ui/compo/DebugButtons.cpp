// Small captioned buttons on top of a screen, for trying things out.

#include <climits>

#include "engine/labels/Label.h"
#include "ui/compo/CompoButton.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

// Leaves one z value, INT_MAX, for a node that must lie above these buttons.
constexpr int topmost = INT_MAX - 1;
constexpr float captionSize = 30;
constexpr float repeatInterval = 0.08f;
constexpr float pressThreshold = 0.5f;

using Refresh = void (*)(ControlButton* button, const std::string& caption);

// Sets the title at each tick of the timer, even if the caption is the same, so a title set from
// elsewhere lasts only until the next tick.
void refreshAlways(ControlButton* button, const std::string& caption) {
    CompoButton::setTitle(button, caption, true);
}

// Leaves the button alone while the caption stays the same. The last argument is false only when
// the title was empty: going from "" to "Go" passes false, from "Go" to "Stop" passes true, and a
// second "Stop" sets nothing.
void refreshChanges(ControlButton* button, const std::string& caption) {
    const std::string shown = button->getCurrentTitle();
    if (shown != caption) CompoButton::setTitle(button, caption, !shown.empty());
}

// All six functions that add a button end here and differ only in parent, handler, timer name and
// way of refreshing. The button starts with an empty title; its caption first appears when the
// timer runs.
ControlButton* add(Node* parent, Vec2 percent, Vec2 anchor, Control::Function handler,
                   CompoButton::Caption caption, const std::string& timer, Refresh refresh = refreshAlways) {
    ControlButton* const button = CompoButton::createDebugButton("", captionSize);
    button->setPosition(qj::node::posInNode(parent, percent));
    button->setAnchorPoint(anchor);
    // The function outlives this call, so it holds copies of `refresh` and `caption`. The timer
    // belongs to the button itself, which is why a plain pointer to the button is enough.
    button->schedule([=](float) { refresh(button, caption(button)); }, timer);
    parent->addChild(button, topmost);
    CompoButton::GetOrCreateFrom(button)->setClick(std::move(handler));
    return button;
}

// Turns a callback without parameters into a handler for control events. The handler passes each
// event on to CompoButton::click, which decides when `onClick` is called. pressWith and dragWith
// work in the same way with press and drag.
Control::Function clickWith(CompoButton::Callback onClick) {
    return [=](Ref* sender, Control::EventType event) { CompoButton::click(sender, event, onClick); };
}

Control::Function pressWith(CompoButton::Callback onPress) {
    return [=](Ref* sender, Control::EventType event) {
        CompoButton::press(
            sender, event, [=](bool) { onPress(); }, repeatInterval, pressThreshold);
    };
}

Control::Function dragWith(CompoButton::Callback dragUp, CompoButton::Callback dragDown) {
    // Wraps a callback so that calls with a false flag are dropped and only repeated ones get
    // through. The inner function has to copy `callback`, because the parameter is gone once the
    // wrapper has been returned.
    const auto whileRepeated = [](CompoButton::Callback callback) {
        return [=](bool repeated) {
            if (repeated) callback();
        };
    };
    return [=](Ref* sender, Control::EventType event) {
        CompoButton::drag(sender, event, whileRepeated(dragUp), whileRepeated(dragDown), repeatInterval);
    };
}

}  // namespace

ControlButton* CompoButton::createDebugButton(const std::string& title, float fontSize) {
    ControlButton* const button = ControlButton::create();
    setFontSize(button, fontSize);
    setTitle(button, title, true);
    setBackground(button, "CompoButton::DebugButtonRed", "CompoButton::DebugButtonBlack",
                  "CompoButton::DebugButtonGrey", "");
    // Keeps the button at its size while a finger is on it.
    button->setZoomOnTouchDown(false);
    return button;
}

ControlButton* CompoButton::addClickButton(Node* parent, Vec2 percent, Vec2 anchor, Callback onClick,
                                           Caption caption) {
    // The timer name is the same for all buttons made here. They don't disturb each other, because
    // each button schedules the timer on itself.
    return add(parent, percent, anchor, clickWith(onClick), caption, "CompoButton::addClickButton");
}

ControlButton* CompoButton::addPressButton(Node* parent, Vec2 percent, Vec2 anchor, Callback onPress,
                                           Caption caption) {
    return add(parent, percent, anchor, pressWith(onPress), caption, "CompoButton::addPressButton");
}

ControlButton* CompoButton::addDragButton(Node* parent, Vec2 percent, Vec2 anchor, Callback dragUp,
                                          Callback dragDown, Caption caption) {
    return add(parent, percent, anchor, dragWith(dragUp, dragDown), caption, "CompoButton::addDragButton");
}

ControlButton* CompoButton::addDebugClickButton(Vec2 percent, Vec2 anchor, Callback onClick,
                                                Caption caption) {
    // The only one of the six that uses refreshChanges, so its title is set only when the caption
    // has changed.
    return add(getOwner(), percent, anchor, clickWith(onClick), caption, "CompoButton::addDebugClickButton",
               refreshChanges);
}

ControlButton* CompoButton::addDebugPressButton(Vec2 percent, Vec2 anchor, Callback onPress,
                                                Caption caption) {
    return add(getOwner(), percent, anchor, pressWith(onPress), caption, "CompoButton::addDebugPressButton");
}

ControlButton* CompoButton::addDebugDragButton(Vec2 percent, Vec2 anchor, Callback dragUp, Callback dragDown,
                                               Caption caption) {
    // The order of the callbacks matters: dragWith takes the one for dragging up first, and both
    // have the same type, so the compiler would not notice a swap.
    return add(getOwner(), percent, anchor, dragWith(dragUp, dragDown), caption,
               "CompoButton::addDebugDragButton");
}
