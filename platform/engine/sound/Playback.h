#pragma once
// One run of a sound, mixed stretch by stretch.

#include <memory>
#include <span>

#include "engine/sound/Samples.h"

namespace engine {

struct Loudness {
    float left = 1, right = 1;
};

class Playback {
public:
    // Played so many times; 0 without end.
    Playback(std::shared_ptr<const Samples> samples, int turns);

    // Adds the next stretch to the mix. The loudness glides from that of the stretch before, so that a change
    // does not click. At speed 2 the sound is an octave higher and half as long. False when it has ended.
    bool play(std::span<float> mix, Loudness loudness, double speed = 1);

private:
    std::shared_ptr<const Samples> samples_;
    int turnsLeft_;  // 0: without end
    double frame_ = 0;
    bool begun_ = false;
    Loudness last_;
};

}  // namespace engine
