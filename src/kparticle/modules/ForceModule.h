/*
 * Holds a force as one curve per axis and declares three uses of it: a step update for a range of
 * particles, a procedural update for a whole set and a calculation of bounds. Transfer hands the
 * settings, but not the random generator, to the given transfer object.
 */
#pragma once

#include "kparticle/Rand.h"
#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Accelerates particles by a force that changes over their lives.
class ForceModule : public ParticleSystemModule {
public:
    MinMaxCurve x, y, z;
    bool inWorldSpace = false;
    bool randomizePerFrame = false;  // whether a particle gets new random values in each frame
    Rand random;

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end, float dt);
    void UpdateProcedural(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                          ParticleSystemParticles& particles);
    void CalculateProceduralBounds(engine::AABB& box, const engine::Mat4& localToWorld, float lifetime) const;

    // A template cannot be virtual, so this method hides the one of the base class and has to call
    // it. Without that call `enabled` would not be transferred.
    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(x, "x");
        transfer.Transfer(y, "y");
        transfer.Transfer(z, "z");
        transfer.Transfer(inWorldSpace, "inWorldSpace");
        transfer.Transfer(randomizePerFrame, "randomizePerFrame");
    }

private:
    static constexpr uint32_t seedOffset = 0x12460F3B;
};

}  // namespace KQV
