#pragma once

#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Forces on particles from outside their system. The game has no sources of such forces.
class ExternalForcesModule : public ParticleSystemModule {
public:
    float multiplier = 1;

    // AllocateAndCache does nothing. FreeCache empties `state.externalForces`.
    void AllocateAndCache(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state);
    void FreeCache(ParticleSystemState& state);

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end, float dt);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(multiplier, "multiplier");
    }
};

// Pulls particles towards the centre. The force becomes weaker with the distance, and is 0 from the radius
// on.
void ApplyRadialForce(ParticleSystemParticles& particles, size_t first, size_t end, engine::Vec3 centre,
                      float radius, float strength, float dt);
void ApplyDirectionalForce(ParticleSystemParticles& particles, size_t first, size_t end,
                           engine::Vec3 position, engine::Vec3 direction, float radius, float strength,
                           float dt);

}  // namespace KQV
