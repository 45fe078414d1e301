#pragma once

#include <cstddef>

#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemState.h"

namespace KQV {

// The base class of all modules. The simulation skips modules that are not enabled, except InitialModule.
// Functions named `Update` work on the particles from `first` to `end` - 1.
class ParticleSystemModule {
public:
    virtual ~ParticleSystemModule() = default;

    bool enabled = false;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.Transfer(enabled, "enabled");
    }
};

}  // namespace KQV
