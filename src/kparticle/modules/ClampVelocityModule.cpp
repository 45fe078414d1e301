/*
 * Slows down a range of particles, first by a speed limit and then by drag. Update turns `dampen`
 * into a share for the step and hands it to LimitAxes or LimitMagnitude, after which ApplyDrag
 * works on the velocities that they leave. All of them judge the sum of `velocity` and
 * `animatedVelocity` but store only `velocity`, so they subtract the animated part again at the
 * end. Random numbers come from the seed of the particle, so it keeps the same ones from step to
 * step.
 */
#include "kparticle/modules/ClampVelocityModule.h"

#include <algorithm>
#include <cmath>

#include "kparticle/SimulationSpace.h"
#include "kparticle/VectorMath.h"
#include "kparticle/modules/AxisCurves.h"

namespace KQV {

namespace {

// Two different offsets, so that the limit and the drag of a particle draw from different seeds.
constexpr uint32_t limitSeedOffset = 0x13371337, dragSeedOffset = 0x53271233;

// With speed 10, limit 4 and share 0.25 the result is 0.25 * 4 + 0.75 * 10 = 8.5. A share of 1
// gives the limit itself.
float limited(float speed, float limit, float share) {
    return speed > limit ? share * limit + (1 - share) * speed : speed;
}

}  // namespace

void ClampVelocityModule::Update(const ParticleSystemReadOnlyState& settings,
                                 const ParticleSystemState& state, ParticleSystemParticles& particles,
                                 size_t first, size_t end, float dt) {
    if (dampen > 0) {
        // The power makes the loss independent of the step length. With `dampen` 0.5, a step of
        // 1/30 s gives 0.5 and one of 1/15 s gives 0.75, the same as two short steps. `max` keeps
        // the base from being negative, for which `pow` could give NaN.
        const float share = 1 - std::pow(std::max(1 - dampen, 0.f), dt * 30);
        if (separateAxis)
            LimitAxes(settings, state, particles, first, end, share);
        else
            LimitMagnitude(settings, particles, first, end, share);
    }
    if (drag.scalar != 0) ApplyDrag(particles, first, end, dt);
}

void ClampVelocityModule::LimitAxes(const ParticleSystemReadOnlyState& settings,
                                    const ParticleSystemState& state, ParticleSystemParticles& particles,
                                    size_t first, size_t end, float share) const {
    // `matrix` converts velocities from the particles' space to that of the limits, and `back` the other way.
    engine::Mat4 matrix, back;
    const bool converts = GetTransformationMatrices(matrix, back, inWorldSpace, !settings.moveWithTransform,
                                                    state.localToWorld);
    // Compares without the sign and then puts it back, so -10 with limit 4 and share 1 becomes -4.
    const auto limitedAxis = [share](float v, float limit) {
        return std::abs(v) > limit ? std::copysign(limited(std::abs(v), limit, share), v) : v;
    };
    const AxisCurves curves{x, y, z};
    // If the x limit is a constant, the y and z limits are read as constants, too. Otherwise the kind of the
    // x curve decides how all three are evaluated. If one of them is not optimized, all three take the slow
    // way.
    const auto mode = x.minMaxState == Scalar  ? EvalScalar
                      : !curves.AreOptimized() ? EvalCurves
                      : IsBetweenTwo(x)        ? EvalPolynomialMinMax
                                               : EvalPolynomial;
    WithEvalMode(mode, [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            Rand random(particles.randomSeed[i] + limitSeedOffset);
            const engine::Vec3 limits =
                Multiply(Evaluate<mode>(curves, particles.NormalizedAge(i), GetRandomVector(random)),
                         settings.globalScale);
            engine::Vec3 v = particles.velocity[i] + particles.animatedVelocity[i];
            // The limits lie along the axes of their own space, so the velocity must be turned
            // before the comparison and turned back before `animatedVelocity` is subtracted.
            if (converts) v = matrix.transformDirection(v);
            v = {limitedAxis(v.x, limits.x), limitedAxis(v.y, limits.y), limitedAxis(v.z, limits.z)};
            if (converts) v = back.transformDirection(v);
            particles.velocity[i] = v - particles.animatedVelocity[i];
        }
    });
}

void ClampVelocityModule::LimitMagnitude(const ParticleSystemReadOnlyState& settings,
                                         ParticleSystemParticles& particles, size_t first, size_t end,
                                         float share) const {
    WithEvalMode(GetEvalMode(magnitude), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            // Here the scale is taken out of the velocity and put back below, while LimitAxes
            // scales the limits instead.
            const engine::Vec3 v =
                Unscale(particles.velocity[i] + particles.animatedVelocity[i], settings.globalScale);
            const float random = Rand(particles.randomSeed[i] + limitSeedOffset).GetFloat();
            const float limit = Evaluate<mode>(magnitude, particles.NormalizedAge(i), random);
            const float speed = v.length();
            // Written as a negation so that a NaN speed or limit also leaves the particle
            // unchanged.
            if (!(speed > limit)) continue;
            particles.velocity[i] =
                Multiply(NormalizeSafe(v) * limited(speed, limit, share), settings.globalScale) -
                particles.animatedVelocity[i];
        }
    });
}

void ClampVelocityModule::ApplyDrag(ParticleSystemParticles& particles, size_t first, size_t end,
                                    float dt) const {
    WithEvalMode(GetEvalMode(drag), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            const float random = Rand(particles.randomSeed[i] + dragSeedOffset).GetFloat();
            float loss = Evaluate<mode>(drag, particles.NormalizedAge(i), random);
            if (multiplyDragByParticleSize) {
                // The drag grows with the area of a circle as wide as the particle: size 2 gives a
                // factor of about 3.14, size 4 one of about 12.57.
                const double radius = particles.size[i] * 0.5f;
                loss = static_cast<float>(loss * (radius * M_PI * radius));
            }
            const engine::Vec3 v = particles.velocity[i] + particles.animatedVelocity[i];
            const float speed = v.length();
            if (multiplyDragByParticleVelocity) loss *= speed * speed;
            // `max` stops the particle instead of turning it round: speed 1 with loss 30 and `dt`
            // 0.1 would otherwise give -2.
            particles.velocity[i] =
                v.normalized() * std::max(speed - loss * dt, 0.f) - particles.animatedVelocity[i];
        }
    });
}

void ClampVelocityModule::CheckConsistency() {
    // Keeps the share that Update derives from this between 0 and 1.
    dampen = std::clamp(dampen, 0.f, 1.f);
    for (MinMaxCurve* limit : {&x, &y, &z, &magnitude}) limit->ClampScalar(0);
    drag.ClampScalar(0, 100000);
}

}  // namespace KQV
