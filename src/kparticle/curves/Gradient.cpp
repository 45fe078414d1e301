/*
 * Evaluates colour gradients with integer arithmetic: times run from 0 to 65535 and blend factors
 * from 0 to 256. Colour keys and alpha keys have separate times and counts but share one array, so
 * code that writes or moves one kind must leave the other's bytes alone. For faster evaluation,
 * both lists of times can be merged into one table with ready-made colours and reciprocals, which
 * replaces two searches and their divisions by one search and a multiplication. Equal times, which
 * make a sudden change, do not survive the merge, so GetEvalMode keeps such gradients on the
 * general path.
 */
#include "kparticle/curves/Gradient.h"

#include <algorithm>
#include <bit>

namespace KQV {

namespace {

constexpr uint32_t redAndBlue = 0x00FF00FF, greenAndAlpha = 0xFF00FF00;

// NaN fails the comparison and becomes 0, which keeps the casts to integers below valid.
float unit(float value) {
    return value > 0 ? std::min(value, 1.f) : 0;
}

// Adding 0.5 rounds to the nearest step: 0.5 becomes 127.5 + 0.5 = 128.
uint8_t toByte(float part) {
    return static_cast<uint8_t>(unit(part) * 255 + 0.5f);
}

uint32_t toTime(float t) {
    return static_cast<uint32_t>(unit(t) * 65535 + 0.5f);
}

// A place between two keys. `key` is the index of the second key. `factor` is 0 at the first key and 256 at
// the second.
struct KeyPlace {
    int key;
    uint32_t factor;
};
// Needs at least two keys. At a time shared by two keys the first one is reached with factor 256;
// the next later time starts from the second, which makes the jump.
template <class Times>
KeyPlace placeBetween(const Times& times, int count, uint32_t time) {
    time = std::max<uint32_t>(std::min<uint32_t>(time, times[count - 1]), times[0]);
    int key = 1;
    while (key < count - 1 && times[key] < time) key++;
    // At least 1, because keys with equal times would divide by zero. For keys at 0 and 65535,
    // time 32768 gives 32768 after the division and a factor of 128. The largest shifted distance,
    // 65535 << 16, still fits in 32 bits.
    const uint32_t span = std::max(times[key] - times[key - 1], 1);
    // The factor would exceed 256 only if stored times were out of order.
    return {key, std::min(((time - times[key - 1]) << 16) / span >> 8, 256u)};
}

// Sorts a few keys that are nearly always in order. Keys with equal times keep their order.
template <class Times, class Swap>
void sortByTime(const Times& times, int count, Swap swap) {
    // `swap` must also exchange the entries of `times`, because the loop reads them again after
    // each swap.
    for (int i = 1; i < count; i++)
        for (int j = i; j > 0 && times[j] < times[j - 1]; j--) swap(j, j - 1);
}

}  // namespace

// Returns a colour between `a` (factor 0) and `b` (factor 256). Calculates two parts of the colour at once:
// red with blue, and green with alpha. This works because each part has 8 free bits above it.
engine::Color4 BlendColors(engine::Color4 a, engine::Color4 b, uint32_t factor) {
    const auto from = std::bit_cast<uint32_t>(a), to = std::bit_cast<uint32_t>(b);
    const uint32_t rb = from & redAndBlue, ga = from & greenAndAlpha;
    // A falling part makes the difference wrap around, but the sum wraps back and the mask removes
    // what spills over. Red from 200 to 100 at factor 128 gives 150.
    const uint32_t newRb = rb + ((((to & redAndBlue) - rb) * factor) >> 8);
    // Green and alpha are moved down 8 bits first, so the multiplication itself brings them back
    // into place.
    const uint32_t newGa = ga + (((to >> 8) & redAndBlue) - (ga >> 8)) * factor;
    return std::bit_cast<engine::Color4>((newRb & redAndBlue) | (newGa & greenAndAlpha));
}

engine::Color4 GradientNEW::Evaluate(float t) const {
    const uint32_t time = toTime(t);
    engine::Color4 color = engine::Color4::white;
    if (m_NumColorKeys >= 2) {
        const auto [key, factor] = placeBetween(colorTimes, m_NumColorKeys, time);
        color = BlendColors(keys[key - 1], keys[key], factor);
    }
    // The blend has also mixed the alphas stored in these keys, which belong to other times, so
    // they are discarded.
    color.a = 255;
    if (m_NumAlphaKeys >= 2) {
        const auto [key, factor] = placeBetween(alphaTimes, m_NumAlphaKeys, time);
        // Signed numbers let alpha fall: from 200 to 100 at factor 64 is 200 - 25 = 175.
        const int from = keys[key - 1].a, to = keys[key].a;
        color.a = static_cast<uint8_t>(from + (((to - from) * static_cast<int>(factor)) >> 8));
    }
    return color;
}

// Compares the stored times, so two keys that round to the same step count as equal.
bool GradientNEW::HasSteps() const {
    const auto repeats = [](const auto& times, int count) {
        const auto end = times.begin() + count;
        return std::adjacent_find(times.begin(), end) != end;
    };
    return repeats(colorTimes, m_NumColorKeys) || repeats(alphaTimes, m_NumAlphaKeys);
}

void GradientNEW::SetKeys(const ColorKey* colors, uint32_t colorCount, const AlphaKey* alphas,
                          uint32_t alphaCount) {
    SetColorKeys(colors, colorCount);
    SetAlphaKeys(alphas, alphaCount);
}

void GradientNEW::SetColorKeys(const ColorKey* colors, uint32_t count) {
    // Keys beyond the limit are dropped before sorting, so it is the last ones passed that go, not
    // the latest in time.
    count = std::min<uint32_t>(count, maxKeys);
    for (uint32_t i = 0; i < count; i++) {
        const auto& [color, time] = colors[i];
        // Keeps the alpha already stored, which belongs to an alpha key.
        keys[i] = {toByte(color.r), toByte(color.g), toByte(color.b), keys[i].a};
        colorTimes[i] = toTime(time);
    }
    m_NumColorKeys = count;
    sortByTime(colorTimes, count, [this](int i, int j) { SwapColorKeys(i, j); });
    ValidateColorKeys();
}

void GradientNEW::SetAlphaKeys(const AlphaKey* alphas, uint32_t count) {
    count = std::min<uint32_t>(count, maxKeys);
    for (uint32_t i = 0; i < count; i++) {
        keys[i].a = toByte(alphas[i].alpha);
        alphaTimes[i] = toTime(alphas[i].time);
    }
    m_NumAlphaKeys = count;
    sortByTime(alphaTimes, count, [this](int i, int j) { SwapAlphaKeys(i, j); });
    ValidateAlphaKeys();
}

// Swapping whole keys moves the alphas too, so the second swap puts them back.
void GradientNEW::SwapColorKeys(int i, int j) {
    std::swap(keys[i], keys[j]);
    std::swap(keys[i].a, keys[j].a);
    std::swap(colorTimes[i], colorTimes[j]);
}

void GradientNEW::SwapAlphaKeys(int i, int j) {
    std::swap(keys[i].a, keys[j].a);
    std::swap(alphaTimes[i], alphaTimes[j]);
}

// Evaluation needs two keys, so a single key is spread over the whole time. With no keys, the
// colour already in key 0 is used.
void GradientNEW::ValidateColorKeys() {
    if (m_NumColorKeys >= 2) return;
    keys[1] = {keys[0].r, keys[0].g, keys[0].b, keys[1].a};
    colorTimes[0] = 0;
    colorTimes[1] = 65535;
    m_NumColorKeys = 2;
}

void GradientNEW::ValidateAlphaKeys() {
    if (m_NumAlphaKeys >= 2) return;
    keys[1].a = keys[0].a;
    alphaTimes[0] = 0;
    alphaTimes[1] = 65535;
    m_NumAlphaKeys = 2;
}

// The counts are set to 1 first, as this makes both calls copy key 0 to the end of the range.
void GradientNEW::SetConstantColor(engine::Color4 color) {
    keys[0] = color;
    m_NumColorKeys = m_NumAlphaKeys = 1;
    ValidateColorKeys();
    ValidateAlphaKeys();
}

void GradientNEW::InitializeOptimized(OptimizedGradient& optimized) const {
    auto& times = optimized.times;
    const auto afterColors = std::copy_n(colorTimes.begin(), m_NumColorKeys, times.begin());
    const auto end = std::copy_n(alphaTimes.begin(), m_NumAlphaKeys, afterColors);
    // Between two neighbouring times of the merged list neither colour nor alpha has a key, so one
    // blend covers both.
    std::sort(times.begin(), end);
    optimized.count = static_cast<uint32_t>(std::unique(times.begin(), end) - times.begin());
    for (uint32_t i = 0; i < optimized.count; i++) {
        // Rounding in toTime turns the fraction back into the same stored time.
        optimized.colors[i] = Evaluate(static_cast<float>(times[i]) / 65535);
        // The division rounds down, and without the 1 added the factor would stop at 255. A span
        // of 3 gives 5592406; times 3 and shifted by 16 this is 256. Duplicates are gone, so the
        // span is not 0.
        if (i > 0) optimized.reciprocals[i] = 0x1000000 / (times[i] - times[i - 1]) + 1;
    }
}

engine::Color4 OptimizedGradient::Evaluate(float t) const {
    if (count < 2) return engine::Color4::white;
    // Limiting the time to the last entry also ends the search below, which does not check the
    // index.
    const uint32_t time = std::clamp(toTime(t), times[0], times[count - 1]);
    uint32_t i = 1;
    while (times[i] < time) i++;
    return BlendColors(colors[i - 1], colors[i], ((time - times[i - 1]) * reciprocals[i]) >> 16);
}

// `min` is filled only for two gradients and otherwise keeps its old content, so
// EvaluateRandomGradient relies on that state.
void MinMaxGradient::InitializeOptimized(OptimizedMinMaxGradient& optimized) const {
    maxGradient.InitializeOptimized(optimized.max);
    if (minMaxState == TwoGradients) minGradient.InitializeOptimized(optimized.min);
}

// `random` is a blend factor: 0 gives the minimum and 256 the maximum. The states with a single
// colour or gradient ignore it and use the maximum side.
engine::Color4 Evaluate(const MinMaxGradient& gradient, float t, uint32_t random) {
    switch (gradient.minMaxState) {
        case Color:
            return gradient.maxColor;
        case Gradient:
            return gradient.maxGradient.Evaluate(t);
        case TwoColors:
            return BlendColors(gradient.minColor, gradient.maxColor, random);
        default:
            return BlendColors(gradient.minGradient.Evaluate(t), gradient.maxGradient.Evaluate(t), random);
    }
}

engine::Color4 EvaluateRandomGradient(const OptimizedMinMaxGradient& gradient, float t, uint32_t random) {
    return BlendColors(gradient.min.Evaluate(t), gradient.max.Evaluate(t), random);
}

// Steps in either gradient select the general path, even if the state uses only the maximum. Plain
// colours have no table and take it too.
MinMaxGradientEvalMode GetEvalMode(const MinMaxGradient& gradient) {
    if (gradient.maxGradient.HasSteps() || gradient.minGradient.HasSteps()) return EvalGeneral;
    return gradient.minMaxState == Gradient       ? EvalOptimizedGradient
           : gradient.minMaxState == TwoGradients ? EvalOptimizedTwoGradients
                                                  : EvalGeneral;
}

}  // namespace KQV
