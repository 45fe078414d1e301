#pragma once
// The common part of actions that change one property of a node from one value to another.

#include <algorithm>
#include <cstdint>

#include "engine/actions/Action.h"
#include "engine/scene/Node.h"

namespace engine {

inline float between(float from, float to, float t) {
    return t == 1 ? to : from + (to - from) * t;
}
inline Vec2 between(Vec2 from, Vec2 to, float t) {
    return {between(from.x, to.x, t), between(from.y, to.y, t)};
}

// Returns a number between `from` and `to`: `from` when t is 0, half way when t is 0.5, `to` when t is 1.
// Easing may make t less than 0 or more than 1, but the result stays within 0 to 255.
inline uint8_t between(uint8_t from, uint8_t to, float t) {
    return static_cast<uint8_t>(
        std::clamp(between(static_cast<float>(from), static_cast<float>(to), t), 0.0f, 255.0f));
}
inline Color3 between(Color3 from, Color3 to, float t) {
    return {between(from.r, to.r, t), between(from.g, to.g, t), between(from.b, to.b, t)};
}

// Changes a property from its value at the start to a given value. `Self` is the subclass; its static
// functions `read(node)` and `write(node, value)` get and set the property.
template <class Self, class Value>
class PropertyTo : public IntervalAction {
public:
    bool init(float seconds, Value to) {
        to_ = to;
        return initWithDuration(seconds);
    }
    IntervalAction* clone() const override { return createObject<Self>(getDuration(), to_); }
    void startWithTarget(Node* target) override {
        IntervalAction::startWithTarget(target);
        from_ = Self::read(target);
    }
    void update(float t) override { Self::write(getTarget(), between(from_, to_, t)); }

private:
    Value from_{}, to_{};
};

// Changes a property by a given amount. If other code changes the property meanwhile, that change is kept as
// well.
template <class Self, class Value>
class PropertyBy : public IntervalAction {
public:
    bool init(float seconds, Value by) {
        by_ = by;
        return initWithDuration(seconds);
    }
    IntervalAction* clone() const override { return createObject<Self>(getDuration(), by_); }
    IntervalAction* reverse() const override { return createObject<Self>(getDuration(), -by_); }
    void startWithTarget(Node* target) override {
        IntervalAction::startWithTarget(target);
        from_ = last_ = Self::read(target);
    }
    void update(float t) override {
        from_ = from_ + (Self::read(getTarget()) - last_);
        last_ = from_ + by_ * t;
        Self::write(getTarget(), last_);
    }

private:
    Value from_{}, last_{}, by_{};
};

}  // namespace engine
