#include "engine/sound/Playback.h"

#include <cmath>

namespace engine {

Playback::Playback(std::shared_ptr<const Samples> samples, int turns)
    : samples_(std::move(samples)), turnsLeft_(turns) {}

bool Playback::play(std::span<float> mix, Loudness loudness, double speed) {
    const size_t length = samples_->size() / 2;
    const size_t count = mix.size() / 2;
    if (length == 0) return false;
    if (!begun_) last_ = loudness;
    begun_ = true;
    const Loudness change{(loudness.left - last_.left) / count, (loudness.right - last_.right) / count};
    for (size_t i = 0; i < count; ++i) {
        while (frame_ >= length) {
            if (turnsLeft_ == 1) return false;
            if (turnsLeft_ > 1) --turnsLeft_;
            frame_ -= length;
        }
        const auto here = static_cast<size_t>(frame_);
        const size_t next = here + 1 < length ? here + 1 : turnsLeft_ == 1 ? here : 0;
        const auto part = static_cast<float>(frame_ - here);
        const auto value = [&](size_t side) {
            const float first = (*samples_)[2 * here + side];
            return first + ((*samples_)[2 * next + side] - first) * part;
        };
        last_.left += change.left;
        last_.right += change.right;
        mix[2 * i] += value(0) * last_.left;
        mix[2 * i + 1] += value(1) * last_.right;
        frame_ += speed;
    }
    last_ = loudness;
    return true;
}

}  // namespace engine
