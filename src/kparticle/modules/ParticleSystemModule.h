#pragma once
// What all modules of a particle system have in common.

#include <cstddef>

#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemState.h"

namespace KQV {

// The base class of all modules. The simulation skips modules that are not enabled. The functions named
// `Update` change the particles from `first` up to but not including `end`.
class ParticleSystemModule {
public:
    virtual ~ParticleSystemModule() = default;

    bool enabled = false;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.Transfer(enabled, "enabled", 0);
    }
};

}  // namespace KQV
