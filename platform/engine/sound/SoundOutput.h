#pragma once

#include <functional>
#include <span>

namespace engine {

// The program's one sound device, which all parts of the program share.
class SoundOutput {
public:
    static constexpr int framesPerSecond = 44100;

    // A function that adds its sounds to `mix`, the next stretch of the output: left and right in turn, full
    // scale 32,767. Called on the mixing thread.
    using Source = std::function<void(std::span<float> mix)>;

    // Opens the sound device. If that fails, opens a silent one, which takes sounds at the same pace. Returns
    // false when both fail.
    static bool open();

    // Adds a source of sounds. It can never be removed.
    static void add(Source source);
};

}  // namespace engine
