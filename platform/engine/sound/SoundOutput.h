#pragma once
// The one sound device of the program. Whoever plays sounds adds them to what it puts out.

#include <functional>
#include <span>

namespace engine {

class SoundOutput {
public:
    static constexpr int framesPerSecond = 44100;

    // Adds its sounds to the next stretch: left and right in turn, full scale 32,767. Called on the mixing
    // thread.
    using Source = std::function<void(std::span<float> mix)>;

    // Opens the device, or a silent one that keeps time like it. False when there is not even that.
    static bool open();

    // For good.
    static void add(Source source);
};

}  // namespace engine
