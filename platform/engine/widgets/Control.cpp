/*
 * Turns touches on a node into events and sends them to a list of targets. `onTouchBegan` sets
 * `pushed_`, and the moves that follow compare the finger's place with `highlighted_` to tell
 * entering and leaving from staying. Targets may add or remove targets while `sendEvent` runs, so
 * it first notes the ids that are due and looks up each one again before its call.
 */
#include "engine/widgets/Control.h"

#include <algorithm>

#include "engine/widgets/TouchArea.h"

namespace engine {

bool Control::init() {
    touchListener_ = listenToTouches(this);
    return true;
}

// ---- Targets

void Control::addMethod(Ref* object, Method method, int events) {
    if (!object || !method) return;
    for (const Target& target : targets_) {
        // Takes out the events that this pair already has: if it was added for 1 (TouchDown),
        // adding it for 33 stores a new entry for 32 (TouchUpInside) only.
        if (target.object == object && target.method == method) events &= ~target.events;
    }
    if (events) targets_.push_back({object, object, method, {}, events, ++lastTargetId_});
}

void Control::addTarget(Ref* object, Function function, int events) {
    if (function && events)
        targets_.push_back({object, object, nullptr, std::move(function), events, ++lastTargetId_});
}

void Control::removeTarget(const Ref* object, int events) {
    for (Target& target : targets_) {
        if (target.name == object) target.events &= ~events;
    }
    std::erase_if(targets_, [](const Target& target) { return target.events == 0; });
}

void Control::sendEvent(EventType event) {
    // Retains the control and the living targets until all calls are done. Targets added meanwhile
    // are not in `due` and wait for the next event.
    std::vector<RefPtr<Ref>> held{this};
    std::vector<unsigned> due;
    for (const Target& target : targets_) {
        if (!(target.events & event)) continue;
        held.emplace_back(target.object.get());
        due.push_back(target.id);
    }
    for (const unsigned id : due) {
        const auto found = std::find_if(targets_.begin(), targets_.end(), [&](const Target& target) {
            return target.id == id && target.events & event;
        });
        if (found == targets_.end()) continue;  // removed by an earlier target
        // A copy, since the call may change `targets_` and so move or erase the entry.
        const Target target = *found;
        // The named object is gone. A function added with a null object has no name and is called
        // regardless.
        if (target.name && !target.object) continue;
        if (target.method) {
            (target.object->*target.method)(this, event);
        } else {
            target.function(this, event);
        }
    }
}

// ---- State

void Control::setEnabled(bool enabled) {
    enabled_ = enabled;
    needsLayout();
}

void Control::setSelected(bool selected) {
    selected_ = selected;
    needsLayout();
}

void Control::setHighlighted(bool highlighted) {
    highlighted_ = highlighted;
    needsLayout();
}

Control::State Control::getState() const {
    return !enabled_ ? Disabled : selected_ ? Selected : highlighted_ ? Highlighted : Normal;
}

// ---- Touches

bool Control::isTouchInside(const Touch* touch) const {
    return isTouchOn(this, touch);
}

bool Control::claimsTouch(const Touch* touch) const {
    return enabled_ && isTouchInside(touch);
}

bool Control::onTouchBegan(Touch* touch, Event* /*event*/) {
    if (!claimsTouch(touch)) return false;
    pushed_ = true;
    setHighlighted(true);
    sendEvent(TouchDown);
    return true;
}

void Control::onTouchMoved(Touch* touch, Event* /*event*/) {
    if (!enabled_ || !pushed_ || selected_) {
        if (highlighted_) setHighlighted(false);
        return;
    }
    const bool inside = isTouchInside(touch);
    // `highlighted_` tells where the finger was: leaving gives DragExit once, then each further
    // move outside gives DragOutside.
    if (inside == highlighted_) {
        sendEvent(inside ? DragInside : DragOutside);
    } else {
        setHighlighted(inside);
        sendEvent(inside ? DragEnter : DragExit);
    }
}

void Control::onTouchEnded(Touch* touch, Event* /*event*/) {
    // Cleared before the event, so that targets find the control released.
    pushed_ = false;
    setHighlighted(false);
    sendEvent(isTouchInside(touch) ? TouchUpInside : TouchUpOutside);
}

void Control::onTouchCancelled(Touch* /*touch*/, Event* /*event*/) {
    pushed_ = false;
    setHighlighted(false);
    sendEvent(TouchCancel);
}

// Also ends the present touch: outside the scene, the control is not told when the finger goes up.
void Control::onExit() {
    Node::onExit();
    // Without a touch, a highlight set through `setHighlighted` stays.
    if (!pushed_) return;
    pushed_ = false;
    setHighlighted(false);
}

}  // namespace engine
