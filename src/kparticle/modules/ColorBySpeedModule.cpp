/*
 * Multiplies the colours of particles by a gradient that is read at their speed. Update handles a
 * range of particles and UpdateSingle a single one, both with the same speed range and seed
 * offset.
 */
#include "kparticle/modules/ColorBySpeedModule.h"

#include "kparticle/modules/FactorLoops.h"
#include "kparticle/modules/SpeedRange.h"

namespace KQV {

void ColorBySpeedModule::Update(const ParticleSystemReadOnlyState& settings,
                                const ParticleSystemParticles& particles, engine::Color4* colors,
                                size_t first, size_t end) {
    const SpeedRange speeds(range, settings.globalScale);
    MultiplyColors(gradient, particles, colors, first, end, seedOffset,
                   [&](size_t i) { return speeds.Of(particles, i); });
}

void ColorBySpeedModule::UpdateSingle(const ParticleSystemReadOnlyState& settings,
                                      const ParticleSystemParticle& particle, engine::Color4& color) const {
    const float time =
        SpeedRange(range, settings.globalScale).Of(particle.velocity + particle.animatedVelocity);
    // Must draw the random byte just as the loop in MultiplyColors does, or a particle would
    // change colour between the two paths.
    const uint32_t random = Rand::ToByte(Rand(particle.randomSeed + seedOffset).Get());
    color = MultiplyColors(color, Evaluate(gradient, time, random));
}

void ColorBySpeedModule::CheckConsistency() {
    // Keeps the ends apart and in order: {2, 2} becomes {1.999, 2}.
    range.x = std::min(range.x, range.y - 0.001f);
}

}  // namespace KQV
