#pragma once

#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Gives particles a size that depends on their speed.
class SizeBySpeedModule : public ParticleSystemModule {
public:
    MinMaxCurve curve;
    engine::Vec2 range{0, 1};  // speeds at the two ends of the curve

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemParticles& particles,
                float* sizes, size_t first, size_t end);
    void UpdateSingle(const ParticleSystemReadOnlyState& settings, const ParticleSystemParticle& particle,
                      bool unused, float& size) const;
    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(curve, "curve");
        transfer.Transfer(range, "range");
    }

private:
    static constexpr uint32_t seedOffset = 0xF3857F6F;
};

}  // namespace KQV
