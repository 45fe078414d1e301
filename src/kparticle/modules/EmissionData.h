#pragma once
// When a system emits, and how far it has got.

#include <array>
#include <cstdint>

#include "kparticle/curves/MinMaxCurve.h"

namespace KQV {

struct ParticleSystemEmissionData {
    static constexpr int maxBursts = 4;

    int32_t type = 0;  // 0: by time; 1: by the way the emitter moves
    MinMaxCurve rate;  // particles a second, or a unit of way
    std::array<float, maxBursts> burstTimes{};
    std::array<uint16_t, maxBursts> burstParticleCounts{30, 30, 30, 30};
    uint8_t m_BurstCount = 0;
};

struct ParticleSystemEmissionState {
    float particleSpacing = 0;    // share of the last step between two particles
    float toEmitAccumulator = 0;  // share of a particle that waits for the next step
};

}  // namespace KQV
