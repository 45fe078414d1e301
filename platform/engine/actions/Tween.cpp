#include "engine/actions/Tween.h"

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
    return std::exp2(10 * (t - 1));
}

float circle(float t) {
    return 1 - std::sqrt(1 - t * t);
}

static float backBy(float overshoot, float t) {
    return t * t * ((overshoot + 1) * t - overshoot);
}

float back(float t) {
    return backBy(1.70158f, t);
}

float fartherBack(float t) {
    return backBy(1.70158f * 1.525f, t);
}

float bounce(float t) {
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

}  // namespace engine::tween
