#pragma once
// Collisions of a system, frame by frame.

#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

class CollisionModule : public ParticleSystemModule {
public:
    // Around each frame.
    void AllocateAndCache(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state);
    void FreeCache(ParticleSystemState& state);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        // A place holder that saved systems carry.
        bool always = true;
        transfer.Transfer(always, "TODO: CollisionModule::Transfer", 0);
    }
};

}  // namespace KQV
