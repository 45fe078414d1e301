#pragma once

#include "engine/base/Ref.h"

namespace engine {

class Node;

// Changes a node over time. The base class of all actions. An action object can run only once at a time, by
// itself or as a part of another action. To run it a second time meanwhile, make a `clone`.
class Action : public Ref {
public:
    ~Action() override = default;

    // `clone` returns a copy of the action, `reverse` an action that does the opposite. Both return null for
    // classes that do not support this.
    virtual Action* clone() const { return nullptr; }
    virtual Action* reverse() const { return nullptr; }

    virtual bool isDone() const = 0;
    virtual void startWithTarget(Node* target);
    virtual void stop();
    virtual void step(float seconds) = 0;
    virtual void update(float /*t*/) {}

    // Called instead of `stop` when the action is removed before its end. An action with inner actions must
    // also call their `abandon`. A step of an inner action may remove the outer action: then `getTarget` of
    // the outer action returns null, and its `step` must return at once.
    virtual void abandon();

    Node* getTarget() const { return target_; }  // the node that the action changes; null while not running
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

private:
    friend class ActionManager;

    Node* target_ = nullptr;
    int tag_ = -1;
    bool managed_ = false;  // whether an ActionManager runs this action; false for inner actions
};

// An action with a fixed duration, which may be 0.
class FiniteAction : public Action {
public:
    float getDuration() const { return static_cast<float>(duration_); }
    double getExactDuration() const { return duration_; }

    // Brings the node into the state that it has `elapsed` seconds after the start. Actions that run inner
    // actions call this function on them.
    virtual void advanceTo(double elapsed) = 0;

protected:
    // Sets the duration. A negative number counts as 0.
    void setDuration(double seconds) {
        duration_ = seconds > 0 ? seconds : 0;
        sharePerSecond_ = 1 / duration_;
    }

    // Returns the share of the duration that has passed; 1 when the duration is 0.
    float shareAt(double elapsed) const {
        return duration_ > 0 ? static_cast<float>(elapsed * sharePerSecond_) : 1;
    }

    // An action counts as over when fewer than this many seconds are left. Without the tolerance it could
    // need one frame too many, because frame times such as 1/60 s do not add up exactly.
    static constexpr double tolerance = 0.00001;
    bool isOverAt(double elapsed) const { return !(duration_ - elapsed >= tolerance); }

private:
    friend class Sequence;
    friend class Spawn;

    double duration_ = 0;
    double sharePerSecond_ = 0;
};

// An action without duration, which makes its whole change at once: its first step calls `update(1)`.
// `runAction` only starts the action and changes nothing yet.
class InstantAction : public FiniteAction {
public:
    bool isDone() const override { return done_; }
    void startWithTarget(Node* target) override;
    void step(float /*seconds*/) override { advanceTo(0); }
    void advanceTo(double elapsed) override;

private:
    bool done_ = false;
};

// An action that takes time. Each step calls `update(t)` with t = elapsed time / duration. The last t is
// exactly 1. With a duration of 0 there is only one `update(1)`.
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
    // Brings the node into the state that it has `elapsed` seconds after the start. `elapsed` is at most the
    // duration. Subclasses override either this function or `update`, which gets the share of the duration
    // instead of the seconds.
    virtual void show(double elapsed) { update(shareAt(elapsed)); }

private:
    friend class RepeatForever;

    double elapsed_ = 0;
    bool done_ = false;
};

}  // namespace engine
