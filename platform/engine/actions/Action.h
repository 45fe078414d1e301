#pragma once
// What changes a node over time, and the bases to derive from.

#include "engine/base/Ref.h"

namespace engine {

class Node;

class Action : public Ref {
public:
    ~Action() override = default;

    // Null when the class has none.
    virtual Action* clone() const { return nullptr; }
    virtual Action* reverse() const { return nullptr; }

    virtual bool isDone() const = 0;
    virtual void startWithTarget(Node* target);
    virtual void stop();
    virtual void step(float seconds) = 0;
    virtual void update(float /*t*/) {}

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
    float getDuration() const { return static_cast<float>(duration_); }
    double getExactDuration() const { return duration_; }

    // Shows the state that long after the start. Whoever drives a part of itself calls it.
    virtual void advanceTo(double elapsed) = 0;

protected:
    // Below 0 counts as 0.
    void setDuration(double seconds) {
        duration_ = seconds > 0 ? seconds : 0;
        sharePerSecond_ = 1 / duration_;
    }

    // How much of the duration has passed.
    float shareAt(double elapsed) const {
        return duration_ > 0 ? static_cast<float>(elapsed * sharePerSecond_) : 1;
    }

    // Less than this counts as nothing, so that float steps of 1/60 s add up as meant.
    static constexpr double tolerance = 0.00001;
    bool isOverAt(double elapsed) const { return !(duration_ - elapsed >= tolerance); }

private:
    friend class Sequence;
    friend class Spawn;

    double duration_ = 0;
    double sharePerSecond_ = 0;
};

// The whole effect in one `update(1)`, never inside `runAction`.
class InstantAction : public FiniteAction {
public:
    bool init() { return true; }

    bool isDone() const override { return done_; }
    void startWithTarget(Node* target) override;
    void step(float /*seconds*/) override { advanceTo(0); }
    void advanceTo(double elapsed) override;

private:
    bool done_ = false;
};

// `update(t)` with t = elapsed / duration, at most 1; the last is exactly 1, then `stop`. A duration of 0 or
// below gives one `update(1)`.
class IntervalAction : public FiniteAction {
public:
    bool initWithDuration(float seconds);
    float getElapsed() const { return static_cast<float>(elapsed_); }

    bool isDone() const override { return done_; }
    void startWithTarget(Node* target) override;
    void step(float seconds) override { advanceTo(elapsed_ + seconds); }
    void advanceTo(double elapsed) final {
        elapsed_ = elapsed;
        done_ = isOverAt(elapsed);
        show(done_ ? getExactDuration() : elapsed);
    }

protected:
    // What a step does, with at most the duration. Who needs the time itself, not its share, overrides it.
    virtual void show(double elapsed) { update(shareAt(elapsed)); }

private:
    friend class RepeatForever;

    double elapsed_ = 0;
    bool done_ = false;
};

}  // namespace engine
