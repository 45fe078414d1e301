#pragma once
// One run of a sound, mixed stretch by stretch.

#include <memory>
#include <optional>
#include <span>

#include "engine/sound/SoundFile.h"

namespace engine {

struct Loudness {
    float left = 1, right = 1;
};

class Playback {
public:
    // Played so many times; 0 without end. The file is opened with the first stretch.
    Playback(std::shared_ptr<const SoundFile> file, int turns) : file_(std::move(file)), turns_(turns) {}

    // Adds the next stretch to the mix. The loudness glides from that of the stretch before, so that a change
    // does not click. At speed 2 the sound is an octave higher and half as long. False when it has ended.
    bool play(std::span<float> mix, Loudness loudness, double speed = 1);

    bool hasBegun() const { return reader_.has_value(); }

private:
    bool advance();

    std::shared_ptr<const SoundFile> file_;
    int turns_;
    std::optional<SoundReader> reader_;  // once it has begun
    SoundFrame here_{}, next_{};
    bool hasNext_ = true;
    double part_ = 0;  // of the way from here to the next frame
    Loudness last_;
};

}  // namespace engine
