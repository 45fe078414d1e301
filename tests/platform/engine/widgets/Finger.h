#pragma once

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

// A finger for tests: touches the running scene at design points.
class Finger {
public:
    Finger& down(float x, float y) {
        touch_ = engine::RefPtr<engine::Touch>(new engine::Touch(0, {x, y}));
        touch_->release();  // the pointer holds the only reference
        return send(engine::TouchPhase::Began);
    }
    Finger& move(float x, float y) {
        touch_->moveTo({x, y});
        return send(engine::TouchPhase::Moved);
    }
    Finger& up() { return send(engine::TouchPhase::Ended); }
    Finger& cancel() { return send(engine::TouchPhase::Cancelled); }
    Finger& tap(float x, float y) { return down(x, y).up(); }

private:
    Finger& send(engine::TouchPhase phase) {
        engine::Director::getInstance()->getEventDispatcher()->dispatchTouch(touch_, phase);
        return *this;
    }

    engine::RefPtr<engine::Touch> touch_;
};
