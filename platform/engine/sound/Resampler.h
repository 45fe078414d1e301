#pragma once
// Converts a sound of any sample rate to that of the output.

#include <cstdint>
#include <vector>

#include "engine/sound/SoundFrame.h"

namespace engine {

// Each output frame is a weighted sum of the input frames around its place, so it can be taken only when a
// few later input frames are there.
class Resampler {
public:
    explicit Resampler(int rate);

    void put(const SoundFrame& frame) { frames_.push_back(frame); }
    void end() { hasEnded_ = true; }  // no more frames come; silence follows

    // Replaces the content of `output` by all frames that can be computed by now.
    void take(std::vector<SoundFrame>& output);

private:
    SoundFrame sumAround(int64_t frame, double part) const;

    const int rate_;
    // The highest tone that both rates can carry, as a share of the highest one that the sound's own rate
    // can.
    const double pitch_;
    const int64_t reach_;  // how many input frames on each side count
    std::vector<SoundFrame> frames_;
    int64_t first_ = 0;  // the number of `frames_[0]`, counted from the sound's beginning
    int64_t taken_ = 0;
    bool hasEnded_ = false;
};

}  // namespace engine
