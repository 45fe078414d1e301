#pragma once

#include <algorithm>

#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/VectorMath.h"

namespace KQV {

// Turns speeds into times on a curve or gradient: 0 for speeds up to the lower end of the range, 1 for speeds
// from its upper end on. Speeds are measured as if the node were not scaled.
class SpeedRange {
public:
    SpeedRange(engine::Vec2 range, engine::Vec3 globalScale) : range_(range), globalScale_(globalScale) {}

    float Of(engine::Vec3 velocity) const {
        const float speed = Unscale(velocity, globalScale_).length();
        if (range_.x == range_.y) return speed < range_.y ? 0 : 1;
        const auto [scale, offset] = CalculateInverseLerpOffsetScale(range_);
        return std::clamp(speed * scale + offset, 0.f, 1.f);
    }
    float Of(const ParticleSystemParticles& particles, size_t i) const {
        return Of(particles.velocity[i] + particles.animatedVelocity[i]);
    }

private:
    engine::Vec2 range_;
    engine::Vec3 globalScale_;
};

}  // namespace KQV
