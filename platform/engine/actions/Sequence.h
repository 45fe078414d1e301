#pragma once
// Actions that consist of other actions, which run one after the other or all together.

#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/RefVector.h"

namespace engine {

// Runs actions one after the other. Each action starts after the previous one has been stopped. A long frame
// may run several actions.
class Sequence : public IntervalAction {
public:
    // Makes a sequence of two actions. Returns null if one of them is null.
    static Sequence* create(FiniteAction* first, FiniteAction* second);
    // Makes a sequence of all steps that are not null. Returns null if there are none.
    static Sequence* create(const std::vector<FiniteAction*>& steps);
    bool init(const std::vector<FiniteAction*>& steps);

    Sequence* clone() const override;
    void startWithTarget(Node* target) override;
    void stop() override;
    void abandon() override;
    void update(float t) override { show(t * getExactDuration()); }

protected:
    void show(double elapsed) override;

private:
    RefVector<FiniteAction*> steps_;
    size_t current_ = 0;
    bool started_ = false;  // whether the current step has been started
    double begin_ = 0;      // seconds from the start of the sequence to the start of the current step
};

// Runs actions at the same time and steps them in the given order. A Spawn lasts as long as its longest
// action; each action is stopped at its own end.
class Spawn : public IntervalAction {
public:
    static Spawn* create(FiniteAction* first, FiniteAction* second);
    static Spawn* create(const std::vector<FiniteAction*>& parts);
    bool init(const std::vector<FiniteAction*>& parts);

    Spawn* clone() const override;
    void startWithTarget(Node* target) override;
    void stop() override;
    void abandon() override;
    void update(float t) override { show(t * getExactDuration()); }

protected:
    void show(double elapsed) override;

private:
    RefVector<FiniteAction*> parts_;
};

}  // namespace engine
