#pragma once
// Easing curves: how far a change has got after the share t of its time. Each starts at exactly 0 and ends at
// exactly 1; outside of these it goes on in a straight line.

namespace engine::tween {

using Curve = float (*)(float t);
using ShapedCurve = float (*)(float t, float shape);

// One curve a family, slow at its start; below it is turned round and put together with itself.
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
float elastic(float t, float period);  // a period of 0 reads as 0.3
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

// The plain family; its out is t^(1 / rate).
float rateOut(float t, float rate);
inline constexpr ShapedCurve rateIn = easeIn<power>, rateInOut = easeInOut<power>;

// Progress on a cubic curve from (0, 0) to (1, 1) with two control points; x is time. Control points outside
// of the time count as lying at its ends.
float bezierByTime(float t, float x1, float y1, float x2, float y2);

}  // namespace engine::tween
