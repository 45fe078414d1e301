#pragma once

#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Gives particles an additional velocity, which changes over their lives.
class VelocityModule : public ParticleSystemModule {
public:
    MinMaxCurve x, y, z;
    bool inWorldSpace = false;

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end);
    void UpdateProcedural(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                          ParticleSystemParticles& particles);

    // Sets `box` to the box within which this module can move a particle in its lifetime.
    void CalculateProceduralBounds(engine::AABB& box, const engine::Mat4& localToWorld, float lifetime) const;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(x, "x");
        transfer.Transfer(y, "y");
        transfer.Transfer(z, "z");
        transfer.Transfer(inWorldSpace, "inWorldSpace");
    }

private:
    static constexpr uint32_t seedOffset = 0xE0FBD834;
};

}  // namespace KQV
