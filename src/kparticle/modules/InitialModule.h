#pragma once

#include "kparticle/Rand.h"
#include "kparticle/curves/Gradient.h"
#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Sets the start values of new particles and applies gravity to all particles. The module runs even when
// `enabled` is false. The start speed, the inherited velocity and the largest number of particles are only
// stored here; the simulation applies them.
class InitialModule : public ParticleSystemModule {
public:
    InitialModule() { enabled = true; }

    MinMaxCurve startLifetime, startSpeed;
    MinMaxGradient startColor;
    MinMaxCurve startSize, startRotation;
    float gravityModifier = 0;
    float inheritVelocity = 0;
    int32_t maxNumParticles = 1000;
    Rand random;

    // What new particles take over from a particle of the parent system. After such an emission the fields
    // get their default values back.
    engine::Color4 inheritedColor{255, 255, 255, 255};
    float inheritedSize = 1;
    float inheritedRotation = 0;
    engine::Vec3 inheritedAxisOfRotation{0, 0, 1};
    float inheritedLifetime = 1;
    // The time at which the start curves are read. If infinite, they are read at the time within the cycle.
    float inheritedTime = std::numeric_limits<float>::infinity();

    // Sets the start values of all particles from index `first` on. `t` is the time within the cycle.
    void Start(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
               ParticleSystemParticles& particles, const engine::Mat4& matrix, size_t first, float t);
    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end, float dt) const;

    // Calculates the particles of an earlier emission again and adds those that are still alive.
    void GenerateProcedural(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                            ParticleSystemParticles& particles, const ParticleSystemEmitReplay& emission);

    engine::Vec3 GetGravity(const ParticleSystemReadOnlyState& settings,
                            const ParticleSystemState& state) const;

    void CheckConsistency();
    void AwakeFromLoad(const KParticleSystem* system, const ParticleSystemReadOnlyState& settings);
    void ResetSeed(const ParticleSystemReadOnlyState& settings);
    Rand& GetRandom() { return random; }
    void SetInheritedParams(const SubEmitterInheritValues& values);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        enabled = true;
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(startLifetime, "startLifetime");
        transfer.Transfer(startSpeed, "startSpeed");
        transfer.Transfer(startColor, "startColor");
        transfer.Transfer(startSize, "startSize");
        transfer.Transfer(startRotation, "startRotation");
        transfer.Transfer(gravityModifier, "gravityModifier");
        transfer.Transfer(inheritVelocity, "inheritVelocity");
        transfer.Transfer(maxNumParticles, "maxNumParticles");
    }
};

}  // namespace KQV
