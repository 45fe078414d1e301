#pragma once
// What is pressed and tells its targets: the base of buttons.

#include <functional>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

class Event;
class Touch;
class TouchListener;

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

    using Function = std::function<void(Ref* sender, EventType event)>;
    using Method = void (Ref::*)(Ref* sender, EventType event);

    static Control* create() { return createObject<Control>(); }
    Control();
    ~Control() override;
    bool init() override;

    // Targets are called in order of registration. They are not retained, but sender and targets live until
    // a delivery has ended. The same object, method and event is kept once.
    template <class T>
    void addTarget(T* object, void (T::*method)(Ref*, EventType), int events) {
        addMethod(object, static_cast<Method>(method), events);
    }
    // The object, which may be null, only names the target for `removeTarget`.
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

    void setSwallowTouches(bool swallow);
    bool isSwallowTouches() const;

    // In node space, edges included, and inside every scroll view around it.
    virtual bool isTouchInside(const Touch* touch) const;
    bool hasVisibleParents() const;

    // A pressed control highlights and sends its events; see the table in Control.cpp.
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
        Ref* object;
        Method method;  // null: `function` counts
        Function function;
        EventType event;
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
