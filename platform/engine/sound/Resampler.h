#pragma once
// Brings a sound of any rate to that of the output.

#include <cstdint>
#include <vector>

#include "engine/sound/SoundFrame.h"

namespace engine {

// Each frame that comes out is a weighted sum of those around its place: a few that follow have to be there.
class Resampler {
public:
    explicit Resampler(int rate);

    void put(const SoundFrame& frame) { frames_.push_back(frame); }
    void end() { hasEnded_ = true; }  // silence follows

    // All that can be told by now, in place of what the list holds.
    void take(std::vector<SoundFrame>& output);

private:
    SoundFrame sumAround(int64_t frame, double part) const;

    const int rate_;
    const double pitch_;   // of the highest tone that both rates can tell, 1 for half the sound's own rate
    const int64_t reach_;  // frames on each side
    std::vector<SoundFrame> frames_;
    int64_t first_ = 0;  // the number of the first one, counted from the sound's beginning
    int64_t taken_ = 0;
    bool hasEnded_ = false;
};

}  // namespace engine
