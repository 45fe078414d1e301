/*
 * Scales sizes by a curve that is read at the speed of the particle. The results go to the sizes
 * the caller passes in, while the particles stay unchanged. Update handles a range and
 * UpdateSingle one particle, with the same speed range and seed offset.
 */
#include "kparticle/modules/SizeBySpeedModule.h"

#include "kparticle/modules/FactorLoops.h"
#include "kparticle/modules/SpeedRange.h"

namespace KQV {

void SizeBySpeedModule::Update(const ParticleSystemReadOnlyState& settings,
                               const ParticleSystemParticles& particles, float* sizes, size_t first,
                               size_t end) {
    const SpeedRange speeds(range, settings.globalScale);
    MultiplySizes(curve, particles, sizes, first, end, seedOffset,
                  [&](size_t i) { return speeds.Of(particles, i); });
}

void SizeBySpeedModule::UpdateSingle(const ParticleSystemReadOnlyState& settings,
                                     const ParticleSystemParticle& particle, bool /*unused*/,
                                     float& size) const {
    const float time =
        SpeedRange(range, settings.globalScale).Of(particle.velocity + particle.animatedVelocity);
    MultiplySize(curve, time, particle.randomSeed + seedOffset, size);
}

void SizeBySpeedModule::CheckConsistency() {
    // Moves the lower end and keeps the upper one: a range of 5 to 5 becomes 4.999 to 5.
    range.x = std::min(range.x, range.y - 0.001f);
}

}  // namespace KQV
