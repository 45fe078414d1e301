#pragma once
// What changes a node over time, and the bases to derive from.

#include "engine/base/Ref.h"

namespace engine {

class Node;

class Action : public Ref {
public:
    ~Action() override = default;

    virtual Action* clone() const = 0;
    virtual Action* reverse() const { return nullptr; }
    virtual bool isDone() const = 0;
    virtual void startWithTarget(Node* target);
    virtual void stop();
    virtual void step(float seconds) = 0;
    virtual void update(float t) = 0;

    // Called in place of `stop` when the action is taken off before its end. An action that drives others
    // passes it on, and looks after every step whether its own target is gone.
    virtual void abandon();

    Node* getTarget() const { return target_; }  // null after `stop`
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

private:
    friend class ActionManager;

    Node* target_ = nullptr;
    int tag_ = -1;
    bool managed_ = false;  // runs by itself, not as a part of another action
};

// Lasts some time or none.
class FiniteAction : public Action {
public:
    float getDuration() const { return duration_; }

protected:
    void setDuration(float seconds) { duration_ = seconds; }

private:
    float duration_ = 0;
};

// The whole effect in one `update(1)`, never inside `runAction`.
class InstantAction : public FiniteAction {
public:
    bool init() { return true; }

    bool isDone() const override { return done_; }
    void startWithTarget(Node* target) override;
    void step(float seconds) override;

private:
    bool done_ = false;
};

// `update(t)` with t = elapsed / duration, at most 1; the last is exactly 1, then `stop`. A duration of 0 or
// below gives one `update(1)`.
class IntervalAction : public FiniteAction {
public:
    bool initWithDuration(float seconds);
    float getElapsed() const { return static_cast<float>(elapsed_); }

    bool isDone() const override;
    void startWithTarget(Node* target) override;
    void step(float seconds) override;

private:
    friend class RepeatForever;

    double elapsed_ = 0;
    bool stepped_ = false;
};

// Less than this does not count as missing time, so that float steps of 1/60 s add up as meant.
inline constexpr double actionTolerance = 0.00001;

}  // namespace engine
