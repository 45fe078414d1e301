#pragma once
// Actions that run another action along an easing curve.

#include "engine/actions/OuterAction.h"
#include "engine/actions/Tween.h"

namespace engine {

// The base of actions that change the pace of one inner action. Subclasses override `update(t)`: they put t
// into an easing curve and pass the result to the inner action. The result may be below 0 or above 1.
class EaseAction : public OuterAction<IntervalAction, IntervalAction> {
public:
    bool init(IntervalAction* inner);
    IntervalAction* getInnerAction() const { return inner_; }

    void update(float t) override { inner_->update(t); }

protected:
    IntervalAction* cloneInnerAction() const { return static_cast<IntervalAction*>(inner_->clone()); }
};

template <tween::Curve curve>
class EaseByCurve : public EaseAction {
public:
    static EaseByCurve* create(IntervalAction* action) { return createObject<EaseByCurve>(action); }
    EaseByCurve* clone() const override { return create(cloneInnerAction()); }
    void update(float t) override { EaseAction::update(curve(t)); }
};

// Runs the inner action along a curve whose form depends on the number `shape`.
template <tween::ShapedCurve curve>
class EaseByShape : public EaseAction {
public:
    static EaseByShape* create(IntervalAction* action, float shape) {
        return createObject<EaseByShape>(action, shape);
    }
    bool init(IntervalAction* action, float shape) {
        shape_ = shape;
        return EaseAction::init(action);
    }
    EaseByShape* clone() const override { return create(cloneInnerAction(), shape_); }
    void update(float t) override { EaseAction::update(curve(t, shape_)); }

private:
    float shape_ = 0;
};

// Actions that change their pace along a power curve. EaseIn follows t^shape, EaseOut t^(1 / shape).
using EaseIn = EaseByShape<tween::rateIn>;
using EaseOut = EaseByShape<tween::rateOut>;

using EaseBackIn = EaseByCurve<tween::backIn>;
using EaseBackOut = EaseByCurve<tween::backOut>;

// Returns the action with the easing around it that scene files mean by this number. Number 1 is no easing.
// `shape` is the exponent for the numbers 2 to 4 and the length of a swing for 5 to 7; the others ignore it.
// Returns null if `number` is not from 1 to 34.
IntervalAction* easeByNumber(IntervalAction* action, int number, float shape);

}  // namespace engine
