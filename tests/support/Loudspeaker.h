#pragma once
// A sound device that writes what it plays into a file, and sounds to play on it. Include it once a program.

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <thread>
#include <vector>

// Made before main, so before anything opens the device. It plays about six times as fast as one that is
// heard.
inline const struct LoudspeakerFile {
    LoudspeakerFile() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "4", 1);
    }
    ~LoudspeakerFile() { unlink(path.c_str()); }

    const std::string path =
        std::filesystem::temp_directory_path() / ("heard" + std::to_string(getpid()) + ".raw");
} loudspeakerFile;

// What comes out from now on. Values are left and right in turn.
class Loudspeaker {
public:
    std::vector<int16_t> heard() const {
        std::ifstream file(loudspeakerFile.path, std::ios::binary);
        file.seekg(begin_);
        const std::string bytes(std::istreambuf_iterator<char>(file), {});
        std::vector<int16_t> values(bytes.size() / 4 * 2);
        std::memcpy(values.data(), bytes.data(), values.size() * 2);
        return values;
    }

    // Without the silence.
    std::vector<int16_t> sounds() const {
        std::vector<int16_t> values = heard();
        std::erase(values, 0);
        return values;
    }

    // Until so many more frames have come out.
    void listen(int frames) const {
        const auto end = size() + 4 * static_cast<uintmax_t>(frames);
        waitUntil([&] { return size() >= end; });
    }

    static bool waitUntil(const std::function<bool()>& condition) {
        for (int i = 0; i < 5000; ++i) {
            if (condition()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return false;
    }

private:
    static uintmax_t size() {
        std::error_code missing;
        const uintmax_t size = std::filesystem::file_size(loudspeakerFile.path, missing);
        return missing ? 0 : size;
    }

    uintmax_t begin_ = size() / 4 * 4;
};

// A wav file of 44,100 frames a second, one value for both sides.
inline std::string wavOf(const std::vector<int16_t>& values) {
    std::string wav;
    const auto add = [&wav](auto number) {
        wav.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    const auto size = static_cast<uint32_t>(values.size() * 4);
    wav += "RIFF", add(36 + size), wav += "WAVEfmt ", add(uint32_t{16});
    add(uint16_t{1}), add(uint16_t{2}), add(uint32_t{44100}), add(uint32_t{44100 * 4}), add(uint16_t{4}),
        add(uint16_t{16});
    wav += "data", add(size);
    for (const int16_t value : values) add(value), add(value);
    return wav;
}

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
