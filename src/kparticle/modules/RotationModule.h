#pragma once

#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Rotates particles at a speed that changes over their lives.
class RotationModule : public ParticleSystemModule {
public:
    MinMaxCurve curve;  // speed of the rotation in degrees per second

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end);
    void UpdateProcedural(const ParticleSystemState& state, ParticleSystemParticles& particles);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(curve, "curve");
    }

private:
    static constexpr uint32_t seedOffset = 0x6AED452E;
};

}  // namespace KQV
