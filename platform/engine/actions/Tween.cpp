/*
 * Computes the slow-start form of each curve, from which the header's templates make the other
 * forms. The templates also keep t outside 0 to 1 away from these functions, so they do not check
 * it. `bezierByTime` has no such wrapper and tests t itself.
 */
#include "engine/actions/Tween.h"

#include <algorithm>
#include <cmath>

namespace engine::tween {

constexpr float pi = 3.14159265358979f;

float sine(float t) {
    return 1 - std::cos(pi * t / 2);
}

float quadratic(float t) {
    return t * t;
}

float cubic(float t) {
    return t * t * t;
}

float quartic(float t) {
    return t * t * t * t;
}

float quintic(float t) {
    return t * t * t * t * t;
}

float exponential(float t) {
    // Gives 2^-10 and not 0 at t = 0; `easeIn` hides this by returning t there.
    return std::exp2(10 * (t - 1));
}

float circle(float t) {
    return 1 - std::sqrt(1 - t * t);
}

static float backBy(float overshoot, float t) {
    // The result is below 0 until t passes overshoot / (overshoot + 1), about 0.63 for `back`.
    return t * t * ((overshoot + 1) * t - overshoot);
}

float back(float t) {
    return backBy(1.70158f, t);
}

float fartherBack(float t) {
    return backBy(1.70158f * 1.525f, t);
}

float bounce(float t) {
    // The hops come to rest at u = 1, so time is mirrored: t = 0.5 falls into the second hop and
    // gives about 0.23.
    const float u = 1 - t;
    const auto hop = [u](float center, float height) {
        return 1 - (7.5625f * (u - center) * (u - center) + height);
    };
    if (u < 1 / 2.75f) return hop(0, 0);
    if (u < 2 / 2.75f) return hop(1.5f / 2.75f, 0.75f);
    if (u < 2.5f / 2.75f) return hop(2.25f / 2.75f, 0.9375f);
    return hop(2.625f / 2.75f, 0.984375f);
}

float elastic(float t, float period) {
    if (period == 0) period = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
}

float power(float t, float rate) {
    return std::pow(t, rate);
}

float rateOut(float t, float rate) {
    return easeIn<power>(t, 1 / rate);
}

float bezierByTime(float t, float x1, float y1, float x2, float y2) {
    if (t <= 0 || t >= 1) return t;
    const auto along = [](float u, float first, float second) {
        return 3 * (1 - u) * (1 - u) * u * first + 3 * (1 - u) * u * u * second + u * u * u;
    };
    x1 = std::clamp(x1, 0.0f, 1.0f);
    x2 = std::clamp(x2, 0.0f, 1.0f);

    // x never decreases along the curve, so the point where x is t can be found by halving the interval again
    // and again.
    float low = 0, high = 1;
    // 24 halvings leave an interval of 2^-24, about the precision of a float near 1.
    for (int i = 0; i < 24; ++i) {
        const float middle = (low + high) / 2;
        (along(middle, x1, x2) < t ? low : high) = middle;
    }
    return along(high, y1, y2);
}

}  // namespace engine::tween
