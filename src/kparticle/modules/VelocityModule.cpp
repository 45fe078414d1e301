/*
 * Adds curve-driven velocity to particles in one of two ways. Update handles a range of particles
 * step by step and changes only their animated velocity, whereas UpdateProcedural works on all of
 * them and also finds their displacement directly from their age, using integrated curves. Both
 * seed the random shares alike, so a particle gets the same shares either way.
 */
#include "kparticle/modules/VelocityModule.h"

#include "kparticle/SimulationSpace.h"
#include "kparticle/VectorMath.h"
#include "kparticle/modules/AxisCurves.h"

namespace KQV {

void VelocityModule::Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                            ParticleSystemParticles& particles, size_t first, size_t end) {
    engine::Mat4 matrix;
    const bool converts =
        GetTransformationMatrix(matrix, !settings.moveWithTransform, inWorldSpace, state.localToWorld);
    const AxisCurves curves{x, y, z};
    WithEvalMode(curves.GetEvalMode(), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            Rand random(particles.randomSeed[i] + seedOffset);
            const engine::Vec3 velocity =
                Multiply(Evaluate<mode>(curves, particles.NormalizedAge(i), GetRandomVector(random)),
                         settings.globalScale);
            // Added rather than assigned, so velocity already stored there is kept.
            particles.animatedVelocity[i] += converts ? matrix.transformDirection(velocity) : velocity;
        }
    });
}

void VelocityModule::UpdateProcedural(const ParticleSystemReadOnlyState& settings,
                                      const ParticleSystemState& state, ParticleSystemParticles& particles) {
    engine::Mat4 matrix;
    GetTransformationMatrix(matrix, !settings.moveWithTransform, inWorldSpace, state.localToWorld);
    const AxisCurves curves{x, y, z};
    WithAxisForms(curves, [&](auto forms) {
        // Has to come before EvaluateIntegrated, which reads the integrated form of the curves.
        forms.Integrate();
        for (size_t i = 0; i < particles.array_size(); i++) {
            Rand random(particles.randomSeed[i] + seedOffset);
            const engine::Vec3 shares = GetRandomVector(random);
            const float age = particles.NormalizedAge(i);
            // The integral runs over normalized age, so the lifetime turns it into a distance: a
            // constant 2 at age 0.5 with a lifetime of 4 gives 1 * 4 = 4.
            const engine::Vec3 way = forms.EvaluateIntegrated(age, shares) * particles.startLifetime[i];
            const engine::Vec3 velocity = Multiply(Evaluate(curves, age, shares), settings.globalScale);
            particles.position[i] += matrix.transformDirection(way);
            particles.animatedVelocity[i] += matrix.transformDirection(velocity);
        }
    });
}

void VelocityModule::CalculateProceduralBounds(engine::AABB& box, const engine::Mat4& localToWorld,
                                               float lifetime) const {
    // Uses the extremes of the integrals, not of the curves, since a velocity that changes sign
    // brings the particle back.
    box = GetReach(x.FindMinMaxIntegrated(), y.FindMinMaxIntegrated(), z.FindMinMaxIntegrated(), lifetime);
    // World-space curves give a world-space reach, which has to be converted for a local box.
    if (inWorldSpace) ToLocalSpace(box, localToWorld);
}

}  // namespace KQV
