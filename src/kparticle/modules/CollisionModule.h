#pragma once

#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Collisions of particles. The game has nothing that particles could hit.
class CollisionModule : public ParticleSystemModule {
public:
    // AllocateAndCache does nothing. FreeCache empties `state.collisions`.
    void AllocateAndCache(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state);
    void FreeCache(ParticleSystemState& state);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        // This setting has no effect, but all saved systems contain it.
        bool always = true;
        transfer.Transfer(always, "TODO: CollisionModule::Transfer");
    }
};

}  // namespace KQV
