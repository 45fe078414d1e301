#pragma once

#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// What a new particle takes over from the parent's particle, one bit for each value.
enum SubEmitterInherit : uint32_t {
    InheritColor = 1,
    InheritSize = 2,
    InheritRotation = 4,
    InheritLifetime = 8,
    InheritDuration = 16
};

// Makes a system emit particles where the particles of its parent system are.
class SubEmitterModule : public ParticleSystemModule {
public:
    int32_t subEmitterType = Birth;
    // What new particles take over, as bits of SubEmitterInherit; Transfer does not save them.
    uint32_t inheritFlags = 0;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(subEmitterType, "subEmitterType");
    }
};

// Lets the sub-emitters emit particles where living particles are. The particle system switches this module
// on by itself when it has sub-emitters.
class SubModule : public ParticleSystemModule {
public:
    void Update(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end, float dt);
};

}  // namespace KQV
