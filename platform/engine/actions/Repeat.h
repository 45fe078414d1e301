#pragma once
// Wrappers that change how time passes for an action. They are run by themselves, never inside another
// action.

#include "engine/actions/Action.h"

namespace engine {

// Starts over whenever the inner action is done. Time left over goes into the next round; whole missed rounds
// are dropped, and a round without duration takes a pass.
class RepeatForever : public Action {
public:
    static RepeatForever* create(IntervalAction* inner) { return createObject<RepeatForever>(inner); }
    bool init(IntervalAction* inner);
    IntervalAction* getInnerAction() const { return inner_; }

    RepeatForever* clone() const override;
    bool isDone() const override { return false; }
    void startWithTarget(Node* target) override;
    void stop() override;
    void step(float seconds) override;
    void abandon() override;

private:
    RefPtr<IntervalAction> inner_;
};

// Steps the inner action with time × factor, which may change while it runs.
class Speed : public Action {
public:
    static Speed* create(Action* inner, float factor) { return createObject<Speed>(inner, factor); }
    bool init(Action* inner, float factor);
    Action* getInnerAction() const { return inner_; }

    void setSpeed(float factor) { factor_ = factor; }
    float getSpeed() const { return factor_; }

    Speed* clone() const override;
    bool isDone() const override { return inner_->isDone(); }
    void startWithTarget(Node* target) override;
    void stop() override;
    void step(float seconds) override { inner_->step(seconds * factor_); }
    void abandon() override;

private:
    RefPtr<Action> inner_;
    float factor_ = 1;
};

}  // namespace engine
