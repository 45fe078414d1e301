#pragma once
// Actions that wait or call a function. An empty function is not called.

#include <functional>
#include <utility>

#include "engine/actions/Action.h"

namespace engine {

class DelayTime : public IntervalAction {
public:
    static DelayTime* create(float seconds) { return createObject<DelayTime>(seconds); }
    bool init(float seconds) { return initWithDuration(seconds); }

    DelayTime* clone() const override { return create(getDuration()); }
    DelayTime* reverse() const override { return clone(); }
};

class CallFunc : public InstantAction {
public:
    static CallFunc* create(std::function<void()> function) {
        return createObject<CallFunc>(std::move(function));
    }
    bool init(std::function<void()> function) {
        function_ = std::move(function);
        return true;
    }

    CallFunc* clone() const override { return create(function_); }
    void update(float /*t*/) override {
        if (function_) function_();
    }

private:
    std::function<void()> function_;
};

// Calls a function with the node that runs this action.
class CallFuncN : public InstantAction {
public:
    static CallFuncN* create(std::function<void(Node*)> function) {
        return createObject<CallFuncN>(std::move(function));
    }
    bool init(std::function<void(Node*)> function) {
        function_ = std::move(function);
        return true;
    }

    CallFuncN* clone() const override { return create(function_); }
    void update(float /*t*/) override {
        if (function_) function_(getTarget());
    }

private:
    std::function<void(Node*)> function_;
};

// Calls a function in every frame with a number that moves from `from` to `to`. The last number is exactly
// `to`.
class FloatTween : public IntervalAction {
public:
    static FloatTween* create(float seconds, float from, float to, std::function<void(float)> function) {
        return createObject<FloatTween>(seconds, from, to, std::move(function));
    }
    bool init(float seconds, float from, float to, std::function<void(float)> function) {
        from_ = from;
        to_ = to;
        function_ = std::move(function);
        return initWithDuration(seconds);
    }

    FloatTween* clone() const override { return create(getDuration(), from_, to_, function_); }
    void update(float t) override {
        if (function_) function_(t == 1 ? to_ : from_ + (to_ - from_) * t);
    }

private:
    float from_ = 0, to_ = 0;
    std::function<void(float)> function_;
};

}  // namespace engine
