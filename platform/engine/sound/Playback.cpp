/*
 * Mixes a decoded sound into interleaved stereo, blending neighbouring frames to allow any speed
 * and spreading loudness changes over the stretch.
 */
#include "engine/sound/Playback.h"

namespace engine {

bool Playback::play(std::span<float> mix, Loudness loudness, double speed) {
    if (!reader_) {
        reader_.emplace(file_, turns_);
        hasNext_ = reader_->read(next_);
        // Makes the loop below advance once, which moves the first frame into `here_`.
        part_ = 1;
        last_ = loudness;
    }
    const size_t count = mix.size() / 2;
    // Going from 0 to 1 over 4 frames adds 0.25 per frame.
    const Loudness change{(loudness.left - last_.left) / count, (loudness.right - last_.right) / count};
    for (size_t i = 0; i < count; ++i) {
        // At speed 2 this advances two frames per output frame; at 0.5, one for every second.
        for (; part_ >= 1; --part_) {
            if (!advance()) return false;
        }
        const auto value = [this](size_t side) {
            return here_[side] + (next_[side] - here_[side]) * static_cast<float>(part_);
        };
        last_.left += change.left;
        last_.right += change.right;
        mix[2 * i] += value(0) * last_.left;
        mix[2 * i + 1] += value(1) * last_.right;
        part_ += speed;
    }
    // Removes the rounding error of the many small additions.
    last_ = loudness;
    return true;
}

// Moves on to the sound's next frame. Returns false when the last frame is over.
bool Playback::advance() {
    if (!hasNext_) return false;
    here_ = next_;
    hasNext_ = reader_->read(next_);
    return true;
}

}  // namespace engine
