#pragma once
// Easing curves. A curve gets t, the share of the time that has passed, and returns the share of the change
// that is done by then. For t outside 0 to 1, `easeIn`, `easeOut` and `easeInOut` return t itself.

namespace engine::tween {

using Curve = float (*)(float t);
using ShapedCurve = float (*)(float t, float shape);

// The basic curves, which are slow at their start. `easeIn` uses a curve as it is, `easeOut` reverses it to
// be slow at its end, and `easeInOut` makes a curve that is slow at both ends.
float sine(float t);
float quadratic(float t);
float cubic(float t);
float quartic(float t);
float quintic(float t);
float exponential(float t);
float circle(float t);
float back(float t);
float fartherBack(float t);
float bounce(float t);
float elastic(float t, float period);  // swings like a spring; `period`: length of one swing, 0 means 0.3
float power(float t, float rate);

template <auto curve, class... Shape>
float easeIn(float t, Shape... shape) {
    return t <= 0 || t >= 1 ? t : curve(t, shape...);
}
template <auto curve, class... Shape>
float easeOut(float t, Shape... shape) {
    return t <= 0 || t >= 1 ? t : 1 - curve(1 - t, shape...);
}
template <auto curve, class... Shape>
float easeInOut(float t, Shape... shape) {
    if (t <= 0 || t >= 1) return t;
    return t <= 0.5f ? curve(2 * t, shape...) / 2 : 1 - curve(2 - 2 * t, shape...) / 2;
}

inline constexpr Curve sineIn = easeIn<sine>, sineOut = easeOut<sine>, sineInOut = easeInOut<sine>;
inline constexpr Curve quadraticIn = easeIn<quadratic>, quadraticOut = easeOut<quadratic>,
                       quadraticInOut = easeInOut<quadratic>;
inline constexpr Curve cubicIn = easeIn<cubic>, cubicOut = easeOut<cubic>, cubicInOut = easeInOut<cubic>;
inline constexpr Curve quarticIn = easeIn<quartic>, quarticOut = easeOut<quartic>,
                       quarticInOut = easeInOut<quartic>;
inline constexpr Curve quinticIn = easeIn<quintic>, quinticOut = easeOut<quintic>,
                       quinticInOut = easeInOut<quintic>;
inline constexpr Curve exponentialIn = easeIn<exponential>, exponentialOut = easeOut<exponential>,
                       exponentialInOut = easeInOut<exponential>;
inline constexpr Curve circleIn = easeIn<circle>, circleOut = easeOut<circle>,
                       circleInOut = easeInOut<circle>;
inline constexpr Curve backIn = easeIn<back>, backOut = easeOut<back>, backInOut = easeInOut<fartherBack>;
inline constexpr Curve bounceIn = easeIn<bounce>, bounceOut = easeOut<bounce>,
                       bounceInOut = easeInOut<bounce>;

inline constexpr ShapedCurve elasticIn = easeIn<elastic>, elasticOut = easeOut<elastic>,
                             elasticInOut = easeInOut<elastic>;

// Returns t^(1 / rate), or t itself when t is not between 0 and 1.
float rateOut(float t, float rate);
inline constexpr ShapedCurve rateIn = easeIn<power>, rateInOut = easeInOut<power>;

// Returns the y of the point whose x is t, on the cubic Bezier curve from (0, 0) to (1, 1) with the control
// points (x1, y1) and (x2, y2). x1 and x2 are first limited to the range from 0 to 1. Returns t itself when t
// is not between 0 and 1.
float bezierByTime(float t, float x1, float y1, float x2, float y2);

}  // namespace engine::tween
