#pragma once
// Actions that repeat another action or change its speed. They cannot be parts of a Sequence or Spawn.

#include "engine/actions/OuterAction.h"

namespace engine {

// Runs the inner action again and again. The rounds keep time: those that a long frame has missed are
// skipped. An inner action without duration runs once a frame.
class RepeatForever : public OuterAction<Action, IntervalAction> {
public:
    static RepeatForever* create(IntervalAction* inner) { return createObject<RepeatForever>(inner); }
    bool init(IntervalAction* inner);

    RepeatForever* clone() const override;
    bool isDone() const override { return false; }
    void step(float seconds) override;
};

// Runs the inner action `factor` times as fast. The factor may be changed while the action runs.
class Speed : public OuterAction<Action, Action> {
public:
    static Speed* create(Action* inner, float factor) { return createObject<Speed>(inner, factor); }
    bool init(Action* inner, float factor);

    void setSpeed(float factor) { factor_ = factor; }
    float getSpeed() const { return factor_; }

    Speed* clone() const override;
    bool isDone() const override { return inner_->isDone(); }
    void step(float seconds) override { inner_->step(seconds * factor_); }

private:
    float factor_ = 1;
};

}  // namespace engine
