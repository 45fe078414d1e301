#include "engine/sound/Resampler.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/sound/SoundOutput.h"

namespace engine {
namespace {

constexpr int outputRate = SoundOutput::framesPerSecond;
constexpr int waves = 16;   // how many half waves of the curve sin(x) / x are used on each side of its middle
constexpr int steps = 256;  // how many entries `weights` has for each half wave

// The weight of an input frame, by its distance from the output frame. The weights follow the right half of
// the curve sin(x) / x, which fades out towards its last half wave. The last two entries are 0.
const std::array<float, waves* steps + 2> weights = [] {
    std::array<float, waves * steps + 2> list{1};
    for (size_t i = 1; i < waves * steps; ++i) {
        const double x = std::numbers::pi * static_cast<double>(i) / steps;
        list[i] = static_cast<float>(std::sin(x) / x * std::pow(std::cos(x / (2 * waves)), 2));
    }
    return list;
}();

float weightAt(double distance) {
    const double place = std::min<double>(std::abs(distance) * steps, waves * steps);
    const auto i = static_cast<size_t>(place);
    return std::lerp(weights[i], weights[i + 1], static_cast<float>(place - static_cast<double>(i)));
}

}  // namespace

Resampler::Resampler(int rate)
    : rate_(rate),
      pitch_(std::min(1.0, static_cast<double>(outputRate) / rate)),
      reach_(std::lround(std::ceil(waves / pitch_))) {}

void Resampler::take(std::vector<SoundFrame>& output) {
    output.clear();
    if (rate_ == outputRate) return output.swap(frames_);
    const int64_t end = first_ + std::ssize(frames_);
    int64_t frame = 0;
    for (;; ++taken_) {
        const int64_t place = taken_ * rate_;
        frame = place / outputRate;
        if (frame + (hasEnded_ ? 0 : reach_) >= end) break;
        output.push_back(sumAround(frame, static_cast<double>(place % outputRate) / outputRate));
    }
    const int64_t done = std::clamp<int64_t>(frame - reach_ - first_, 0, std::ssize(frames_));
    frames_.erase(frames_.begin(), frames_.begin() + done);
    first_ += done;
}

SoundFrame Resampler::sumAround(int64_t frame, double part) const {
    SoundFrame sum{};
    const int64_t begin = std::max(first_, frame - reach_), end = first_ + std::ssize(frames_);
    for (int64_t i = begin; i < std::min(frame + reach_ + 1, end); ++i) {
        const float weight = weightAt((static_cast<double>(i - frame) - part) * pitch_);
        const SoundFrame& other = frames_[static_cast<size_t>(i - first_)];
        sum[0] += other[0] * weight;
        sum[1] += other[1] * weight;
    }
    return {sum[0] * static_cast<float>(pitch_), sum[1] * static_cast<float>(pitch_)};
}

}  // namespace engine
