#pragma once

#include "kparticle/modules/EmissionData.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Calculates how many new particles are due.
class EmissionModule : public ParticleSystemModule {
public:
    EmissionModule() { enabled = true; }

    ParticleSystemEmissionData data;

    // Calculates how many particles are due in a step. `amount` includes the particles of bursts,
    // `continuous` does not. The step takes `dt` seconds, and goes from t0 to t1 of a cycle of `length`
    // seconds.
    static void Emit(const ParticleSystemReadOnlyState& settings, ParticleSystemEmissionState& emissionState,
                     uint64_t& amount, uint64_t& continuous, const ParticleSystemEmissionData& data,
                     engine::Vec3 velocity, float t0, float t1, float dt, float length);

    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(data.type, "m_Type");
        transfer.Transfer(data.rate, "rate");
        constexpr const char* counts[] = {"cnt0", "cnt1", "cnt2", "cnt3"};
        constexpr const char* times[] = {"time0", "time1", "time2", "time3"};
        for (int i = 0; i < data.maxBursts; i++) transfer.Transfer(data.burstParticleCounts[i], counts[i]);
        for (int i = 0; i < data.maxBursts; i++) transfer.Transfer(data.burstTimes[i], times[i]);
        transfer.Transfer(data.m_BurstCount, "m_BurstCount");
    }
};

}  // namespace KQV
