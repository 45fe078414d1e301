#pragma once
// Settings that tell when and how many particles a system emits, and what the system remembers from step to
// step.

#include <array>
#include <cstdint>

#include "kparticle/curves/MinMaxCurve.h"

namespace KQV {

struct ParticleSystemEmissionData {
    static constexpr int maxBursts = 4;

    int32_t type = 0;  // 0: emits by time; 1: by the distance that the emitter moves
    MinMaxCurve rate;  // particles per second, or per unit of distance
    std::array<float, maxBursts> burstTimes{};
    std::array<uint16_t, maxBursts> burstParticleCounts{30, 30, 30, 30};
    uint8_t m_BurstCount = 0;
};

struct ParticleSystemEmissionState {
    float particleSpacing = 0;    // time between two particles, as a share of the last step
    float toEmitAccumulator = 0;  // part of a particle that is left over for the next step
};

}  // namespace KQV
