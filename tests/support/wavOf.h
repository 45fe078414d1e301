/*
 * Puts a 16-bit stereo wav together in memory: a header of 44 bytes, then the samples.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// A wav file, with one value for both sides.
inline std::string wavOf(const std::vector<int16_t>& values, uint32_t framesPerSecond = 44100) {
    std::string wav;
    const auto add = [&wav](auto number) {
        wav.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    // Each value is written twice with 2 bytes, so 3 values give 12 bytes of samples and a RIFF
    // size of 48.
    const auto size = static_cast<uint32_t>(values.size() * 4);
    wav += "RIFF", add(36 + size), wav += "WAVEfmt ", add(uint32_t{16});
    add(uint16_t{1}), add(uint16_t{2}), add(framesPerSecond), add(framesPerSecond * 4), add(uint16_t{4}),
        add(uint16_t{16});
    wav += "data", add(size);
    for (const int16_t value : values) add(value), add(value);
    return wav;
}
