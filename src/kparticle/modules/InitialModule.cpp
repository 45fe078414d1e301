/*
 * Gives particles their start values, either at their emission in Start or afterwards in
 * GenerateProcedural, which works out what is left of their lives. Both draw through
 * drawStartValues and advance the same generator, so the number and order of draws decide the
 * result. Update adds gravity and clears the speeds that other modules build up in a step.
 * SetInheritedParams has to come before the Start that should use its values, because Start reads
 * them from the fields.
 */
#include "kparticle/modules/InitialModule.h"

#include <algorithm>
#include <cmath>

#include "kparticle/Matrix3x3f.h"

namespace KQV {

namespace {

// The start values of a particle. One random number decides all of them.
struct StartValues {
    engine::Color4 color;
    float size, lifetime, rotation;
};

// Draws once and uses the number as a fraction for size, lifetime and rotation and as a byte for
// the color, so these values are linked within a particle. Size and lifetime are raised to 0 if
// the curve goes below it; rotation may be negative.
StartValues drawStartValues(const InitialModule& module, Rand& random, float time) {
    const uint32_t draw = random.Get();
    const float share = Rand::ToFloat(draw);
    return {.color = Evaluate(module.startColor, time, Rand::ToByte(draw)),
            .size = std::max(0.f, Evaluate(module.startSize, time, share)),
            .lifetime = std::max(0.f, Evaluate(module.startLifetime, time, share)),
            .rotation = Evaluate(module.startRotation, time, share)};
}

// Elements 12 to 14 are the last column of a matrix that is stored column by column.
engine::Vec3 translationOf(const engine::Mat4& matrix) {
    return {matrix.m[12], matrix.m[13], matrix.m[14]};
}

}  // namespace

void InitialModule::Start(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& /*state*/,
                          ParticleSystemParticles& particles, const engine::Mat4& matrix, size_t first,
                          float t) {
    // Particles begin at the origin of the emitter and fly along its z axis. EmitterStoreData
    // later adds an offset to this position and reads the length of this velocity, so Start has to
    // run before it.
    const engine::Vec3 position = translationOf(matrix), direction = matrix.transformDirection({0, 0, 1});
    // Without an inherited time the curves are read at the share of the cycle that has passed: `t`
    // = 2 in a cycle of 5 seconds gives 0.4.
    const float time = std::isfinite(inheritedTime) ? inheritedTime : t / settings.lengthInSec;
    const float scale = settings.GetRenderScale();
    for (size_t i = first; i < particles.array_size(); i++) {
        const StartValues start = drawStartValues(*this, random, time);
        particles.position[i] = position;
        particles.velocity[i] = direction;
        particles.animatedVelocity[i] = {};
        // Both fields get the same value because `lifetime` is the time that is left, and a new
        // particle has its whole life ahead. An inherited factor of 0.5 turns 4 seconds into 2.
        particles.lifetime[i] = particles.startLifetime[i] = inheritedLifetime * start.lifetime;
        particles.size[i] = inheritedSize * (start.size * scale);
        particles.rotation[i] = inheritedRotation + start.rotation;
        if (particles.usesRotationalSpeed) particles.rotationalSpeed[i] = 0;
        particles.color[i] = MultiplyColors(start.color, inheritedColor);
        particles.randomSeed[i] = random.Get();
        if (particles.usesAxisOfRotation) particles.axisOfRotation[i] = inheritedAxisOfRotation;
        for (int k = 0; k < particles.numEmitAccumulators; k++) particles.emitAccumulator[k][i] = 0;
    }
}

void InitialModule::Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                           ParticleSystemParticles& particles, size_t first, size_t end, float dt) const {
    const engine::Vec3 gain = GetGravity(settings, state) * dt;
    // The limit applies to the squared length, so a gain below about 0.0001 is dropped. With a
    // gravity of 9.8 that happens for steps shorter than about 0.00001 seconds.
    if (gain.lengthSquared() >= 9.999999e-9f)
        for (size_t i = first; i < end; i++) particles.velocity[i] += gain;
    // animatedVelocity and rotationalSpeed begin at 0 in each step. The modules that follow add to them.
    for (size_t i = first; i < end; i++) particles.animatedVelocity[i] = {};
    if (particles.usesRotationalSpeed)
        for (size_t i = first; i < end; i++) particles.rotationalSpeed[i] = 0;
}

