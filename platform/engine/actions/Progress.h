/*
 * ProgressTo starts from the percentage that its target has when the action starts, which
 * PropertyTo gets through `read`. ProgressFromTo is given both ends and shares only `write`.
 */
#pragma once
// Actions that change the percentage of a ProgressTimer. On other nodes they do nothing.

#include "engine/actions/PropertyAction.h"

namespace engine {

class ProgressTo : public PropertyTo<ProgressTo, float> {
public:
    static ProgressTo* create(float seconds, float percentage) {
        return createObject<ProgressTo>(seconds, percentage);
    }
    static float read(const Node* node);
    static void write(Node* node, float percentage);
};

class ProgressFromTo : public IntervalAction {
public:
    static ProgressFromTo* create(float seconds, float from, float to) {
        return createObject<ProgressFromTo>(seconds, from, to);
    }
    bool init(float seconds, float from, float to) {
        from_ = from;
        to_ = to;
        return initWithDuration(seconds);
    }
    ProgressFromTo* clone() const override { return create(getDuration(), from_, to_); }
    // From 20 to 80, t = 0.25 writes 35. Easing that takes t above 1 leads past `to_`, as nothing
    // is clamped here.
    void update(float t) override { ProgressTo::write(getTarget(), between(from_, to_, t)); }

private:
    float from_ = 0, to_ = 0;
};

}  // namespace engine
