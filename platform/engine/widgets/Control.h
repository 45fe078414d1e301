#pragma once
// What is pressed and tells its targets: the base of buttons.

#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/WeakPtr.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"

namespace engine {

class Control : public Node {
public:
    // One bit each; targets are registered for a mask of them.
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

    // Targets are called in order of registration, each for one event at a time. They are not retained, and
    // one that is gone is not called any more; sender and targets live until a delivery has ended. The same
    // object, method and event is kept once.
    template <class T>
    void addTarget(T* object, void (T::*method)(Ref*, EventType), int events) {
        addMethod(object, static_cast<Method>(method), events);
    }
    // The function is called as long as the object lives; null for always.
    void addTarget(Ref* object, Function function, int events);
    void removeTarget(const Ref* object, int events = AllEvents);

    // Runs the targets as a touch would.
    virtual void sendEvent(EventType event);

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    virtual void setSelected(bool selected);
    bool isSelected() const { return selected_; }
    virtual void setHighlighted(bool highlighted);
    bool isHighlighted() const { return highlighted_; }
    State getState() const;

    // Called when the look may have changed.
    virtual void needsLayout() {}

    void setSwallowTouches(bool swallow) { touchListener_->setSwallowTouches(swallow); }
    bool isSwallowTouches() const { return touchListener_->isSwallowTouches(); }

    // In node space, edges included, and inside every scroll view around it.
    virtual bool isTouchInside(const Touch* touch) const;

    // The highlight follows the finger, and every step is sent as an event. A control that is disabled or
    // selected meanwhile sends nothing for movements, but still the end of the touch.
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

    void onExit() override;

protected:
    // Whether a touch that begins now belongs to this control.
    bool claimsTouch(const Touch* touch) const;

private:
    struct Target {
        const Ref* name;  // may be gone
        WeakPtr<Ref> object;
        Method method;  // null: the function counts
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
