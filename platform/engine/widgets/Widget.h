#pragma once

#include <string>

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"

namespace engine {

class SpriteFrame;

// The base of check box, slider and edit box.
class Widget : public Node {
public:
    // Whether a path names a picture file or a sprite frame. An empty path means no picture.
    enum class PictureKind { File = 0, SpriteFrame = 1 };

    using TouchFunction = Handler<void(Ref* sender, TouchPhase phase)>;

    bool init() override;

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }

    // Shows the widget in its own colours, or in grey if `bright` is false. A grey widget still takes
    // touches.
    virtual void setBright(bool bright);

    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return touchEnabled_; }

    // Sets a function that is told of each touch, after the widget itself. `Ended` means that the finger was
    // lifted inside the widget, `Cancelled` that it was lifted outside or that the touch was cancelled.
    void setTouchListener(TouchFunction function) { touchFunction_ = std::move(function); }

    // Returns whether the touch is on the widget, edges included, and inside every scroll view around it.
    // Always false for a hidden widget.
    virtual bool isTouchInside(const Touch* touch) const;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

protected:
    // Returns whether the widget obeys touches now. It may be disabled or hidden while the finger is down.
    bool takesTouches() const;

    // Called after each change that may alter the pictures, such as when the widget is disabled.
    virtual void updateLook() {}

    // Returns the picture with this file name or sprite frame name. Returns null if the path is empty, or if
    // the picture is missing and TextureCache has no substitute.
    static SpriteFrame* loadPicture(const std::string& path, PictureKind kind);

    // Shows a picture in grey when the widget is not bright, else in its own colours.
    void applyBright(Node* picture) const;

private:
    void tell(TouchPhase phase) { touchFunction_(this, phase); }

    TouchFunction touchFunction_;
    bool enabled_ = true;
    bool bright_ = true;
    bool touchEnabled_ = true;
};

}  // namespace engine
