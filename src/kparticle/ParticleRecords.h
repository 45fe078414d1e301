#pragma once
// Curves, gradients and bursts in the form in which scene files give them to particle systems.

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"

namespace KQV {

struct KeyframeData {
    float time = 0, value = 0;
    float inSlope = 0, outSlope = 0;
    int32_t tag = 0;
};

// A curve through its keys. `preInfinity` and `postInfinity` say what happens before the first and after the
// last key: 2 repeats the curve, 4 runs it back and forth, other numbers hold the value of the first or last
// key.
struct AnimationCurveData {
    std::vector<KeyframeData> keys;
    int preInfinity = 0, postInfinity = 0;
};

// A number that may vary. `minMaxState` 0 means a constant, 1 a curve, 2 a value between two curves, 3 a
// value between two constants.
struct MinMaxCurveData {
    float scalar = 0;
    AnimationCurveData maxCurve{}, minCurve{};
    int minMaxState = 0;
};

// A gradient of colours, with keys for the colour and keys for the alpha. Times go from 0 to 65535. Only the
// first 8 keys of each kind are used.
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

// A colour that may vary. `minMaxState` 0 means one colour, 1 a gradient, 2 a colour between two colours, 3 a
// colour between two gradients.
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
