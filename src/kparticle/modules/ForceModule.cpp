/*
 * Applies a force given by three curves, in one of two ways. Update adds the gain of a single step
 * to the velocity. UpdateProcedural instead works out the whole change since birth from the age,
 * by integrating the curves, and CalculateProceduralBounds finds the box for that way from the
 * same double integrals.
 */
#include "kparticle/modules/ForceModule.h"

#include "kparticle/SimulationSpace.h"
#include "kparticle/VectorMath.h"
#include "kparticle/modules/AxisCurves.h"

namespace KQV {

void ForceModule::Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                         ParticleSystemParticles& particles, size_t first, size_t end, float dt) {
    engine::Mat4 matrix;
    const bool converts =
        GetTransformationMatrix(matrix, !settings.moveWithTransform, inWorldSpace, state.localToWorld);
    const auto accelerate = [&](size_t i, engine::Vec3 force) {
        force = Multiply(force, settings.globalScale);
        particles.velocity[i] += (converts ? matrix.transformDirection(force) : force) * dt;
    };
    const AxisCurves curves{x, y, z};
    if (randomizePerFrame) {
        // Draws from the module's own generator, which moves on with each particle, so the result
        // depends on the order of particles and calls.
        for (size_t i = first; i < end; i++)
            accelerate(i, Evaluate(curves, particles.NormalizedAge(i), GetRandomVector(random)));
        return;
    }
    WithEvalMode(curves.GetEvalMode(), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            // Seeded anew in each step, so a particle keeps its place between two curves for life.
            Rand own(particles.randomSeed[i] + seedOffset);
            accelerate(i, Evaluate<mode>(curves, particles.NormalizedAge(i), GetRandomVector(own)));
        }
    });
}

void ForceModule::UpdateProcedural(const ParticleSystemReadOnlyState& settings,
                                   const ParticleSystemState& state, ParticleSystemParticles& particles) {
    engine::Mat4 matrix;
    GetTransformationMatrix(matrix, !settings.moveWithTransform, inWorldSpace, state.localToWorld);
    WithAxisForms({x, y, z}, [&](auto gains) {
        // The copy must be made first, because both integrations change the forms in place.
        auto ways = gains;
        ways.DoubleIntegrate();
        gains.Integrate();
        for (size_t i = 0; i < particles.array_size(); i++) {
            Rand own(particles.randomSeed[i] + seedOffset);
            const engine::Vec3 shares = GetRandomVector(own);
            const float age = particles.NormalizedAge(i), life = particles.startLifetime[i];
            // The curves run over the normalized age, so each integration brings in a factor of
            // `life`. A constant force of 2 at half of a 3 s life gives a gain of 2 * 0.5 * 3 = 3
            // and a way of 2 * 0.125 * 9 = 2.25.
            const engine::Vec3 way = ways.EvaluateDoubleIntegrated(age, shares) * (life * life);
            const engine::Vec3 gain = gains.EvaluateIntegrated(age, shares) * life;
            particles.position[i] += matrix.transformDirection(way);
            particles.velocity[i] += matrix.transformDirection(gain);
        }
    });
}

void ForceModule::CalculateProceduralBounds(engine::AABB& box, const engine::Mat4& localToWorld,
                                            float lifetime) const {
    // Scaled by the square of the lifetime like the way above, so the box does not allow for
    // particles that live longer than `lifetime`.
    box = GetReach(x.FindMinMaxDoubleIntegrated(), y.FindMinMaxDoubleIntegrated(),
                   z.FindMinMaxDoubleIntegrated(), lifetime * lifetime);
    if (inWorldSpace) ToLocalSpace(box, localToWorld);
}

}  // namespace KQV
