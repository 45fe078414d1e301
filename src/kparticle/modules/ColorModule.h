/*
 * Holds a gradient and the seed offset with which it is applied to the colours of particles.
 */
#pragma once

#include "kparticle/curves/Gradient.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Changes the colour of particles over their lives.
class ColorModule : public ParticleSystemModule {
public:
    MinMaxGradient gradient;

    void Update(const ParticleSystemParticles& particles, engine::Color4* colors, size_t first, size_t end);
    void UpdateSingle(const ParticleSystemParticle& particle, engine::Color4& color) const;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(gradient, "gradient");
    }

private:
    // Differs from the offset of ColorBySpeedModule, so that the two modules draw from different
    // seeds for the same particle.
    static constexpr uint32_t seedOffset = 0x591BC05C;
};

}  // namespace KQV
