/*
 * Turns particles by a curve over their age, in one of two ways. Update adds the current speed for
 * a simulated step, while UpdateProcedural adds the whole angle turned since birth. Both seed with
 * the same offset, so a particle gets the same random number either way.
 */
#include "kparticle/modules/RotationModule.h"

#include "kparticle/Rand.h"

namespace KQV {

void RotationModule::Update(const ParticleSystemReadOnlyState& /*settings*/,
                            const ParticleSystemState& /*state*/, ParticleSystemParticles& particles,
                            size_t first, size_t end) {
    if (!particles.usesRotationalSpeed) return;
    WithEvalMode(GetEvalMode(curve), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            const float random = Rand(particles.randomSeed[i] + seedOffset).GetFloat();
            particles.rotationalSpeed[i] += Evaluate<mode>(curve, particles.NormalizedAge(i), random);
        }
    });
}

void RotationModule::UpdateProcedural(const ParticleSystemState& /*state*/,
                                      ParticleSystemParticles& particles) {
    // `forms` is taken by value because Integrate changes it; the polynomials stored in the curve
    // stay as they are.
    const auto turn = [&](auto forms) {
        forms.Integrate();
        for (size_t i = 0; i < particles.array_size(); i++) {
            const float random = Rand(particles.randomSeed[i] + seedOffset).GetFloat();
            // The integral runs over the normalized age, so the lifetime turns it into degrees. At
            // 90 degrees per second, halfway through 4 seconds, it is 4 * 45 = 180.
            particles.rotation[i] +=
                particles.startLifetime[i] * forms.EvaluateIntegrated(particles.NormalizedAge(i), random);
        }
    };
    curve.isOptimized ? turn(curve.polyCurves) : turn(curve.BuildPolyCurves());
}

}  // namespace KQV