void InitialModule::GenerateProcedural(const ParticleSystemReadOnlyState& settings,
                                       const ParticleSystemState& state, ParticleSystemParticles& particles,
                                       const ParticleSystemEmitReplay& emission) {
    // If the particles move with the emitter, their positions are relative to it, so the identity
    // matrix places them at its origin.
    const engine::Mat4 matrix = settings.moveWithTransform ? engine::Mat4() : state.localToWorld;
    const engine::Vec3 position = translationOf(matrix), direction = matrix.transformDirection({0, 0, 1});
    const float time = emission.t / settings.lengthInSec, scale = settings.GetRenderScale();
    for (int i = 0; i < emission.emitCount; i++) {
        const StartValues start = drawStartValues(*this, random, time);
        // A lifetime of 5 and an `aliveTime` of 2 leave 3 seconds. For the continuous particle
        // with `i` = 3, an accumulator of 0.5 and a spacing of 0.1 take off another 0.35, which
        // leaves 2.65.
        float left = start.lifetime - emission.aliveTime;
        // Continuously emitted particles were born at different times of the step. Particles of bursts were
        // born at the end of the step.
        if (static_cast<uint64_t>(i) < emission.numContinuous)
            left -= (emission.accumulator + i) * emission.spacingTime;
        if (left < 0) continue;
        // `startLifetime` keeps the full value while `lifetime` gets the rest, so the age of the
        // particle can still be told from the two. Inherited values play no part here.
        particles.AddParticle({.position = position,
                               .velocity = direction,
                               .animatedVelocity = {},
                               .axisOfRotation = {0, 0, 1},
                               .rotation = start.rotation,
                               .size = start.size * scale,
                               .color = start.color,
                               .randomSeed = random.Get(),
                               .lifetime = left,
                               .startLifetime = start.lifetime});
    }
}

// Gravity points down the y axis of the world. For particles that move with the emitter it is
// turned into the emitter's space, because their velocities are stored there; otherwise a tilted
// emitter would tilt gravity too.
engine::Vec3 InitialModule::GetGravity(const ParticleSystemReadOnlyState& settings,
                                       const ParticleSystemState& state) const {
    const engine::Vec3 gravity{0, -9.8f * settings.globalScale.y * gravityModifier, 0};
    if (!settings.moveWithTransform) return gravity;
    engine::Mat4 worldToLocal;
    InvertMatrix4x4_General3D(state.localToWorld.m.data(), worldToLocal.m.data());
    return worldToLocal.transformDirection(gravity);
}

void InitialModule::CheckConsistency() {
    startLifetime.ClampScalar(0.05f, 100000);
    startSize.ClampScalar(0);
    maxNumParticles = std::max(maxNumParticles, 0);
}

void InitialModule::AwakeFromLoad(const KParticleSystem* /*system*/,
                                  const ParticleSystemReadOnlyState& settings) {
    ResetSeed(settings);
}

// A seed of 0 stands for a new seed from the global source. Another value restarts the same
// sequence each time.
void InitialModule::ResetSeed(const ParticleSystemReadOnlyState& settings) {
    random.SetSeed(settings.randomSeed != 0 ? settings.randomSeed : GetGlobalRandomSeed());
}

void InitialModule::SetInheritedParams(const SubEmitterInheritValues& values) {
    inheritedColor = values.color;
    inheritedSize = values.size;
    inheritedRotation = values.rotation;
    inheritedAxisOfRotation = values.axisOfRotation;
    inheritedLifetime = values.lifetime;
    inheritedTime = values.duration;
}

}  // namespace KQV
