#pragma once
// The base of check box, slider and edit box.

#include <functional>

#include "engine/scene/Node.h"

namespace engine {

class Event;
class Touch;
class TouchListener;

class Widget : public Node {
public:
    // Where a picture comes from. An empty path means no picture.
    enum class PictureKind { File = 0, SpriteFrame = 1 };

    enum class TouchPhase { Began, Moved, Ended, Cancelled };
    using TouchFunction = std::function<void(Ref* sender, TouchPhase phase)>;

    Widget();
    ~Widget() override;
    bool init() override;

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }

    // Off: a grey look. Touches are not changed by it.
    virtual void setBright(bool bright);
    bool isBright() const { return bright_; }

    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return touchEnabled_; }

    // One function that hears every phase of a touch on the widget, after the widget itself.
    void setTouchListener(TouchFunction function) { touchFunction_ = std::move(function); }

    // Edges included, and inside every scroll view around it.
    virtual bool isTouchInside(const Touch* touch) const;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

protected:
    bool isPressed() const { return pressed_; }

    // Called when a flag has changed that the pictures depend on.
    virtual void updateLook() {}

private:
    void finishTouch(TouchPhase phase);

    RefPtr<TouchListener> touchListener_;
    TouchFunction touchFunction_;
    bool enabled_ = true;
    bool bright_ = true;
    bool touchEnabled_ = true;
    bool pressed_ = false;
};

}  // namespace engine
