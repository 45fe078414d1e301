#pragma once
// Several actions as one: one after the other, or all together.

#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/RefVector.h"

namespace engine {

// Each step is started when its turn comes, the one before stopped first. A long frame runs every step that
// is due.
class Sequence : public IntervalAction {
public:
    static Sequence* create(FiniteAction* first, FiniteAction* second);  // null when one is missing
    static Sequence* create(const std::vector<FiniteAction*>& steps);    // leaves missing ones out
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
    bool started_ = false;  // the current one
    double begin_ = 0;      // of the current one
};

// All at once, updated in the order given. Lasts as long as the longest; each is stopped at its own end.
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
