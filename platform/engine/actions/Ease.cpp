/*
 * Wraps an action in the easing that a number selects. Two function templates give curves with and
 * without a shape the same signature, so that one table can hold both kinds, and `easeByNumber`
 * turns the number into an index of that table. The order of the table therefore fixes what a
 * number means: an entry put in between would shift the later ones.
 */
#include "engine/actions/Ease.h"

#include <iterator>

namespace engine {

namespace {

template <tween::Curve curve>
IntervalAction* plain(IntervalAction* action, float /*shape*/) {
    return EaseByCurve<curve>::create(action);
}

template <tween::ShapedCurve curve>
IntervalAction* shaped(IntervalAction* action, float shape) {
    return EaseByShape<curve>::create(action, shape);
}

// The easings of scene files, in the order of their numbers from 2 on.
constexpr IntervalAction* (*eases[])(IntervalAction*, float) = {
    shaped<tween::rateIn>,       shaped<tween::rateOut>,       shaped<tween::rateInOut>,
    shaped<tween::elasticIn>,    shaped<tween::elasticOut>,    shaped<tween::elasticInOut>,
    plain<tween::bounceIn>,      plain<tween::bounceOut>,      plain<tween::bounceInOut>,
    plain<tween::backIn>,        plain<tween::backOut>,        plain<tween::backInOut>,
    plain<tween::sineIn>,        plain<tween::sineOut>,        plain<tween::sineInOut>,
    plain<tween::exponentialIn>, plain<tween::exponentialOut>, plain<tween::exponentialInOut>,
    plain<tween::circleIn>,      plain<tween::circleOut>,      plain<tween::circleInOut>,
    plain<tween::quadraticIn>,   plain<tween::quadraticOut>,   plain<tween::quadraticInOut>,
    plain<tween::cubicIn>,       plain<tween::cubicOut>,       plain<tween::cubicInOut>,
    plain<tween::quarticIn>,     plain<tween::quarticOut>,     plain<tween::quarticInOut>,
    plain<tween::quinticIn>,     plain<tween::quinticOut>,     plain<tween::quinticInOut>,
};

}  // namespace

bool EaseAction::init(IntervalAction* inner) {
    inner_ = inner;
    // Without an inner action this fails before the pointer is used. Otherwise the easing lasts as
    // long as the inner action.
    return inner && initWithDuration(inner->getDuration());
}

IntervalAction* easeByNumber(IntervalAction* action, int number, float shape) {
    constexpr int none = 1, first = 2;
    if (number == none) return action;
    // The upper limit follows the size of the table: 33 entries allow 2 to 34. Number 9 becomes
    // index 7, which is `bounceOut`.
    const bool isKnown = number >= first && number < first + static_cast<int>(std::size(eases));
    return isKnown ? eases[number - first](action, shape) : nullptr;
}

}  // namespace engine
