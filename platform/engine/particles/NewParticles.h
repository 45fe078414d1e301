#pragma once

#include <cstdint>
#include <cstdlib>

#include "engine/particles/ParticleEmitter.h"

namespace engine {

// The random numbers that make new particles differ.
class ParticleRandom {
public:
    ParticleRandom() : state_(static_cast<uint32_t>(std::rand())) {}

    // Returns a number from -1 to just below 1.
    float next() {
        state_ = state_ * 134775813u + 1u;
        return static_cast<float>(state_ & 0x7FFF) / 16384 - 1;
    }

private:
    uint32_t state_;
};

// New particles that are made together. Their indices in the arrays of ParticleData go from `begin` up to but
// not including `end`. `fill` sets one value, such as the size, for all of them. Always set the values in the
// same order: each takes random numbers, so another order would make effects look different.
struct NewParticles {
    size_t begin, end;
    ParticleRandom random = {};

    float pick(Varied setting) { return setting.value + setting.variance * random.next(); }

    template <class Next>
    void fill(ParticleData::Values& values, Next next) const {
        for (size_t i = begin; i < end; ++i) values[i] = next(i);
    }
};

}  // namespace engine
