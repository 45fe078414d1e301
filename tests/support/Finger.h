#pragma once

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

// A finger that touches the running scene at design points. It needs no window.
class Finger {
public:
    Finger& down(engine::Vec2 point) {
        touch_ = engine::RefPtr<engine::Touch>(new engine::Touch(0, point));
        touch_->release();  // the pointer holds the only reference
        return send(engine::TouchPhase::Began);
    }
    Finger& move(engine::Vec2 point) {
        touch_->moveTo(point);
        return send(engine::TouchPhase::Moved);
    }
    Finger& up() { return send(engine::TouchPhase::Ended); }
    Finger& cancel() { return send(engine::TouchPhase::Cancelled); }
    Finger& tap(engine::Vec2 point) { return down(point).up(); }

private:
    Finger& send(engine::TouchPhase phase) {
        engine::Director::getInstance()->getEventDispatcher()->dispatchTouch(touch_, phase);
        return *this;
    }

    engine::RefPtr<engine::Touch> touch_;
};
