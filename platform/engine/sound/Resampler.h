#pragma once

#include <cstdint>
#include <vector>

#include "engine/sound/SoundFrame.h"

namespace engine {

// Converts a sound to the sample rate of the output. Each output frame is a weighted sum of the input frames
// around its place, so it can be computed only when a few later input frames are there.
class Resampler {
public:
    explicit Resampler(int rate);

    void put(const SoundFrame& frame) { frames_.push_back(frame); }
    // Tells that the sound has no more frames. `take` then also gives the frames up to the sound's end.
    void end() { hasEnded_ = true; }

    // Replaces the content of `output` by the next output frames, as many as can be computed by now.
    void take(std::vector<SoundFrame>& output);

private:
    SoundFrame sumAround(int64_t frame, double part) const;

    const int rate_;
    const double pitch_;   // output rate / input rate, at most 1
    const int64_t reach_;  // an output frame is made from this many input frames before and after its place
    std::vector<SoundFrame> frames_;
    int64_t first_ = 0;  // the index of `frames_[0]` in the whole sound
    int64_t taken_ = 0;
    bool hasEnded_ = false;
};

}  // namespace engine
