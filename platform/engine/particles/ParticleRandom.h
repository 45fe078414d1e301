#pragma once
// The random numbers of one burst of new particles.

#include <cstdint>
#include <cstdlib>

namespace engine {

class ParticleRandom {
public:
    ParticleRandom() : state_(static_cast<uint32_t>(std::rand())) {}

    // From -1 to just below 1.
    float next() {
        state_ = state_ * 134775813u + 1u;
        return static_cast<float>(state_ & 0x7FFF) / 16384 - 1;
    }

private:
    uint32_t state_;
};

}  // namespace engine
