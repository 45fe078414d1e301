#pragma once
// Colours that change over a time from 0 to 1, calculated in whole numbers.

#include <algorithm>
#include <array>
#include <cstdint>
#include <string>

#include "engine/base/Color.h"

namespace KQV {

struct OptimizedGradient;

// A gradient of colours. Colour key i and alpha key i are stored together in `keys[i]`, but each has its own
// time, from 0 to 65535.
class GradientNEW {
public:
    static constexpr int maxKeys = 8;

    // The colour that a gradient has at one time. The colour's parts and the time go from 0 to 1.
    struct ColorKey {
        engine::ColorF color;
        float time = 0;
    };
    struct AlphaKey {
        float alpha = 0, time = 0;
    };

    std::array<engine::Color4, maxKeys> keys{engine::Color4::white, engine::Color4::white};
    std::array<uint16_t, maxKeys> colorTimes{0, 65535};
    std::array<uint16_t, maxKeys> alphaTimes{0, 65535};
    uint8_t m_NumColorKeys = 2;
    uint8_t m_NumAlphaKeys = 2;

    engine::Color4 Evaluate(float t) const;
    // Returns whether a colour or alpha changes at once somewhere, because two of its keys have the same
    // time.
    bool HasSteps() const;

    void SetKeys(const ColorKey* colors, uint32_t colorCount, const AlphaKey* alphas, uint32_t alphaCount);
    void SetColorKeys(const ColorKey* colors, uint32_t count);
    void SetAlphaKeys(const AlphaKey* alphas, uint32_t count);
    void SwapColorKeys(int i, int j);
    void SwapAlphaKeys(int i, int j);
    void ValidateColorKeys();
    void ValidateAlphaKeys();

    engine::Color4 GetConstantColor() const { return keys[0]; }
    void SetConstantColor(engine::Color4 color);

    void InitializeOptimized(OptimizedGradient& optimized) const;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        const auto transferSlots = [&transfer](auto& values, const char* name) {
            for (int i = 0; i < maxKeys; i++) transfer.Transfer(values[i], name + std::to_string(i));
        };
        transferSlots(keys, "key");
        transferSlots(colorTimes, "ctime");
        transferSlots(alphaTimes, "atime");
        transfer.Transfer(m_NumColorKeys, "m_NumColorKeys");
        transfer.Transfer(m_NumAlphaKeys, "m_NumAlphaKeys");
        if constexpr (TransferFunction::isReading) {
            m_NumColorKeys = std::min<int>(m_NumColorKeys, maxKeys);
            m_NumAlphaKeys = std::min<int>(m_NumAlphaKeys, maxKeys);
        }
        if constexpr (TransferFunction::isReading && TransferFunction::isJson) {
            ValidateColorKeys();
            ValidateAlphaKeys();
        }
    }
};

// The colours of a gradient at the times of all its keys, which makes many evaluations faster. There is only
// one colour for each time, so gradients with steps are evaluated without this form.
struct OptimizedGradient {
    static constexpr int maxTimes = 2 * GradientNEW::maxKeys;

    std::array<engine::Color4, maxTimes> colors;
    std::array<uint32_t, maxTimes> times{};
    std::array<uint32_t, maxTimes> reciprocals{};
    uint32_t count = 0;

    engine::Color4 Evaluate(float t) const;
};

struct OptimizedMinMaxGradient {
    OptimizedGradient max, min;
};

enum MinMaxGradientState : int16_t { Color, Gradient, TwoColors, TwoGradients };

struct MinMaxGradient {
    GradientNEW maxGradient, minGradient;
    engine::Color4 minColor = engine::Color4::white, maxColor = engine::Color4::white;
    int16_t minMaxState = Color;

    void InitializeOptimized(OptimizedMinMaxGradient& optimized) const;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.Transfer(maxGradient, "maxGradient");
        transfer.Transfer(minGradient, "minGradient");
        transfer.Transfer(minColor, "minColor");
        transfer.Transfer(maxColor, "maxColor");
        transfer.Transfer(minMaxState, "minMaxState");
    }
};

// Returns a colour between `a`, at factor 0, and `b`, at factor 256.
engine::Color4 BlendColors(engine::Color4 a, engine::Color4 b, uint32_t factor);

// Multiplies two colours part by part. White changes nothing.
constexpr engine::Color4 MultiplyColors(engine::Color4 a, engine::Color4 b) {
    const auto part = [](int x, int y) { return static_cast<uint8_t>((x * (y + 1)) >> 8); };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

// Returns the colour at the time `t`, from 0 to 1. If there are two colours or gradients, `random` mixes
// them, from 0 for `min` to 255 for `max`.
engine::Color4 Evaluate(const MinMaxGradient& gradient, float t, uint32_t random);
engine::Color4 EvaluateRandomGradient(const OptimizedMinMaxGradient& gradient, float t, uint32_t random);

// Ways to evaluate a gradient. One of them is chosen for a whole loop over particles.
enum MinMaxGradientEvalMode { EvalOptimizedGradient, EvalOptimizedTwoGradients, EvalGeneral };
MinMaxGradientEvalMode GetEvalMode(const MinMaxGradient& gradient);

}  // namespace KQV
