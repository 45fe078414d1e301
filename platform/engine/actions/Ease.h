#pragma once
// Actions that run another action along an easing curve.

#include "engine/actions/Action.h"
#include "engine/actions/Tween.h"

namespace engine {

// The base of actions that change the pace of one inner action. Subclasses override `update(t)`: they put t
// into an easing curve and pass the result to the inner action. The result may be below 0 or above 1.
class EaseAction : public IntervalAction {
public:
    bool init(IntervalAction* inner);
    IntervalAction* getInnerAction() const { return inner_; }

    void startWithTarget(Node* target) override;
    void stop() override;
    void abandon() override;
    void update(float t) override { inner_->update(t); }

protected:
    IntervalAction* cloneInnerAction() const { return static_cast<IntervalAction*>(inner_->clone()); }

private:
    RefPtr<IntervalAction> inner_;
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
// EaseInOut is slow at both ends.
using EaseIn = EaseByShape<tween::rateIn>;
using EaseOut = EaseByShape<tween::rateOut>;
using EaseInOut = EaseByShape<tween::rateInOut>;

// Actions that swing like a spring. `shape`, the second argument of `create`, is the length of a swing as a
// share of the duration; 0 means 0.3. Swings of EaseElasticInOut are half as long.
using EaseElasticIn = EaseByShape<tween::elasticIn>;
using EaseElasticOut = EaseByShape<tween::elasticOut>;
using EaseElasticInOut = EaseByShape<tween::elasticInOut>;

using EaseSineIn = EaseByCurve<tween::sineIn>;
using EaseSineOut = EaseByCurve<tween::sineOut>;
using EaseSineInOut = EaseByCurve<tween::sineInOut>;
using EaseQuadraticIn = EaseByCurve<tween::quadraticIn>;
using EaseQuadraticOut = EaseByCurve<tween::quadraticOut>;
using EaseQuadraticInOut = EaseByCurve<tween::quadraticInOut>;
using EaseCubicIn = EaseByCurve<tween::cubicIn>;
using EaseCubicOut = EaseByCurve<tween::cubicOut>;
using EaseCubicInOut = EaseByCurve<tween::cubicInOut>;
using EaseQuarticIn = EaseByCurve<tween::quarticIn>;
using EaseQuarticOut = EaseByCurve<tween::quarticOut>;
using EaseQuarticInOut = EaseByCurve<tween::quarticInOut>;
using EaseQuinticIn = EaseByCurve<tween::quinticIn>;
using EaseQuinticOut = EaseByCurve<tween::quinticOut>;
using EaseQuinticInOut = EaseByCurve<tween::quinticInOut>;
using EaseExponentialIn = EaseByCurve<tween::exponentialIn>;
using EaseExponentialOut = EaseByCurve<tween::exponentialOut>;
using EaseExponentialInOut = EaseByCurve<tween::exponentialInOut>;
using EaseCircleIn = EaseByCurve<tween::circleIn>;
using EaseCircleOut = EaseByCurve<tween::circleOut>;
using EaseCircleInOut = EaseByCurve<tween::circleInOut>;
using EaseBackIn = EaseByCurve<tween::backIn>;
using EaseBackOut = EaseByCurve<tween::backOut>;
using EaseBackInOut = EaseByCurve<tween::backInOut>;
using EaseBounceIn = EaseByCurve<tween::bounceIn>;
using EaseBounceOut = EaseByCurve<tween::bounceOut>;
using EaseBounceInOut = EaseByCurve<tween::bounceInOut>;

}  // namespace engine
