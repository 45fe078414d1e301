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

    Node* getTarget() const { return target_; }  // null after `stop`
    Node* getOriginalTarget() const { return originalTarget_; }
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

private:
    Node* target_ = nullptr;
    Node* originalTarget_ = nullptr;
    int tag_ = -1;
};

// Lasts some time or none.
class FiniteAction : public Action {
public:
    float getDuration() const { return duration_; }
    void setDuration(float seconds) { duration_ = seconds; }

private:
    float duration_ = 0;
};

// The whole effect in one `update(1)`, never inside `runAction`.
class InstantAction : public FiniteAction {
public:
    bool isDone() const override { return done_; }
    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    void update(float /*t*/) override {}

private:
    bool done_ = false;
};

// `update(t)` with t = elapsed / duration, at most 1; the last is exactly 1, then `stop`.
class IntervalAction : public FiniteAction {
public:
    bool initWithDuration(float seconds);
    float getElapsed() const { return elapsed_; }

    bool isDone() const override;
    void startWithTarget(Node* target) override;
    void step(float seconds) override;

private:
    float elapsed_ = 0;
    bool firstStep_ = true;
};

}  // namespace engine
