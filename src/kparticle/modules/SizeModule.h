/*
 * Declares a module that changes sizes by a curve over the lives of particles. The methods take
 * particles as const and write to sizes that the caller owns.
 */
#pragma once

#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Changes the size of particles over their lives.
class SizeModule : public ParticleSystemModule {
public:
    MinMaxCurve curve;

    void Update(const ParticleSystemParticles& particles, float* sizes, size_t first, size_t end);
    void UpdateSingle(const ParticleSystemParticle& particle, bool unused, float& size) const;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(curve, "curve");
    }

private:
    // Shared by both update methods; separate values would give a particle different sizes.
    static constexpr uint32_t seedOffset = 0x8D2C8431;
};

}  // namespace KQV
