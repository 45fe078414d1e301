#pragma once

#include <memory>
#include <optional>
#include <span>

#include "engine/sound/SoundFile.h"

namespace engine {

struct Loudness {
    float left = 1, right = 1;
};

// A sound that is being played, added to the mix stretch by stretch.
class Playback {
public:
    // Plays the file `turns` times, or without end for 0. Decoding begins with the first call of `play`.
    Playback(std::shared_ptr<const SoundFile> file, int turns) : file_(std::move(file)), turns_(turns) {}

    // Adds the sound's next stretch to the mix. The loudness changes gradually to the new one, so that
    // nothing clicks. At speed 2 the sound is an octave higher and half as long. Returns false when the sound
    // has ended.
    bool play(std::span<float> mix, Loudness loudness, double speed = 1);

    bool hasBegun() const { return reader_.has_value(); }

private:
    bool advance();

    std::shared_ptr<const SoundFile> file_;
    int turns_;
    std::optional<SoundReader> reader_;  // decodes the file; made by the first call of `play`
    SoundFrame here_{}, next_{};
    bool hasNext_ = true;
    double part_ = 0;  // the playing position between the frames `here_` (0) and `next_` (1)
    Loudness last_;
};

}  // namespace engine
