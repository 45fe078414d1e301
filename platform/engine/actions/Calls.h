#pragma once
// Waiting and calling functions.

#include "engine/actions/Action.h"
#include "engine/base/Handler.h"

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
    static CallFunc* create(Handler<void()> function) { return createObject<CallFunc>(std::move(function)); }
    bool init(Handler<void()> function) {
        function_ = std::move(function);
        return true;
    }

    CallFunc* clone() const override { return create(function_); }
    void update(float /*t*/) override { function_(); }

private:
    Handler<void()> function_;
};

// Hands the node to the function.
class CallFuncN : public InstantAction {
public:
    static CallFuncN* create(Handler<void(Node*)> function) {
        return createObject<CallFuncN>(std::move(function));
    }
    bool init(Handler<void(Node*)> function) {
        function_ = std::move(function);
        return true;
    }

    CallFuncN* clone() const override { return create(function_); }
    void update(float /*t*/) override { function_(getTarget()); }

private:
    Handler<void(Node*)> function_;
};

// Calls the function at every update with a number on its way, last with exactly `to`.
class FloatTween : public IntervalAction {
public:
    static FloatTween* create(float seconds, float from, float to, Handler<void(float)> function) {
        return createObject<FloatTween>(seconds, from, to, std::move(function));
    }
    bool init(float seconds, float from, float to, Handler<void(float)> function) {
        from_ = from;
        to_ = to;
        function_ = std::move(function);
        return initWithDuration(seconds);
    }

    FloatTween* clone() const override { return create(getDuration(), from_, to_, function_); }
    void update(float t) override { function_(t == 1 ? to_ : from_ + (to_ - from_) * t); }

private:
    float from_ = 0, to_ = 0;
    Handler<void(float)> function_;
};

}  // namespace engine
