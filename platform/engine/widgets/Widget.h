#pragma once
// The base of check box, slider and edit box.

#include <string>

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"

namespace engine {

class SpriteFrame;

class Widget : public Node {
public:
    // Where a picture comes from. An empty path means no picture.
    enum class PictureKind { File = 0, SpriteFrame = 1 };

    enum class TouchPhase { Began, Moved, Ended, Cancelled };
    using TouchFunction = Handler<void(Ref* sender, TouchPhase phase)>;

    bool init() override;

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }

    // Off: a grey look. Touches are not changed by it.
    virtual void setBright(bool bright);

    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return touchEnabled_; }

    // One function that hears a touch after the widget itself: `Ended` when it was released inside,
    // `Cancelled` when outside.
    void setTouchListener(TouchFunction function) { touchFunction_ = std::move(function); }

    // Edges included, and inside every scroll view around it.
    virtual bool isTouchInside(const Touch* touch) const;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

    void onExit() override;

protected:
    bool isPressed() const { return pressed_; }

    // Called when a flag has changed that the pictures depend on.
    virtual void updateLook() {}

    // Null for an empty path and for a picture that cannot be had.
    static SpriteFrame* loadPicture(const std::string& path, PictureKind kind);

    // Gives a picture the grey look, or its own.
    void applyBright(Node* picture) const;

private:
    void tell(TouchPhase phase) { touchFunction_(this, phase); }

    TouchFunction touchFunction_;
    bool enabled_ = true;
    bool bright_ = true;
    bool touchEnabled_ = true;
    bool pressed_ = false;
};

}  // namespace engine
