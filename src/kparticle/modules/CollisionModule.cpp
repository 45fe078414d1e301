#include "kparticle/modules/CollisionModule.h"

namespace KQV {

// Does nothing, because the game has nothing that particles could hit.
void CollisionModule::AllocateAndCache(const ParticleSystemReadOnlyState& /*settings*/,
                                       ParticleSystemState& /*state*/) {}

void CollisionModule::FreeCache(ParticleSystemState& state) {
    state.collisions = {};
}

}  // namespace KQV
