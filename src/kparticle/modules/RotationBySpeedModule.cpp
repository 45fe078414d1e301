/*
 * Adds to the rotational speed of particles a value read from a curve at their flying speed. It
 * adds to what is there, so the field has to be reset earlier in the step, as
 * InitialModule::Update does.
 */
#include "kparticle/modules/RotationBySpeedModule.h"

#include "kparticle/Rand.h"
#include "kparticle/modules/SpeedRange.h"

namespace KQV {

void RotationBySpeedModule::Update(const ParticleSystemReadOnlyState& settings,
                                   const ParticleSystemState& /*state*/, ParticleSystemParticles& particles,
                                   size_t first, size_t end) {
    if (!particles.usesRotationalSpeed) return;
    const SpeedRange speeds(range, settings.globalScale);
    WithEvalMode(GetEvalMode(curve), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            // Seeding from the particle gives it the same number in each step, so its rotation
            // does not jitter.
            const float random = Rand(particles.randomSeed[i] + 0xDEC4AEA1).GetFloat();
            particles.rotationalSpeed[i] += Evaluate<mode>(curve, speeds.Of(particles, i), random);
        }
    });
}

// Raises the upper end of the range if it is not above the lower end.
void RotationBySpeedModule::CheckConsistency() {
    range.y = std::max(range.y, range.x + 0.001f);
}

}  // namespace KQV
