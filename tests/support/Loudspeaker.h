#pragma once
// A sound device whose time passes only while a test listens, and sounds to play on it. Include it once a
// program, and capture no output there: CaptureStdout flushes all open files, and would wait for ever for the
// device's.

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "engine/sound/SoundOutput.h"
#include "support/wavOf.h"

// Made before main, so before anything opens the device. SDL's driver "disk" writes into it and waits while
// it is full.
inline const struct LoudspeakerPipe {
    static constexpr int stretch = 4096;  // bytes that are mixed at once

    LoudspeakerPipe() {
        if (pipe(ends) != 0 || (size = fcntl(ends[1], F_SETPIPE_SZ, stretch)) < 0) std::abort();
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", ("/proc/self/fd/" + std::to_string(ends[1])).c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "0", 1);
    }
    // The end of the program waits until everything is written.
    ~LoudspeakerPipe() {
        std::thread([end = ends[0]] {
            for (char bytes[stretch]; read(end, bytes, sizeof bytes) > 0;) continue;
        }).detach();
    }

    int ends[2];
    int size;  // in bytes: a page of memory, which some ARM machines have larger than a stretch
} loudspeakerPipe;

// What comes out from now on. Values are left and right in turn.
class Loudspeaker {
public:
    Loudspeaker() {
        engine::SoundOutput::open();
        listen();
        begin_ = all().size();
    }

    std::vector<int16_t> heard() const { return {all().begin() + begin_, all().end()}; }

    // Without the silence.
    std::vector<int16_t> sounds() const {
        std::vector<int16_t> values = heard();
        std::erase(values, 0);
        return values;
    }

    static int16_t last() { return all().back(); }

    // Until all that was mixed before, and so many more frames, have come out.
    static void listen(int frames = 0) {
        // The pipe and up to three stretches before it. What begins now comes with the one after them.
        const int framesOnTheWay = (loudspeakerPipe.size + 4 * LoudspeakerPipe::stretch) / 4;
        const size_t end = all().size() + 2 * static_cast<size_t>(framesOnTheWay + frames);
        while (all().size() < end) takeStretch();
    }

    // Listens until the condition is true. It may depend on other threads, which get a minute.
    static bool waitUntil(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            takeStretch();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

private:
    static std::vector<int16_t>& all() {
        static std::vector<int16_t> values;
        return values;
    }

    static void takeStretch() {
        std::array<int16_t, LoudspeakerPipe::stretch / sizeof(int16_t)> values;
        auto* const bytes = reinterpret_cast<char*>(values.data());
        for (size_t size = 0; size < sizeof values;) {
            pollfd sound{loudspeakerPipe.ends[0], POLLIN, 0};
            const ssize_t count = poll(&sound, 1, 60000) == 1
                                      ? read(loudspeakerPipe.ends[0], bytes + size, sizeof values - size)
                                      : 0;
            if (count <= 0) std::abort();  // the device is dead
            size += static_cast<size_t>(count);
        }
        all().insert(all().end(), values.begin(), values.end());
    }

    size_t begin_ = 0;
};

// 1, 2, 3 and so on: no two frames are alike.
inline std::vector<int16_t> rising(int frames) {
    std::vector<int16_t> values(static_cast<size_t>(frames));
    for (int i = 0; i < frames; ++i) values[static_cast<size_t>(i)] = static_cast<int16_t>(i + 1);
    return values;
}

inline std::vector<int16_t> onBothSides(const std::vector<int16_t>& values) {
    std::vector<int16_t> both;
    for (const int16_t value : values) both.insert(both.end(), 2, value);
    return both;
}
