#pragma once

#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Rotates particles faster or slower, depending on the speed at which they fly.
class RotationBySpeedModule : public ParticleSystemModule {
public:
    MinMaxCurve curve;         // speed of the rotation in degrees per second
    engine::Vec2 range{0, 1};  // speeds at the two ends of the curve

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end);
    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(curve, "curve");
        transfer.Transfer(range, "range");
    }
};

}  // namespace KQV
