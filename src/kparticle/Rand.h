#pragma once

#include <cstdint>

namespace KQV {

// The random numbers of particle systems: the same seed gives the same effect everywhere.
struct Rand {
    uint32_t x, y, z, w;

    explicit constexpr Rand(uint32_t seed = 0) { SetSeed(seed); }

    constexpr void SetSeed(uint32_t seed) {
        x = seed;
        y = x * 1812433253u + 1;
        z = y * 1812433253u + 1;
        w = z * 1812433253u + 1;
    }

    constexpr uint32_t Get() {
        const uint32_t t = x ^ (x << 11);
        x = y;
        y = z;
        z = w;
        return w = w ^ (w >> 19) ^ t ^ (t >> 8);
    }

    // Returns a number from 0 to just under 1.
    constexpr float GetFloat() { return ToFloat(Get()); }
    static constexpr float ToFloat(uint32_t draw) {
        const float value = (draw & 0x7FFFFF) * 1.1920930e-07f;
        return value < 1 ? value : 0.99999994f;  // the highest number would otherwise become 1
    }

    // Turns a random number from `Get` into one from 0 to 255.
    static constexpr uint32_t ToByte(uint32_t draw) { return (draw >> 15) & 0xFF; }
};

// Returns a new seed at each call, for systems without a seed of their own.
uint32_t GetGlobalRandomSeed();
void ResetGlobalRandomSeed();

}  // namespace KQV
