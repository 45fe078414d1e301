#pragma once

#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/WeakPtr.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"

namespace engine {

// The base of buttons: a node that can be pressed and then calls functions of other objects, its targets.
class Control : public Node {
public:
    // The events that a control sends to its targets. Each is one bit, so that a target can be added for
    // several of them.
    enum EventType : int {
        TouchDown = 1,
        DragInside = 2,
        DragOutside = 4,
        DragEnter = 8,
        DragExit = 16,
        TouchUpInside = 32,
        TouchUpOutside = 64,
        TouchCancel = 128,
        ValueChanged = 256,
        AllEvents = 511,
    };
    enum State : int { Normal = 1, Highlighted = 2, Disabled = 4, Selected = 8 };

    using Function = Handler<void(Ref* sender, EventType event)>;
    using Method = void (Ref::*)(Ref* sender, EventType event);

    static Control* create() { return createObject<Control>(); }
    bool init() override;

    // Calls the method at these events. Targets are called in the order in which they were added. They are
    // not retained: a target that was destroyed is not called any more. During an event, the control and its
    // targets stay alive. Adding the same object, method and event again changes nothing.
    template <class T>
    void addTarget(T* object, void (T::*method)(Ref*, EventType), int events) {
        addMethod(object, static_cast<Method>(method), events);
    }
    // Calls the function at these events as long as `object` lives, or always if it is null.
    void addTarget(Ref* object, Function function, int events);
    void removeTarget(const Ref* object, int events = AllEvents);

    // Calls all targets that were added for this event, as a touch does.
    virtual void sendEvent(EventType event);

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    virtual void setSelected(bool selected);
    bool isSelected() const { return selected_; }
    virtual void setHighlighted(bool highlighted);
    bool isHighlighted() const { return highlighted_; }
    State getState() const;

    // Called after each change that may alter the look, for example when the control is disabled.
    virtual void needsLayout() {}

    void setSwallowTouches(bool swallow) { touchListener_->setSwallowTouches(swallow); }
    bool isSwallowTouches() const { return touchListener_->isSwallowTouches(); }

    // Returns whether the touch is on the control, edges included, and inside every scroll view around it.
    // Always false for a hidden control.
    virtual bool isTouchInside(const Touch* touch) const;

    // Returns whether the control takes the touch. If so, the control is highlighted while the finger is on
    // it, and sends every step of the touch as an event. If the control is disabled or selected during the
    // touch, it sends only the end of the touch from then on.
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

    void onExit() override;

protected:
    // Returns whether a touch that begins now belongs to this control.
    bool claimsTouch(const Touch* touch) const;

private:
    struct Target {
        const Ref* name;  // the address of the object; only compared, since the object may be gone
        WeakPtr<Ref> object;
        Method method;  // the method to call; if null, `function` is called
        Function function;
        int events;
        unsigned id;
    };
    void addMethod(Ref* object, Method method, int events);

    std::vector<Target> targets_;
    unsigned lastTargetId_ = 0;
    RefPtr<TouchListener> touchListener_;
    bool enabled_ = true;
    bool selected_ = false;
    bool highlighted_ = false;
    bool pushed_ = false;
};

}  // namespace engine
