#pragma once

#include "kparticle/curves/Gradient.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Gives particles a colour that depends on their speed.
class ColorBySpeedModule : public ParticleSystemModule {
public:
    MinMaxGradient gradient;
    engine::Vec2 range{0, 1};  // speeds at the two ends of the gradient

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemParticles& particles,
                engine::Color4* colors, size_t first, size_t end);
    void UpdateSingle(const ParticleSystemReadOnlyState& settings, const ParticleSystemParticle& particle,
                      engine::Color4& color) const;
    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(gradient, "gradient");
        transfer.Transfer(range, "range");
    }

private:
    static constexpr uint32_t seedOffset = 0x40EB95E4;
};

}  // namespace KQV
