#pragma once
// How many particles are due.

#include "kparticle/modules/EmissionData.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

class EmissionModule : public ParticleSystemModule {
public:
    EmissionModule() { enabled = true; }

    ParticleSystemEmissionData data;

    // For the step `dt` from t0 to t1 of a cycle of `length` seconds. Bursts count in `amount` only.
    static void Emit(const ParticleSystemReadOnlyState& settings, ParticleSystemEmissionState& emissionState,
                     uint64_t& amount, uint64_t& continuous, const ParticleSystemEmissionData& data,
                     engine::Vec3 velocity, float t0, float t1, float dt, float length);

    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer);
};

}  // namespace KQV
