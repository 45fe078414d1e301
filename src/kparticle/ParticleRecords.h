#pragma once
// Curves, gradients and bursts as scene files hand them to particle systems.

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"

namespace KQV {

struct KeyframeData {
    float time = 0, value = 0;
    float inSlope = 0, outSlope = 0;
    int32_t tag = 0;
};

// Outside the keys: 2 repeats, 4 goes back and forth, others hold the end.
struct AnimationCurveData {
    std::vector<KeyframeData> keys;
    int preInfinity = 0, postInfinity = 0;
};

// State 0 is constant, 1 a curve, 2 lies between two curves, 3 between two constants.
struct MinMaxCurveData {
    float scalar = 0;
    AnimationCurveData maxCurve{}, minCurve{};
    int minMaxState = 0;
};

// Times run from 0 to 65535. At most 8 keys of each kind count.
struct GradientNEWData {
    struct ColorKey {
        uint16_t time = 0;
        engine::Color3 color;
    };
    struct AlphaKey {
        uint16_t time = 0, alpha = 0;
    };
    std::vector<ColorKey> colorKeys;
    std::vector<AlphaKey> alphaKeys;
};

// State 0 is one colour, 1 a gradient, 2 lies between two colours, 3 between two gradients.
struct MinMaxGradientData {
    GradientNEWData maxGradient, minGradient;
    engine::Color4 minColor, maxColor;
    int minMaxState = 0;
};

struct EmissionData {
    struct Burst {
        float time = 0;
        uint16_t count = 0;
    };
    std::vector<Burst> bursts;
};

}  // namespace KQV
